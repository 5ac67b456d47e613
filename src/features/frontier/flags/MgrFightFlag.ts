// Battles for the flag: the player's team, its vehicles with their crews, and the way into a match.
import type { CmdIn, pbFWTeamMember } from '#gen/net';
import { TplFightFlag } from '#gen/tables';
import { DuoQiUI } from '#gen/ui';
import {
  Cmd,
  CretKind,
  FunctionID,
  GetNumArrParm2,
  GlobalData,
  GlobalID,
  GlobalRef,
  getHour,
  LT,
  MgrCmn,
  once,
  PlatformInterface,
  RankWindow,
  rows,
  send,
  weekdayOf,
} from '#kit';
import { bandsOf, Ranked } from '../bands.ts';
import './cells.ts';
import { chooseHero } from './crew.ts';
import { ask, FlagTeam } from './FlagTeam.ts';
import { MgrFlagIdea } from './MgrFlagIdea.ts';
import { MgrFlagMap } from './MgrFlagMap.ts';
import { MgrFlagTeam } from './MgrFlagTeam.ts';
import { Ask, DEPLOYS, HOURS, Period, VEHICLES } from './rules.ts';

const SHOP = { type: 1, subType: 17 };
/**
 * The mate list keeps this many places after the player's own, whether or not somebody fills them.
 */
const MATES = 2;

export class MgrFightFlag extends MgrCmn<DuoQiUI> {
  static getMe = once(() => new MgrFightFlag(DuoQiUI));
  override fun = FunctionID.FID_FightFlag;
  override cfg = { free: true };
  readonly #team = FlagTeam.getMe();
  readonly #matches = this.clock('labtime', { steps: [[0, '[mm]分[ss]秒#100933']] });
  readonly #deploys = this.clock('labtime1', { steps: [[0, '[mm]分[ss]秒#100933']] });

