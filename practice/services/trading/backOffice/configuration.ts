import { C_S_BACKOFFICE_VENDOR_KIVREN } from '@/core/constants';
import { configurations } from '../../../backOffice/configurations';
import { answered, type Handler, refused } from '../../handlers';

/** Anybody may ask what the reports offer; of this vendor it is where his own service stands. */
export const GetBackOfficeConfig: Handler = ({ broker, fields }) => {
  const vendor = fields.VENDORNAME ?? '';
  if (vendor !== broker.configuration.BACKOFFICE_VENDOR) return refused;
  if (vendor !== C_S_BACKOFFICE_VENDOR_KIVREN) return answered(configurations[vendor]!.join('$'));
  const prefixes = ['FINBAL', 'MRGBAL', 'LEDGER', 'OPENPOS', 'DEMAT'].map((report) => `${report}~`);
  return answered([`${broker.site('kivren')}reports`, ...prefixes, 'R1'].join('|'));
};

/** What the app and a vendor's own service have told each other. */
export const LogBORequest: Handler = ({ broker, text }) => {
  broker.log.push(text);
  return { ResponseStatus: true };
};
