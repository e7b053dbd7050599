import { Share } from '@capacitor/share';

/** Opens the share sheet. Where there is none, the text goes to the clipboard if it may, and the result says so. */
export async function share(title: string, text: string): Promise<'shared' | 'copied' | 'impossible'> {
  if ((await Share.canShare()).value) {
    await Share.share({ title, text }).catch(() => undefined);
    return 'shared';
  }
  try {
    await navigator.clipboard.writeText(text);
    return 'copied';
  } catch {
    return 'impossible';
  }
}
