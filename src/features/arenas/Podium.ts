// The best three of any competition, to whom the others bow.
import type { Id } from '#gen/net';
import { TblTitle } from '#gen/tables';
import { pk9UI } from '#gen/ui';
import {
  arenaRobot,
  cell,
  countStanding,
  FeatureUtils,
  fitSnugly,
  GlobalData,
  LT,
  ladderRobot,
  MgrCmn,
  ModelDefine,
  once,
  PlatformInterface,
  ResUtils,
  robotHead,
  row,
  showFigure,
  showPicture,
} from '#kit';

/** One of the three, as he is told. Competitions have different names for the same. */
export interface Laureate {
  readonly onlyid?: Id;
  readonly onlyId?: Id;
  /** A robot of the arena, who has no id. */
  readonly botid?: number;
  /** One of the ladder's, with his number for an id. */
  readonly robot?: boolean;
  readonly name?: string;
  /** Names of those who come from any server. */
  readonly szName?: string;
  readonly myname?: string;
  readonly lev?: number;
  /** A look, or the name of a picture. */
  readonly headId?: number | string;
  readonly headid?: number;
  readonly headframe?: number;
  readonly headframeid?: number;
  readonly bodyId?: number;
  /** Robots have a model instead. */
  readonly model?: number;
  /** His title; without a person it stands on the empty place. */
  readonly titleId?: number;
  /** How often others have bowed to him. */
  readonly worship?: number | bigint;
  /** The player has bowed to him today, or cannot. */
  readonly hasWorShip?: boolean;
  /** What `worship` counts of him, where that differs. */
  readonly counted?: string;
}
export interface Hall {
  readonly title?: string;
  /** Asked with every drawing: `Redraw()` shows what has changed. */
  readonly tops: () => readonly (Laureate | undefined)[];
  /** What `worship` counts, where that is not how often others have bowed. */
  readonly counted?: string;
  /** To somebody on a place from 1 to 3. Without this they only stand there. */
  readonly worship?: (who: Laureate, place: number) => void;
  readonly note?: string;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJJCTop3: Laureate;
  }
}
const PLACES = [0, 1, 2] as const;
const SHINE = [11206, 11207, 11207];
type Figure = Parameters<typeof showFigure>[1];
const idOf = ({ onlyid, onlyId }: Laureate) => onlyid || onlyId || 0;
/** How he looks. Robots look as their rows say; one without a row is nobody. */
function looksOf(who: Laureate) {
  const { unSrvName, fakeSrvName } = PlatformInterface.getMe();
  const { name = '', szName = who.myname, bodyId = 0, titleId = 0 } = who;
  const dressed = (look: number) => FeatureUtils.getCosUIModel(look, false, titleId);
  const ofRobot = <Bot extends { name: string; lev: number; head: string; sex: number }>(
    bot: Bot | undefined,
    figure: (bot: Bot) => Figure,
  ) => bot && { head: robotHead(bot), frame: 0, lev: bot.lev, name: fakeSrvName(bot.name), figure: () => figure(bot) };
  if (who.robot) return ofRobot(ladderRobot(Number(idOf(who))), ({ body }) => (bodyId ? dressed(bodyId) : FeatureUtils.getUIModel(body)));
  if (!idOf(who)) return ofRobot(arenaRobot(who.botid ?? 0), ({ card: [first] }) => ModelDefine.GetUiModelCanSmall(first?.id ?? 0));
  const head = who.headId ?? who.headid ?? 0;
  return {
    head,
    frame: who.headframeid ?? who.headframe ?? 0,
    lev: who.lev ?? 0,
    name: szName === undefined ? unSrvName(name) : fakeSrvName(szName),
    figure: () => (who.model ? FeatureUtils.getUIModel(who.model) : dressed(bodyId || Number(head) || 0)),
  };
}

export class Podium extends MgrCmn<pk9UI> {
  static getMe = once(() => new Podium(pk9UI));
  #hall: Hall = { tops: () => [] };

  override MgrInit() {
    countStanding(() => this.#bowed.join());
  }
  /** To whom the player has bowed. */
  get #bowed() {
    return this.#hall.tops().map((who) => who?.hasWorShip);
  }
  open(hall: Hall) {
    this.#hall = hall;
    return this.TurnOn();
  }
  override InitLay() {
    for (const i of PLACES) {
      const shine = ResUtils.playSkEffect(this.ui[`box${i}`], SHINE[i], 'texiao', true);
      if (shine) shine.zOrder = -1; // behind who stands there
    }
  }
  override DrawUI() {
    const { ui } = this;
    const { title = '膜拜', tops, worship, counted = worship && '被膜拜', note = '' } = this.#hall;
    const best = tops();
    ui.labTitle.text = title;
    ui.labNote.text = note;
    ui.labNote.visible = note !== '';
    ui.boxCounts.visible = counted !== undefined;
    ui.boxWorship.visible = worship !== undefined;
    for (const [i, label] of [ui.labCap0, ui.labCap1, ui.labCap2].entries()) label.text = best[i]?.counted ?? counted ?? '';
    for (const i of PLACES) this.#draw(i, best[i]);
    fitSnugly(this);
  }
  #draw(i: (typeof PLACES)[number], who: Laureate | undefined) {
    const { ui } = this;
    const looks = who && looksOf(who);
    const { worship } = this.#hall;
    const can = looks !== undefined && !who?.hasWorShip && idOf(who ?? {}) !== GlobalData.Only64ID;
    const button = ui[`btnWorship${i}`];
    ui[`box${i}`].dataSource = who;
    ui[`boxHead${i}`].visible = looks !== undefined;
    FeatureUtils.setHeadIcon(ui[`imgPort${i}`], looks?.head);
    FeatureUtils.setCosPortBorder(ui[`imgBorder${i}`], looks?.frame);
    ui[`labLev${i}`].text = String(looks?.lev ?? '');
    ui[`labWorship${i}`].text = String(who?.worship ?? 0);
    ui[`imgTip${i}`].visible = can;
    button.disabled = !can;
    button.tap = looks && who && (() => worship?.(who, i + 1));
  }
}
const figures = new WeakMap<object, string>();
cell('RTJJCTop3', {
  draw(k, who) {
    const looks = looksOf(who);
    const shown = [idOf(who), who.botid, who.bodyId, who.titleId].join();
    k.name.text = looks?.name ?? LT('虚位以待#100318');
    k.imgTitle.visible = !looks && who.titleId !== undefined;
    showPicture(k.imgTitle, row(TblTitle, who.titleId ?? 0)?.titleRes);
    if (figures.get(k) === shown) return; // he goes on breathing while others bow to him
    figures.set(k, shown);
    showFigure(k.model, looks?.figure());
  },
  empty(k) {
    figures.delete(k);
    k.name.text = LT('虚位以待#100318');
    k.imgTitle.visible = false;
    showFigure(k.model, undefined);
  },
});
