import { AjaxCall, type OnReply } from '@/core/gateway';
import { Global } from '@/core/Global';

/** Asks the main service. A failure arrives as an empty reply. */
export function ask(method: string, request: string, onReply: OnReply): void {
  AjaxCall(Global.URL_ZENTRAWCF, method, request, onReply, () => onReply({}));
}
