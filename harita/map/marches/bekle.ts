/** The next frame; a hidden page has none, and goes on every second. */
export function kare(): Promise<void> {
  return new Promise((bitti) => {
    const z = setTimeout(bitti, 1000);
    requestAnimationFrame(() => {
      clearTimeout(z);
      bitti();
    });
  });
}
