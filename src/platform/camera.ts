const quality = 50;

export const camera = {
  /** The address of a new or a chosen picture, good for this run; nothing when the client thought better of it. */
  async picture(source: 'camera' | 'gallery'): Promise<string | undefined> {
    try {
      const { Camera } = await import('@capacitor/camera');
      if (source === 'camera') {
        return (await Camera.takePhoto({ quality, editable: 'in-app', webUseInput: true })).webPath;
      }
      const { results } = await Camera.chooseFromGallery({ quality, editable: 'in-app', webUseInput: true });
      return results[0]?.webPath;
    } catch {
      return undefined;
    }
  },
};
