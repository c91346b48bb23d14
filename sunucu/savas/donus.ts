/** An arriving army has nothing to do there any more, and comes home as it went. Thrown before anything is changed. */
export class Donus extends Error {}
