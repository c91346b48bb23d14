// The film camera: the studio with depth, moods of light and moving pictures.
import * as THREE from 'three';
import { develop, Studio } from '../studio.js';

const SKY = {
  vertexShader: 'varying vec3 d; void main() { d = position; gl_Position = projectionMatrix * modelViewMatrix * vec4(position, 1.0); }',
  fragmentShader: `
uniform vec3 high, mid, low, glow, sun; uniform float wide; varying vec3 d;
void main() {
  vec3 n = normalize(d);
  vec3 c = mix(low, mid, smoothstep(-0.02, 0.2, n.y));
  c = mix(c, high, smoothstep(0.1, 0.5, n.y));
  float s = max(0.0, dot(n, sun));
  c += glow * (0.55 * pow(s, wide) + 0.5 * pow(s, wide * 7.0) + 0.8 * smoothstep(0.9988, 0.9991, s));
  gl_FragColor = vec4(c, 1.0);
}`,
};

const K = 8;
/** What shines in the picture, an eighth as wide. */
function small(f, w, h) {
  const [W, H] = [Math.ceil(w / K), Math.ceil(h / K)],
    a = new Float32Array(W * H * 3);
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const i = 3 * (((x / K) | 0) + W * ((y / K) | 0)),
        j = 4 * (x + w * y);
      for (let c = 0; c < 3; c++) a[i + c] += Math.min(3, Math.max(0, f[j + c] - 0.9)) / (K * K);
    }
  return { a, W, H };
}
function blur({ a, W, H }) {
  for (let n = 0; n < 6; n++) {
    const b = new Float32Array(a.length),
      [dx, dy] = n % 2 ? [0, 1] : [1, 0];
    for (let y = 0; y < H; y++)
      for (let x = 0; x < W; x++)
        for (let k = -2; k <= 2; k++) {
          const i = 3 * (Math.min(W - 1, Math.max(0, x + k * dx)) + W * Math.min(H - 1, Math.max(0, y + k * dy)));
          for (let c = 0; c < 3; c++) b[3 * (x + W * y) + c] += a[i + c] / 5;
        }
    a = b;
  }
  return { a, W, H };
}
/** Colour of a small picture at a point of the large one. */
function sample({ a, W, H }, x, y, c) {
  const u = Math.max(0, Math.min(W - 1.001, (x + 0.5) / K - 0.5)),
    v = Math.max(0, Math.min(H - 1.001, (y + 0.5) / K - 0.5)),
    i = u | 0,
    j = v | 0,
    p = u - i,
    q = v - j,
    o = 3 * (i + W * j) + c;
  return (a[o] * (1 - p) + a[o + 3] * p) * (1 - q) + (a[o + 3 * W] * (1 - p) + a[o + 3 * W + 3] * p) * q;
}
/** Glow round bright places, darker corners, and at the end a dim band on which letters can be read: in the middle, or low in an upright picture. */
function finish(f, w, h, { bloom = 0.7, corners = 0.4, rest = [0.62, 0.62, 0.66] }, calm) {
  const glow = blur(small(f, w, h)),
    [at, high] = h > w ? [-0.45, 0.3] : [0, 0.42];
  for (let y = 0; y < h; y++)
    for (let x = 0; x < w; x++) {
      const [u, v] = [(x / w) * 2 - 1, (y / h) * 2 - 1],
        edge = 1 - corners * Math.min(1, Math.max(0, (Math.hypot(u, v) - 0.6) / 0.8)) ** 1.5,
        m = calm * Math.exp(-(((v - at) / high) ** 4) - (u / 1.15) ** 4),
        j = 4 * (x + w * y);
      for (let c = 0; c < 3; c++) {
        const q = f[j + c] + bloom * sample(glow, x, y, c);
        f[j + c] = q * edge * (1 - m * (1 - rest[c]));
      }
    }
}

export class Lens extends Studio {
  constructor() {
    super();
    this.r.shadowMap.type = THREE.PCFShadowMap;
    this.eye = new THREE.PerspectiveCamera(40, 1, 0.1, 200);
    this.fire = new THREE.PointLight('#ff8a2a', 0, 0, 1.6);
    this.air = new THREE.HemisphereLight();
    this.dome = new THREE.Mesh(
      new THREE.SphereGeometry(120, 48, 32),
      new THREE.ShaderMaterial({ ...SKY, side: THREE.BackSide, depthWrite: false, uniforms: Object.fromEntries(['high', 'mid', 'low', 'glow', 'sun', 'wide'].map((k) => [k, { value: 0 }])) }),
    );
    this.scene.remove(this.sky); // hundreds of pictures: the light of the whole sky comes without shadows
    this.scene.add(this.fire, this.air, this.dome);
  }
  target(w, h) {
    super.target(w, h);
    if (this.A.samples) return;
    this.A.dispose();
    this.A = new THREE.WebGLRenderTarget(w, h, { type: THREE.HalfFloatType, samples: 4 });
  }
  mood(m) {
    this.m = m;
    this.sun = new THREE.Vector3(...m.sun).normalize();
    this.key.color.set(m.key[0]);
    this.key.intensity = m.key[1];
    this.air.color.set(m.sky[0]);
    this.air.groundColor.set(m.sky[1]);
    this.air.intensity = m.sky[2];
    const u = this.dome.material.uniforms;
    for (const k of ['high', 'mid', 'low', 'glow']) u[k].value = new THREE.Color(m.heaven[k]);
    u.glow.value.multiplyScalar(m.heaven.shine ?? 1);
    u.sun.value = new THREE.Vector3(...(m.heaven.disc || m.sun)).normalize();
    u.wide.value = m.heaven.wide || 8;
    this.scene.fog = new THREE.Fog(...m.fog);
  }
  /** One picture of w by h, laid together from n passes. play(time, camera) sets the stage and returns { fov, focus: [x, y, z, radius], fire }. */
  take(play, t, { w, h, n = 1, shutter = 0, sm = 1024, calm = 0 }) {
    this.target(w, h);
    this.r.setRenderTarget(this.B);
    this.r.clear();
    for (let i = 0; i < n; i++) {
      const v = play(t + ((i + 0.5) / n - 0.5) * shutter, this.eye);
      this.aim(v, w / h);
      this.shine(v.focus, sm);
      this.fire.intensity = v.fire?.[3] ?? 0;
      if (v.fire) this.fire.position.set(...v.fire.slice(0, 3));
      this.pass(1 / n);
    }
    const f = new Float32Array(w * h * 4);
    this.r.readRenderTargetPixels(this.B, 0, 0, w, h, f);
    this.r.setRenderTarget(null);
    finish(f, w, h, this.m, calm);
    return develop(f, w, h, { exposure: this.m.exposure });
  }
  aim({ fov }, aspect) {
    Object.assign(this.eye, { fov, aspect });
    this.eye.updateProjectionMatrix();
    this.dome.position.copy(this.eye.position);
  }
  /** The sun's shadows fall inside a ball. */
  shine([x, y, z, R], sm) {
    const { target, shadow: s } = this.key;
    if (s.mapSize.x !== sm) {
      s.mapSize.set(sm, sm);
      s.map?.dispose();
      s.map = null;
    }
    target.position.set(x, y, z);
    target.updateMatrixWorld();
    this.key.position.copy(target.position).addScaledVector(this.sun, R * 2.5);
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
