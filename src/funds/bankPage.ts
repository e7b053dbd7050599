import { Global } from '@/core/Global';
import { Device } from '@/platform/Device';

const lookAgain = 50;

interface Watched {
  /** The element that tells how it ended, and whether what stands there is the end. */
  element: string;
  isFinal(markup: string): boolean;
  withAddress?: boolean;
  /** The page is open, and can be closed from here. */
  opened?(close: () => void): void;
}

/** What a bank's page showed in the end; nothing when it was closed before. */
export interface Visit {
  outcome?: string;
}

/**
 * Shows a bank's page over the app until it tells how things ended, or until it is closed. Resolves with nothing when
 * it could not be opened, which the client is told.
 */
export async function visitBankPage(address: string, watched: Watched): Promise<Visit | undefined> {
  const open = () => Device.openPageOverApp(address, watched.withAddress);
  let page = open();
  // A browser holds back what opens long after a tap.
  if (!page) {
    const question = 'The page of the bank is ready. Open it now?';
    if (!(await Global.Popup.ask(Global.AppMsgBoxTitle, question))) return undefined;
    page = open();
  }
  if (!page) {
    const text = 'The page of the bank could not be opened. Allow this app to open windows, and try again.';
    Global.Popup.showAlert(Global.AppMsgBoxTitle, text);
    return undefined;
  }
  watched.opened?.(() => page.close());
  let outcome: string | undefined;
  const timer = setInterval(() => {
    void page.markupOf(watched.element).then((markup) => {
      if (outcome !== undefined || !markup || !watched.isFinal(markup)) return;
      outcome = markup;
      page.close();
    });
  }, lookAgain);
  await page.closed;
  clearInterval(timer);
  return { outcome };
}
