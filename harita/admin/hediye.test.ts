import { expect, test } from "vitest";
import "../core/kurallar";
import type { HediyeGovdesi } from "./form";
import { sayilan } from "./hediye";

const FORM: HediyeGovdesi = { grup: "vip", svMin: 1, svMax: 99, elmas: 5 };

test("a gift goes only to a group that was counted", async () => {
  let form: HediyeGovdesi | null = FORM;
  const sorulan: string[] = [];
  const say = async (g: HediyeGovdesi) => {
    sorulan.push(g.grup);
    if (sorulan.length === 1) form = { ...FORM, grup: "herkes", elmas: 7 }; // changed while the server counts
    return { kisi: g.grup === "vip" ? 12 : 4000 };
  };
  expect(await sayilan(() => form, say)).toEqual({ govde: form, kisi: 4000 });
  expect(sorulan).toEqual(["vip", "herkes"]);
});
test("nobody is asked once the form has gone", async () => {
  const formlar = [FORM, null];
  expect(
    await sayilan(
      () => formlar.shift()!,
      async () => ({ kisi: 1 }),
    ),
  ).toBeNull();
});
