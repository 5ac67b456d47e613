// The farm card, and what it is good for.
import { TplMonthCard, TplReCharge } from '#gen/tables';
import { farm3UI } from '#gen/ui';
import { EconomySrv, LoginDefine, LT, MgrCmn, once, richText, row } from '#kit';
import { FARM_CARD, Farm } from './farm.ts';

const LINES = [
  '收获作物时可获得农场卡专属收益',
  '可预先为每块土地设置种子',
  '可一键预种全部土地',
  '可种植农场卡专属种子',
  '每日可领取一份专属奖励',
  '购买后立即获得以下奖励',
] as const;
/** Roles that are older have known the card from its first day, and are told of its price again. */
const FIRST_DAY = 1677477084;
export const isOldHand = () => {
  const { isAct, card } = Farm.getMe();
  return !isAct && ((card?.totaltimes ?? 0) > 0 || LoginDefine.s_LoginRoleCT < FIRST_DAY);
};
export class PanelFarmCard extends MgrCmn<farm3UI> {
  static getMe = once(() => new PanelFarmCard(farm3UI));
  override cfg = { free: true };
  override tap = this.taps({ btnGet: () => EconomySrv.gotoPrepay(row(TplReCharge, this.#tpl?.rechargeId ?? 0)!) });
  get #tpl() {
    return row(TplMonthCard, { type: FARM_CARD });
  }
  override DrawUI() {
    const { ui } = this;
    const { isAct } = Farm.getMe();
    const goods = row(TplReCharge, this.#tpl?.rechargeId ?? 0);
    ui.listDesc.array = LINES.map((id) => ({ desc: richText(id) }));
    ui.listRwd.array = (this.#tpl?.rwds ?? []).map((prize) => ({ ...prize, got: isAct }));
    ui.btnGet.disabled = isAct || !goods;
    ui.btnGet.label = isAct ? LT('已激活#100631') : (goods?.name ?? '');
    ui.imgTip.visible = isOldHand();
  }
}
