// The staff: accounts that whoever runs the server names when he starts it. Nobody else becomes one.
import type { Oyuncu } from "../tipler";

export const yoneticiMi = ({ id }: Oyuncu): boolean =>
  (process.env.YONETICI ?? "").split(",").some((no) => Number(no) === id);
