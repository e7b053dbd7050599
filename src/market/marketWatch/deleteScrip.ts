import type { ScripId } from '@/channel/ScripMap';
import { Global } from '@/core/Global';
import { logFailure } from '@/core/logFailures';
import type { ProfileEntry } from '@/core/Profile';
import { forgetContent, removeFromContent } from '../watchLists/contents';
import { deleteScripOfProfile, isDone } from '../watchLists/requests';

/** Takes a scrip out of a list on the server; false when it may still be there, and nothing after the session's end. */
export async function deleteScrip(profile: ProfileEntry, scrip: ScripId): Promise<boolean | undefined> {
  const { ProfileId } = profile;
  removeFromContent(ProfileId, scrip);
  const answer = await deleteScripOfProfile(profile, scrip);
  if (!answer) return undefined;
  if (isDone(answer)) {
    // The list may have been loaded again before the server had deleted the scrip.
    removeFromContent(ProfileId, scrip);
    return true;
  }
  const text = 'Could not delete marketwatch scrip ';
  logFailure(text, 'fn_DeleteMarketWatchScripCompleted', 'tr_MarketWatch');
  Global.Popup.showAlert(Global.AppMsgBoxTitle, 'Watchlist not updated successfully.');
  forgetContent(ProfileId);
  return false;
}
