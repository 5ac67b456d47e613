// A piece of equipment, and what it becomes: a higher one by breaking through, or a strong one by the levels of another.
import type { CmdIn } from '#gen/net';
import { qianghuazhuanyiUI, zhuangbeitupoUI } from '#gen/ui';
import {
  Cmd,
  cell,
  costOf,
  EntityCardMgr,
  EntityItem,
  GlobalData,
  GlobalID,
  GlobalRef,
  ItemEm,
  ItemPicker,
  LT,
  once,
  raise,
  richText,
  sendOnce,
  set,
  showIcon,
  sorted,
  TipBox,
  TipsCmn,
} from '#kit';
import { latest } from '../pieces.ts';

/**
 * The optype by which the forge request asks for breaking through.
 */
const BREAK = 1;
/** The global value that limits the transfers of a day. */
const A_DAY = 160;
declare module '#gen/ui' {
  interface CellRecords {
    RTEquipOp: { equip: EntityItem | undefined; tap?: () => void };
  }
}
cell('RTEquipOp', (k, { equip, tap }, self) => {
  showIcon(k.ctn, equip);
  k.name.text = equip?.baseInfo?.name ?? LT('请选择装备');
  // A given tap wins, otherwise a piece opens its own tip. With neither, the tap becomes
  // undefined, which also clears what a reused cell had before.
  self.tap = tap ?? (equip && (() => GlobalRef.EquipTipTuPo.Open(equip)));
});
/** What it would be, with all that is in it. */
export const becoming = (id: number, { swlev, swhislev, swskillinfo, gems }: EntityItem) =>
  set(new EntityItem(id), { swlev, swhislev, swskillinfo, gems });
/**
 * Gives -1 when nobody wears the piece; callers have to check for that before they send the id.
 */
export const ownerOf = ({ i64Id }: EntityItem) => GlobalRef.s_CEquipMgr.GetOidByEquip(i64Id);

export class TipEquipGrade extends TipsCmn<zhuangbeitupoUI, EntityItem> {
  static getMe = once(() => new TipEquipGrade(zhuangbeitupoUI));
  override onOpen = this.whileOpen({ '3.180': () => this.Redraw(), itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnBreak: () => {
      const { m_Data: item } = this;
      if (!item) return;
      const cardonlyid = ownerOf(item);
      // The key names the piece and not the deed, so breaking through, advancing and moving levels
      // share one key for the same piece.
      sendOnce(Cmd.forge, { optype: BREAK, itemonlyid: item.i64Id, ...(cardonlyid !== -1 && { cardonlyid }) }, `piece ${item.i64Id}`);
    },
  });
  override Draw(told: EntityItem) {
    const { ui } = this;
    // The screen may have been opened with an entity that is out of date by now, so drawing starts
    // from the present one.
    const equip = latest(told);
    const { tupoDstEquipId, tupoConsumeRes: coin, tupoConsumeProp: things = [] } = equip.equipInfo ?? {};
    ui.boxEquipSrc.dataSource = { equip };
    ui.boxBreak.visible = Boolean(tupoDstEquipId);
    ui.labMax.visible = !tupoDstEquipId;
    // With nothing to become, the piece stands alone further to the right and the box shrinks; the
    // boxes for result and price are not filled.
    ui.boxEquipSrc.x = tupoDstEquipId ? 117 : 254;
    ui.boxAll.height = tupoDstEquipId ? 380 : 210;
    if (!tupoDstEquipId) return;
    ui.boxEquipDst.dataSource = { equip: becoming(tupoDstEquipId, equip) };
    ui.boxCostRes.dataSource = coin && { coinType: coin.type, cost: coin.value, bare: true };
    ui.boxCosts.dataSource = things.map(costOf);
  }
}

