// What others see of a player who deletes his account goes with him.
import type { Dunya } from "../dunya";
import type { Oyuncu } from "../tipler";
import { mesajlariSil } from "./mesaj";
import { resimDegistir } from "./resim";
import { takiptenCik } from "./takip";

export function sohbettenCik(dunya: Dunya, h: Oyuncu): void {
  for (const s of dunya.sohbetler.values()) if (s.hesap === h.id) dunya.sohbetler.delete(s.id);
  mesajlariSil(dunya, h);
  takiptenCik(dunya, h);
  resimDegistir(dunya, h);
  dunya.hediyeler.delete(h.id);
  dunya.yonetimeler.delete(h.id);
}
