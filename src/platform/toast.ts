import { Toast } from '@capacitor/toast';
import { isPhone } from './platform';

interface ToastOptions {
  milliseconds: number;
  position: 'top' | 'bottom';
}

export const toast = {
  async show(text: string, { milliseconds, position }: ToastOptions): Promise<void> {
    if (isPhone) return Toast.show({ text, position, duration: milliseconds > 2000 ? 'long' : 'short' });
    showOnPage(text, milliseconds, position);
  },
};

/** A browser has no toasts of its own. */
function showOnPage(text: string, milliseconds: number, position: string): void {
  const message = document.createElement('div');
  message.className = `toast ${position}`;
  message.role = 'status';
  message.textContent = text;
  document.body.append(message);
  setTimeout(() => message.remove(), milliseconds);
}
