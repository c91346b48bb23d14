// Quick look at a model while it is being shaped: node dene.mjs '{"model":"farm","args":{"kind":"dem"},"fit":[400,400]}' …
import { studio } from "./shoot.mjs";
import { img } from "./sheets.mjs";
const jobs = process.argv.slice(2).map((j) => JSON.parse(j));
const s = await studio(Math.min(Number(process.env.TARAYICI) || 8, jobs.length));
await Promise.all(
  jobs.map(async (j, i) => {
    const { ad = i, ...is } = j;
    const p = img(await s.draw({ n: 6, elev: 30, ...is }));
    await (is.bg === "none" ? p : p.flatten({ background: is.bg ?? "#7aa7d8" })).png().toFile(`ekran/dene-${ad}.png`);
  }),
);
await s.close();
