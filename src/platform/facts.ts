import { App } from '@capacitor/app';
import { Device as Phone } from '@capacitor/device';
import { Geolocation } from '@capacitor/geolocation';

export const facts = {
  /** The installed app; a browser has none. */
  app: () => App.getInfo(),

  async device() {
    const [info, { identifier }] = await Promise.all([Phone.getInfo(), Phone.getId()]);
    return { ...info, identifier };
  },
};

export const geolocation = {
  /** Some browsers, or their owners, leave it out. */
  canBeAsked: () => !!navigator.geolocation,

  /** Rejects when the client refuses, or there is no position within ten seconds. */
  async position(): Promise<{ latitude: number; longitude: number }> {
    const options = { timeout: 10_000, enableHighAccuracy: false };
    return (await Geolocation.getCurrentPosition(options)).coords;
  },
};
