/*
 * Carries out what a user picks for a row of scan results: an order, an alert, a watchlist entry
 * or its news. Each action gets the full scrip through `scripOf` and ends silently if it returns
 * none. Checks of login and permission come before that, so a refused tap neither asks for details
 * nor supersedes an action under way.
 */
import { ctrlAlert } from '@/alerts/ctrlAlert';
import type { fn_Scrip } from '@/core/fn_Scrip';
import { Global } from '@/core/Global';
import { isLoginAllowed } from '@/core/permissions';
import { Questions } from '@/core/Questions';
import { detailsOf, type Side } from '@/trading/openOrder';
import { GlobalNewsIndicator, newsOf } from '../news';
import { HandleAddAlert, PopulateOE } from '../rowActions';
import { ctrlWatchlist } from '../watchLists/ctrlWatchlist';
import type { ScannerResultRow } from './scanRow';

/**
 * Shared by all rows and actions: tapping News on one row while Alert on another still waits
 * leaves only the news to open.
 */
const questions = new Questions();

/** A scan doesn't say all of a scrip: the first action on a row asks for the rest. Of two taps the last one counts. */
async function scripOf(row: ScannerResultRow): Promise<fn_Scrip | undefined> {
  // Taken even when the details are already there, so that this tap still overrides an earlier one
  // that is waiting.
  const signal = questions.newest();
  // Kept on the row, so later actions on it need no request; while nothing is stored, the next tap
  // asks again.
  row.ScripDetails ??= await detailsOf(row, signal);
  return signal.aborted ? undefined : row.ScripDetails;
}

export async function PlaceOrder(side: Side, row: ScannerResultRow): Promise<void> {
  if (!Global.User.QCToken) return Global.Popup.showConfirmAction();
  if (!isLoginAllowed(row.MktSegId)) return;
  const ScripDetail = await scripOf(row);
  // The prices are those of the scan row, not of the fetched details.
  if (ScripDetail) PopulateOE({ ScripDetail, LTP: row.LTP, ClosePrice: row.ClosePrice }, side);
}

async function setAlert(row: ScannerResultRow): Promise<void> {
  if (!Global.User.QCToken) {
    return Global.Popup.showAlert('Alert error', 'you can use this functionality after login');
  }
  if (!HandleAddAlert()) return;
  const scrip = await scripOf(row);
  if (scrip) new ctrlAlert().ShowPopUpForAlert(scrip);
}

async function addToWatchList(row: ScannerResultRow): Promise<void> {
  const scrip = await scripOf(row);
  if (scrip) new ctrlWatchlist().ShowPopUpForWatchList(scrip);
}

async function showNews(row: ScannerResultRow): Promise<void> {
  const scrip = await scripOf(row);
  if (!scrip) return;
  const headlines = newsOf(scrip).map(({ headline }) => headline);
  // Without headlines the joined text is empty, which brings the sentence instead.
  Global.Popup.showAlert(row.Symbol, headlines.join('\n') || `There is no news of ${row.Symbol} today.`);
  GlobalNewsIndicator(scrip);
}

export const popoverArray = [
  { title: 'Alert', run: setAlert },
  { title: 'Watchlist', run: addToWatchList },
  { title: 'News', run: showNews },
] as const;
