import { expect, test } from './app';

test('a first start opens the quick tour', async ({ app }) => {
  await expect(app.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
});

for (const kind of ['refused', 'nonsense', 'dropped'] as const) {
  test(`a start whose configuration is ${kind} says so, and works on "Retry"`, async ({ page, broker }) => {
    broker.faults.plan('LoadApplicationConfigurationForApps', kind);
    await page.goto(broker.address);
    await expect(page.getByRole('alert')).toContainText('could not start');
    broker.faults.clear();
    await page.getByRole('button', { name: 'Retry' }).click();
    await expect(page.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
  });
}

test('a second start takes the masters from the device', async ({ app, broker }) => {
  await expect(app.getByRole('heading', { name: 'Quick tour' })).toBeVisible();
  broker.calls.length = 0;
  await app.reload();
  await expect(app.getByRole('heading').first()).toBeVisible();
  expect(broker.calls).toContain('GetModuleVersionInfoForApps');
  expect(broker.calls).not.toContain('LoadApplicationConfigurationForApps');
  expect(broker.calls).not.toContain('GetAppsMenu');
});
