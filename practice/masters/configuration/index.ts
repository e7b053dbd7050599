import { joined, modulesIn } from '../../modules';

/** Gives the addresses at which the broker itself is reached, each ending with "/". */
interface Addresses {
  service(folder: string): string;
  site(folder: string): string;
}

/**
 * Settings that the app downloads, by key. To add one, put it into the file of its area, or into a new file here that
 * exports `configuration` as well. Where a value names a service or a site of this broker, it is made from the
 * broker's addresses: `NEWS_URL: ({ site }) => site('news')`.
 */
export type Configuration = Record<string, string | ((addresses: Addresses) => string)>;

const areas = await modulesIn<{ configuration: Configuration }>(new URL('./', import.meta.url));
const configuration = joined(areas.map((area) => area.configuration));

export const configurationFor = (addresses: Addresses): Record<string, string> =>
  Object.fromEntries(
    Object.entries(configuration).map(([key, value]) => [
      key,
      typeof value === 'string' ? value : value(addresses),
    ]),
  );
