import type { RefresherCustomEvent } from '@ionic/vue';
import { defineCustomElement as defineRefresher } from '@ionic/core/components/ion-refresher.js';
import { defineCustomElement as defineContent } from '@ionic/core/components/ion-refresher-content.js';
import { h } from 'vue';

defineRefresher();
defineContent();

/** Pulling a list down reads it again. Taken from the library of all controls, this would be in the first script. */
export function PullToRefresh({ refresh }: { refresh: () => Promise<unknown> }) {
  const pulled = async ({ target }: RefresherCustomEvent) => {
    await refresh();
    await target.complete();
  };
  return h('ion-refresher', { slot: 'fixed', 'on:ionRefresh': pulled }, [
    h('ion-refresher-content', { pullingText: 'Pull to refresh', refreshingSpinner: 'crescent' }),
  ]);
}
PullToRefresh.props = ['refresh'];
