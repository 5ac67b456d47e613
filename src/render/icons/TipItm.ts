// The tip of every item that has none of its own kind.

import { Cmd } from '#gen/net';
import { DuiHuanTpl, TblFate } from '#gen/tables';
import { daojutipsUI } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CommonColor } from '../../define/CommonColor.ts';
import { FunctionID } from '../../define/FunctionID.ts';
import { html } from '../../engine/markup.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { once } from '../../frame/once.ts';
import { EntityItem } from '../../logic/entity/EntityItem.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { LoginDefine } from '../../logic/logon/LoginDefine.ts';
import { isUnlocked } from '../../logic/unlocked.ts';
import { row } from '../../tables/rows.ts';
import { DAY } from '../../utils/calendar.ts';
import { cStr } from '../../utils/HttpTagUtils.ts';
import { ItemTool } from '../../utils/ItemTool.ts';
import { LT } from '../../utils/StrUtils.ts';
import { lengthText, momentText } from '../../utils/TimerOfSvr.ts';
import { greyWhileAsked } from '../deals/deeds.ts';
import { ItemOper } from '../deals/ItemOper.ts';
import { itemUses } from '../deals/itemTables.ts';
import { sendOnce } from '../deals/sendOnce.ts';
import { ActionTip } from '../dialogs/ActionTip.ts';
import { GameAction, leadTo } from '../windows/entries.ts';

/** What a screen may add to an item for its tip. */
export interface Shown extends EntityItem {
  /** Server second at which a limited-time record ends, and how many there are of it until then. */
  endtick?: number;
  num?: number;
  /** Takes the use button away. */
  vault?: 'vaultDelete';
}
/** A version type of builds. */
const REDUCED = '1';
/** As `phase` of a rule of exchange: the item is forged. */
const FORGED = 1;
const { CC_Brown_L: INK, CC_Hong: URGENT } = CommonColor;
const SIZE = 24;

const timeLeft = (ms: number, inDays: boolean) => lengthText(LT(inDays ? '[day]天[hh]小时#101429' : '[hh]小时[mm]分#101249'), ms);
const vaultIsOpen = () => isUnlocked(FunctionID.FID_Cangku);

/** What an item is for, and what can be done with it. */
export class TipItm extends ActionTip<daojutipsUI, Shown> {
  static getIns = once(() => new TipItm(daojutipsUI));

  override tap = this.taps({
    btnDetail: this.lastAction((item) => openCodex(item.baseInfo?.cardID ?? 0)),
    btnGetWay: this.action((item) => this.OnClickGetWay(item)),
    btnMelt: this.lastAction((item) => GlobalRef.TipSellCardSoul?.open(item)),
    btnVault: this.lastAction((item) => this.OnClickVault(item)),
    btnMake: this.lastAction((item) => GlobalRef.s_Lingshidazao?.open(item)),
    btnHC: this.lastAction((item) => GlobalRef.TipExchangeBox?.openLay(item, true)),
    btnUse: this.lastAction((item) => this.OnClickUse(item)),
  });
  /** Unlike `open`, it offers no operations unless told. */
  Open(item: Shown, canOp = false) {
    return this.open(item, canOp);
  }
  openId(id: number) {
    return this.Open(new EntityItem(id));
  }

