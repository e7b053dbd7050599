import { shallowReactive } from 'vue';
import { whenSessionEnds } from '@/core/session';
import type { DepositoryAccount } from '@/trading/depositoryAccount';
import { visitDepositoryPage } from './depositoryPage';
import type { fn_HoldingViewViewModel } from './fn_HoldingViewViewModel';

/** A hold or a release that a bank has, and makes only once it is confirmed on the bank's own page. */
export interface Unconfirmed {
  /** "hold of 30 HARBOURBNK". */
  name: string;
  account: DepositoryAccount;
  /** What leads to the page. */
  data: string;
}

/** Those whose page the client has not opened yet. */
export const unconfirmed = shallowReactive(new Set<Unconfirmed>());

export const whereToConfirm = ({ name, account }: Unconfirmed): string =>
  `Your ${name} is to be confirmed on the page of ${account.bank.sDPBankName}.`;

/** With a tap: a browser holds back what opens by itself. */
export function openToConfirm(model: fn_HoldingViewViewModel, one: Unconfirmed): Promise<void> {
  unconfirmed.delete(one);
  return visitDepositoryPage(model, one.account, one.data);
}

whenSessionEnds(() => unconfirmed.clear());
