// Who may carry an artifact, what it gives him, and what the server says to all that is done with one.
import type { Id } from '#gen/net';
import {
  AttrUtils,
  CardUtils,
  type EntityCard,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  isUnlocked,
  LT,
  MgrCmn,
  once,
  raise,
  ToXing,
} from '#kit';
import { FindLBGodWeaponIntel, FindLbGodWeapon, idle, levelOf, wornBy } from './artifacts.ts';

/** Global value: the stars that a hero needs. */
const STARS = 417;
/** Global value: the level that he needs. */
const LEVEL = 418;

export class MgrGodWeaponEquip extends MgrCmn {
  static getMe = once(() => new MgrGodWeaponEquip());
  FindLbGodWeapon = FindLbGodWeapon;
  FindLBGodWeaponIntel = FindLBGodWeaponIntel;
  override on = this.msgs({
    '3.175': ({ thecode, itemonlyid, newlev }) => {
      const lying = GlobalData.GetBag.items.get(itemonlyid);
      if (thecode) return;
      if (lying) lying.param1 = newlev;
      else GlobalRef.s_CEquipMgr.UpdateOneEquip(itemonlyid, 'param1', newlev);
      raise('itemCmdUpdateBagItem', { type: 'ItmSubInit' });
    },
    '2.105': ({ thecode, gotitems }) => !thecode && GlobalRef.LayGotEasy.OpenLay(gotitems),
    '3.184': ({ thecode, srconlyid, newiteminfo }) => {
      const worn = GlobalRef.s_CEquipMgr.GetEquipByOID(srconlyid);
      if (thecode || !worn || !newiteminfo) return;
      worn.dwBaseId = newiteminfo.dwBaseID;
      GlobalRef.MgrHeroLay.refresh();
    },
  });
  override MgrInit() {
    AttrUtils.bindFuncExt('hero', (hero) => this.GetAbiByOID(hero));
    CardUtils.getMe().bindTip((hero) => this.ChkRDFairy(hero));
  }
  GetAbiByOID(hero: Id) {
    const worn = wornBy(hero);
    return (worn && levelOf(worn)?.attr) ?? [];
  }
  /** Whether a hero is far enough for one; with `tip` the player is told what lacks. */
  ChkIsLock({ Star, Lev }: EntityCard, tip = false) {
    const [stars, level] = [GlobalID.getVal(STARS), GlobalID.getVal(LEVEL)];
    const may = Star >= stars && Lev >= level;
    if (!may && tip) FlowTextUtils.message(LT('英雄达到') + ToXing(stars) + level + LT('级开启'));
    return may;
  }
  ChkRDFairy(hero: EntityCard, tip = false) {
    const open = isUnlocked(FunctionID.FID_Xianqi);
    return open && this.ChkIsLock(hero, tip) && !wornBy(hero.OnlyID) && idle().length > 0;
  }
}
