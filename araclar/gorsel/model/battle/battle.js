/**
 * The battle films by name, and one frame of them. A film: seconds; mood of its light; cast; shots of the camera; shakes by blows;
 * play(stage, t, shot) places everything for one moment.
 */
import * as castle from './castle.js';
import { Lens } from './lens.js';
import * as rally from './rally.js';
import { Stage } from './stage.js';
import { ease, shake } from './time.js';
import * as tower from './tower.js';

export const FILMS = {
  'kale-zafer': castle.won,
  'kale-yenilgi': castle.lost,
  'kule-zafer': tower.won,
  'kule-yenilgi': tower.lost,
  'brenvald-zafer': rally.won,
  'brenvald-yenilgi': rally.lost,
};

let lens, stage, name;
function open(film) {
  if (name === film) return;
  name = film;
  lens = new Lens();
  lens.mood(FILMS[film].mood);
  stage = new Stage(lens, FILMS[film].cast, FILMS[film].mood.room);
}
/** job: film, t seconds, w, h; n passes within the time that the shutter is open; sm: size of the shadow map. */
export function frame(job) {
  open(job.film);
  const { shots, shakes, play, seconds } = FILMS[name],
    scene = shots.slice(0, -1).filter((s) => job.t >= s.until).length,
    upright = job.h > job.w;
  stage.upright = upright;
  return lens.take(
    (t, camera) => {
      const v = shots[scene].view(t, upright),
        q = shake(t, shakes);
      camera.position.set(...v.eye.map((e, i) => e + q[i]));
      camera.lookAt(...v.look.map((e, i) => e + q[i] * 0.5));
      play(stage, t, scene);
      stage.show(camera);
      return v;
    },
    job.t,
    { ...job, calm: ease(job.t, seconds - 2.3, seconds - 1.6) },
  );
}
