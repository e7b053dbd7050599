/*
 * Checks that a menu record whose path the router can't parse is logged once and adds no route,
 * while `AddStates` itself does not throw.
 */
import { expect, it, vi } from 'vitest';
import { Global } from '@/core/Global';
import { router } from '@/core/navigation';
import type { AppMenuRecord } from '@/core/services/menuItemService';
import { AddStates } from './routes';

it('leaves out a menu record that no screen can be made of', () => {
  const log = vi.fn();
  Global.LogManager = { WriteLog: log } as never;
  AddStates({ sMenuName: 'Main.Cut', sMenuURL: '/:a(((', nAbstract: '1' } as AppMenuRecord);
  expect(log).toHaveBeenCalledOnce();
  expect(router.hasRoute('Main.Cut')).toBe(false);
});
