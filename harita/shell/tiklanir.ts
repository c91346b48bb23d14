/** Elements with the role of a button answer Enter and the space bar like one. */
export function dokununcaTikla(secici: string): void {
  document.addEventListener("keydown", (o) => {
    if ((o.key !== "Enter" && o.key !== " ") || !(o.target as Element).matches(secici)) return;
    o.preventDefault();
    (o.target as HTMLElement).click();
  });
}
