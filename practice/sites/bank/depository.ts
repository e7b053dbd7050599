import type { Pages } from '..';
import { page } from '../../web/replies';

/** A bank that shows shares on its own page. The app closes it when it says that everything is read. */
export const pages: Pages = {
  DPGateway: () =>
    page(
      'Meru Bank',
      `<p>Your broker asks to see your shares.</p>
  <button onclick="done.textContent = 'EMBERON_LOADING_COMPLETED'">Allow</button>
  <p id="emberonSuccessMessage"></p>
  <script>const done = document.getElementById('emberonSuccessMessage');</script>`,
    ),
};
