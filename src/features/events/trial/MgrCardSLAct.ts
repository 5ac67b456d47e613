// The hero trial: stages that are fought with heroes whom the game lends, alone or with the guild.
import type { CmdIn } from '#gen/net';
import { TblCard, TeamshilianTpl, TplCardPrac, TplSLBuff } from '#gen/tables';
import { wujiangshilianUI } from '#gen/ui';
import {
  alongBar,
  Cmd,
  cell,
  DAY,
  EntityCardMgr,
  FlowTextUtils,
  GlobalData,
  GlobalRef,
  type LineUpDraft,
  LT,
  ManagerActFrame,
  MgrActBase,
  once,
  row,
  rows,
  sendOnce,
  TipBox,
  take,
} from '#kit';
import { CombatFieldCardPrac } from './CombatFieldCardPrac.ts';
import type { Stage } from './lent.ts';
import { NewCardbuzhenTip } from './NewCardbuzhenTip.ts';
import { NewCardFightDetail } from './NewCardFightDetail.ts';
import { NewCardHelpTip } from './NewCardHelpTip.ts';

/** What is asked for beside fights, which go by the number of their tab. */
const RESET = 3;
const GUILD = 1;
/** The lord has no place. */
const LORD = -1;
interface Node {
  tpl: Stage;
  clear: boolean;
  /** The next one to fight. */
  cur: boolean;
  tap(): void;
}
export class MgrCardSLAct extends MgrActBase<wujiangshilianUI> {
  static getMe = once(() => new MgrCardSLAct(wujiangshilianUI));
  #told: CmdIn['28.107'] | undefined;
  /** What is shown: a chapter, or a level of the guild's trial. */
  #chapter = 1;
  #level = 0;
  /** The tab that it opens on: after a fight, the one that has led there. */
  #tab = 0;
  override on = this.msgs({
    '28.107': (b) => {
      const before = this.#cleared;
      this.#told = b;
      if (this.#cleared !== before) this.#chapter = this.#reached; // the guild's progress comes by the same message
      this.Redraw();
    },
  });
  override tap = this.taps({
    btnPre: () => this.#turn(-1),
    btnNext: () => this.#turn(1),
    btnHelp: () => NewCardHelpTip.getMe().open(this.#helper),
    btnDetail: () => NewCardFightDetail.getMe().TurnOn(),
    btnRwd: () => GlobalRef.NewCardRankList.TurnOn(),
    BtnReverse: () => TipBox.STip('重置后，公会已通关的关卡需要重新挑战，是否重置？', () => sendOnce(Cmd.heroTrial, { opttype: RESET })),
  });
  override detour = () => CombatFieldCardPrac.getMe().OpenByFighting();
  /** The way back from a fight: the window that the trial was opened in, on its tab. */
  get #way() {
    const { master } = this;
    const { type, subType } = this.act.tpl;
    const tab = this.FightType;
    return {
      TurnOn: () => {
        this.#tab = tab;
        return master instanceof ManagerActFrame ? master.OpenType(type, subType) : false;
      },
    };
  }
  get #cleared() {
    return this.#told?.nIndex ?? 0;
  }
  /** The chapter of the next stage; when all are cleared, the last one. */
  get #reached() {
    const stages = rows(TplCardPrac);
    return (stages.find(({ index }) => index > this.#cleared) ?? stages.at(-1))?.chapter ?? 1;
  }
  get FightType() {
    return this.ui.tabType.selectedIndex === GUILD ? GUILD : 0;
  }
  get FightIdx() {
    return this.#told?.nClanIndex ?? 0;
  }
  /** While the guild has cleared nothing, its level is free to choose. */
  get ChooseLevel() {
    return this.FightIdx ? (this.#told?.nClanLevel ?? 0) : this.#level || (this.#levels[0] ?? 0);
  }
  get #levels() {
    return [...new Set(rows(TeamshilianTpl).map(({ lev }) => lev))];
  }
  get #day() {
    return Math.floor((GlobalData.SvrSecs - (this.act.detail?.begintime ?? 0)) / DAY);
  }
  /** His best hero of those who help. */
  get #helper() {
    const sign = row(TblCard, { id: rows(TplSLBuff)[0]?.cardid ?? 0 })?.sign;
    return Math.max(0, ...EntityCardMgr.getMe().Cards.flatMap(({ Sign, CardID }) => (Sign === sign ? CardID : [])));
  }
  #turn(by: number) {
    if (this.FightType === GUILD) {
      const levels = this.#levels;
      const next = levels[levels.indexOf(this.ChooseLevel) + by];
      if (next === undefined) return FlowTextUtils.messageLocal(by > 0 ? '已达到等级上限' : '已达到等级下限');
      this.#level = next;
    } else this.#chapter += by;
    this.Redraw();
  }
  #fight({ index: nIndex }: Stage, { placed, lord, art: zhenfatype }: LineUpDraft) {
    const { FightType: opttype, FightIdx, ChooseLevel: nClanLevel } = this;
    const setinfos = placed.map(({ hero, pos }) => ({ itemid: hero.CardID, itemcount: pos }));
    if (lord) setinfos.push({ itemid: lord, itemcount: LORD });
    CombatFieldCardPrac.getMe().Lay2OpenOnEnd = this.#way;
    sendOnce(Cmd.heroTrial, { opttype, nIndex, setinfos, zhenfatype, ...(opttype && !FightIdx && { nClanLevel }) }, 'fight');
  }
  override InitLay() {
    this.ui.tabType.selectHandler = () => this.Redraw();
  }
  override Opened() {
    super.Opened();
    this.ui.tabType.selectedIndex = this.#tab;
    this.#tab = 0;
    this.#chapter = this.#reached;
  }
  #nodes(stages: readonly Stage[], cleared: number, openDay: number): Node[] {
    return stages.map((tpl) => ({
      tpl,
      clear: tpl.index <= cleared,
      cur: tpl.index === cleared + 1,
      tap: () => {
        if (tpl.index > cleared + 1) FlowTextUtils.messageLocal('请先通关前面的关卡');
        else if (this.#day < openDay) FlowTextUtils.messageLocal('该章节尚未开放');
        else NewCardbuzhenTip.getMe().open({ stage: tpl, fight: (draft) => this.#fight(tpl, draft) });
      },
    }));
  }
  /** The guild's stages begin anew with each level. */
  get #guildNodes() {
    const stages = rows(TeamshilianTpl, { lev: this.ChooseLevel });
    const before = (stages[0]?.index ?? 1) - 1;
    return this.#nodes(stages, Math.max(before, this.FightIdx), 0);
  }
  override DrawUI() {
    const { ui } = this;
    const alone = this.FightType !== GUILD;
    const stages = rows(TplCardPrac, { chapter: this.#chapter });
    const [first] = stages;
    const nodes = alone ? this.#nodes(stages, this.#cleared, first?.openDay ?? 0) : this.#guildNodes;
    for (const [n, box] of [ui.box0, ui.box1, ui.box2, ui.box3, ui.box4, ui.box5].entries()) {
      box.visible = nodes[n] !== undefined;
      box.dataSource = nodes[n];
    }
    for (const [n, way] of [ui.imgWay0, ui.imgWay1, ui.imgWay2, ui.imgWay3, ui.imgWay4].entries()) way.visible = nodes.length > n + 1;
    ui.Nowcount.text = alone ? (first?.Section ?? '') : LT('&0&级', this.ChooseLevel);
    ui.btnPre.label = alone ? '上一章' : '降低';
    ui.btnNext.label = alone ? '下一章' : '提高';
    ui.btnPre.visible = alone ? this.#chapter > 1 : !this.FightIdx;
    ui.btnNext.visible = alone ? this.#chapter < this.#reached && this.#day >= (first?.openDay ?? 0) : !this.FightIdx;
    ui.BtnReverse.visible = !alone;
    ui.BtnReverse.disabled = !this.FightIdx;
    ui.boxGoal.visible = alone;
    ui.btnHelp.label = `${LT('助力等级')} ${LT('&0&级', levelOf(this.#helper))}`;
    ui.listTask.array = this.goals().map(({ tpl, got, can }) => ({
      got,
      can,
      goal: LT('第#100297') + tpl.subID + LT('章#100322'),
      rwds: tpl.rwd0,
      desc: tpl.desc,
      take: () => take(tpl),
    }));
    alongBar(ui.listTask, ui.proRwd);
    ui.proRwd.value = Math.min(1, this.#cleared / (rows(TplCardPrac).at(-1)?.index ?? 1));
  }
}
/** How far a hero helps; one who is better than the best row counts as that. */
export const levelOf = (hero: number) => rows(TplSLBuff).findLast(({ cardid }) => cardid <= hero)?.Lev ?? 0;

declare module '#gen/ui' {
  interface CellRecords {
    RTLimitHeroStage: Node;
  }
}
cell('RTLimitHeroStage', (k, { tpl, clear, cur, tap }, self) => {
  k.name.text = tpl.txt;
  k.bg.gray = !clear && !cur;
  k.effbox.visible = cur;
  k.mark.visible = cur || clear;
  k.mark.text = clear ? '已通' : '当前';
  self.tap = tap;
});
