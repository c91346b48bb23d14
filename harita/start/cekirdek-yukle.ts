// The start page has no core until somebody needs it, so that the page itself stays light.
let yukleniyor: Promise<void> | undefined;
/** Loads the core without its background work: this page only needs the account's requests. */
export function cekirdekYukle(): Promise<void> {
  if (window.BV) return Promise.resolve();
  window.BV_SESSIZ = true;
  yukleniyor ??= Promise.all([import("../core/durum"), import("../shell/diyalog")])
    .then(([cekirdek, diyalog]) => {
      diyalog.diyalogKur();
      cekirdek.cekirdekKur();
    })
    .finally(() => {
      yukleniyor = undefined;
    });
  return yukleniyor;
}
