import { expect, type Page } from '@playwright/test';
import { screenTitle } from './controls';

/** Lets the next start of the app be a later one: no quick tour. */
export const skipTour = (page: Page) => page.addInitScript(() => localStorage.setItem('Walkthrough', '1'));

/** Lets the next start of the app find a guest who signed up earlier. */
export async function beGuest(page: Page): Promise<void> {
  await skipTour(page);
  await page.addInitScript(() => {
    localStorage.setItem('GuestUserEmail', 'meera.k@practice.example');
    localStorage.setItem('GuestUserMobileNo', '9800000001');
  });
}

/** Logs a practice client in, whoever used the device before. */
export async function logIn(page: Page, userId = 'AB1234'): Promise<void> {
  const otherUser = page.getByRole('button', { name: 'Other user?' });
  // While one screen slides over another there may be two.
  await expect(otherUser.or(page.getByLabel('User ID'))).toHaveCount(1);
  if (await otherUser.isVisible()) await otherUser.click();
  await page.getByLabel('User ID').fill(userId);
  await page.getByLabel('Password', { exact: true }).fill('Practice1!');
  await sendLogin(page);
  await expect(page.getByLabel('User ID')).toBeHidden();
}

/** The market has a button of this name too, until the login has slid over it. */
export async function sendLogin(page: Page): Promise<void> {
  const login = page.getByRole('button', { name: 'Log in', exact: true });
  await expect(login).toHaveCount(1);
  await login.click();
}

/** The MPIN of practice clients logs in who was here last. */
export async function logInByMPIN(page: Page, mpin = '2580'): Promise<void> {
  for (const digit of mpin) await page.getByRole('button', { name: digit, exact: true }).click();
}

export async function openMenu(page: Page) {
  const opener = page.getByRole('button', { name: 'Menu', exact: true });
  // While one screen slides over another there are two.
  await expect(opener).toHaveCount(1);
  await opener.click();
  const menu = page.locator('ion-menu');
  await expect(menu.locator('.menu-inner').first()).toBeInViewport({ ratio: 0.99 });
  return menu;
}

/** Opens a screen that stands under a group of the side menu. */
export async function openFromMenu(page: Page, group: string, title: string): Promise<void> {
  const menu = await openMenu(page);
  const heading = menu.getByRole('button', { name: group, exact: true }).first();
  if ((await heading.getAttribute('aria-expanded')) !== 'true') await heading.click();
  await menu.getByText(title, { exact: true }).click();
  await expect(screenTitle(page, title)).toBeVisible();
}

/** From the login screen to the one-time password that confirms the guest's mobile number. */
export async function signUpAsGuest(page: Page, mobile: string): Promise<void> {
  await page.getByRole('button', { name: 'Look around as a guest' }).click();
  await page.getByRole('button', { name: 'Sign up as a guest' }).click();
  await expect(screenTitle(page, 'Guest Login')).toBeHidden();
  await page.getByLabel('Username').fill('Meera');
  await page.getByLabel('E-mail ID').fill('Meera.K@example.com');
  await page.getByLabel('Mobile').fill(mobile);
  await page.getByLabel('Password', { exact: true }).fill('lookaround');
  const again = page.getByLabel('Confirm Password', { exact: true });
  await again.fill('lookaway');
  // The tap that leaves a wrong field lands, although the field's error moves the rest down.
  await page.getByRole('checkbox').check();
  await expect(page.getByText('The two passwords differ.')).toBeVisible();
  await again.fill('lookaround');
  await page.getByRole('button', { name: 'Sign In' }).click();
}
