import { Toast } from '@capacitor/toast';
import { isPhone } from './platform';

interface ToastOptions {
  milliseconds: number;
  position: 'top' | 'bottom';
}

export const toast = {
  async show(text: string, { milliseconds, position }: ToastOptions): Promise<void> {
    if (isPhone) return Toast.show({ text, position, duration: milliseconds > 2000 ? 'long' : 'short' });
    const { toastController } = await import('@ionic/vue');
    const message = await toastController.create({ message: text, duration: milliseconds, position });
    await message.present();
  },
};
