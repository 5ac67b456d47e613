// Artifacts, of which a hero carries one.
import { provide } from '#kit';
import { LayGodWeapon, LayGodWeaponInten } from './LayGodWeapon.ts';
import { LayGodWeaponList } from './LayGodWeaponList.ts';
import { MgrGodWeaponEquip } from './MgrGodWeaponEquip.ts';

// Getters are handed over, not instances.
provide('s_GodWeapon', MgrGodWeaponEquip.getMe);
provide('LayGodWeapon', LayGodWeapon.getMe);
provide('LayGodWeaponInten', LayGodWeaponInten.getMe);
provide('LayGodWeaponList', LayGodWeaponList.getMe);
// A second name for the same tip: both share one getter, and `once` makes them yield the same
// instance.
provide('TipsFairy', LayGodWeapon.getMe);
