import { Toast } from '@capacitor/toast';
import { toastController } from '@ionic/vue';
import { isPhone } from './platform';

interface ToastOptions {
  milliseconds: number;
  position: 'top' | 'bottom';
}

export const toast = {
  async show(text: string, { milliseconds, position }: ToastOptions): Promise<void> {
    if (isPhone) return Toast.show({ text, position, duration: milliseconds > 2000 ? 'long' : 'short' });
    const message = await toastController.create({ message: text, duration: milliseconds, position });
    await message.present();
  },
};
