// A rune rises by a star: more of its attributes, or better skills.
import type { Id } from '#gen/net';
import { TblRuneAttr, TblSkill } from '#gen/tables';
import { fuwenqianghua1UI } from '#gen/ui';
import { AttrKind, Cmd, CommonColor, costOf, FmtHtm, LT, lacks, once, row, type SkyBook, sendOnce, TipsCmn, ToLev, type Turn } from '#kit';
import { MgrBook } from './MgrBook.ts';

/** What the three stars bring: texts that follow each other. */
const EFFECTS = ['增加一条随机属性', '提升符文的基础属性', '提升符文技能等级'] as const;
/** Colour of an effect that is still to come. */
const { PENDING, CC_Lianglv: REACHED } = CommonColor;

/** What a rune has, and what it would have with another star. */
function turns({ tpl, attrs, skills }: SkyBook, next: TblRuneAttr | undefined): Turn[] {
  // The shares that the present and the next star add, by type of attribute. Without a next star
  // the second is empty.
  const [had, has] = [tpl, next].map((kind) => AttrKind.AttrArrayToDic(kind?.addAttr ?? []));
  /** In ten-thousandths; its values have the share of its present star already. */
  const share = (shares: typeof had, type: number) => 10000 + (shares?.[type]?.value ?? 0);
  // An entry of '0' is no place: two lists of options and a '0' make two places. Any beyond the
  // present attributes is shown as a random one to come.
  const places = (next?.attrs ?? []).filter((options) => options !== '0').length;
  const raised = [next?.upSkill1, next?.upSkill2];
  return [
    ...attrs.map(({ type, value }) => {
      // Takes the present share out of the value and puts the next one in: 1200 with shares of
      // 2000 now and 5000 next gives 1200 * 15000 / 12000 = 1500. It multiplies before it divides,
      // and rounds down once.
      const raised = Math.floor((value * share(has, type)) / share(had, type));
      return { now: { type, value }, next: next && raised > value ? { type, value: raised } : undefined };
    }),
    ...(places > attrs.length ? [{ now: LT('暂无#100817'), next: `${LT('随机属性')} ?` }] : []),
    ...skills.flatMap(({ baseInfo, dwBaseId, dwLevel }, n) => {
      // A skill without baseInfo gets no row, but n still counts it, so the flags in raised stay
      // with their places.
      if (!baseInfo) return [];
      const at = (level: number) => `${baseInfo.name} ${ToLev(level)}`;
      // A rise is promised if the next star raises this place and TblSkill has a row for the level
      // above.
      const rises = raised[n] && row(TblSkill, { id: dwBaseId, level: dwLevel + 1 });
      return [{ now: at(dwLevel), next: rises ? at(dwLevel + 1) : undefined }];
    }),
  ];
}

export class RuneIntensPanel extends TipsCmn<fuwenqianghua1UI, Id> {
  static getMe = once(() => new RuneIntensPanel(fuwenqianghua1UI));
  override onOpen = this.whileOpen({
    UIE_RUNEUPDATE: () => this.Redraw(),
    // The costs shown depend on what the player owns, so they are drawn again when that changes.
    ownedChanged: () => this.Redraw(),
  });
  override tap = this.taps({ btnUpgrade: () => this.#go() });
  Open({ onlyid }: SkyBook) {
    return this.open(onlyid);
  }
  get #rune() {
    return MgrBook.getMe().find(this.m_Data ?? 0);
  }
  /**
   * Draw and #go both take the price from here, so what is shown and what is checked come from the
   * same lists. A rune without tpl gives two empty ones.
   */
  #price({ tpl }: SkyBook) {
    return {
      items: (tpl?.upGradeItemCost ?? []).map(({ id: itemID, cnt: cost }) => ({ itemID, cost })),
      money: (tpl?.upGradeSrcCost ?? []).map(costOf),
    };
  }
  override Draw() {
    const { ui } = this;
    const rune = this.#rune;
    if (!rune) return this.TurnOff();
    const { star = 0, upGradeId = 0, itemDesc2 = '' } = rune.tpl ?? {};
    // With all three stars there is no next one, whatever upGradeId says.
    const next = star < EFFECTS.length ? row(TblRuneAttr, { id: upGradeId }) : undefined;
    const { items, money } = this.#price(rune);
    ui.boxItem.dataSource = rune;
    ui.htmlDesc.html = itemDesc2;
    ui.listAttrs.array = turns(rune, next);
    ui.listGrade.array = EFFECTS.map((effect, n) => {
      // Effect n comes with star n + 1: at star 2 the first two are reached and the third is
      // pending.
      const reached = star > n;
      return {
        htmlDesc: { html: FmtHtm(LT(effect), reached ? undefined : PENDING) },
        labState: { text: reached ? LT('(已达成)') : `(${LT('未激活#100016')})`, color: reached ? REACHED : PENDING },
      };
    });
    ui.boxCost.dataSource = next && items;
    // One box, so the first currency is shown; with no next star the box is emptied.
    [ui.boxSrc.dataSource] = next ? money : [];
    ui.labFull.visible = !next;
    ui.btnUpgrade.visible = next !== undefined;
  }
  #go() {
    const rune = this.#rune;
    if (!rune) return;
    const { items, money } = this.#price(rune);
    const { onlyid: amuletonlyid } = rune;
    if (lacks(...items, ...money)) return;
    // Nothing changes here yet: the answer 3.149 goes to MgrBook, whose UIE_RUNEUPDATE redraws
    // this window with the new star.
    sendOnce(Cmd.raiseRune, { cardonlyid: MgrBook.getMe().wearer(amuletonlyid)?.OnlyID ?? 0, amuletonlyid }, `rune ${amuletonlyid}`);
  }
}
