// Light of a film. Won: a golden day. Lost: a dark night lit by the enemy's fires.
// sun: where the light comes from; key: its colour and strength; sky: light from above, from below, strength;
// heaven: colours of the sky, disc: where its sun or moon stands; fog: colour, where it begins, where it hides everything;
// rest: how much light stays behind the letters of the last picture; bloom, corners: glow and dark corners; room: share of reflections.
export const DAWN = {
  sun: [-0.62, 0.8, 0.66],
  key: ['#ffe3b0', 3.0],
  sky: ['#dfe6ff', '#f0a890', 1.7],
  heaven: { high: '#2f78e8', mid: '#8fc4ff', low: '#ffe2a8', glow: '#ffb84a', disc: [0.12, 0.2, -1], wide: 14, shine: 0.6 },
  fog: ['#ffdfae', 12, 60],
  rest: [0.52, 0.45, 0.52],
  bloom: 0.6,
  corners: 0.3,
};
export const NIGHT = {
  sun: [0.55, 0.9, 0.35],
  key: ['#c4b8ff', 1.5],
  sky: ['#6a6ee0', '#8a3a8a', 1.1],
  heaven: { high: '#0c0b3a', mid: '#3a2180', low: '#8a2a68', glow: '#c8c4ff', disc: [-0.42, 0.42, -1], wide: 60, shine: 0.7 },
  fog: ['#4a2270', 9, 44],
  bloom: 1.1,
  corners: 0.55,
  room: 0.4,
};
/** Noon over green hills. */
export const NOON = {
  ...DAWN,
  key: ['#fff0cc', 3.1],
  heaven: { high: '#1f6fe6', mid: '#5fb4ff', low: '#d6f0ff', glow: '#fff0b0', disc: [0.5, 0.55, -1], wide: 18, shine: 0.6 },
  fog: ['#cfeaff', 14, 70],
};
/** Evening sun in the back of a great army. */
export const AMBER = {
  ...DAWN,
  key: ['#ffcf8a', 3.3],
  sky: ['#ffe6d0', '#e88a9a', 1.55],
  heaven: { high: '#2a6ae0', mid: '#ffc58a', low: '#ffe29a', glow: '#ff9a30', disc: [-0.2, 0.16, -1], wide: 12, shine: 0.7 },
  fog: ['#ffd39a', 14, 70],
};
/** Storm round a lonely tower. */
export const STORM = {
  ...NIGHT,
  key: ['#b8d4ff', 1.4],
  sky: ['#5a84d8', '#5a3f9a', 1.15],
  heaven: { high: '#08142f', mid: '#1c3f74', low: '#5a5aa8', glow: '#d8ecff', disc: [0.4, 0.5, -1], wide: 60, shine: 0.7 },
  fog: ['#22406e', 9, 46],
};
/** Sky of fire above a lost battle. */
export const EMBER = {
  ...NIGHT,
  key: ['#ffb0a0', 1.45],
  sky: ['#8a5ad0', '#a03a5a', 1.05],
  heaven: { high: '#1a0a34', mid: '#6a1f5c', low: '#d8482f', glow: '#ff8a4a', disc: [0.36, 0.3, -1], wide: 40, shine: 0.6 },
  fog: ['#6a2448', 9, 46],
};
