// How the game asks its server. Browsers open six connections to one, and on a slow line pictures and music keep all of them busy
// for minutes: requests without cookies go over others. Who guards the server may want his cookies, or a password that the browser
// knows: until he gets them he answers in its place, or leads to a login.
import { kesikMi } from "./hat";
import { acarMi } from "./sikistir";

let cerezsiz: RequestInit | undefined = { credentials: "omit", redirect: "manual" };
export const sorusu = (istek: RequestInit): RequestInit => ({ ...istek, ...cerezsiz });

/** Where the game server's answers have lost their mark on the way, what it grants is known all the same. */
const oyunun = (yanit: Response) =>
  acarMi(yanit) || (yanit.ok && !!yanit.headers.get("content-type")?.includes("json"));

/** `fetch` from the game server. What somebody else answers is asked again with cookies, in the time that is left. */
export async function sunucuyaSor(adres: string, istek: RequestInit): Promise<Response> {
  if (!cerezsiz) return fetch(adres, istek);
  const ilk = await fetch(adres, sorusu(istek));
  if (oyunun(ilk)) return ilk;
  void ilk.body?.cancel(); // unread, that request would not end
  const yanit = await fetch(adres, istek);
  if (oyunun(yanit) && !kesikMi(ilk)) cerezsiz = undefined; // the cookies did it, not a server that is back
  return yanit;
}
