// All that is heard. Nobody hears anything before his first touch, and the pieces are larger than all pictures together:
// this starts behind the view.
import { efektKur, kuralSesKur } from "./efekt";
import { muzikKur } from "./muzik";

export const SESLER = [muzikKur, efektKur, kuralSesKur];
