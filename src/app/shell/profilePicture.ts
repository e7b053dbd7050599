import { ViewGlobal } from '@/core/ViewGlobal';
import { Device } from '@/platform/Device';

const storageKey = 'AvatarImageSrc';
const defaultPicture = 'img/profile.png';
const side = 256;

/** The picture belongs to the device, so it stays whoever logs in. */
export function loadProfilePicture(): void {
  use(ViewGlobal.LocalStorage.get(storageKey) || defaultPicture);
}

export const hasOwnPicture = () => ViewGlobal.AvatarSrc !== defaultPicture;

export const removePicture = () => use(defaultPicture);

export async function takePicture(source: 'camera' | 'gallery'): Promise<void> {
  const address = await Device.camera.picture(source);
  if (address) use(await smallSquare(address));
}

function use(picture: string): void {
  ViewGlobal.LocalStorage.set(storageKey, picture);
  ViewGlobal.AvatarSrc = picture;
}

/** The middle of a picture as an address that holds the picture itself, small enough for the device's storage. */
async function smallSquare(address: string): Promise<string> {
  const image = new Image();
  image.src = address;
  await image.decode();
  const cut = Math.min(image.naturalWidth, image.naturalHeight);
  const canvas = document.createElement('canvas');
  canvas.width = canvas.height = side;
  const [left, top] = [(image.naturalWidth - cut) / 2, (image.naturalHeight - cut) / 2];
  canvas.getContext('2d')!.drawImage(image, left, top, cut, cut, 0, 0, side, side);
  return canvas.toDataURL('image/jpeg', 0.8);
}
