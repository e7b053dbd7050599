/*
 * Fills the form's lists one after another, where each answer decides what is asked next. A reader
 * asks, gives up quietly if there is no answer, marks the form as failed if the answer has no
 * reply, and otherwise looks for the old choice in the new list. If that choice is gone, the
 * amount is cleared or the form's own change handler takes over; if it is still there, the chain
 * goes on without disturbing it. Questions are named, such as 'banks' or 'accounts', and use the
 * newest signal of that name.
 */
import { chosenAgain } from '@/core/lists/chosenAgain';
import {
  type BankRow,
  isAccount,
  isBank,
  isProduct,
  loadAccounts,
  loadBanks,
  noAccount,
} from './banksAndAccounts';
import type { fn_ToBrokerAccountViewModel } from './fn_ToBrokerAccountViewModel';
import { errorTitle } from './payInErrors';
import { askGateways, askMappedBanks, askProducts, type CarrierRow, isUPIBank } from './payInRequests';

/*
 * What there is to choose for a payment: products, then banks, then who carries it, then accounts. Each list keeps
 * what was chosen in it, and the amount with it, and asks for the next one.
 */

type Form = fn_ToBrokerAccountViewModel;

const carrierId = ({ sBankId }: CarrierRow) => sBankId;
const bankId = ({ sMasterBankId }: BankRow) => sMasterBankId;

export async function readProducts(form: Form): Promise<void> {
  const answer = await askProducts(form.questions.newest('products'));
  // No answer leaves hasFailed as it was; only an answer without a reply sets it.
  if (!answer) return;
  // Must be read before the next lines overwrite hasFailed and the chosen product.
  const isLacking = !form.PGProductSel || form.hasFailed;
  form.hasFailed = !answer.reply;
  if (!answer.reply) return;
  const { Table = [], Table1 = [], UPIDetails = [] } = answer.reply;
  // An empty table doesn't wipe the settings that came earlier.
  if (Table1.length > 0) form.PGConstantList = Table1;
  if (UPIDetails.length > 0) form.UPIDetails = UPIDetails;
  form.PGProductList = Table;
  const product = chosenAgain(Table, form.PGProductSel, ({ sProductId }) => sProductId, Table[1]);
  form.PGProductSel = product.row;
  // The change handler takes over from here, so the gateway and the banks aren't handled a second
  // time.
  if (product.isGone) return form.ProductSelectionChanged();
  const gateway = chosenAgain(form.PGUPIGateway, form.SelectedUPIGateway, carrierId);
  form.SelectedUPIGateway = gateway.row;
  if (gateway.isGone && form.BankingOption === 'UP') form.UPIID = form.AmountEntered = '';
  // A plain refresh that finds its product again stops here. Banks are read only on the first load
  // or after a failure.
  if (isLacking) await readBanksOrGateways(form);
}

export async function readBanksOrGateways(form: Form): Promise<void> {
  const { PGProductSel, BankingOption } = form;
  if (!isProduct(PGProductSel)) return;
  if (BankingOption === 'DC') return readGateways(form);
  const signal = form.questions.newest('banks');
  const answer = await loadBanks(PGProductSel.sProductId, signal, BankingOption);
  if (!answer) return;
  form.hasFailed = !answer.reply;
  if (!answer.reply) return;
  const { banks, defaults } = answer.reply;
  form.defaults = defaults;
  // Filtered before the usual bank is looked up, so a UPI entry can't be preselected as the
  // default.
  form.PGBankList = banks.filter((bank) => !isUPIBank(bankId(bank)));
  const usual = form.PGBankList.find((bank) => bankId(bank) === defaults.bankId);
  const { row, isGone } = chosenAgain(form.PGBankList, form.PGBankSelected, bankId, usual);
  form.PGBankSelected = row;
  await (isGone ? form.BankSelectionChanged() : readCarriers(form));
}

async function readGateways(form: Form): Promise<void> {
  const { PGProductSel, BankingOption, questions } = form;
  const answer = await askGateways(PGProductSel!, BankingOption, questions.newest('gateways'));
  if (!answer) return;
  form.hasFailed = !answer.reply;
  if (!answer.reply) return;
  form.GatewayList = answer.reply;
  // Row 0 is the prompt, so row 1 is the first real gateway to fall back on.
  const { row, isGone } = chosenAgain(form.GatewayList, form.GatewaySelected, carrierId, form.GatewayList[1]);
  form.GatewaySelected = row;
  if (isGone) form.AmountEntered = '';
}

/** For UPI it is known who carries a payment: only the accounts at the bank are asked for. */
export async function readCarriers(form: Form): Promise<void> {
  const { PGProductSel, PGBankSelected } = form;
  if (!PGProductSel || !isBank(PGBankSelected)) return;
  if (form.BankingOption === 'UP') return FillBankAccountDropdown(form, bankId(PGBankSelected));
  const answer = await askMappedBanks(PGProductSel, PGBankSelected, form.questions.newest('mapped banks'));
  if (!answer) return;
  form.hasFailed = !answer.reply;
  if (!answer.reply) return;
  form.PGMappedBankList = answer.reply;
  const { row, isGone } = chosenAgain(form.PGMappedBankList, form.PGMappedBankSelected, carrierId);
  form.PGMappedBankSelected = row;
  if (isGone) form.AmountEntered = '';
  // A carrier that is gone goes through the form's handler; one that stayed needs only its
  // accounts or broker code.
  await (isGone ? form.MappedBankSelectionChanged() : readForCarrier(form));
}

/** Some carriers need an account of the client's own, some the broker's code. */
export async function readForCarrier(form: Form): Promise<void> {
  const { key, rule } = form;
  // Both can run side by side as neither uses the other's result. A condition that isn't met puts
  // a plain value in the list, which Promise.all passes over.
  await Promise.all([
    key.blockThirdParty === '1' && FillBankAccountDropdown(form, key.masterId),
    rule.brokerCode && form.GetBrokerCode(),
  ]);
}

async function FillBankAccountDropdown(form: Form, bank: string): Promise<void> {
  const signal = form.questions.newest('accounts');
  const answer = await loadAccounts(form.PGProductSel!.sProductId, bank, signal, { errorTitle });
  if (!answer) return;
  form.hasFailed = !answer.reply;
  if (!answer.reply) return;
  const accounts = (form.BankAccList = answer.reply);
  // A prompt followed by one account leaves no real choice, so that account is taken.
  const isOnlyOne = accounts.length === 2 && accounts[0]!.sAccountNo === noAccount;
  const { defaults, BankAccSelected } = form;
  // The default account counts only at its own bank, since another bank could have the same
  // account number.
  const usual = isOnlyOne
    ? accounts[1]
    : accounts.find(({ sAccountNo }) => defaults.bankId === bank && sAccountNo === defaults.account);
  // The prompt isn't a choice to be kept; passing undefined lets the usual account take its place.
  const chosen = isAccount(BankAccSelected) ? BankAccSelected : undefined;
  const { row, isGone } = chosenAgain(form.BankAccList, chosen, ({ sAccountNo }) => sAccountNo, usual);
  form.BankAccSelected = row;
  if (isGone) form.AmountEntered = '';
  // Called even if the account stayed the same, unlike the clearing of the amount above.
  await form.AccountSelectionChanged();
}
