import { ifPossible } from './ifPossible';

/** The page of an app can't: there a link to a file does nothing. */
const canDownload = () =>
  /Safari|Firefox/.test(navigator.userAgent) && !navigator.userAgent.includes('; wv)');

const fileOf = (content: Blob, name: string) => new File([content], name, { type: content.type });

/** Where a page can't download files, an iPhone's share sheet may take them. */
export function canSaveFiles(): boolean {
  const table = new Blob([' '], { type: 'text/csv' });
  return canDownload() || !!navigator.canShare?.({ files: [fileOf(table, 'table.csv')] });
}

export function saveFile(content: Blob, name: string): void {
  if (!canDownload()) return ifPossible(navigator.share({ files: [fileOf(content, name)] }));
  const link = document.createElement('a');
  link.href = URL.createObjectURL(content);
  link.download = name;
  link.click();
  // The download has its own hold on it by then.
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
