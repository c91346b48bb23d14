// Smoke, dust and fire: round toy clouds that always face the camera, drawn in one go from the far to the near ones.
import * as THREE from 'three';
import { rnd } from '../nature.js';

const SIDE = 96,
  KINDS = 4;

/** Four clouds of melted balls side by side: red how much light falls on them, green how thick they are. */
function clouds() {
  const data = new Uint8Array(SIDE * KINDS * SIDE * 4);
  for (let k = 0; k < KINDS; k++) {
    const R = rnd(k * 91 + 5),
      balls = Array.from({ length: 12 }, (_, i) => {
        const a = i * 2.4 + R(),
          d = i ? 0.2 + R() * 0.36 : 0;
        return [Math.cos(a) * d, Math.sin(a) * d, i ? 0.24 + R() * 0.16 : 0.5];
      });
    for (let y = 0; y < SIDE; y++)
      for (let x = 0; x < SIDE; x++) data.set(texel(balls, (x + 0.5) / SIDE * 2 - 1, (y + 0.5) / SIDE * 2 - 1), 4 * (x + k * SIDE + y * SIDE * KINDS));
  }
  const t = new THREE.DataTexture(data, SIDE * KINDS, SIDE, THREE.RGBAFormat);
  t.magFilter = t.minFilter = THREE.LinearFilter;
  t.needsUpdate = true;
  return t;
}
function texel(balls, x, y) {
  let top = 0,
    light = 0,
    thick = 0;
  for (const [bx, by, r] of balls) {
    const u = (x - bx) / r,
      v = (y - by) / r,
      q = 1 - u * u - v * v;
    if (q <= 0) continue;
    thick = 1 - (1 - thick) * (1 - q * 0.8);
    const h = Math.sqrt(q) * r;
    if (h < top) continue;
    top = h;
    light = 0.5 + 0.5 * (-0.45 * u + 0.7 * v + 0.55 * Math.sqrt(q));
  }
  return [255 * light, 255 * thick, 0, 255];
}

const VERTEX = `
attribute vec4 spot;  // place, size
attribute vec4 tint;  // colour, cover
attribute vec3 more;  // kind and turn, how far it has dissolved, heat
varying vec2 uvw; varying vec4 c; varying vec3 m; varying vec2 corner; varying float foot;
void main() {
  float a = more.x * 7.0, s = sin(a), k = cos(a);
  corner = position.xy;
  vec2 q = mat2(k, s, -s, k) * position.xy;
  vec4 p = viewMatrix * vec4(spot.xyz, 1.0);
  p.xy += position.xy * spot.w;
  uvw = vec2((floor(mod(more.x * 13.0, 4.0)) + clamp(q.x * 0.5 + 0.5, 0.01, 0.99)) / 4.0, q.y * 0.5 + 0.5);
  c = tint; m = more;
  foot = spot.y / spot.w + position.y; // it thins out where it would cut into the ground
  gl_Position = projectionMatrix * p;
}`;
const FRAGMENT = `
uniform sampler2D map; uniform vec3 shade;
varying vec2 uvw; varying vec4 c; varying vec3 m; varying vec2 corner; varying float foot;
void main() {
  vec4 t = texture2D(map, uvw);
  float a = smoothstep(m.y, m.y + 0.28, t.g) * c.a * smoothstep(1.0, 0.8, length(corner)) * smoothstep(-0.1, 0.35, foot);
  if (a < 0.004) discard;
  vec3 smoke = c.rgb * mix(shade, vec3(1.08), t.r);
  float hot = clamp((t.g - m.y) * 1.5, 0.0, 1.0) * (0.3 + 0.7 * m.z); // it cools from yellow through red to smoke
  float burns = smoothstep(0.0, 0.35, m.z);
  vec3 fire = mix(vec3(0.5, 0.025, 0.01), mix(vec3(1.0, 0.17, 0.01), vec3(1.5, 0.72, 0.12), smoothstep(0.5, 1.0, hot)), smoothstep(0.0, 0.55, hot)) * (0.6 + 0.55 * t.r);
  // fire adds its light and covers little
  gl_FragColor = vec4(mix(smoke, fire, burns) * a, a * mix(1.0, 0.7, burns));
}`;

export class Puffs {
  constructor(scene, room = 1200) {
    const quad = new THREE.PlaneGeometry(2, 2),
      g = (this.geo = new THREE.InstancedBufferGeometry());
    g.index = quad.index;
    g.attributes.position = quad.attributes.position;
    for (const [name, n] of [['spot', 4], ['tint', 4], ['more', 3]]) g.setAttribute(name, new THREE.InstancedBufferAttribute(new Float32Array(room * n), n));
    this.mat = new THREE.ShaderMaterial({
      uniforms: { map: { value: clouds() }, shade: { value: new THREE.Color(0.5, 0.42, 0.62) } },
      vertexShader: VERTEX,
      fragmentShader: FRAGMENT,
      transparent: true,
      depthWrite: false,
      blending: THREE.CustomBlending,
      blendSrc: THREE.OneFactor,
      blendDst: THREE.OneMinusSrcAlphaFactor,
    });
    const mesh = new THREE.Mesh(g, this.mat);
    mesh.frustumCulled = false;
    mesh.renderOrder = 5;
    scene.add(mesh);
    this.room = room;
    this.list = [];
  }
  /** o: s size, c colour, a cover, seed, gone 0..1 how far it has dissolved, heat 0 smoke .. 1 fire. */
  put(at, o) {
    if (o.s > 0.004 && (o.a ?? 1) > 0.01 && (o.gone || 0) < 1) this.list.push({ at, o });
  }
  show(camera) {
    const eye = camera.position,
      far = ({ at: [x, y, z] }) => (x - eye.x) ** 2 + (y - eye.y) ** 2 + (z - eye.z) ** 2,
      { spot, tint, more } = this.geo.attributes,
      c = new THREE.Color(),
      list = this.list.map((p) => [far(p), p]).sort((a, b) => b[0] - a[0]).slice(-this.room);
    list.forEach(([, { at, o }], i) => {
      c.set(o.c || '#fff');
      spot.setXYZW(i, ...at, o.s);
      tint.setXYZW(i, c.r, c.g, c.b, o.a ?? 1);
      more.setXYZ(i, o.seed || 0, o.gone || 0, o.heat || 0);
    });
    for (const a of [spot, tint, more]) a.needsUpdate = true;
    this.geo.instanceCount = list.length;
    this.list = [];
  }
}
