// The tribulation: a hero who has done all his tasks fights for the next star, with one companion at most.
import { feishengtiaozhanUI } from '#gen/ui';
import {
  Cmd,
  type EntityCard,
  EntityCardMgr,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  guardPower,
  guardsOf,
  LineUpDraft,
  LineUpEditor,
  LineUps,
  MgrCmn,
  once,
  playerValue,
  saveLineUp,
  sendOnce,
} from '#kit';
import { currentOf } from './tasks.ts';

/** The line-up of tribulations. */
const TYPE = 3;
/** Where the hero stands in it first. */
const PLACE = 3;
const MOST = 2;
/** Whose page opens after the fight. */
export const fighter = playerValue<number>('CrossHeroId', 0);

export class LayFlayFormation extends MgrCmn<feishengtiaozhanUI> {
  static getMe = once(() => new LayFlayFormation(feishengtiaozhanUI));
  override cfg = { free: true };
  #who = 0;

  override onOpen = this.whileOpen({
    formatrefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    '7.23': ({ thecode }) => thecode || this.TurnOff(),
  });
  override tap = this.taps({
    btnFormat: () => this.#hero && this.#arrange(this.#hero),
    btnChlg: () => this.#fight(),
  });
  get #hero() {
    return EntityCardMgr.getMe().FindByOnlyID(this.#who);
  }
  open(hero: EntityCard) {
    this.#who = hero.OnlyID;
    return this.TurnOn();
  }
  #fight() {
    if (GlobalRef.s_FJGrid.isSISCard(this.#who)) return FlowTextUtils.messageLocal('该英雄是副将，无法挑战天劫');
    fighter.val = this.#who;
    return sendOnce(Cmd.fightForAscension, { cardonlyid: this.#who }, 'fight');
  }
  #arrange(hero: EntityCard) {
    LineUpEditor.getMe().open({
      type: TYPE,
      most: MOST,
      assists: false,
      auto: 'power',
      stays: ({ OnlyID }) => (OnlyID === hero.OnlyID ? '渡劫英雄无法下阵' : undefined),
      begin: (draft) => begin(draft, hero),
      saved: () => this.#fight(),
    });
  }
  override Opened() {
    const hero = this.#hero;
    if (!hero) return;
    const draft = new LineUpDraft({ type: TYPE }, LineUps.getMe().of(TYPE), (placed) => EntityCardMgr.getMe().getCard(placed.hero));
    begin(draft, hero);
    saveLineUp(draft);
  }
  override DrawUI() {
    const { ui } = this;
    const hero = this.#hero;
    const { riseIns = 0 } = hero?.Tpl ?? {};
    const heroes = GlobalRef.s_FormationMgr.GetHerosInType(TYPE, true);
    if (!hero || currentOf(hero)) return this.TurnOff(); // he may have risen as the link broke
    ui.boxLeft.dataSource = { name: GlobalData.name, heroes, cp: GlobalRef.s_FormationMgr.GetScore(TYPE) };
    ui.boxRight.dataSource = { ...guardsOf(riseIns), cp: guardPower(riseIns) };
  }
}
/** Whoever was never in that line-up stands there alone, and so he does where another one was copied into it. */
function begin(draft: LineUpDraft, hero: EntityCard) {
  const { placed, all } = draft;
  if (draft.has(hero) && placed.length === all.length && all.length <= MOST) return;
  for (const places of [draft.heroes, draft.assists]) places.fill(undefined);
  draft.shape = 1;
  draft.heroes[PLACE] = hero;
}
