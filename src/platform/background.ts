import { ifPossible } from './ifPossible';
import { shellPlugin } from './shellPlugin';

const plugin = shellPlugin<{ enable(): Promise<void> }>('BackgroundMode');

export const background = {
  /** Lets the app go on working while another is in front, where the phone's shell can. */
  enable: () => ifPossible(plugin?.enable()),
};
