// Global operations whose module is still to come, with the arguments that their callers pass. All are optional: callers
// test for them, and a button that would lead there says "Yakında". Whoever builds one declares it beside its function and
// deletes its line here.
import type { Cekirdek } from "../core/bv";

declare global {
  interface Window {
    /** The core, published last of all its work; absent on the companion choice. */
    BV?: Cekirdek;

    // Alliance, chat, players
    bvIttifakDegisti?: () => void;
  }
}
