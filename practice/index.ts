/*
 * Runs the practice broker as a process set up by environment variables. An unknown back office
 * ends it before anything is started, and a failed start ends it with the reason and exit code 1.
 * News, the printing of text messages and the address follow only once the broker is up.
 */
import { configurations } from './backOffice/configurations';
import { startBroker } from './broker';
import { startNews } from './streaming/news';

const { PORT = '8100', SEED = '1', CHART, BACKOFFICE_VENDOR, UNTIDY } = process.env;

/**
 * Its type never lets the catch below leave the started broker as the only result.
 */
function refuse(reason: string): never {
  console.error(`The practice broker can't start: ${reason}`);
  process.exit(1);
}

const vendors = Object.keys(configurations);
if (BACKOFFICE_VENDOR && !vendors.includes(BACKOFFICE_VENDOR)) {
  refuse(`there is no back office ${BACKOFFICE_VENDOR}. BACKOFFICE_VENDOR is one of ${vendors.join(', ')}.`);
}

const broker = await startBroker({
  port: Number(PORT),
  seed: Number(SEED),
  earlierTrading: true,
  untidy: !!UNTIDY && UNTIDY !== '0',
  // Only with the vendor does the menu lead to the screens that live on its contents.
  settings: { vendorPricesBeforeLogin: true },
  configuration: {
    ...(CHART === 'advanced' && { CHART_IQ_DISPLAY_FLAG: '1' }),
    ...(BACKOFFICE_VENDOR && { BACKOFFICE_VENDOR }),
  },
}).catch((error: Error) => refuse(`${error.message}. PORT=8200 npm start takes another port.`));

startNews(broker);
broker.textMessages.onSend = ({ mobile, text }) => console.log(`  SMS to ${mobile}: ${text}`);

console.log(`\n  Open ${broker.address}\n`);
