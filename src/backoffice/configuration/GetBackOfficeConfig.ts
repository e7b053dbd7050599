import { C_S_BO_VENDORNAME } from '@/core/constants';
import { Global } from '@/core/Global';
import { request } from '@/core/request';
import { fn_BackOffice } from './fn_BackOffice';
import { readConfiguration } from './readConfiguration';

/** The one vendor whose back office the broker uses; none without back-office reports. */
export const backOfficeVendor = (): string => Global.dConfigMaster.BACKOFFICE_VENDOR ?? '';

let underWay: Promise<void> | undefined;

/** Asks what the vendor's reports offer. It stays good for the whole run, whoever logs in. */
export function GetBackOfficeConfig(): Promise<void> {
  underWay ??= ask().finally(() => (underWay = undefined));
  return underWay;
}

async function ask(): Promise<void> {
  const vendor = backOfficeVendor();
  const answer = await request('trading', 'GetBackOfficeConfig', [[C_S_BO_VENDORNAME, vendor]], {
    forAnyone: true,
    read: ({ ResponseString }) => {
      if (!ResponseString) throw new Error('The vendor configuration is empty');
      return readConfiguration(vendor, ResponseString);
    },
  });
  if (answer?.reply) Global.BackOffice = answer.reply;
}

/** What start-up has asked for, or else a new answer; without one an empty configuration. */
export async function backOfficeConfiguration(): Promise<fn_BackOffice> {
  if (!Global.BackOffice) await GetBackOfficeConfig();
  return Global.BackOffice ?? new fn_BackOffice();
}
