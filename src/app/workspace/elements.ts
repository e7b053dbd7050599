/** Parts of the page's markup, as the workspace finds them. */
export const headersUnder = (element: Element | null | undefined): HTMLElement[] => [
  ...(element?.querySelectorAll<HTMLElement>('.container-header') ?? []),
];

/**
 * Only the span's text changes, so buttons beside it survive. Without a header or span nothing
 * happens.
 */
export function setTitle(header: HTMLElement | undefined, title: string): void {
  const span = header?.querySelector('span');
  if (span) span.textContent = title;
}

export function element<Name extends keyof HTMLElementTagNameMap>(
  name: Name,
  fields: Partial<HTMLElementTagNameMap[Name]> = {},
  ...children: (Node | string)[]
): HTMLElementTagNameMap[Name] {
  // Sets properties, not attributes: `className`, not `class`. Children are appended afterwards,
  // so a `textContent` among the fields doesn't wipe them out.
  const made = Object.assign(document.createElement(name), fields);
  made.append(...children);
  return made;
}

/**
 * An element that is itself a container is its own result.
 */
export const containerOf = (inner: Element): HTMLElement | null => inner.closest<HTMLElement>('.container');
