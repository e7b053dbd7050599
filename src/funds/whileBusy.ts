import { ViewGlobal } from '@/core/ViewGlobal';

let underWay = 0;

/** Shows that the app is busy until the last of what was asked for has ended, however it ends. */
export async function whileBusy<Result>(work: Promise<Result>): Promise<Result> {
  underWay++;
  ViewGlobal.Progress.showLoader();
  try {
    return await work;
  } finally {
    if (--underWay === 0) ViewGlobal.Progress.hideLoader();
  }
}
