// Changes a hero into another one: the player pays, sees the new hero beside the old one, and keeps or discards him.
import type { CmdIn, stSingleCardInfo } from '#gen/net';
import type { longshenjitan2UI } from '#gen/ui';
import {
  CardCampType,
  CardJobDefine,
  costOf,
  EntityCard,
  EntityCardMgr,
  FeatureUtils,
  FlowTextUtils,
  greyWhileAsked,
  HeroPicker,
  type IdCount,
  LT,
  type MgrCmn,
  ResUtils,
  sendOnce,
  showFigure,
  showPicture,
  ToGrade,
  ToLev,
} from '#kit';

/** What sets one such exchange apart from another. */
export interface Kind {
  readonly ask: '3.102' | '28.81';
  readonly answer: '3.103' | '28.82';
  /** How `DisMiss` calls the hero whom this exchange holds. */
  readonly tie: number;
  readonly camps: readonly number[];
  readonly words: string;
  price(hero: EntityCard): IdCount | undefined;
  /** Too few items: what leads to more. */
  short(item: number): void;
}
/** Only heroes of this star are changed. */
const STAR = 5;
const TOO_FEW = 3;

export class HeroExchange {
  /** The hero whom the player has chosen, and the one who would take his place. */
  #chosen = 0;
  #pending: stSingleCardInfo | undefined;
  /** For whom the server was asked last: its answer may come when the window is closed and the choice forgotten. */
  #asked = 0;
  /** The server has told of what waits since the player came in, and he has not decided yet. */
  #told = false;
  constructor(
    readonly screen: MgrCmn<longshenjitan2UI>,
    readonly kind: Kind,
  ) {}

  get taps() {
    const choose = () => this.#choose();
    return {
      btnCards: choose,
      btnChange: choose,
      btnDone: () => this.#change(),
      btnConfirm: () => this.source?.DisMiss(true, this.kind.tie) === 0 && this.#ask({ issave: true }),
      btnCancel: () => this.#ask({ iscancel: true }),
    };
  }
  get #about() {
    return `exchange by ${this.kind.ask}`;
  }
  /** Whom nobody else may use up meanwhile. */
  get held() {
    return this.#chosen;
  }
  get source() {
    return EntityCardMgr.getMe().getCard(this.#chosen);
  }
  /** Without anything pending the choice ends with the window. */
  closed() {
    if (!this.#pending) this.#chosen = 0;
  }

  #ask(body: { cardonlyid?: number; issave?: boolean; iscancel?: boolean }) {
    this.#told = false;
    sendOnce(this.kind.ask, body, this.#about);
  }
  #choose() {
    const fits = ({ Star, Camp }: EntityCard) => Star === STAR && this.kind.camps.includes(Camp);
    HeroPicker.getMe().pick(
      fits,
      (hero) => {
        if (this.#pending || !hero) return;
        this.#chosen = hero.OnlyID;
        this.screen.Redraw();
      },
      LT('请选择英雄#101140'),
    );
  }
  #change() {
    const hero = this.source;
    if (!hero || !this.#cost(hero)) return;
    this.#asked = hero.OnlyID;
    this.#ask({ cardonlyid: hero.OnlyID });
  }
  #cost(hero: EntityCard) {
    const price = this.kind.price(hero);
    return price && costOf(price);
  }
  /** What the server says counts also while the screen is closed. */
  answered({ thecode, newcard, cardonlyiddel }: CmdIn['3.103' | '28.82']) {
    const { screen, kind } = this;
    const kept = cardonlyiddel !== 0; // the old hero is gone, whatever else is told
    if (screen.isOpen) FlowTextUtils.StrErr(kind.answer, thecode);
    if (thecode === TOO_FEW && screen.isOpen && this.source) kind.short(this.#cost(this.source)?.itemID ?? 0);
    if (thecode && !kept) return;
    this.#pending = !kept && newcard?.cardid ? newcard : undefined;
    this.#chosen = this.#pending ? this.#asked : 0;
    if (this.#pending && screen.isOpen) ResUtils.playSkEffect(screen.ui.boxModel1, '11099', 'texiao2');
    screen.Redraw();
  }
  /** An exchange waits for the player, or does no longer. */
  told(b: CmdIn['3.104'] | CmdIn['28.83']) {
    const ends = 'isfromcancel' in b && b.isfromcancel;
    this.#pending = !ends && b.newcard?.cardid ? b.newcard : undefined;
    this.#chosen = this.#pending ? b.srccardonlyid : 0;
    this.#told = true;
    this.screen.Redraw();
  }
  /** The player is back, and was told what waits for him: nothing, if he heard of none. */
  back() {
    if (this.#pending && !this.#told) {
      this.#pending = undefined;
      this.#chosen = 0;
      this.screen.Redraw();
    }
    this.#told = false;
  }

  draw() {
    const { ui } = this.screen;
    const hero = this.source;
    const next = this.#pending && new EntityCard({ ...this.#pending, cardonlyid: 0 });
    const cost = hero && !next ? this.#cost(hero) : undefined;
    showSide({ model: ui.boxModel0, name: ui.labName0, camp: ui.imgType0, job: ui.classType0, lev: ui.labLev0, star: ui.listStar0 }, hero);
    showSide({ model: ui.boxModel1, name: ui.labName1, camp: ui.imgType1, job: ui.classType1, lev: ui.labLev1, star: ui.listStar1 }, next);
    greyWhileAsked(this.#about, ui.btnDone, ui.btnChange, ui.btnConfirm, ui.btnCancel);
    ui.btnCards.visible = !hero;
    ui.labUnknown.visible = hero !== undefined && !next;
    ui.imgUnknown.visible = !next;
    ui.btnChange.visible = hero !== undefined && !next;
    ui.labWords.text = hero && next ? `保留则${hero.Name}变为${next.Name}，放弃则仍是${hero.Name}` : this.kind.words;
    ui.btnConfirm.label = `保留${next?.Name ?? ''}`;
    ui.btnCancel.label = `放弃${next?.Name ?? ''}`;
    ui.boxCost.dataSource = cost;
    ui.btnDone.visible = cost !== undefined;
    ui.boxAct.visible = next !== undefined;
  }
}
type Side = Record<'model', longshenjitan2UI['boxModel0']> &
  Record<'name' | 'lev', longshenjitan2UI['labName0']> &
  Record<'camp' | 'job', longshenjitan2UI['imgType0']> &
  Record<'star', longshenjitan2UI['listStar0']>;
/** One of the two, or an empty place. */
function showSide({ model, name, camp, job, lev, star }: Side, hero: EntityCard | undefined) {
  name.text = hero?.Name ?? '';
  lev.text = hero ? ToLev(hero.Lev) + (hero.GLev ? ` ${ToGrade(hero.GLev)}` : '') : '';
  star.Star = hero?.Star ?? 0;
  showPicture(camp, hero && CardCampType.getCampIconName(hero.Camp));
  showPicture(job, hero && CardJobDefine.getIcon(hero.job));
  camp.visible = job.visible = hero !== undefined;
  showFigure(model, hero && FeatureUtils.getUIModel(hero.ModelUI));
}
