// The page with a lord's techs: twenty places, which open with his ranks.
import { keji7UI } from '#gen/ui';
import {
  affords,
  askAnew,
  BagUpgradeDefine,
  Cmd,
  type EntityLeadrole,
  FlowTextUtils,
  GlobalID,
  once,
  paying,
  richText,
  sendOnce,
  TipBox,
  upgradeStep,
} from '#kit';
import { LordPage, LordTab } from '../LordPage.ts';
import { activeLords, isActive } from '../lords.ts';
import { freePoints, isChosen, isLearnt, PLACES, techsAt } from '../techs.ts';
import './cells.ts';
import { RSSelector } from './RSSelector.ts';
import { RSSumPanel } from './RSSumPanel.ts';
import { TipLordSkill } from './TipLordSkill.ts';

/** The global value that names what tech points are bought with. */
const SCROLL = 614;
/**
 * Looked up by the total of points, used or not. Without a further step this is undefined:
 * `canBuy` is then false and `#buy` reports the limit.
 */
const nextPoint = ({ m_TechPointTotal }: EntityLeadrole) => upgradeStep(BagUpgradeDefine.LordTF, m_TechPointTotal)?.price[0];
const canBuy = (lord: EntityLeadrole) => {
  const price = nextPoint(lord);
  return price !== undefined && affords(price);
};
/** Whether a rank that he has reached has a tech for which he has a point. */
const canLearn = (lord: EntityLeadrole, rank: number) =>
  Boolean(lord.m_ChoseSkillArr[rank - 1]) && freePoints(lord) > 0 && techsAt(lord.index, rank).some((tech) => !isLearnt(lord, tech));
/** How strong the way is where he has not come yet. */
const AHEAD = 0.3;
/**
 * Ranks count from 1, while the lord's arrays count from 0: rank 1 is kept at position 0.
 */
const RANKS = Array.from({ length: PLACES }, (_, n) => n + 1);

export class MgrLordSkill extends LordPage<keji7UI> {
  static getMe = once(() => new MgrLordSkill(keji7UI, { father: 's_LordFrame', box: 'boxContent', index: LordTab.Tech }));
  protected override readonly lords = 'tabRelicSkill';

  override on = this.msgs({
    '3.27': () => this.#changed(),
    // The bag matters too, since what it holds decides whether another point can be bought.
    itemCmdUpdateBagItem: () => this.#changed(),
    '2.6:3.75': ({ dwRet }) => !dwRet && TipLordSkill.getMe().TurnOff(),
    '2.6:3.59': ({ dwRet }) => !dwRet && TipLordSkill.getMe().TurnOff(),
  });
  override tap = this.taps({
    btnSum: () => RSSumPanel.getMe().open(this.lord),
    btnaddtechpoint: () => this.#buy(),
    resettechpoint: () => {
      // Read when the button is tapped, so the confirmation resets the lord who was asked about,
      // even if another tab is chosen meanwhile.
      const { index: lordindex } = this.lord;
      TipBox.STip(richText('是否重置该主公的全部科技？已使用的科技点将返还。'), () => sendOnce(Cmd.resetLordTechs, { lordindex }));
    },
  });
  #changed() {
    this.ChkRD();
    this.Redraw();
  }
  protected override isDue(lord: EntityLeadrole) {
    return isActive(lord) && this.ChkLordTip(lord);
  }
  ChkLordTip(lord: EntityLeadrole) {
    return RANKS.some((rank) => canLearn(lord, rank));
  }
  override ChkRD() {
    const learns = activeLords().some((lord) => this.ChkLordTip(lord));
    // The first dot tells of a tech that can be learnt now; the second also lights when a point
    // could merely be bought.
    this.dot(learns, 'RedEm_Lord');
    this.dot(learns || activeLords().some(canBuy), 'RedEm_XQ6');
  }
  #buy() {
    const count = nextPoint(this.lord)?.cost;
    if (!count) return FlowTextUtils.messageLocal('科技点已达上限');
    const cost = { itemID: GlobalID.getVal(SCROLL), cost: count };
    // The price is looked up again on confirmation. If the question named 2 scrolls and the step
    // now costs 3, nothing is sent and the question is put anew with the new price.
    TipBox.STip(
      richText('是否消耗&0&本治国策购买1点科技点？', count),
      paying(cost, () => (nextPoint(this.lord)?.cost === count ? sendOnce(Cmd.buyTechPoint, { getnum: 1 }) : askAnew(() => this.#buy()))),
    );
  }
  override Draw(lord: EntityLeadrole) {
    const { ui } = this;
    const { tblChar: tpl } = lord;
    const [places, links] = [ui.icons.children as (typeof ui.skill0)[], ui.lines.children];
    ui.imgName.text = tpl?.name ?? '';
    ui.labGradeName.text = tpl?.desc ?? '';
    const chosen = RANKS.map((rank) => techsAt(lord.index, rank).find((tech) => isChosen(lord, tech)));
    // The first rank without a tech in use, or -1 if all have one.
    const next = chosen.indexOf(undefined);
    for (const [n, rank] of RANKS.entries()) {
      const used = chosen[n];
      const open = () => (used ? RSSelector.getMe().open({ lord, rank }) : FlowTextUtils.messageLocal('主公升阶后解锁该科技'));
      const link = links[n];
      // The rank that comes next is not `later`, those beyond it are. With three techs in use
      // `next` is 3: position 3 is the next one and 4 onwards are later. When all are in use,
      // `!used` keeps -1 from marking any.
      places[n]!.dataSource = { tpl: used, rank, later: !used && n > next, tip: canLearn(lord, rank), open };
      // The status is a set of bits, one for each tech of the rank, so anything above 0 means that
      // at least one is learnt. A place without a line of its own is skipped.
      if (link) link.alpha = (lord.subgradestatus[n] ?? 0) > 0 ? 1 : AHEAD;
    }
    ui.techpoint.text = `${freePoints(lord)}/${lord.m_TechPointTotal}`;
    ui.tftip.visible = canBuy(lord);
  }
}
