// The rounds of a stage in which whoever loses is out: a tree for each group of eight, or the matches side by side.
import { chapionship3UI } from '#gen/ui';
import { cell, fitSnugly, LT, MgrCmn, once, showPerson } from '#kit';
import type { Match } from './Match.ts';

export interface Round {
  readonly name: string;
  /** Captions of its groups; a single one has no tabs. */
  readonly groups: readonly string[];
  /** Who meet in a tree of a group: 8, 4 or 2. Without one, all matches stand side by side. */
  readonly players?: number;
}
export interface Bracket {
  readonly rounds: readonly Round[];
  /** The one that is shown at first. */
  readonly first: number;
  /** Has the server tell the matches of a group. */
  ask(round: number, group: number): void;
  /** Nothing before they are told. */
  matches(round: number, group: number): readonly Match[] | undefined;
  look(match: Match): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTGJSTop32: { readonly match: Match; readonly look: (() => void) | undefined };
  }
}
/** Whose winners meet where, by the places of a tree of eight. */
const FEEDERS: Readonly<Record<number, readonly [number, number]>> = { 4: [0, 1], 5: [2, 3], 6: [4, 5] };
const TREE = 7;
/** Where one looks at a match: below the head of its winner, if that is known. */
const [MIDDLE, BELOW] = [28, 50];

const winnerIn = ({ winner, sides }: Match) => (winner === undefined ? undefined : sides[winner]);
/** Matches at their places in a tree of eight; a smaller one is the end of it. Who will meet is seen as soon as it is known. */
export function treeOf(matches: readonly Match[], players: number): readonly (Match | undefined)[] {
  const tree: (Match | undefined)[] = Array(TREE).fill(undefined);
  const first = TREE + 1 - players;
  for (const match of matches) tree[Math.min(TREE - 1, first + (match.place ?? 0))] = match;
  for (const [place, feeders] of Object.entries(FEEDERS)) {
    const [upper, lower] = feeders.map((from) => tree[from]);
    const match = tree[Number(place)];
    const sides = [upper, lower].map((from) => from && winnerIn(from));
    if (!match && sides[0] && sides[1]) tree[Number(place)] = { id: 0, title: '', sides: [sides[0], sides[1]], games: [], watch: () => {} };
    else if (match && lower && match.sides[0] && lower.sides.some((one) => one?.name === match.sides[0]?.name))
      tree[Number(place)] = mirrored(match);
  }
  return tree;
}
/** Whoever comes from above stands above. */
const mirrored = (match: Match): Match => ({
  ...match,
  sides: [match.sides[1], match.sides[0]],
  winner: match.winner === undefined ? undefined : match.winner ? 0 : 1,
});

export class PanelChapionTop32 extends MgrCmn<chapionship3UI> {
  static getMe = once(() => new PanelChapionTop32(chapionship3UI));
  override cfg = { free: true, hideSheildTip: true };
  #bracket: Bracket = { rounds: [], first: 0, ask() {}, matches: () => undefined, look() {} };

  open(bracket: Bracket) {
    this.#bracket = bracket;
    return this.TurnOn();
  }
  override InitLay() {
    const { tabTop, tabGroup } = this.ui;
    tabTop.selectHandler = () => this.#choose();
    tabGroup.selectHandler = () => this.#ask();
  }
  override Opened() {
    const { tabTop } = this.ui;
    const { rounds, first } = this.#bracket;
    tabTop.labels = rounds.map(({ name }) => name);
    if (tabTop.selectedIndex === first) this.#choose();
    else tabTop.selectedIndex = first;
  }
  get #round() {
    return this.ui.tabTop.selectedIndex;
  }
  #choose() {
    const { tabGroup } = this.ui;
    const groups = this.#bracket.rounds[this.#round]?.groups ?? [];
    tabGroup.labels = [...groups];
    tabGroup.visible = groups.length > 1;
    if (tabGroup.selectedIndex === 0) this.#ask();
    else tabGroup.selectedIndex = 0;
  }
  #ask() {
    const group = this.ui.tabGroup.selectedIndex;
    if (this.#round < 0 || group < 0) return;
    this.#bracket.ask(this.#round, group);
    this.Redraw();
  }
  /** The tournament has gone on: who looks on sees how it ends. */
  follow() {
    if (this.isOpen) this.askAgain();
  }
  override DrawUI() {
    const { ui } = this;
    const matches = this.#bracket.matches(this.#round, ui.tabGroup.selectedIndex) ?? [];
    const entry = (match: Match) => {
      const told = matches.find(({ id }) => id && id === match.id); // who stands left there may stand below in the tree
      return { match, look: told && (() => this.#bracket.look(told)) };
    };
    const { players = 0 } = this.#bracket.rounds[this.#round] ?? {};
    const tree = players ? treeOf(matches, players) : [];
    ui.imgNull.visible = !matches.length;
    ui.boxTree.visible = players > 0 && matches.length > 0;
    ui.listMatch.visible = !players && matches.length > 0;
    ui.listMatch.array = players ? [] : matches.map(entry);
    for (const [n, box] of [ui.box1, ui.box2, ui.box3, ui.box4, ui.box5, ui.box6, ui.box7].entries()) {
      const match = tree[n];
      box.dataSource = match && entry(match);
      box.visible = n > TREE - players;
    }
    for (const [n, way] of [ui.way1, ui.way2, ui.way3, ui.way4, ui.way5, ui.way6].entries()) {
      way.visible = n > TREE - players;
      way.look = tree[n]?.winner === undefined ? 'trough' : 'gauge';
    }
    fitSnugly(this);
  }
}
cell('RTGJSTop32', {
  draw(k, { match, look }) {
    const { sides, winner } = match;
    for (const [n, plate, label, me] of [
      [0, k.imgPlayer0, k.labAttackName, k.imgAttackMe],
      [1, k.imgPlayer1, k.labEnemyName, k.imgEnemyMe],
    ] as const) {
      const fighter = sides[n];
      plate.look = winner === n ? 'tray' : 'shelf';
      label.text = fighter?.name ?? LT('虚位以待#101854');
      me.visible = fighter?.mine ?? false;
    }
    const { head, frame } = winnerIn(match) ?? {};
    k.head.visible = k.border.visible = head !== undefined;
    if (head !== undefined) showPerson({ imgHead: k.head, imgBorder: k.border }, { head, frame });
    k.btnLook.y = head === undefined ? MIDDLE : BELOW;
    k.btnLook.visible = look !== undefined;
    k.btnLook.tap = look;
  },
  empty(k) {
    for (const label of [k.labAttackName, k.labEnemyName]) label.text = LT('虚位以待#101854');
    for (const plate of [k.imgPlayer0, k.imgPlayer1]) plate.look = 'shelf';
    for (const mark of [k.imgAttackMe, k.imgEnemyMe, k.head, k.border, k.btnLook]) mark.visible = false;
  },
});
