import { reactive } from 'vue';

/**
 * Base of screen models and controllers. `this` is reactive from the first field on, in methods and in
 * callbacks alike. Compare and store objects as read from the model, never a raw copy kept aside.
 */
export abstract class ScreenModel {
  constructor() {
    return reactive(this);
  }
}

/**
 * A screen's controller. Its host calls these as the screen is built, shown, left and dropped; a cached
 * screen is entered and left many times.
 */
export interface ScreenController {
  loaded?(): void;
  entering?(): void;
  entered?(): void;
  leaving?(): void;
  left?(): void;
  destroyed?(): void;
}
