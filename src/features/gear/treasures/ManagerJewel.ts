// Spirit treasures: who may wear one, what heroes gain by it, and what the server tells of all that is done with one.
import { TblCard, TplFuncOpen } from '#gen/tables';
import {
  AttrUtils,
  askReturns,
  CardUtils,
  Cmd,
  type EntityItem,
  FunctionID,
  GlobalID,
  GlobalRef,
  ItemCopy,
  MgrCmn,
  maxEquip,
  once,
  ResTypeEm,
  row,
  sendOnce,
  wornIn,
} from '#kit';
import { follow, gainOf, isTreasure, refundOf, wearer } from './treasures.ts';

/** Global value: the stars that a hero needs. */
const STARS = 222;
/** Global value: what a reset costs. */
const RESET = 323;
/** Where heroes wear one. */
const PLACE = 4;

const gains = (worn: readonly EntityItem[], card: number) =>
  worn.filter(isTreasure).flatMap((item) => gainOf(item, row(TblCard, { id: card })?.camp));

export class ManagerJewel extends MgrCmn {
  static getMe = once(() => new ManagerJewel());
  override on = this.msgs({
    '3.107': ({ thecode, itemonlyid, newilev, nparm }) => {
      if (!thecode) follow(itemonlyid, newilev, nparm);
    },
    '3.164': ({ thecode, querymsg, newlev, nparm }) => {
      if (!thecode && querymsg) follow(querymsg.itemonlyid, newlev, nparm);
    },
    '3.138': ({ retCode, itemOnlyId }) => {
      if (!retCode) follow(itemOnlyId, 0, 0);
    },
  });
  override MgrInit() {
    AttrUtils.bindFuncExt('hero', (hero) =>
      gains(GlobalRef.s_CEquipMgr.GetHeroEquips(hero) ?? [], GlobalRef.EntityCardMgr.FindByOnlyID(hero)?.CardID ?? 0),
    );
    AttrUtils.bindFuncExt('shownHero', ({ equips = [], cardid }) =>
      gains(
        equips.map((piece) => ('i64ItemID' in piece ? ItemCopy.Copy(piece) : piece)),
        cardid,
      ),
    );
    CardUtils.getMe().bindTip((hero) => Boolean(hero.Tpl?.CanWearLingBao && maxEquip(hero.Star, wornIn(hero, PLACE))));
  }
  get cardStar() {
    return GlobalID.getVal(STARS);
  }
  get worldLev() {
    return row(TplFuncOpen, FunctionID.FID_Lingbao)?.worldLev ?? 0;
  }
}
/** Its levels are given up for what they took. */
export function reset(item: EntityItem) {
  const cost = { coinType: ResTypeEm.RTE_YB, cost: GlobalID.getVal(RESET) };
  const { i64Id: itemOnlyId } = item;
  const { cardonlyid: cardonlyId } = wearer(itemOnlyId);
  askReturns({ title: '灵宝重置', words: '重置后灵宝回到初始等级，并返还：', items: refundOf(item), cost, ok: '重置' }, () => {
    sendOnce(Cmd.resetTreasure, { itemOnlyId, ...(cardonlyId && { cardonlyId }) });
  });
}
