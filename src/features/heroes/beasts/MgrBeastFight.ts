// The beasts fight for prizes on one of three maps. The server lets them: here the player sees what has become of it.
import type { CmdIn } from '#gen/net';
import { TblItem, TplBeastFight } from '#gen/tables';
import { BeastFightUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cell,
  costOf,
  cStr,
  type EntityCard,
  FlowTextUtils,
  FunctionID,
  GResPath,
  html,
  isUnlocked,
  LT,
  lacks,
  type Markup,
  MgrCmn,
  once,
  QualityDefine,
  row,
  rows,
  send,
  sendOnce,
} from '#kit';
import { BeastPoser, nameOf } from './bonus.ts';

const Query = { Fight: 0, Stop: 1, Prize: 2 };
const KEPT = 50;
/**
 * Needs a test of its own wherever counts are compared: no number of fights is below -1, so a
 * closed map would otherwise pass for unlocked.
 */
const CLOSED = -1;
const MAPS = ['arcadia.png', 'luoyang.png', 'luoyangcity.png'];
/**
 * The result of a fight is the index here and in the colours, from a clear win at 0 to a loss at
 * 3.
 */
const OUTCOMES = ['大胜', '小胜', '平局', '惜败'] as const;
const COLORS = ['#2d8858', '#2d8858', '#7845ab', '#b93434'];

export class MgrBeastFight extends MgrCmn<BeastFightUI> {
  static getMe = once(() => new MgrBeastFight(BeastFightUI));
  override fun = FunctionID.FID_beastfight;
  override cfg = { free: true, hideSheildTip: true };
  /**
   * Until the server has spoken, the reward counts as not yet taken.
   */
  #state: Pick<CmdIn['2.167'], 'autofight' | 'daygotjl' | 'hisrec'> = { autofight: false, daygotjl: false, hisrec: 0 };
  #log: readonly Markup[] = [];
  #beast = 1;
  #poser: BeastPoser | undefined;
  /** Index of the map. */
  #map = 0;
  /** Where the beasts were sent last. */
  #fought = '';

