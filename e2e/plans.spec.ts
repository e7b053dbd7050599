/*
 * Takes a systematic plan through its life as a client sees it: refused, registered, changed and
 * stopped. The steps build on one another, since the plan that is stopped at the end is the one
 * registered at the start.
 */
import { expect, test } from './app';
import { button, field, screenTitle } from './controls';
import { enterPlan } from './orders';
import { logIn, openMenu, skipTour } from './users';

test.beforeEach(({ page }) => skipTour(page));

test('a client registers a plan, changes it and stops it', async ({ app }) => {
  await logIn(app);
  const menu = await openMenu(app);
  await menu.getByText('Systematic plans').click();
  await menu.getByText('New plan').click();
  // Five installments are one short of the minimum of 6, so the first Submit must be refused at
  // the field.
  await enterPlan(app, 5);
  await button(app, 'Submit').click();
  const refusal = 'Min: 6 Max: 104 No. of Installments must be between 6 and 104';
  await expect(field(app, 'No. of Installments')).toHaveAccessibleDescription(refusal);
  await field(app, 'No. of Installments').fill('8');
  await button(app, 'Submit').click();
  // A double press must not register the plan twice; the single weekly row in the list below shows
  // that.
  await button(app, 'Confirm').dblclick();
  await expect(app.getByText('Your plan in CALDERA is registered')).toBeVisible();

  await button(app, 'My plans').click();
  await expect(screenTitle(app, 'My plans')).toBeVisible();
  const rows = app.getByRole('listitem');
  await expect(rows.filter({ hasText: 'Weekly · Monday' })).toHaveCount(1);
  await rows.filter({ hasText: 'KESARFOODS' }).getByRole('button').first().click();
  await button(app, 'Modify').click();
  await field(app, 'Quantity').fill('12');
  await button(app, 'Submit').click();
  await button(app, 'Confirm').click();
  await expect(app.getByText('in KESARFOODS is changed')).toBeVisible();
  await button(app, 'My plans').click();

  await rows.filter({ hasText: 'CALDERA' }).getByRole('button').first().click();
  await button(app, 'Stop').click();
  // Start takes the place of Stop once the plan has stopped.
  await expect(button(app, 'Start')).toBeVisible();
});
