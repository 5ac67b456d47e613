// Treasures, artifacts and ornaments are taken apart.
import { provide } from '#kit';
import { LayEquipResolve } from './LayEquipResolve.ts';

provide('s_EquipResolve', LayEquipResolve.getMe);
