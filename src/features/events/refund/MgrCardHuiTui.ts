// An event in which a hero is taken back: he falls to an early star, and the event's own rules tell what comes back.
import { TplLimitCardRecovery } from '#gen/tables';
import { xianshizi1UI } from '#gen/ui';
import {
  affords,
  askReturns,
  Cmd,
  coinPacks,
  costOf,
  type EntityCard,
  EntityCardMgr,
  FeatureUtils,
  FlowTextUtils,
  GlobalID,
  HeroPicker,
  LT,
  MgrActBase,
  once,
  PanelRMBGift,
  Parse2Itm,
  packsIn,
  richText,
  rows,
  sendOnce,
  showFigure,
  ToLev,
  ToXing,
} from '#kit';
import { BACK_LEVEL, returnsOf, ruleOf } from './returned.ts';

/** Kind of rollback, for the server. */
const EVENT = 1;
/** Global value: the star to which he falls. */
const BACK_STAR = 314;
/** Global value: how often it is free for those for whom it may be. */
const FREE = 576;

export class MgrCardHuiTui extends MgrActBase<xianshizi1UI> {
  static getMe = once(() => new MgrCardHuiTui(xianshizi1UI));
  #chosen = 0;
  /** Who is taken back as soon as the server agrees; somebody else may have been chosen by then. */
  #asked = 0;
  freecount = 0;
  override on = this.msgs({
    '2.12': ({ rollbackfreecountxs }) => {
      this.freecount = rollbackfreecountxs;
      this.Redraw();
    },
    '2.6:3.130': ({ dwRet, nParam5 }) => {
      if (dwRet) return;
      this.freecount = nParam5;
      this.UpdateShowRecovery(this.#chosen === this.#asked ? 0 : this.#chosen);
    },
  });
  override onOpen = this.whileOpen({ ownedChanged: () => this.Redraw(), lecgiftchange: () => this.Redraw() });
  override tap = this.taps({
    btnClickCard: () => this.#choose(),
    btnChange: () => this.#choose(),
    btnItemOutput: () => PanelRMBGift.getMe().open({ title: LT('回退礼包'), packs: () => this.#packs }),
    btnRecovery: () => this.#takeBack(),
  });
  override RedDot() {}
  override Closed() {
    this.#chosen = 0;
  }
  UpdateShowRecovery(hero: number) {
    this.#chosen = hero;
    this.Redraw();
  }
  /** Nobody any more, once he has gone back. */
  get hero() {
    const hero = EntityCardMgr.getMe().getCard(this.#chosen);
    return hero && ruleOf(hero) ? hero : undefined;
  }
  /** Whoever has a rule, but for those who are only lent. */
  #choose() {
    HeroPicker.getMe().pick(
      (hero) => !hero.isTryUse && ruleOf(hero),
      (hero) => this.UpdateShowRecovery(hero?.OnlyID ?? 0),
      '选择要回退的英雄',
    );
  }
  /** Free packs, and those for money that the one line without a kind names. */
  get #packs() {
    const { lines } = this.act;
    const paid = lines.find(({ type }) => !type)?.bgRes;
    const free = lines.filter(({ type }) => type);
    // the words of their lines are the items that the page shows, no names; they are there again each day
    return [...coinPacks(this.act, free).map(({ name: _, ...pack }) => ({ ...pack, reset: true })), ...packsIn(paid)];
  }
  #freeLeft(hero: EntityCard) {
    return hero.Tpl?.isFreeRecovery ? Math.max(0, Number(GlobalID.getStrVal(FREE)) - this.freecount) : 0;
  }
  #cost(hero: EntityCard) {
    return this.#freeLeft(hero) ? [] : (ruleOf(hero)?.needItem ?? []).map(costOf);
  }
  #takeBack() {
    const { hero } = this;
    if (!hero) return FlowTextUtils.messageLocal('请先选择英雄#101049');
    const cost = this.#cost(hero);
    if (!affords(...cost)) return FlowTextUtils.messageLocal('回退道具不足');
    if (hero.DisMiss(true)) return;
    askReturns(
      {
        title: '英雄回退',
        words: richText('本次活动回退将降低英雄的星级与等级，并返还以下物品，确定回退吗？'),
        items: returnsOf(hero),
        ok: '回退',
        cost,
      },
      () => {
        const { OnlyID: cardonlyid } = hero;
        if (this.hero?.OnlyID !== cardonlyid) return;
        if (sendOnce(Cmd.takeHeroBack, { cardonlyid, rollbacktype: EVENT }, 'rollback')) this.#asked = cardonlyid;
      },
    );
  }
  override DrawUI() {
    const { ui, hero } = this;
    const left = hero ? this.#freeLeft(hero) : 0;
    const back = { star: GlobalID.getVal(BACK_STAR), level: GlobalID.getVal(BACK_LEVEL) };
    const stage = (star: number, level: number) => `${ToXing(star)} ${ToLev(level)}`;
    ui.btnClickCard.visible = !hero;
    ui.btnChange.visible = hero !== undefined;
    ui.btnRecovery.gray = !hero;
    ui.btnItemOutput.visible = this.#packs.length > 0;
    ui.listItems.array = hero ? returnsOf(hero) : Parse2Itm(this.act.lines[0]?.plain ?? '', '|', ':');
    ui.boxCost.dataSource = hero ? this.#cost(hero) : rows(TplLimitCardRecovery)[0]?.needItem.map(costOf);
    ui.boxCost.visible = !left;
    ui.labFree.visible = left > 0;
    ui.labFree.text = left ? `${LT('免费')}(${LT('剩余：#100563')}${left}${LT('次#100354')})` : '';
    showFigure(ui.boxModel, hero && FeatureUtils.getUIModel(hero.ModelUI));
    ui.labCardName.text = hero?.Name ?? '选择要回退的英雄';
    ui.labCurrLvl.text = hero ? stage(hero.Star, hero.Lev) : '';
    ui.labRecLvl.text = stage(Math.min(hero?.Star ?? back.star, back.star), Math.min(hero?.Lev ?? back.level, back.level));
  }
}
