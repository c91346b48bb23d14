let ileri = 0;
let son = 0;
/** Milliseconds for ages and limits: they go on when the machine's clock is set back. What is stored goes by `Date.now()`. */
export function akan(): number {
  const simdi = Date.now() + ileri;
  if (simdi < son) ileri += son - simdi;
  else son = simdi;
  return son;
}