  override Draw(item: Shown) {
    this.DrawBase(item);
    this.DrawHasTimeLimit(item);
    this.DrawAbi(item);
    this.DrawBase2(item);
    this.DrawAdpBtn(item);
    this.DrawExpire(item);
    this.autoShowUseBox();
  }
  protected DrawBase(item: Shown) {
    const { ui } = this;
    const { name = '', useFor = '', desc = '' } = item.baseInfo ?? {};
    ui.boxItem.dataSource = item;
    ui.htmlUse.visible = useFor !== '';
    ui.htmlUse.html = useFor;
    ui.htmlDesc.visible = desc !== '';
    ui.htmlDesc.html = cStr(desc, INK, SIZE);
    ui.boxSkill.visible = false;
    ui.labName.visible = GameArguments.IsDebug;
    ui.labName.text = `${name}/${item.dwBaseId}\n${item.i64Id || ''}`.trim();
  }
  protected DrawHasTimeLimit({ endtick, num }: Shown) {
    const { htmlTime } = this.ui;
    htmlTime.visible = Boolean(endtick);
    if (!endtick) return;
    const seconds = endtick - GlobalData.SvrSecs;
    const lead = num ? LT('剩余#101707') + num + LT('个，') : LT('将在#101708');
    const left = timeLeft(seconds * 1000, seconds > DAY);
    htmlTime.html = html`${cStr(lead, INK, SIZE)}${cStr(left, URGENT, SIZE)}${cStr(LT('后过期'), INK, SIZE)}`;
  }
  /** The attributes of the fate that it belongs to. */
  protected DrawAbi({ baseInfo }: Shown) {
    const attrs = (baseInfo?.fateID && row(TblFate, baseInfo.fateID)?.[1]?.attr3) || [];
    this.ui.boxAttr.visible = attrs.length > 0;
    this.ui.listAttr1.array = attrs;
  }
  /** Its kind, and whether there is anything to do with it. */
  protected DrawBase2(item: Shown) {
    const { ui } = this;
    const { typeName = '未知物品', cardID = 0, useStr = '', getWay = [], canMelt, vault } = item.baseInfo ?? {};
    const owned = Boolean(item.i64Id);
    const usable = useStr !== '';
    const operable = (usable || Boolean(canMelt)) && owned && this.m_CanOp && item.vault !== 'vaultDelete';
    ui.labType.text = typeName;
    ui.btnDetail.visible = cardID !== 0;
    ui.btnGetWay.visible = getWay.length > 0;
    ui.boxUse.visible = operable || (Boolean(vault) && owned && vaultIsOpen()) || ui.btnGetWay.visible;
    ui.btnUse.visible = operable && usable && !item.vaultType;
    ui.btnUse.label = useStr;
    ui.btnUse.disabled = Boolean(item.expired);
    greyWhileAsked(`item ${item.i64Id}`, ui.btnUse);
    ui.btnVault.visible = false;
    ui.btnVault.label = LT(item.vaultType ? '取出' : '存放#100876');
  }
  /** What is forged and cannot be sold is never used from here. */
  protected DrawAdpBtn(item: Shown) {
    const { ui } = this;
    const { canMelt, changeType = 0, isDuihuan = [] } = item.baseInfo ?? {};
    const sells = Boolean(canMelt) && !(item.vaultType && vaultIsOpen());
    const forges = row(DuiHuanTpl, { index: changeType })?.phase === FORGED;
    ui.btnMelt.visible = sells && Boolean(item.i64Id);
    ui.btnMake.visible = forges;
    ui.btnHC.visible = forges && !sells && isDuihuan.length > 1;
    if (!forges || sells) return;
    ui.boxUse.visible = ui.btnGetWay.visible = true;
    ui.btnUse.visible = false;
  }
  protected DrawExpire(item: Shown) {
    const { imgLimit, labTime, boxTime, labTime2 } = this.ui;
    const lifetime = item.baseInfo?.expireTime ?? 0;
    imgLimit.visible = lifetime > 0;
    labTime.visible = boxTime.visible = lifetime > 0 && Boolean(item.i64Id) && item.endtime > 0;
    labTime.text = item.expired ? '已过期' : LT('剩余#101707') + timeLeft(ItemTool.getRestExpireT(item), lifetime > DAY);
    labTime2.text = momentText('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', item.endtime);
  }
  protected autoShowUseBox() {
    const { boxUse, btnUse, btnMelt, btnVault, btnGetWay, btnMake } = this.ui;
    if (![btnUse, btnMelt, btnVault, btnGetWay, btnMake].some((button) => button.visible)) boxUse.visible = false;
  }

  protected OnClickGetWay(item: Shown) {
    openWays(this, item);
  }
  protected OnClickVault(item: Shown) {
    if (item.dwCount > 1) GlobalRef.TipsVault?.open(item);
    else moveItem(item, 1);
  }
  /** Goes where the item leads, has the player choose how many or what, or asks the server to use it up. */
  protected OnClickUse(item: Shown) {
    const { gameActionId = 0, fashion, isDuihuan = [], canBatch, type } = item.baseInfo ?? {};
    if (gameActionId > 0) leadTo(() => GameAction.doAction(gameActionId, { item }));
    else if (fashion) GlobalRef.s_CardDisTip?.unlock(item);
    else if (isDuihuan[0]) GlobalRef.TipExchangeBox?.openLay(item, false);
    else if (canBatch && !item.expired) GlobalRef.LayBatchUseItm?.BatchUse(item);
    else (itemUses.of(type) ?? ItemOper.useItem)(item);
  }
}

/** Leaves a tip for the ways to obtain its item; reduced builds lead nowhere from a tip. */
export function openWays(tip: { TurnOff(): void }, item: EntityItem) {
  if (LoginDefine.s_VarsionType === REDUCED) return;
  tip.TurnOff();
  GlobalRef.GetWayTip?.openID(item.dwBaseId);
}
/** Shows a hero's page of the codex. */
export function openCodex(hero: number) {
  GlobalRef.s_CardTujianMgr?.OpenTJ(hero);
}
/** Stores some of a stack in the vault, or takes it out again if it lies there. */
export function moveItem({ i64Id: i64id, vaultType }: EntityItem, itemnum: number) {
  const cmd = vaultType ? Cmd.takeFromVault : Cmd.putIntoVault;
  sendOnce(cmd, { items: [{ i64id, itemnum }] });
}
