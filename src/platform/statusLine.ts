import { shellPlugin } from './shellPlugin';

interface StatusLinePlugin {
  post(request: { url: string; contentType: string; body: string }): Promise<StatusLine>;
}

interface StatusLine {
  status: number;
  /** What follows the status code; empty where it can't be read. */
  reason: string;
}

const contentType = 'application/x-www-form-urlencoded';
const plugin = shellPlugin<StatusLinePlugin>('StatusLine');

export const statusLine = {
  /**
   * Posts a text to a service that answers in the status line alone. A browser reads that of some connections only;
   * the shell may bring a client that reads it always. Rejects when there is no answer.
   */
  async post(address: string, body: string, signal: AbortSignal): Promise<StatusLine> {
    if (plugin) return plugin.post({ url: address, contentType, body });
    const headers = { 'Content-Type': contentType };
    const response = await fetch(address, { method: 'POST', headers, body, signal });
    return { status: response.status, reason: response.statusText };
  },
};
