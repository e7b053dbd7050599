/** Settings that the app downloads. */
export const marketConfiguration: Record<string, string> = {
  DEFAULT_PROFILE_VALUE: 'DEFAULT',
  MAX_PROFILE_COUNT: '10',
};
