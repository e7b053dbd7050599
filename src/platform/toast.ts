import { Toast } from '@capacitor/toast';
import { isPhone } from './platform';

interface ToastOptions {
  milliseconds: number;
  /** On a phone; the page has a place of its own. */
  position: 'top' | 'bottom';
}

export const toast = {
  async show(text: string, { milliseconds, position }: ToastOptions): Promise<void> {
    if (isPhone) return Toast.show({ text, position, duration: milliseconds > 2000 ? 'long' : 'short' });
    showOnPage(text, milliseconds);
  },
};

/** A browser has no toasts of its own. */
function showOnPage(text: string, milliseconds: number): void {
  const message = document.createElement('div');
  message.className = 'toast';
  message.role = 'status';
  message.textContent = text;
  document.body.append(message);
  setTimeout(() => message.remove(), milliseconds);
}
