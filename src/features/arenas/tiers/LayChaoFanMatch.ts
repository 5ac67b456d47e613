// Finds an opponent on the tier ladder, and fights him when the time to prepare is over.
import type { CmdIn, stDisplayInfo } from '#gen/net';
import { TplKRRobot } from '#gen/tables';
import { chaofanduanwei5UI } from '#gen/ui';
import {
  clock,
  EntityCard,
  type FightSide,
  FlowTextUtils,
  GlobalData,
  GlobalID,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  ResUtils,
  row,
  ShortStr,
} from '#kit';
import { tierByPoints, tierOf } from './levels.ts';
import { ask, KFChaoFanOp, Season } from './Season.ts';

/** Results after which nobody is being looked for any more. */
const OVER: readonly number[] = [2, 3, 5, 14, 15];
/** There is nobody to fight: also the one who was found is gone. */
const NOBODY = 14;
/** A request without an answer is given up after so many milliseconds. */
const PATIENCE = 10_000;
const MAIN = 0;
const LINE_UP = 1;
/** Whom a player sends against those who challenge him. */
const DEFENCE = 2;

export class LayChaoFanMatch extends MgrCmn<chaofanduanwei5UI> {
  static getMe = once(() => new LayChaoFanMatch(chaofanduanwei5UI));
  #foe: CmdIn['31.73'] | undefined;
  #matching = false;
  /** How he stood as he challenged that one: each fight changes it. */
  #stood = '';
  /** The result of a fight that is still to be seen. */
  chlgInfo: CmdIn['31.74'] | undefined;
  m_Timer = this.clock('labCD4Fight', { ...ShortStr, rests: true }, (left) => left > 0 || this.QueryFight());

  override on = this.msgs({
    '31.72': (b) => {
      if (!this.#stood || this.#stood === standing(b)) return;
      this.#foe = undefined; // he has been fought, though the result went with the link
      this.Redraw();
    },
    '31.73': (b) => {
      this.#foe = b;
      this.#stood = '';
      this.#stopMatching();
      if (this.isOpen) this.#prepare();
    },
    '31.74': (b) => {
      this.chlgInfo = b;
      this.#foe = undefined;
      this.TurnOff();
      if (b.fightresult) GlobalRef.s_HandleFight.ParseFightMsg(b.fightresult);
    },
    '2.6:31.72': ({ dwRet }) => {
      if (dwRet === NOBODY) this.#foe = undefined;
      if (OVER.includes(dwRet)) this.#stopMatching();
    },
    '2.47': () => this.#stopMatching(), // its answer would have gone with the link
  });
  override onOpen = this.whileOpen({ formatrefresh: () => this.Redraw() });
  override tap = this.taps({
    btnFindTarget: () => (this.#foe ? this.QueryFight() : this.ChkFindTar()),
    btnFmt: () => GlobalRef.s_FormationMgr.Open(LINE_UP),
    /** The time to prepare has begun, as it was chosen. */
    cQuickFight: () => {
      if (!this.#foe) return;
      this.ui.cQuickFight.selected = !this.ui.cQuickFight.selected;
      FlowTextUtils.messageLocal('已匹配到对手，无法更改该选项');
    },
  });

  override detour = () => GlobalRef.s_KingRoadField.OpenByFighting();
  ChkFindTar() {
    const { matches } = Season.getMe();
    if (this.#matching) return;
    if (!matches.left && matches.canBuy) return Season.getMe().offerMatch();
    this.#matching = true;
    clock.once(PATIENCE, this, this.#stopMatching);
    ask(KFChaoFanOp.KFChaoFanOp_Find);
    this.Redraw();
  }
  override Opened() {
    this.#prepare();
  }
  /** The player has some time for his line-up, each time he comes back to the opponent. */
  #prepare() {
    if (this.#foe) this.m_Timer.run(GlobalID.getVal(this.ui.cQuickFight.selected ? 240 : 239) * 1000);
  }
  QueryFight() {
    const { info } = Season.getMe();
    this.m_Timer.stop();
    this.#stood = info ? standing(info) : '';
    ask(KFChaoFanOp.KFChaoFanOp_FTar);
  }
  #stopMatching = () => {
    this.#matching = false;
    clock.clear(this, this.#stopMatching);
    this.Redraw();
  };

  override DrawUI() {
    const { ui } = this;
    const foe = this.#foe;
    const own = GlobalRef.s_FormationMgr;
    const type = own.GetHerosInType(LINE_UP).length ? LINE_UP : MAIN; // until he has one of his own for this, the main one fights
    ui.boxLeft.dataSource = { name: GlobalData.name, heroes: own.GetHerosInType(type, true), cp: own.GetScore(type) };
    ui.labRank.text = Season.getMe().tier?.name ?? '';
    ui.boxRight.dataSource = foe && sideOf(foe);
    ui.labFoeRank.text = (foe && tierOfFoe(foe)?.name) ?? '？？？？';
    ui.labFinding.visible = !foe;
    ui.labFinding.text = this.#matching ? LT('匹配中') : '等待匹配';
    ui.btnFindTarget.label = foe ? LT('立即挑战') : LT(this.#matching ? '匹配中' : '匹配对手');
    ui.btnFindTarget.disabled = this.#matching;
    ui.boxFightCD.visible = foe !== undefined;
    ui.boxFindEff.destroyAll();
    if (this.#matching) ResUtils.playSkEffect(ui.boxFindEff, 11202, 'texiao', true);
  }
}
const standing = ({ nMatchVal, dwVal, dwTmpVal, nGradePlayNum }: CmdIn['31.72']) => [nMatchVal, dwVal, dwTmpVal, nGradePlayNum].join();
const robotOf = ({ dstRobotId }: CmdIn['31.73']) => (dstRobotId < 0 ? row(TplKRRobot, { id: Number(dstRobotId) }) : undefined);
const tierOfFoe = (foe: CmdIn['31.73']) => {
  const bot = robotOf(foe);
  return bot ? tierByPoints(bot.points) : tierOf(foe.dstDwId);
};
/** The heroes of a line-up by their places. */
function getFormatInfo({ formations, formationOnlyIds }: stDisplayInfo, type: number) {
  return (formationOnlyIds[type]?.onlyId ?? []).map((id) => {
    const hero = id ? formations.find(({ cardonlyid }) => cardonlyid === id) : undefined;
    return hero && new EntityCard({ cardid: hero.cardid, lev: hero.cardlev });
  });
}
function sideOf(foe: CmdIn['31.73']): FightSide {
  const bot = robotOf(foe);
  const { fakeSrvName } = PlatformInterface.getMe();
  const who = foe.dstInfo?.simpleinfo;
  if (!bot) {
    const heroes = foe.dstInfo ? getFormatInfo(foe.dstInfo, DEFENCE) : [];
    return { name: fakeSrvName(who?.myname ?? ''), heroes, cp: who?.fightscore[DEFENCE], foes: true };
  }
  const heroes: EntityCard[] = [];
  for (const { type: cardid, value: pos } of bot.cards) heroes[pos] = new EntityCard({ cardid, lev: bot.lev });
  return { name: fakeSrvName(bot.name), heroes, cp: bot.cp, foes: true };
}
