/*
 * Tests how the app starts, and how it recovers when something it needs is refused, late,
 * unreadable or absent. Faults are set before the page is loaded, because the requests in question
 * go out during the start. A failed start must show an alert or a notice, and a retry or a reload
 * must then get through. Several tests name the failure they provoke with `causesFailureIn` before
 * they bring it about.
 */
import { causesFailureIn, expect, test } from './app';

test('a first start opens the quick tour', async ({ app }) => {
  await expect(app.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
});

// Three ways for the same request to fail make three tests with the same expectations.
for (const kind of ['refused', 'nonsense', 'dropped'] as const) {
  test(`a start whose configuration is ${kind} says so, and works on "Retry"`, async ({ page, broker }) => {
    causesFailureIn('LoadDataAfterNWAvailable');
    broker.faults.plan('LoadApplicationConfigurationForApps', kind);
    await page.goto(broker.address);
    await expect(page.getByRole('alert')).toContainText('could not start');
    broker.faults.clear();
    await page.getByRole('button', { name: 'Retry' }).click();
    await expect(page.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
  });
}

test('a slow start says so, and can be begun again', async ({ page, broker }) => {
  broker.faults.hold('LoadMessageMasterForApps');
  await page.goto(broker.address);
  await expect(page.getByRole('alert')).toContainText('Still starting');
  // The test does not let the held call go: “Retry” has to get the start through.
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
});

test('a menu that leads nowhere is refused, and not kept for the next start', async ({ page, broker }) => {
  causesFailureIn('LoadDataAfterNWAvailable');
  // The answer reports success but holds a sentence where the menu should be, so the app has to
  // look at the content and not just at the flag.
  await page.route('**/GetAppsMenu', (route) =>
    route.fulfill({ json: { ResponseStatus: true, ResponseString: 'Object moved' } }),
  );
  await page.goto(broker.address);
  await expect(page.getByRole('alert')).toContainText('could not start');
  await page.unroute('**/GetAppsMenu');
  // If the bad menu had been kept on the device, this start would read it and fail again.
  await page.reload();
  await expect(page.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
});

test('a copy on the device that can not be read ends one start only', async ({ app }) => {
  causesFailureIn('LoadDataAfterNWAvailable');
  await expect(app.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
  // The text is valid JSON, so parsing succeeds and the trouble comes with the null inside.
  await app.evaluate(() => localStorage.setItem('MENUINFO', '[null]'));
  await app.reload();
  await expect(app.getByRole('alert')).toContainText('could not start');
  await app.getByRole('button', { name: 'Retry' }).click();
  // The bad copy is gone after one failure, and the login follows because the first start has
  // shown the tour.
  await expect(app.getByLabel('User ID')).toBeVisible();
});

test('a browser that forbids storage starts the app all the same', async ({ page, broker }) => {
  // This runs before the page's own scripts. The getter throws as soon as `localStorage` is
  // touched, so even looking whether it exists has to be guarded.
  await page.addInitScript(() =>
    Object.defineProperty(window, 'localStorage', {
      get: () => {
        throw new DOMException('Storage is forbidden', 'SecurityError');
      },
    }),
  );
  await page.goto(broker.address);
  await expect(page.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
});

test('a screen whose script did not arrive comes with "Retry"', async ({ page, broker }) => {
  causesFailureIn('screenHost');
  await page.route('**/assets/WalkThrough*.js', (route) => route.abort());
  await page.goto(broker.address);
  await expect(page.getByText('This screen could not be loaded.')).toBeVisible();
  await page.unroute('**/assets/WalkThrough*.js');
  await page.getByRole('button', { name: 'Retry' }).click();
  await expect(page.getByLabel('User ID')).toBeVisible();
});

test('a second start takes the masters from the device', async ({ app, broker }) => {
  await expect(app.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
  // Emptying the array in place keeps the one that the broker holds; what it lists from here on
  // belongs to the second start.
  broker.calls.length = 0;
  await app.reload();
  // The calls are looked at after a heading is up, so that the absences below are not just calls
  // still to come.
  await expect(app.getByRole('heading').first()).toBeVisible();
  expect(broker.calls).toContain('GetModuleVersionInfoForApps');
  expect(broker.calls).not.toContain('LoadApplicationConfigurationForApps');
  expect(broker.calls).not.toContain('GetAppsMenu');
});
