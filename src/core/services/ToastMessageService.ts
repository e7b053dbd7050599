/*
 * Has the device show a message at the bottom for five seconds.
 */
import { Device } from '@/platform/Device';

export class ToastMessageService {
  showToastMessage(message: string): void {
    Device.toast.show(message, { milliseconds: 5000, position: 'bottom' });
  }
}
