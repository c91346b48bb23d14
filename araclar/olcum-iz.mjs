// What a page's main thread computes, task by task. The thread's own time leaves out what it waited for: other programs of this
// computer, and the chip.

/** Begins to watch; the returned function ends it and tells the tasks, and when the page set a mark. All in ms. */
export async function isleriIzle(cdp) {
  const olaylar = [];
  const al = (e) => olaylar.push(...e.value.filter((o) => o.name === "RunTask" || o.cat === "blink.user_timing"));
  cdp.on("Tracing.dataCollected", al);
  const includedCategories = ["disabled-by-default-devtools.timeline", "blink.user_timing"];
  await cdp.send("Tracing.start", { transferMode: "ReportEvents", traceConfig: { includedCategories } });
  return async () => {
    const bitti = new Promise((ok) => cdp.once("Tracing.tracingComplete", ok));
    await cdp.send("Tracing.end");
    await bitti;
    cdp.off("Tracing.dataCollected", al);
    const isaretler = (ad) => olaylar.filter((o) => o.cat === "blink.user_timing" && o.name === ad);
    return {
      isaretler: (ad) => isaretler(ad).map((o) => o.ts / 1000),
      /** Of the thread that set the mark, in their order. */
      isler(ad) {
        const [{ pid, tid }] = isaretler(ad);
        return olaylar
          .filter((o) => o.name === "RunTask" && o.dur && o.pid === pid && o.tid === tid)
          .map((o) => ({ bas: o.ts / 1000, sure: o.dur / 1000, hesap: (o.tdur ?? 0) / 1000 }))
          .sort((a, b) => a.bas - b.bas);
      },
    };
  };
}
