import { menuItemService } from '@/core/services/menuItemService';

/** The catalogue of the run: start-up loads it, the shell draws its menus from it. */
export const menus = new menuItemService();
