/*
 * Asks the vendor for forthcoming results page by page, reading the configured page size for each
 * request.
 */
import { pageSize } from '../../vendor/pageSize';
import { vendor } from '../../vendor/vendor';
import { InformationList } from '../InformationList';

export class fn_ForthcomingResultsViewModel extends InformationList {
  protected override ask(page: number, signal: AbortSignal) {
    return vendor(signal).getForthComingResults(page, pageSize());
  }
}
