// Light of a film. Won: a golden morning. Lost: a violet night lit by the enemy's fires.
// [colour, strength]; sun: where the light comes from; heaven: colours of the sky, disc: where its sun or moon stands.
export const DAWN = {
  sun: [-0.62, 0.8, 0.66],
  key: ['#ffe3b0', 3.0],
  sky: ['#eaf0ff', 1.5],
  low: ['#ffb08a', 1.15],
  fill: ['#c79bff', 0.34],
  heaven: { high: '#2f78e8', mid: '#8fc4ff', low: '#ffe2a8', glow: '#ffb84a', disc: [0.12, 0.2, -1], wide: 10 },
  fog: ['#ffdfae', 12, 60],
  bloom: 0.7,
  corners: 0.35,
};
export const NIGHT = {
  sun: [0.55, 0.9, 0.35],
  key: ['#9fb0ff', 1.25],
  sky: ['#6a6ee0', 0.62],
  low: ['#c04a8a', 0.5],
  fill: ['#5a3fd0', 0.42],
  heaven: { high: '#0c0b3a', mid: '#3a2180', low: '#a8326a', glow: '#c8c4ff', disc: [-0.42, 0.42, -1], wide: 60, shine: 0.7 },
  fog: ['#4a2270', 9, 44],
  bloom: 1.1,
  corners: 0.55,
  room: 0.4,
};
