// Heroes of the expedition come back: at a place on the map, or by an item.
import { yuanzheng2UI, yuanzheng3UI } from '#gen/ui';
import {
  Cmd,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LHelp,
  LT,
  MgrCmn,
  once,
  richText,
  sendOnce,
  showIcon,
  sorted,
  TipsCmn,
} from '#kit';

/**
 * A key for GlobalID, not the item's own id; the server looks up the same key when it takes the
 * item.
 */
const REVIVES = 128;
/** Those for whom one comes stand first. */
export const crew = () =>
  sorted(
    GlobalRef.s_YuanZhengMgr.CardsVec,
    ({ ext: { hpnow = 1, hpMax = 1 } }) => hpnow / (hpMax || 1),
    ({ Cp }) => -Cp,
  );

/**
 * Revives all the dead for one item. It redraws whenever the player's belongings change, so the
 * count and the heroes follow the server's answer without being reopened.
 */
export class LayYZRelive extends MgrCmn<yuanzheng2UI> {
  static getMe = once(() => new LayYZRelive(yuanzheng2UI));
  override cfg = { free: true };
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw() });
  override tap = this.taps({
    btnCancel: () => this.TurnOff(),
    btnUse: () => this.#use(),
    btnGetItem: () => GlobalRef.GetWayTip.openID(this.#item),
  });
  get #item() {
    return GlobalID.getVal(REVIVES);
  }
  /**
   * The dead are looked for first, so that no item is spent in vain. A hero without a known hpnow
   * counts as alive, since only an exact 0 is dead.
   */
  #use() {
    if (!crew().some(({ ext }) => ext.hpnow === 0)) FlowTextUtils.messageLocal('没有阵亡的英雄，无需复活');
    else if (GlobalData.GetBag.GetItemCnt(this.#item)) sendOnce(Cmd.reviveInExpedition, {});
    else FlowTextUtils.messageLocal('&0&不足#200249', LHelp.TipNeedRes(this.#item));
  }
  override DrawUI() {
    const { ui } = this;
    ui.htmlDesc.html = richText('使用复活道具可复活远征中阵亡的英雄');
    ui.listHeros.array = crew();
    showIcon(ui.imgItem, { id: this.#item, cnt: 1 });
    ui.labItemNum.text = String(GlobalData.GetBag.GetItemCnt(this.#item));
  }
}

/**
 * The place on the map that was tapped, with rows counted from 1 as the server does.
 */
interface Rest {
  row: number;
  pos: number;
  /** Brings back the dead; else it heals. */
  revives: boolean;
}
/**
 * Shows who would gain from the place; using it is simply moving there, and the server heals or
 * revives on arrival.
 */
export class LayYZRestore extends TipsCmn<yuanzheng3UI, Rest> {
  static getMe = once(() => new LayYZRestore(yuanzheng3UI));
  override tap = this.taps({
    btnUse: () => {
      const { row: there = 0, pos = 0 } = this.m_Data ?? {};
      GlobalRef.s_YuanZhengMgr.SengMoveMsg(there, pos);
      this.TurnOff();
    },
  });
  override Draw({ row: there, pos, revives }: Rest) {
    const { ui } = this;
    const map = GlobalRef.s_YuanZhengMgr;
    ui.title.text = LT(revives ? '复活点' : '补给点');
    ui.htmlDesc.html = richText(revives ? '在此处可复活远征中阵亡的英雄' : '在此处可恢复远征英雄的血量');
    ui.listHeros.array = crew();
    // A place further off can be looked at, but not used.
    ui.btnUse.disabled = !map.ChkCanMoveTo(there, pos);
  }
}