  /**
   * Heard while the screen is closed too, since MgrFlagIdea also asks through Ask.strategy; what
   * needs the open screen checks `isOpen` itself.
   */
  override on = this.msgs({ '31.49': (b) => this.#answered(b) });
  override onOpen = this.whileOpen({
    '31.50': () => this.Redraw(),
    '31.51': (b) => {
      this.Redraw();
      MgrFlagTeam.getMe().open(b);
    },
    '31.52': () => this.Redraw(),
    '31.68': (b) => this.#showRanks(b),
  });
  override tap = this.taps({
    btnIntro: () => MgrFlagMap.getMe().TurnOn(),
    btnTeam: () => ask(Ask.hall),
    btnShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP.type, SHOP.subType),
    btnRank: () => ask(Ask.ranks),
    btnMatches: () => ask(this.#team.period === Period.matches ? Ask.cancel : Ask.match),
    btnDeploy: () => (this.#team.period === Period.fights ? MgrFlagMap.getMe().TurnOn() : ask(Ask.ready)),
  });
  override Opened() {
    ask(Ask.team);
  }

  /**
   * An answer about a strategy leads to a new question about the team, whatever its `retcode`; the
   * 31.50 that comes back redraws this screen and MgrFlagIdea. An answer about a hero goes on to
   * the card window, but not with an error code, without a card to display, or after the player
   * has closed this screen.
   */
  #answered({ opttype, retcode, param1, setdeploy }: CmdIn['31.49']) {
    const display = setdeploy?.deploycard;
    if (opttype === Ask.strategy) ask(Ask.team);
    if (opttype !== Ask.hero || retcode || !display || !this.isOpen) return;
    GlobalRef.MgrCardInfo.OpenCardLay({ display, onlyId: param1, tpl: CretKind.GetCardOrMonLoaderBase(display.cardid) });
  }
  /**
   * Ranks come from the order of `infos`. An entry without `playerinfo` is dropped, yet its place
   * still counts: if the second is missing, the third keeps rank 3. The own rank is looked up by
   * id, and a player who is not listed gets 1 + -1 = 0.
   */
  #showRanks({ infos }: CmdIn['31.68']) {
    const { unSrvName } = PlatformInterface.getMe();
    RankWindow.getMe().open({
      title: '夺旗排行',
      caption: '赛季积分',
      entries: infos.flatMap(({ playerinfo: who, seasonscore }, n) =>
        who ? { ...who, type: 0, rank: n + 1, szName: unSrvName(who.strname), headId: who.headid, text: String(seasonscore) } : [],
      ),
      own: { rank: 1 + infos.findIndex(({ playerinfo }) => playerinfo?.onlyid === GlobalData.Only64ID), val: this.#team.score },
      tiers: bandsOf(Ranked.flags),
    });
  }

  // what is seen

  /** Today's first hour and its last one. */
  get #hours() {
    // The server's clock decides which day it is, not the device's. A day without an entry gives
    // undefined, and those who read this must cope with it.
    const today = weekdayOf(GlobalData.SvrSecs);
    return GetNumArrParm2(GlobalID.getStrVal(HOURS)).find(([day]) => day === today);
  }
  get Open() {
    // The defaults make an empty range, so a day without hours is closed at any hour. Both ends
    // count: with 10 and 21 it opens at 10:00 and is still open at 21:59.
    const [, from = 24, to = -1] = this.#hours ?? [];
    const hour = getHour(GlobalData.SvrSecs);
    return from <= hour && hour <= to;
  }
  get #season() {
    // The last hour is open to its end, so the text names the hour after it: 10 and 21 read as 10
    // to 22.
    const [, from, to = 0] = this.#hours ?? [];
    const today = from === undefined ? '今日不开放匹配' : `今日${from}点至${to + 1}点匹配${this.Open ? '，正在开放' : ''}`;
    return `赛季积分 ${this.#team.score}　${this.#team.CanJoin ? today : '暂无参赛资格'}`;
  }
  override DrawUI() {
    const { ui } = this;
    const { own, teamArr: mates, invitations } = this.#team;
    ui.SeasonTime.text = this.#season;
    ui.imgTeamTip.visible = invitations > 0;
    // Until the server has told of the team there is no `own`, and the list stays empty.
    ui.listTeam.array = own ? rows(TplFightFlag, { needDeploy: 1 }).map((car) => this.#preset(car, own)) : [];
    for (const [n, list] of [ui.listCard1, ui.listCard2].entries()) list.array = crewOf(mates[n]);
    // Built from a fixed number of places and not from `mates` itself, so that a missing mate
    // still gives a cell, with `who` undefined and the way to invite somebody.
    ui.listTeamMate.array = [own, ...Array.from({ length: MATES }, (_, n) => mates[n])].map((member) => ({
      who: member?.showinfo ?? undefined,
      leads: this.#team.leads(member),
      invite: () => ask(Ask.hall),
    }));
    this.#drawMatch();
  }
  /**
   * The vehicle numbered VEHICLES counts as led by the player without asking; for the others the
   * server's list of commanders decides.
   */
  #preset(car: TplFightFlag, own: pbFWTeamMember) {
    const team = this.#team;
    const card = own.deployinfos.find(({ vehicleindex }) => vehicleindex === car.index);
    return {
      car,
      card,
      leads: car.index === VEHICLES || team.commands(GlobalData.Only64ID, car.index),
      choose: () => chooseHero(team.DeployCards, (hero) => ask(Ask.deploy, { param1: car.index, param2: hero })),
      plan: () => MgrFlagIdea.getMe().open({ car, card }),
    };
  }
  #drawMatch() {
    const { ui } = this;
    const { own, CanJoin, period, since, isBattleTeam, isReady } = this.#team;
    const [matching, deploying] = [period === Period.matches, period === Period.deploys];
    ui.btnMatches.visible = !isBattleTeam;
    ui.btnMatches.label = matching ? '取消匹配' : LT('开始匹配');
    // Grey but not disabled, so the tap still reaches the server. While a match is sought it is
    // not grey, because the same button then cancels.
    ui.btnMatches.gray = !matching && !(own?.deployinfos.length && CanJoin && this.Open); // a tap tells what lacks
    ui.btnDeploy.visible = isBattleTeam;
    ui.btnDeploy.label = period === Period.fights ? '返回战场' : isReady ? '已准备' : '准备';
    ui.btnDeploy.disabled = deploying && isReady;
    ui.labtype.visible = ui.labtime.visible = matching;
    ui.labtype1.visible = ui.labtime1.visible = deploying;
    // Reckoned from `since` at each redraw, so a redraw does not set the clock back to zero: begun
    // 90 seconds ago, it goes on from 90000 ms. The other clock is given the moment at which it
    // ends, in seconds.
    if (matching) this.#matches.runUp((GlobalData.SvrSecs - since) * 1000);
    if (deploying) this.#deploys.runTo(since + DEPLOYS);
  }
}
/** A mate's heroes, by their vehicles. */
const crewOf = (mate: pbFWTeamMember | undefined) =>
  Array.from({ length: VEHICLES }, (_, n) => {
    // Vehicles are numbered from 1 and places in the list from 0, so place 0 shows vehicle 1.
    const card = mate?.deployinfos.find(({ vehicleindex }) => vehicleindex === n + 1);
    const look = () => mate && card && send(Cmd.flagTeam, { opttype: Ask.hero, param1: card.cardonlyid, param3: mate.playeronlyid });
    return { card, look };
  });
