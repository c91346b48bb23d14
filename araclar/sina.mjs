import { chromium, npm, yaninda } from "./hazirla.mjs";

chromium(); // installed before several want it at once
/** The build and the unit tests look at the composed pictures. */
async function resimliler() {
  return (await yaninda("gorsel-yap")) && (await Promise.all([yaninda("build"), yaninda("birim")])).every(Boolean);
}
// All of them end before a failure does: it leaves nothing running, and one run tells every fault.
const tamam = await Promise.all([yaninda("tip"), yaninda("bicim"), resimliler()]);
if (!tamam.every(Boolean)) process.exit(1);
npm("run", "--silent", "tarayici");
