import type { Pages } from '..';
import { appFile } from '../../web/files';
import { json } from '../../web/replies';

/** The interactive chart, as a page of another site. The app's build makes it. */
export const pages: Pages = {
  '': () => appFile('chart/chart.html'),
  'settings.json': ({ broker }) =>
    json({ serviceAddress: broker.address, rsaPublicKey: broker.keys.publicKey }),
  '*': ({ parts }) => appFile(['chart', ...parts].join('/')),
};
