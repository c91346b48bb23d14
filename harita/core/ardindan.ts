/** A member of this record that can be called. */
type Islem<T, K extends keyof T> = Extract<NonNullable<T[K]>, (...a: never[]) => unknown>;

/**
 * Runs `sonra` behind an operation, once for all its callers: a sound, a notice. The operation's result goes on unchanged;
 * of a promise, `sonra` sees the reply, and a failure stays with the caller.
 */
export function ardindan<T extends object, K extends keyof T>(
  nesne: T,
  ad: K,
  sonra: (sonuc: Awaited<ReturnType<Islem<T, K>>>, ...a: Parameters<Islem<T, K>>) => void,
): void {
  const eski = nesne[ad] as ((...a: unknown[]) => unknown) | undefined;
  if (typeof eski !== "function") return;
  const bildir = (sonuc: unknown, a: unknown[]) => {
    try {
      sonra(sonuc as never, ...(a as Parameters<Islem<T, K>>));
    } catch (e) {
      console.error(e);
    }
  };
  nesne[ad] = function (this: unknown, ...a: unknown[]) {
    const sonuc = eski.apply(this, a);
    if (sonuc instanceof Promise)
      sonuc.then(
        (s) => bildir(s, a),
        () => {},
      );
    else bildir(sonuc, a);
    return sonuc;
  } as T[K];
}

/** Runs `once` before an operation, once for all its callers: an opener closes the other windows first. */
export function oncesinde<T extends object, K extends keyof T>(
  nesne: T,
  ad: K,
  once: (...a: Parameters<Islem<T, K>>) => void,
): void {
  const eski = nesne[ad] as ((...a: unknown[]) => unknown) | undefined;
  if (typeof eski !== "function") return;
  nesne[ad] = function (this: unknown, ...a: unknown[]) {
    try {
      once(...(a as Parameters<Islem<T, K>>));
    } catch (e) {
      console.error(e);
    }
    return eski.apply(this, a);
  } as T[K];
}
