/** Tells the player something in a line that goes by itself. */
export const bilgi = (metin: string): void => window.bvBilgi?.(metin);
