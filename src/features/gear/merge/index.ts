// Several pieces of equipment become a better one.
import { provide } from '#kit';
import { LayOnekeyMerage } from './LayOnekeyMerage.ts';

provide('s_EquipMerage', LayOnekeyMerage.getMe);
