/** What scrolls an element: the content of its screen, or a box of its own. */
export async function scrollerOf(element: Element): Promise<HTMLElement | undefined> {
  for (let outer = element.parentElement; outer; outer = outer.parentElement) {
    if (outer.tagName === 'ION-CONTENT') return (outer as HTMLIonContentElement).getScrollElement();
    if (/auto|scroll/.test(getComputedStyle(outer).overflowY)) return outer;
  }
  return undefined;
}
