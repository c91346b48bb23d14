/** The page's typeface for texts painted on the map, with the game's own signs. `px` in pixels of the surface. */
export const yaziTipi = (px: number, kalin = 400): string =>
  `${kalin} ${px}px Baloo, Baloo Tam, Simge, system-ui, sans-serif`;
