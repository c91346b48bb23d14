import { akan } from "./akan";
import { DK } from "./yol";

const soylenen = new Map<string, number>();
/** Whoever runs the server learns once a minute what does not work, however many players it keeps waiting. */
export function konsola(yazi: string): void {
  if (akan() - (soylenen.get(yazi) ?? -DK) < DK) return;
  soylenen.set(yazi, akan());
  console.error(yazi);
}
