// Pictures of the troops for the windows that show them: painted ones, and small figures as they march.
import type { Birim } from "../core/tipler";

export const askerResmi = (b: Birim): string => `gorsel/kesik/asker-${b}.webp`;
export const birlikResmi = (b: Birim): string => `gorsel/kesik/birlik-${b}.webp`;
