import { Browser } from '@capacitor/browser';
import { isWebPage } from './openBrowser';
import { isPhone } from './platform';
import { shellPlugin } from './shellPlugin';

interface PageBrowserPlugin {
  open(page: { url: string; withAddress: boolean }): Promise<void>;
  markupOf(element: { id: string }): Promise<{ markup?: string }>;
  close(): Promise<void>;
  addListener(event: 'closed', call: () => void): Promise<{ remove(): Promise<void> }>;
}

/** A page of somebody else's that lies over the app until it is closed. */
export interface PageOverApp {
  /** The markup inside one of its elements; nothing while it has none, and where the app may not look into it. */
  markupOf(elementId: string): Promise<string | undefined>;
  close(): void;
  /** Resolves when it is gone, whoever closed it. */
  closed: Promise<void>;
}

const plugin = shellPlugin<PageBrowserPlugin>('PageBrowser');

/** Nothing when the page can't be opened, as when a browser holds it for an advertisement. */
export function openPageOverApp(address: string, withAddress = true): PageOverApp | undefined {
  if (!isWebPage(address)) return undefined;
  if (plugin) return inShell(plugin, address, withAddress);
  return isPhone ? unseen(address) : inWindow(address);
}

function inShell(browser: PageBrowserPlugin, url: string, withAddress: boolean): PageOverApp {
  const closed = new Promise<void>((resolve) => {
    const listener = browser.addListener('closed', () => {
      void listener.then((handle) => handle.remove());
      resolve();
    });
  });
  void browser.open({ url, withAddress });
  return {
    markupOf: async (id) => (await browser.markupOf({ id }).catch(() => undefined))?.markup,
    close: () => void browser.close(),
    closed,
  };
}

/** Without a plugin for it, a phone shows the page but doesn't tell what is on it. */
function unseen(url: string): PageOverApp {
  const closed = new Promise<void>((resolve) => {
    const listener = Browser.addListener('browserFinished', () => {
      void listener.then((handle) => handle.remove());
      resolve();
    });
  });
  void Browser.open({ url });
  return { markupOf: () => Promise.resolve(undefined), close: () => void Browser.close(), closed };
}

const lookAgain = 250;

function inWindow(address: string): PageOverApp | undefined {
  const page = window.open('', '_blank');
  if (!page) return undefined;
  // The page must not lead the app elsewhere.
  page.opener = null;
  page.location.replace(address);
  const closed = new Promise<void>((resolve) => {
    const timer = setInterval(() => {
      if (!page.closed) return;
      clearInterval(timer);
      resolve();
    }, lookAgain);
  });
  return {
    markupOf(id) {
      try {
        return Promise.resolve(page.document.getElementById(id)?.innerHTML);
      } catch {
        // A page of another origin keeps its content to itself.
        return Promise.resolve(undefined);
      }
    },
    close: () => page.close(),
    closed,
  };
}
