// Workers that the first view waits for.

/**
 * Browsers load a worker's script behind every picture. Asked for like this it comes at once, and the worker finds it there. A
 * worker lies somewhere else than the page: it gets the page's address as its name.
 */
export function aceleIsci(betik: string, ek = ""): Worker {
  void fetch(betik, { priority: "high" }).catch(() => {});
  return new Worker(betik, { type: "module", name: document.baseURI + ek });
}

/** Their work on the page itself. When this code does not come either, the map would lack castles and ground until the next visit. */
export const iscisiz = (): Promise<typeof import("../iscisiz")> =>
  import("../iscisiz").catch((e) => {
    window.bvKopuk?.();
    throw e;
  });
