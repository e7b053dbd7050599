import type { Pages } from '..';
import { html } from '../../web/replies';

/** A bank that shows shares on its own page. The app closes it when it says that everything is read. */
export const pages: Pages = {
  DPGateway: () =>
    html(`<!doctype html>
<html lang="en">
  <meta charset="utf-8" />
  <meta name="viewport" content="width=device-width" />
  <title>Meru Bank</title>
  <link rel="stylesheet" href="/pages/page.css" />
  <h1>Meru Bank</h1>
  <p>Your broker asks to see your shares.</p>
  <button onclick="done.textContent = 'EMBERON_LOADING_COMPLETED'">Allow</button>
  <p id="emberonSuccessMessage"></p>
  <script>const done = document.getElementById('emberonSuccessMessage');</script>
</html>`),
};
