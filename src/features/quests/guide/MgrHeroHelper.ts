// What would make the heroes of the line-up stronger.
import { bianqiang1UI } from '#gen/ui';
import { cell, type EntityCard, EntityItem, FlowTextUtils, GlobalRef, LT, once, ShowPower, set, showIcon, TabPage } from '#kit';
import { type Advice, adviceFor, type Thing } from './advice.ts';

declare module '#gen/ui' {
  interface CellRecords {
    AdviceCell: Advice & { go(): void };
    AdviceIcon: { thing: Thing };
  }
}
/**
 * Lists the heroes of the line-up and, for the chosen one, the advice from adviceFor, each with a
 * way to the hero's tab it concerns. The choice is only a remembered card; DrawUI finds it again
 * among the present heroes.
 */
export class MgrHeroHelper extends TabPage<bianqiang1UI> {
  static getMe = once(() => new MgrHeroHelper(bianqiang1UI, { father: 's_helper', box: 'boxSub', index: 0 }));
  #hero: EntityCard | undefined;
  /**
   * Advice depends on the cards and the bag, so a change in either draws the page again while it
   * is open.
   */
  override onOpen = this.whileOpen({
    cardrefresh: () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
  });
  get #heroes() {
    return GlobalRef.s_FormationMgr.GetHerosInType(0);
  }
  /** Begins with the first who can grow. */
  override BeforeTurnOn() {
    // Stays undefined when no hero has advice; then no card is chosen and the advice list is
    // empty.
    this.#hero = this.#heroes.find((hero) => adviceFor(hero).length);
  }
  override Opened() {
    // Scrolling waits until later. With no hero chosen findIndex gives -1, which is raised to 0,
    // the start of the list.
    this.later(() =>
      this.ui.listCard.scrollTo(
        Math.max(
          0,
          this.ui.listCard.array.findIndex(({ chosen }) => chosen),
        ),
      ),
    );
  }
  onCardSel(hero: EntityCard) {
    // A hero without advice only brings a message, and the earlier choice stays.
    if (!adviceFor(hero).length) return FlowTextUtils.messageLocal('该英雄暂无提升建议');
    this.#hero = hero;
    // Without this, the new hero's advice would open at the place scrolled to for the last one.
    this.ui.bonC.scrollTo(0);
    this.Redraw();
  }
  override DrawUI() {
    const { ui } = this;
    const heroes = this.#heroes;
    // Compared by OnlyID and not by object, so the choice holds when the card objects are
    // replaced. A hero who has left the line-up is no longer found, and the advice goes empty.
    const chosen = heroes.find(({ OnlyID }) => OnlyID === this.#hero?.OnlyID);
    ui.listCard.array = heroes.map((of) => ({ of, chosen: of === chosen, held: false, choose: () => this.onCardSel(of) }));
    ui.bonC.array = (chosen ? adviceFor(chosen) : []).map((advice) => ({
      ...advice,
      go: () => chosen && GlobalRef.MgrHeroLay.OpenCardTabByOid(chosen.OnlyID, advice.tab),
    }));
  }
}
const PER_LINE = 3;
const EDGE = 12;
cell('AdviceCell', (k, { title, desc, now, next, go }, self) => {
  // The longer of the two lists sets the height: with 2 things now and 4 next, ceil(4 / 3) = 2
  // lines.
  const lines = Math.ceil(Math.max(now.things.length, next.things.length) / PER_LINE);
  k.labTitle.text = title;
  k.labDesc.text = desc;
  k.btnGo.tap = go;
  for (const [label, list, { things, score }] of [
    [k.labNow, k.listNow, now],
    [k.labNext, k.listNext, next],
  ] as const) {
    label.text = LT('战力：#100303') + ShowPower(score);
    list.array = things.map((thing) => ({ thing }));
  }
  // Set from the lines counted above, so cells differ in height and longer lists are not cut off.
  self.height = k.listNow.y + lines * k.listNow.pitch + EDGE;
});
cell('AdviceIcon', (k, { thing }) => {
  // A thing is told apart by its fields: one with skill is a skill, one with stone is a stone, and
  // the rest are plain items.
  const baseInfo = thing && 'skill' in thing ? thing.skill : undefined;
  const stone = thing && 'stone' in thing ? thing.stone : undefined;
  const item = thing && !('skill' in thing || 'stone' in thing) ? thing : stone && new EntityItem(stone.baseId);
  const icon = showIcon(k.ctn, item);
  // Only stones get a tap of their own here; for others this assigns undefined.
  if (icon) icon.tap = stone && (() => GlobalRef.TipMingGe.open(stone));
  k.level.text = String((baseInfo ?? stone)?.level ?? '');
  k.skill.visible = baseInfo !== undefined;
  // The skill box is hidden by now, so there is nothing more to fill in for items and stones.
  if (!baseInfo) return;
  set(k.skill, {
    skin: baseInfo.resID,
    about: { quality: baseInfo.quality },
    tap: () => GlobalRef.SkillTips.open({ baseInfo, act: true }),
  });
});
