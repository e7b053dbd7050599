import { ScreenModel } from '@/core/ScreenModel';

/** The shell around every screen: side menu, shortcut footer and session. */
export class AppCtrl extends ScreenModel {}
