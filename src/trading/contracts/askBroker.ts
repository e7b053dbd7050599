/*
 * Wraps the two callbacks of askForContracts in one promise; the second callback resolves it with
 * undefined rather than rejecting.
 */
import type { WebServiceResponse } from '@/core/gateway';
import { askForContracts, type ContractQuestion } from '../exchManager/scripLookups';

export const askBroker = (
  method: string,
  question: ContractQuestion,
): Promise<WebServiceResponse | undefined> =>
  new Promise((resolve) => askForContracts(method, question, resolve, () => resolve(undefined)));
