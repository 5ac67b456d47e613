// What the screens of all bosses share: portraits in a row, and of the chosen one his figure, his health and what he brings.
import type { CellRecords, gerenbossUI } from '#gen/ui';
import {
  type Box,
  cell,
  FeatureUtils,
  FProcMgr,
  GlobalData,
  GlobalRef,
  type IdCount,
  LT,
  lengthText,
  MgrCmn,
  type Mode,
  mayEnter,
  once,
  type RedType,
  showFigure,
  showHead,
} from '#kit';

export interface BossEntry {
  tpl: { icon: string; name: string };
  /** Beaten, or dead. */
  comp?: boolean;
  /** The player may not fight him yet. */
  lock?: boolean;
  /** When a dead one comes back, in seconds of server time. */
  nextTick?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBOSSPBox: BossEntry;
  }
}
const SECOND = 1000;
/** What everybody gets who fights him, then what is for his end. */
export const bossRewards = (fight: readonly IdCount[], kill: readonly IdCount[]) => [
  ...fight.map((reward) => ({ ...reward, deed: '挑战' })),
  ...kill.map((reward) => ({ ...reward, deed: '击杀' })),
];
cell('RTBOSSPBox', (k, { tpl, comp = false, nextTick = 0 }) => {
  showHead(k.icon, tpl.icon);
  k.name.text = tpl.name;
  k.imgComp.visible = k.icon.gray = k.ctn.gray = comp;
  k.imgComp.visible &&= !nextTick;
  k.labtime.text = nextTick ? lengthText(LT('[hour]:[mm]:[ss]#101882'), (nextTick - GlobalData.SvrSecs) * SECOND) : '';
});

/** Whose figure it is, how much of him is left, from 0 to 1, and what he brings. */
interface ShownBoss {
  model: number;
  left: number;
  /** That in words; whole percent, unless told. */
  hp?: string;
  rwds: readonly CellRecords['RTBOSSRwd'][];
}
type BossParts = Pick<gerenbossUI, 'boxModel' | 'diHP' | 'barHP' | 'labHP' | 'listChlg'>;
/** Whoever has any health left has one percent. */
export const percentLeft = (left: number) => Math.ceil(left * 100);
const shown = new WeakMap<Box, number>();
/** Another figure comes for another model only. */
export function showFigureOf(box: Box, model: number, small = true) {
  if (shown.get(box) !== model) showFigure(box, FeatureUtils.getUIModel(model, small));
  shown.set(box, model);
}
export function showBoss(k: BossParts, { model, left, hp = `${percentLeft(left)}%`, rwds }: ShownBoss) {
  showFigureOf(k.boxModel, model);
  k.barHP.width = Math.min(1, left) * k.diHP.width;
  k.labHP.text = hp;
  k.listChlg.array = rwds;
}

export type ListParts = BossParts & Pick<gerenbossUI, 'listBoss' | 'labChlgTime' | 'btnChlg'>;
/** What sets one kind of bosses apart from the next. */
export interface Kind {
  type: number;
  /** The function that opens it. */
  fun: number;
  /** The kind of its battles. */
  battle: number;
  dot: RedType;
}
/** Where the player comes back to from a fight. */
export const toHub = () => {
  const { s_BossList } = GlobalRef;
  return s_BossList && { TurnOn: () => s_BossList.TurnOnLast() };
};
/** A battle against somebody whom many fight: what there was of him before stands above the field, in percent. */
export const besieged = (left: () => number, more: Mode): Mode => ({
  ...more,
  hideFoeHud: true,
  get bossLeft() {
    return left();
  },
});
export abstract class BossScreen<U extends ListParts, E extends BossEntry> extends MgrCmn<U> {
  override cfg = { free: true, hideSheildTip: true };
  protected abstract readonly kind: Kind;
  protected readonly mode: Mode = { back: toHub };
  readonly #field = once(() => new FProcMgr(this.kind.battle, this.mode));
  #entries: readonly E[] = [];
  /** It has been opened, and chooses by itself whom it shows. */
  #chooses = false;
  /** It is opened after a fight, and stays with him who still stands. */
  #returns = false;

  protected abstract entries(): readonly E[];
  /** Whom the player will want to see first. */
  protected abstract first(entries: readonly E[]): number;
  protected abstract Draw(entry: E): ShownBoss;

  /** Whether there is something to do that costs nothing. */
  protected abstract get waits(): boolean;

  override MgrInit() {
    this.#field(); // it is there before the first record
  }
  override detour = () => this.#field().OpenByFighting();
  override CanOpen() {
    return mayEnter(this.kind.fun);
  }
  override ChkRD() {
    this.dot(this.waits, this.kind.dot);
  }
  /** The server has told something new. */
  Sync() {
    this.ChkRD();
    this.Redraw();
  }
  protected get chosen() {
    return this.#entries[this.view?.ui.listBoss.selectedIndex ?? -1];
  }
  /** A fight is over. */
  OpenLast() {
    this.#returns = true;
    this.TurnOn();
    this.#returns = false;
  }
  override InitLay() {
    this.ui.listBoss.selectHandler = () => this.onSelect();
  }
  protected onSelect() {
    this.Redraw();
  }
  override Opened() {
    this.#chooses = true;
    this.untilClosed.loop(SECOND, () => this.entries().some(({ nextTick }) => nextTick) && this.ui.listBoss.refresh());
  }
  /** The list may change its order: it shows the same one as before. */
  override DrawUI() {
    const { listBoss } = this.ui;
    const before = this.chosen?.tpl;
    const entries = this.entries();
    const same = entries.findIndex(({ tpl }) => tpl === before);
    const stays = same >= 0 && (!this.#chooses || (this.#returns && !entries[same]?.comp));
    const index = stays ? same : this.first(entries);
    listBoss.array = this.#entries = entries;
    if (!entries.length) return;
    if (this.#chooses) listBoss.scrollTo(index);
    this.#chooses = false;
    listBoss.selectedIndex = index;
    const { chosen } = this;
    if (chosen) showBoss(this.ui, this.Draw(chosen));
  }
}
