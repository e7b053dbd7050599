import { C_S_ON } from '@/core/constants';
import { Global } from '@/core/Global';

/** Whether the broker has switched something on. */
export const isOn = (key: string): boolean => Global.dConfigMaster[key] === C_S_ON;
