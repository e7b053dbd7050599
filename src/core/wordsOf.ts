import type { WebServiceResponse } from './request';

/** What the broker says of a request: in its own words, where it has any. */
export const wordsOf = ({ ResponseStatus, ResponseString }: WebServiceResponse): string =>
  ResponseString ||
  (ResponseStatus === false
    ? 'Your request was refused, and no reason was given.'
    : 'Your request was taken.');
