// The stage of a film: models are built once and then only placed, as often and wherever a moment needs them.
import * as THREE from 'three';
import { Figure } from '../kit.js';
import { Puffs } from './puffs.js';

/** One material for all parts of one finish; colours lie in the corners of the mesh. Only what glows keeps its own. */
const finish = (m) => (m.isMeshBasicMaterial ? 'light' : [m.roughness, m.metalness, m.envMapIntensity, m.side, m.flatShading, m.emissiveIntensity, m.emissiveIntensity ? m.color.getHex() : ''].join());

/** The same finish as cheap as it can be: only metal mirrors the room. */
function plain(m, env) {
  const o = { side: m.side, flatShading: m.flatShading, vertexColors: !m.emissiveIntensity };
  if (m.isMeshBasicMaterial) return new THREE.MeshBasicMaterial({ vertexColors: true });
  if (m.emissiveIntensity) return new THREE.MeshLambertMaterial({ ...o, color: m.color, emissive: m.color, emissiveIntensity: m.emissiveIntensity });
  if (m.metalness) return new THREE.MeshStandardMaterial({ ...o, roughness: m.roughness, metalness: m.metalness, envMap: m.envMap, envMapIntensity: m.envMapIntensity * env });
  if (m.roughness < 0.5) return new THREE.MeshPhongMaterial({ ...o, shininess: 60, specular: '#777' });
  return new THREE.MeshLambertMaterial(o);
}

/** Adds one copy of a part to the lists of a merged mesh. */
function pour(out, geo, matrix, tint) {
  const { position: p, normal: n, color: c } = geo.attributes,
    v = new THREE.Vector3(),
    turn = new THREE.Matrix3().getNormalMatrix(matrix),
    first = out.pos.length / 3;
  for (let i = 0; i < p.count; i++) {
    v.fromBufferAttribute(p, i).applyMatrix4(matrix);
    out.pos.push(v.x, v.y, v.z);
    v.fromBufferAttribute(n, i).applyMatrix3(turn).normalize();
    out.nor.push(v.x, v.y, v.z);
    out.col.push(tint.r * (c ? c.getX(i) : 1), tint.g * (c ? c.getY(i) : 1), tint.b * (c ? c.getZ(i) : 1));
  }
  const idx = geo.index?.array ?? Array.from({ length: p.count }, (_, i) => i);
  for (const i of idx) out.idx.push(first + i);
}

/** A finished figure as a few meshes: all parts of one finish melt into one geometry. */
function bake(figure) {
  const groups = new Map();
  for (const mesh of figure.root.children) {
    const key = finish(mesh.material);
    if (!groups.has(key)) groups.set(key, { key, mat: mesh.material, pos: [], nor: [], col: [], idx: [], cast: mesh.castShadow });
    const g = groups.get(key),
      base = mesh.matrixAutoUpdate ? new THREE.Matrix4() : mesh.matrix;
    if (!mesh.isInstancedMesh) pour(g, mesh.geometry, base, mesh.material.color);
    else
      for (let i = 0, m = new THREE.Matrix4(), c = new THREE.Color(); i < mesh.count; i++) {
        mesh.getMatrixAt(i, m);
        mesh.getColorAt(i, c);
        pour(g, mesh.geometry, m, c);
      }
    mesh.geometry.dispose();
  }
  return [...groups.values()].map(({ key, mat, pos, nor, col, idx, cast }) => {
    const geo = new THREE.BufferGeometry();
    geo.setAttribute('position', new THREE.Float32BufferAttribute(pos, 3));
    geo.setAttribute('normal', new THREE.Float32BufferAttribute(nor, 3));
    geo.setAttribute('color', new THREE.Float32BufferAttribute(col, 3));
    geo.setIndex(idx);
    return { key, mat, geo, cast };
  });
}

const AXIS = new THREE.Vector3(0, 0, 1),
  turned = new THREE.Quaternion(),
  rolled = new THREE.Quaternion(),
  angles = new THREE.Euler(0, 0, 0, 'YXZ'),
  where = new THREE.Vector3(),
  size = new THREE.Vector3();
function place(out, at, o) {
  turned.setFromEuler(angles.set(o.tilt || 0, o.turn || 0, o.lean || 0));
  if (o.roll) turned.premultiply(rolled.setFromAxisAngle(AXIS, o.roll));
  return out.compose(where.set(...at), turned, size.setScalar(o.s || 1));
}

/** The copies of one model that stand on the stage. */
class Crowd {
  constructor(scene, parts, mats, room = 32) {
    this.scene = scene;
    this.parts = parts;
    this.mats = mats;
    this.list = [];
    this.tints = [];
    this.grow(room);
  }
  grow(room) {
    this.room = room;
    for (const m of this.meshes ?? []) this.scene.remove(m);
    this.meshes = this.parts.map((p) => {
      const m = new THREE.InstancedMesh(p.geo, this.mats(p), room);
      m.frustumCulled = false;
      m.castShadow = p.cast;
      m.receiveShadow = true;
      this.scene.add(m);
      return m;
    });
  }
  show() {
    if (this.list.length > this.room) this.grow(this.list.length * 2);
    for (const m of this.meshes) {
      m.count = this.list.length;
      m.visible = m.count > 0;
      this.list.forEach((k, i) => m.setMatrixAt(i, k));
      this.tints.forEach((c, i) => c && m.setColorAt(i, c));
      m.instanceMatrix.needsUpdate = true;
      if (m.instanceColor) m.instanceColor.needsUpdate = true;
    }
    this.list = [];
    this.tints = [];
  }
}

export class Stage {
  /** cast: { name: { n: phases of its movement, coarse, make(figure, phase 0..1) } }; env: share of the room's reflections. */
  constructor(studio, cast, env = 1) {
    this.scene = studio.scene;
    this.room = studio.env;
    this.cast = cast;
    this.env = env;
    this.upright = false; // seen in a picture that is higher than wide: who stands at its sides moves in
    this.crowds = new Map();
    this.materials = new Map();
    this.puffs = new Puffs(this.scene);
  }
  material = (p) => {
    if (!this.materials.has(p.key)) this.materials.set(p.key, plain(p.mat, this.env));
    return this.materials.get(p.key);
  };
  crowd(name, phase) {
    const { n = 1, coarse = 1, make } = this.cast[name],
      k = ((Math.floor(phase * n) % n) + n) % n,
      id = `${name} ${k}`;
    if (!this.crowds.has(id)) {
      const f = new Figure(this.room);
      f.coarse = coarse;
      make(f, k / n);
      this.crowds.set(id, new Crowd(this.scene, bake(f), this.material));
    }
    return this.crowds.get(id);
  }
  /** Places a model for this moment. o: phase of its movement, turn, tilt, lean in radians, then roll about the line of sight; s size; tint. */
  put(name, at, o = {}) {
    const c = this.crowd(name, o.phase || 0);
    c.list.push(place(new THREE.Matrix4(), at, o));
    c.tints.push(o.tint || null);
  }
  /** Brings everything that was placed onto the stage and forgets it. */
  show(camera) {
    for (const c of this.crowds.values()) c.show();
    this.puffs.show(camera);
  }
}
