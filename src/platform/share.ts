import { Share } from '@capacitor/share';

/** Opens the share sheet. Where there is none, the text goes to the clipboard, and the result says so. */
export async function share(title: string, text: string): Promise<'shared' | 'copied'> {
  if ((await Share.canShare()).value) {
    await Share.share({ title, text }).catch(() => undefined);
    return 'shared';
  }
  await navigator.clipboard.writeText(text);
  return 'copied';
}
