// The film camera: the studio's way of light (many soft passes laid over each other), with depth, moods and moving pictures.
import * as THREE from 'three';
import { develop, halton, Studio } from '../studio.js';

const SKY = {
  vertexShader: 'varying vec3 d; void main() { d = position; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0); }',
  fragmentShader: `
uniform vec3 high, mid, low, glow, sun; uniform float wide; varying vec3 d;
void main() {
  vec3 n = normalize(d);
  vec3 c = mix(low, mid, smoothstep(-0.02, 0.2, n.y));
  c = mix(c, high, smoothstep(0.16, 0.62, n.y));
  float s = max(0.0, dot(n, sun));
  c += glow * (0.55 * pow(s, wide) + 0.5 * pow(s, wide * 7.0) + smoothstep(0.9965, 0.9975, s));
  gl_FragColor = vec4(c, 1.0);
}`,
};

/** Light around bright places, taken from an eighth of the picture. */
function bloom(f, w, h, share) {
  const K = 8,
    W = Math.ceil(w / K),
    H = Math.ceil(h / K);
  let a = new Float32Array(W * H * 3);
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++)
      for (let c = 0; c < 3; c++) a[3 * ((x / K | 0) + W * (y / K | 0)) + c] += Math.min(3, Math.max(0, f[4 * (x + w * y) + c] - 0.85)) / (K * K);
  for (let round = 0; round < 3; round++) for (const [dx, dy] of [[1, 0], [0, 1]]) a = blur(a, W, H, dx, dy);
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const u = Math.max(0, Math.min(W - 1.001, (x + 0.5) / K - 0.5)),
        v = Math.max(0, Math.min(H - 1.001, (y + 0.5) / K - 0.5)),
        [i, j] = [u | 0, v | 0],
        [p, q] = [u - i, v - j];
      for (let c = 0; c < 3; c++) {
        const at = (m, n) => a[3 * (m + W * n) + c];
        f[4 * (x + w * y) + c] += share * ((at(i, j) * (1 - p) + at(i + 1, j) * p) * (1 - q) + (at(i, j + 1) * (1 - p) + at(i + 1, j + 1) * p) * q);
      }
    }
}
function blur(a, W, H, dx, dy) {
  const b = new Float32Array(a.length);
  for (let y = 0; y < H; y++)
    for (let x = 0; x < W; x++)
      for (let k = -3; k <= 3; k++) {
        const i = Math.min(W - 1, Math.max(0, x + k * dx)),
          j = Math.min(H - 1, Math.max(0, y + k * dy));
        for (let c = 0; c < 3; c++) b[3 * (x + W * y) + c] += a[3 * (i + W * j) + c] / 7;
      }
  return b;
}
/** Darker corners, so that the eye stays in the middle and buttons in the corners stand out. */
function vignette(f, w, h, share) {
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const d = Math.hypot((x / w) * 2 - 1, (y / h) * 2 - 1),
        k = 1 - share * Math.min(1, Math.max(0, (d - 0.6) / 0.8)) ** 1.5;
      for (let c = 0; c < 3; c++) f[4 * (x + w * y) + c] *= k;
    }
}

