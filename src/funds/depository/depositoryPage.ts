import { Global } from '@/core/Global';
import { Device } from '@/platform/Device';
import { type DepositoryAccount, productWord } from '@/trading/depositoryAccount';
import { visitBankPage } from '../bankPage';
import { wayOf } from './banks';
import type { fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';

/** The broker's own page on which some banks show shares, and confirm holds and releases. */
function holdingPage(folder: string, { bank }: DepositoryAccount, data: string): string {
  const user = Global.User;
  const parameters = [
    ['dpreq', data],
    ['UserId', user.UserId],
    ['GroupId', user.GroupId],
    ['UserCode', user.UserCode],
    ['GroupCode', user.GroupCode],
    ['Product', productWord],
    ['ManagerId', user.ManagerIP],
    ['BankId', bank.sDPBankId],
    ['SessionID', user.QCToken],
  ] as const;
  const query = parameters.map(([name, value]) => `${name}=${encodeURIComponent(value)}`);
  return `${folder}DPHoldingView.aspx?${query.join('&')}`;
}

let onReturn: (() => void) | undefined;
let isListening = false;

/** A page in the browser doesn't tell when it is left; the client comes back to the app then. */
function whenBack(call: () => void): void {
  onReturn = call;
  if (isListening) return;
  isListening = true;
  Device.on('resume', () => {
    const awaited = onReturn;
    onReturn = undefined;
    awaited?.();
  });
}

/** Shows the bank's page that a reply leads to, and reads the shares once it has been left. */
export async function visitDepositoryPage(
  model: fn_HoldingViewViewModel,
  account: DepositoryAccount,
  data: string,
): Promise<void> {
  const readAgain = () => void model.readFromBankPage(account);
  if (wayOf(account.bank.sDPBankId) === 'page in the browser') {
    whenBack(readAgain);
    return Device.openBrowser(holdingPage(model.NewZentraLink, account, data), 'system');
  }
  const visit = await visitBankPage(model.NewZentraLink + data, {
    element: 'emberonSuccessMessage',
    isFinal: (text) => text === 'EMBERON_LOADING_COMPLETED',
  });
  if (visit) readAgain();
}