  override on = this.msgs({
    '2.167': (b) => {
      this.#state = b;
      this.Redraw();
    },
    '2.170': ({ recs }) => {
      // A single fight also floats its first prize; ten at once are told in the log alone.
      const [won] = recs.length === 1 ? recs[0]!.items : [];
      if (won) FlowTextUtils.messageItem1({ dwBaseId: won.id, dwCount: won.cnt });
      // The latest message goes on top and the oldest lines drop out: 45 lines and 10 new ones
      // leave 50.
      this.#log = [...recs.map((rec) => this.#tell(rec)), ...this.#log].slice(0, KEPT);
      this.Redraw();
    },
  });
  override onOpen = this.whileOpen({ '2.2': () => this.Redraw(), '13.40': () => this.Redraw() });
  override tap = this.taps({
    // While the beasts fight on their own, this button stops them.
    btnOne: () => (this.#state.autofight ? this.#stop() : this.#ask(Query.Fight)),
    btnTen: () => {
      // A running series is ended before ten fights are asked for; the 1 below is what asks for
      // ten.
      if (this.#state.autofight) this.#stop();
      this.#ask(Query.Fight, 1);
    },
    btnGet: () =>
      this.#state.daygotjl ? FlowTextUtils.messageLocal('今日奖励已领取') : sendOnce(Cmd.beastTrial, { querytype: Query.Prize }),
  });
  /** The hero's beast stands in the log. */
  OpenLay({ selgm }: EntityCard) {
    // May be 0 if the hero has chosen none; the drawing then falls back to beast 1.
    this.#beast = selgm;
    return this.TurnOn();
  }
  get FightCount() {
    return this.#state.hisrec;
  }
  /** Today's reward waits. Fights are without limit: they are no news. */
  HasRed() {
    return isUnlocked(FunctionID.FID_beastfight) && !this.#state.daygotjl;
  }
  get #chosen() {
    return rows(TplBeastFight)[this.#map];
  }
  #ask(querytype: number, parm1 = 0) {
    const map = this.#chosen;
    if (!map || (querytype === Query.Fight && lacks(...costsOf(map)))) return;
    // The player may turn to another map before the answer comes, so the log needs the name of the
    // one asked for.
    if (querytype === Query.Fight) this.#fought = map.name;
    // The map's own index, which starts at 1, not its position in the list.
    sendOnce(Cmd.beastTrial, { querytype, parm1, parm2: map.index });
  }
  #tell({ fightret, items }: CmdIn['2.170']['recs'][number]) {
    const { CC_Lianghuang: GOLD } = CommonColor;
    const won = items.map(({ id, cnt }, n) => {
      const item = row(TblItem, { id });
      return html`${n ? '，' : ''}${cStr(`${item?.name.split('/')[0] ?? ''}×${cnt}`, QualityDefine.GetColorBigIn(item?.quality ?? 0))}`;
    });
    // An unknown result takes the words of a loss, without a colour.
    return html`${cStr(`【${LT(OUTCOMES[fightret] ?? OUTCOMES[3])}】`, COLORS[fightret] ?? '')}${LT('您的神兽')}${cStr(nameOf(this.#beast), GOLD)}${LT('在线#100304')[0] ?? ''}${this.#fought || (this.#chosen?.name ?? '')}${LT('获得#100697')}${won}`;
  }
  /** The server need not say that they have stopped. */
  #stop() {
    if (this.#chosen) send(Cmd.beastTrial, { querytype: Query.Stop, parm2: this.#chosen.index });
    // Replaced by a changed copy, since the old object is the server's message itself.
    this.#state = { ...this.#state, autofight: false };
    this.Redraw();
  }
  override Closed() {
    // Closing the window ends a running series, so it does not go on unseen.
    if (this.#state.autofight) this.#stop();
  }
  override InitLay() {
    // Log lines set their own height, so the list must not count on equal ones.
    this.ui.listLog.uneven = true;
    this.#poser = new BeastPoser(this.ui);
  }
  override DrawUI() {
    const { ui } = this;
    const { autofight, daygotjl, hisrec } = this.#state;
    const map = this.#chosen;
    // The box has two places for prices; a missing one is shown as 0.
    const [first = { cost: 0 }, second = { cost: 0 }] = map ? costsOf(map) : [];
    ui.listMap.array = rows(TplBeastFight).map((tpl, n) => ({
      tpl,
      fought: hisrec,
      shown: n === this.#map,
      look: () => {
        // Tells why and leaves the chosen map as it was, so a locked map never becomes the one
        // that is fought on.
        if (tpl.count === CLOSED || hisrec < tpl.count)
          return FlowTextUtils.messageLocal(tpl.count === CLOSED ? '暂未开放' : '斗武次数不足，地图尚未解锁');
        this.#map = n;
        return this.Redraw();
      },
    }));
    this.#poser?.show(this.#beast || 1);
    ui.listItems.array = map?.items ?? [];
    ui.boxCost.dataSource = [first, second];
    ui.listLog.array = this.#log;
    ui.imgNil.visible = !this.#log.length;
    ui.btnOne.label = LT(autofight ? '停止斗武' : '斗武一次');
    ui.btnGet.gray = daygotjl;
    ui.imgTip.visible = !daygotjl;
  }
}
const costsOf = ({ cost }: TplBeastFight) => cost.map(costOf);
declare module '#gen/ui' {
  interface CellRecords {
    BeastFightCell: { tpl: TplBeastFight; fought: number; shown: boolean; look(): void };
    BeastLogCell: Markup;
  }
}
cell('BeastFightCell', (k, { tpl: { index, name, count }, fought, shown, look }, self) => {
  // The same rule as for the tap: with a count of 10, a map is locked at 9 fights and open at 10.
  const locked = count === CLOSED || fought < count;
  k.name.text = name;
  k.labLock.text = !locked ? '' : count === CLOSED ? LT('暂未开放') : `${LT('累计斗武：')}${fought}/${count}`;
  // Indexes start at 1 and pictures at 0, so index 1 takes the first; an index beyond them takes
  // an empty name.
  k.imgMap.skin = GResPath('uiACBase', MAPS[index - 1] ?? '');
  k.imgMap.gray = k.imgLock.visible = locked;
  k.select.visible = shown;
  self.tap = look;
});
/** As high as its words. */
cell('BeastLogCell', (k, words, self) => {
  // The limit on lines has to go and the words have to be set before the height is read, else long
  // lines would be measured too short.
  k.htmlLog.font = { ...k.htmlLog.font, lines: Number.POSITIVE_INFINITY };
  k.htmlLog.html = words;
  k.htmlLog.height = k.htmlLog.textHeight;
  self.height = k.htmlLog.height + 8;
});
