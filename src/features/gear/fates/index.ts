// Fate stones, which heroes wear and which devour each other.
import { provide } from '#kit';
import './cells.ts';
import { FatePage } from './FatePage.ts';
import { LayMGEatChoose } from './LayMGEatChoose.ts';
import { ManagerFateLibrary, TipMGBag } from './lists.ts';
import { MgrMingGeEquip } from './MgrMingGeEquip.ts';
import { TipMingGe } from './TipMingGe.ts';
import { TipsFateEquip } from './TipsFateEquip.ts';

// Makes the fate screens and their manager known to the rest by name. Each name is bound to a
// getMe function, not to its result, and cells.ts is imported for its side effects alone.
provide('s_MingGe', MgrMingGeEquip.getMe);
provide('FatePage', FatePage.getMe);
provide('TipMingGe', TipMingGe.getMe);
provide('TipsFateEquip', TipsFateEquip.getMe);
provide('TipMGBag', TipMGBag.getMe);
provide('ManagerFateLibrary', ManagerFateLibrary.getMe);
provide('LayMGEatChoose', LayMGEatChoose.getMe);
