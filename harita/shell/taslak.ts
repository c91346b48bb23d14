// Small stand-ins: blurred pictures of what a screen shows first, all in one file. Each stands until its own picture is there.

const dosyalar = new Map<string, Promise<Record<string, unknown>>>();
/** Addresses of stand-ins by what they stand for; none where the file is missing. */
export function taslaklar<T>(ad: "avlu" | "dost"): Promise<Record<string, T | undefined>> {
  let is = dosyalar.get(ad);
  if (!is) {
    is = fetch(`gorsel/kesik/taslak-${ad}.json`)
      .then((y) => (y.ok ? y.json() : {}))
      .catch(() => ({}));
    dosyalar.set(ad, is);
  }
  return is as Promise<Record<string, T | undefined>>;
}

/** The picture's address in an element, at first that of its stand-in. */
export function resimKoy(img: HTMLImageElement, src: string): void {
  if (img.dataset.src === src) return;
  img.dataset.src = src;
  const asil = new Image();
  asil.src = src;
  const bitti = asil.decode().catch(() => {});
  void bitti.then(() => {
    if (img.dataset.src === src) img.src = src;
  });
  void Promise.race([bitti.then(() => null), taslaklar<string>("avlu")]).then((t) => {
    const kucuk = t?.[src];
    if (kucuk && img.dataset.src === src && img.getAttribute("src") !== src) img.src = kucuk;
  });
}
