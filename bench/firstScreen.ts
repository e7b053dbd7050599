import { build, createLogger } from 'vite';

/** Builds the app, as the other measurements need it, and tells of the build only how large a first screen is. */
const logger = createLogger();
const { info } = logger;
logger.info = (text, options) => {
  if (text.includes('first-screen-budget')) info(text.replace(/.*first-screen-budget\]\s*/, ''), options);
};
await build({ customLogger: logger, logLevel: 'warn' });
await build({ mode: 'chart', logLevel: 'warn' });