export class MgrEquipIntenTrans extends TipsCmn<qianghuazhuanyiUI, EntityItem> {
  static getMe = once(() => new MgrEquipIntenTrans(qianghuazhuanyiUI));
  /** Used today. */
  #used = 0;
  #target: EntityItem | undefined;
  override on = this.msgs({
    '2.12': ({ dayintentime }) => {
      // The server counts the transfers; this side just keeps the number it was told last.
      this.#used = dayintentime;
      this.Redraw();
    },
    '3.162': (b) => this.#moved(b),
  });
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({ btnTrans: () => this.#ask() });

  override Closed() {
    this.#target = undefined;
  }
  /** What lies in the bag and could take the levels over: of equal pieces, one. */
  #takers(from: EntityItem) {
    // A taker must be of the same place and subtype, must not have expired, must allow
    // strengthening, and must have reached less than the source. Equal levels are left out, as
    // nothing would be gained.
    const fits = GlobalData.GetBag.getItemsByType(ItemEm.ItemEm_Wuqi).filter(
      ({ equipInfo, baseInfo, swhislev, expired }) =>
        !expired &&
        equipInfo?.qianghuaLimit &&
        equipInfo.index === from.equipInfo?.index &&
        baseInfo?.subType === from.baseInfo?.subType &&
        swhislev < from.swhislev,
    );
    // A later entry replaces an earlier one in a Map, so going backwards keeps the piece that came
    // first in the bag. Of A1 and A2 with the same key, A1 remains.
    const kinds = new Map(fits.toReversed().map((item) => [`${item.dwBaseId}/${item.swskillinfo}`, item]));
    // Negated to sort downwards: quality first, then stars, then level.
    return sorted(
      [...kinds.values()],
      (item) => -(item.baseInfo?.quality ?? 0),
      (item) => -(item.equipInfo?.star ?? 0),
      (item) => -item.swhislev,
    );
  }
  #choose(from: EntityItem) {
    ItemPicker.getMe().open({
      title: '选择装备',
      offer: () => this.#takers(from),
      chosen: this.#target ? [this.#target] : [],
      most: 1,
      byHand: true,
      // An empty choice gives undefined here, which takes the former target away.
      done: ([target]) => {
        this.#target = target;
        this.Redraw();
      },
    });
  }
  /** What was chosen, as long as it lies in the bag. */
  get #taker() {
    // Looked up by id at each reading, so a target that was sold or put on since no longer counts.
    return GlobalData.GetBag.items.get(this.#target?.i64Id ?? 0);
  }
  override Draw(told: EntityItem) {
    const { ui } = this;
    const from = latest(told);
    const most = GlobalID.getVal(A_DAY);
    const taker = this.#taker;
    // The preview shows the higher of both levels: 7 over 3 gives 7. After the move the source has
    // 0 and the taker 7, so the maximum equals the taker's own and the button is locked.
    const swhislev = Math.max(from.swhislev, taker?.swhislev ?? 0);
    ui.boxEquipSrc.dataSource = { equip: from };
    ui.boxEquipDst.dataSource = {
      equip: taker && set(new EntityItem(taker.dwBaseId), { swhislev }),
      tap: () => this.#choose(from),
    };
    ui.labTime.text = `今日剩余次数：${most - this.#used}/${most}`;
    ui.btnTrans.disabled = !taker || taker.swhislev === swhislev; // it has them already
  }
  #ask() {
    const { m_Data: from } = this;
    const to = this.#taker;
    if (!from || !to) return;
    const owner = ownerOf(from);
    // The owner may be something other than a hero card. A known card is sent as srccardonlyid,
    // another owner as srclordonlyid, and a piece that nobody wears leaves both at 0.
    const hero = owner !== -1 && EntityCardMgr.getMe().getCard(owner) !== undefined;
    const request = {
      scritemonlyid: from.i64Id,
      taritemonlyid: to.i64Id,
      srccardonlyid: hero ? owner : 0,
      srclordonlyid: hero || owner === -1 ? 0 : owner,
    };
    const go = () => {
      // Checked when the player confirms, since an earlier request may have been answered
      // meanwhile. With 0 here and 7 there, going on would spend a transfer to wipe out the 7.
      if (latest(from).swhislev <= latest(to).swhislev) return; // they have moved since the question
      sendOnce(Cmd.moveStrengthening, request, `piece ${from.i64Id}`);
    };
    // Levels that would be overwritten need a yes first; a target at 0 loses nothing and is sent
    // at once.
    if (to.swhislev) TipBox.STip(richText('目标装备已有强化等级，转移后将被覆盖，是否继续？'), go);
    else go();
  }
  #moved({ thecode, dayintentime, querymsg, srcitem, taritem }: CmdIn['3.162']) {
    // A refused transfer changes nothing here, and without the request echoed back the two pieces
    // are unknown.
    if (thecode || !querymsg) return;
    const { scritemonlyid, taritemonlyid } = querymsg;
    const worn = GlobalRef.s_CEquipMgr.GetEquipByOID(scritemonlyid);
    // The source may be worn or lie in the bag, the target is looked for in the bag alone. Each is
    // paired with what the server says about it.
    const both = [
      [worn ?? GlobalData.GetBag.items.get(scritemonlyid), srcitem],
      [GlobalData.GetBag.items.get(taritemonlyid), taritem],
    ] as const;
    this.#used = dayintentime;
    // Both levels come from the answer and are not computed here; a piece that is gone or was not
    // told about is skipped.
    for (const [item, told] of both) if (item && told) [item.swlev, item.swhislev] = [told.intenlev, told.histopintenlev];
    if (worn) GlobalRef.MgrHeroLay.refresh();
    // The entities were changed in place, which nobody notices by itself, so screens that listen
    // to the bag are told to draw again.
    raise('itemCmdUpdateBagItem', { type: 'ItmSubInit' });
    if (this.isOpen) this.untilClosed.effect(this.ui.boxEquipDst, 11097, 'texiao1');
    this.Redraw();
  }
}
