import { baslat } from "./baslat";
import { gorunumTam } from "./gorunum";

/** For screens without windows, whose code would bring the sounds along. */
export async function sesKur(): Promise<void> {
  await gorunumTam();
  baslat((await import("./sesler")).SESLER);
}