export class Lens extends Studio {
  constructor() {
    super();
    this.eye = new THREE.PerspectiveCamera(40, 1, 0.1, 200);
    this.fire = new THREE.PointLight('#ff8a2a', 0, 0, 1.6);
    this.fill = this.scene.children.find((c) => c.isAmbientLight);
    this.dome = new THREE.Mesh(
      new THREE.SphereGeometry(120, 48, 32),
      new THREE.ShaderMaterial({ ...SKY, side: THREE.BackSide, depthWrite: false, uniforms: Object.fromEntries(['high', 'mid', 'low', 'glow', 'sun', 'wide'].map((k) => [k, { value: 0 }])) }),
    );
    this.scene.add(this.fire, this.dome);
  }
  /** mood: key, sky, low, fill: [colour, strength]; sun: where the light comes from; heaven; fog; see moods.js. */
  mood(m) {
    this.m = m;
    this.sun = new THREE.Vector3(...m.sun).normalize();
    this.fill.color.set(m.fill[0]);
    this.fill.intensity = m.fill[1];
    this.key.color.set(m.key[0]);
    this.key.intensity = m.key[1];
    const u = this.dome.material.uniforms;
    for (const k of ['high', 'mid', 'low', 'glow']) u[k].value = new THREE.Color(m.heaven[k]);
    u.glow.value.multiplyScalar(m.heaven.shine ?? 1);
    u.sun.value = new THREE.Vector3(...(m.heaven.disc || m.sun)).normalize();
    u.wide.value = m.heaven.wide || 8;
    this.scene.fog = new THREE.Fog(m.fog[0], m.fog[1], m.fog[2]);
  }
  /** One picture. play(time) sets the stage and returns { eye, look, fov, focus: [x, y, z, radius], fire }. */
  take(play, t, { w, h, n, shutter, sm = 1024 }) {
    this.target(w, h);
    this.r.setRenderTarget(this.B);
    this.r.clear();
    for (let i = 0; i < n; i++) {
      const v = play(t + ((i + 0.5) / n - 0.5) * shutter, this.eye);
      this.aim(v, i, w, h);
      this.lights(v, i, n, sm);
      this.pass(1 / n);
    }
    const f = new Float32Array(w * h * 4);
    this.r.readRenderTargetPixels(this.B, 0, 0, w, h, f);
    this.r.setRenderTarget(null);
    bloom(f, w, h, this.m.bloom ?? 0.8);
    vignette(f, w, h, this.m.corners ?? 0.4);
    return develop(f, w, h, { exposure: this.m.exposure });
  }
  aim({ fov }, i, w, h) {
    const c = this.eye;
    c.aspect = w / h;
    c.fov = fov;
    c.setViewOffset(w, h, halton(i + 1, 2) - 0.5, halton(i + 1, 3) - 0.5, w, h);
    c.updateProjectionMatrix();
    this.dome.position.copy(c.position);
  }
  lights({ focus: [x, y, z, R], fire }, i, n, sm) {
    const dir = new THREE.Vector3(halton(i + 1, 5) - 0.5, halton(i + 1, 7) - 0.5, halton(i + 1, 3) - 0.5).multiplyScalar(0.16).add(this.sun);
    this.shine(this.key, [x, y, z], R, dir.normalize(), sm);
    const up = 1 - 1.15 * ((i + 0.5) / n),
      r = Math.sqrt(Math.max(0, 1 - up * up)),
      low = Math.min(1, Math.max(0, 0.5 - up * 1.4));
    this.shine(this.sky, [x, y, z], R, dir.set(Math.cos(i * 2.39996) * r, up, Math.sin(i * 2.39996) * r), sm);
    const [sky, warm] = [this.m.sky, this.m.low];
    this.sky.color.set(sky[0]).lerp(new THREE.Color(warm[0]), low);
    this.sky.intensity = sky[1] + (warm[1] - sky[1]) * low;
    this.fire.intensity = fire?.[3] ?? 0;
    if (fire) this.fire.position.set(fire[0], fire[1], fire[2]);
  }
  shine(lamp, at, R, dir, sm) {
    const s = lamp.shadow;
    if (s.mapSize.x !== sm) {
      s.mapSize.set(sm, sm);
      s.map?.dispose();
      s.map = null;
    }
    lamp.target.position.set(...at);
    lamp.target.updateMatrixWorld();
    lamp.position.copy(lamp.target.position).addScaledVector(dir, R * 2.5);
    Object.assign(s.camera, { left: -R, right: R, top: R, bottom: -R, near: 0.1, far: R * 5 });
    s.camera.updateProjectionMatrix();
    s.bias = -0.0008;
    s.normalBias = ((2 * R) / sm) * 1.7;
  }
  pass(share) {
    const r = this.r,
      u = this.quad.material.uniforms;
    r.setRenderTarget(this.A);
    r.clear();
    r.render(this.scene, this.eye);
    u.t.value = this.A.texture;
    u.w.value = share;
    r.setRenderTarget(this.B);
    r.autoClear = false;
    r.render(this.qs, this.cam);
    r.autoClear = true;
  }
}
