import { reactive } from 'vue';

/**
 * Base of screen models and controllers. `this` is reactive from the first field on, in methods and in
 * callbacks alike. Compare and store objects as read from the model, never a raw copy kept aside.
 */
export abstract class ScreenModel {
  constructor() {
    return reactive(this) as this;
  }
}
