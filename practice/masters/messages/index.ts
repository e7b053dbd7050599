import { joined, modulesIn } from '../../modules';

/**
 * Texts that the app downloads, by message key. To add one, put it into the file of its area, or into a new file here
 * that exports `messages` as well.
 */
export type Messages = Record<string, string>;

const areas = await modulesIn<{ messages: Messages }>(new URL('./', import.meta.url));
export const messages = joined(areas.map((area) => area.messages));
