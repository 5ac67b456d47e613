// The war of the towns: four guilds take nine towns from their bosses, and then from each other.
import type { pbTCCityInfo, pbTCEvent } from '#gen/net';
import { Tbl2CityTown } from '#gen/tables';
import { shuangcheng3UI } from '#gen/ui';
import {
  atSecond,
  type Box,
  Cmd,
  CommonColor,
  cell,
  clock,
  countStanding,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  InsMapType,
  LeftStr,
  LT,
  mayEnter,
  type Node,
  once,
  row,
  ShowPower,
  sendOnce,
  set,
  showRank,
  sorted,
  TabPage,
  unSrvName,
} from '#kit';
import { type Happened, Report, thing, who } from '../Report.ts';
import { locks, Mgr2City } from './Mgr2City.ts';
import { Mgr2CityTip } from './Mgr2CityTip.ts';
import { heldFor, showGuildRanks } from './ranks.ts';
import { townWar } from './schedule.ts';
import { beatable, campColour, MAIN_TOWN, MOST_MOVES, type Target, TownWar } from './TownWar.ts';

/**
 * The querytype of an attack. With `player` the id of the foe goes along in parm5; with `boss` the
 * town in parm1 is enough.
 */
const Ask = { boss: 2, player: 4 } as const;
/**
 * Answered when the town is not next to the player's own, so the window replies by unfolding the
 * list of those he can attack.
 */
const NO_TARGET = 17;
const SLIDE = 250;
/**
 * A town whose top centre lies left of this x has its tip open to the right, others to the left.
 */
const BESIDE = 500;
/**
 * Limits the height of the tip in rows; the list itself still gets all the defenders.
 */
const MOST_SEEN = 6;
const MOST_TARGETS = 4;

/**
 * The window holds no state of the towns besides the last 31.183: that message replaces #war
 * whole, and DrawUI reads everything from it and from the schedule. An attack goes out through
 * attack() and comes back as 31.182, whose fight is handed to the fight handler, while siege and
 * clash say what follows once a fight is over. The news of 31.185 gathers separately, for the
 * report.
 */
export class Mgr2CityZi2 extends TabPage<shuangcheng3UI> {
  static getMe = once(() => new Mgr2CityZi2(shuangcheng3UI, { father: 's_SCZZ', box: 'boxContent', index: 1 }));
  /**
   * An empty war lets the window draw before the first message. Its id 0 is falsy, so the first
   * 31.183 puts the real one in.
   */
  #war = new TownWar(0, {});
  /** Stays while the player is nowhere. */
  #targets: readonly Target[] = [];
  /** By all that they say: each is told more than once. */
  readonly #events = new Map<string, pbTCEvent>();
  /** What there was of the boss before the player attacked him, in percent. */
  #before = 0;
  /** What the clock counts to is the end of a war, not its beginning. */
  #on = false;
  readonly #left = this.clock('LabLTime', LeftStr, (left) => {
    if (left > 0) return;
    this.master?.TurnOff();
    if (this.#on) this.#showResult();
  });
  /**
   * Runs out without any message from the server, so the owner box is drawn anew here. By then
   * protectedUntil is no longer later than the server's time, and #drawOwner doesn't start the
   * clock again.
   */
  readonly #protected = this.clock('protect2', { ...LeftStr, before: '保护剩余 ' }, (left) => {
    if (left <= 0) this.#drawOwner();
  });
  /** Whoever fights on as the war ends comes back to how his guild has done. */
  readonly #back = () => (this.#on && !townWar().open ? { TurnOn: () => this.#showResult() } : this);
  readonly #siege = once(() => {
    // Inside the getter below `this` is the options object, so an arrow function has to carry the
    // window's #before there.
    const before = () => this.#before;
    return new FProcMgr(InsMapType.IMT_2CityBattle, {
      back: this.#back,
      hideFoeHud: true,
      // A getter and not a value: these options are made once, but attack() sets #before anew with
      // each attack.
      get bossLeft() {
        return before();
      },
      over: ({ ins }) => GlobalRef.LayJieSuan2.OpenLay({}, InsMapType.IMT_2CityBattle, false, ins.id),
    });
  });
  readonly #clash = once(
    () =>
      new FProcMgr(InsMapType.IMT_2CityBattle2, {
        back: this.#back,
        // A clash can be lost, so the outcome picks the window; a siege opens the same one however
        // it went.
        over: ({ win, ins }) => {
          if (win) GlobalRef.LayJieSuan2.OpenLay({}, InsMapType.IMT_2CityBattle2, false, ins.id);
          else GlobalRef.LayFightFail.OpenLay(InsMapType.IMT_2CityBattle2, ins.id);
        },
      }),
  );
  override on = this.msgs({
    '31.182': ({ thecode, parm1: nParam1, fight }) => {
      // Codes that locks() recognises pass without a text here.
      if (thecode && !locks(thecode)) FlowTextUtils.StrErr('31.182', thecode, { nParam1 });
      if (thecode === NO_TARGET && this.isOpen) this.#unfold(this.ui.boxTown);
      // A code of 0 without a fight is the plain answer to a question about the state, and needs
      // nothing done.
      if (!thecode && fight) GlobalRef.s_HandleFight.ParseFightMsg(fight);
    },
    '31.183': ({ onlyid, fightzone }) => {
      // Once known, the player's id stays whatever later messages say. The towns are not merged
      // with the former ones: a message without a fightzone leaves an empty war.
      this.#war = new TownWar(this.#war.me || onlyid, fightzone ?? {});
      if (this.#war.place) this.#targets = this.#war.targets;
      this.#announce();
      this.Redraw();
    },
    '31.185': ({ events }) => {
      // whoever comes late, or comes back, is told of earlier ones once more
      for (const event of events) {
        const { etime, eventtype, clanid, cityid, tarname } = event;
        this.#events.set([etime, eventtype, clanid, cityid, tarname].join(), event);
      }
    },
    '2.47': () => this.#announce(),
    '28.29': () => {
      this.#events.clear(); // each war has a report of its own
      this.#announce();
    },
  });
  override tap = this.taps({
    btnIntro: () => Mgr2CityTip.getMe().TurnOn(),
    btnRank: () => showGuildRanks(this.#war),
    btnReport: () =>
      Report.getMe().open(
        '争夺战报',
        sorted([...this.#events.values()], ({ etime }) => etime).map((event) => this.#lineOf(event)),
      ),
  });

  override MgrInit() {
    this.#siege(); // they are there before the first record
    this.#clash();
    countStanding(() => String(this.#war.own?.actvalue));
  }
  /**
   * The clash is asked only if the siege had nothing to open.
   */
  override detour = () => this.#siege().OpenByFighting() || this.#clash().OpenByFighting();
  /**
   * The entry check comes first and ends the matter by itself; the refusal is shown only to those
   * who passed it and still may not come in.
   */
  override CanOpen() {
    const { CZ2, refusal } = Mgr2City.getMe();
    if (!mayEnter(FunctionID.FID_Yxzz)) return false;
    if (!CZ2 && refusal) FlowTextUtils.message(refusal);
    return CZ2;
  }

  override InitLay() {
    const { ui } = this;
    ui.isSkBattle.on('change', () => {
      // One checkbox serves both kinds of fight, so the two managers must be set together.
      this.#siege().SkipFight = this.#clash().SkipFight = ui.isSkBattle.selected;
    });
    this.view?.on('tap', ({ target }) => {
      if (!target) return;
      const panels = [
        [ui.boxDmgRank, ui.btnDmgRank],
        [ui.boxTown, ui.btnAttckList],
      ] as const;
      // Both panels are looked at on each tap: a button toggles its own, and a tap outside the
      // other closes that one, so opening one list folds the other.
      for (const [panel, button] of panels)
        if (target === button) this.#unfold(panel, !panel.visible);
        else if (!panel.holds(target)) panel.visible = false;
      // Towns are left out because a tap on one opens this tip through showDefenders; hiding it
      // here as well would work against that.
      if (![ui.boxTip, ...this.#towns].some((box) => box.holds(target))) ui.boxTip.visible = false;
    });
  }
  /**
   * The order counts: DrawUI gives the box at index n the town at index n of the message.
   */
  get #towns() {
    const { img1, img2, img3, img4, img5, img6, img7, img8, img9 } = this.ui;
    return [img1, img2, img3, img4, img5, img6, img7, img8, img9];
  }
  /**
   * Only showing fades in; hiding takes effect at once through `visible`.
   */
  #unfold(panel: Box, shown = true) {
    panel.visible = shown;
    if (shown) clock.tween<Node>(panel, { alpha: 1 }, SLIDE);
    panel.alpha = 0;
  }
  override Opened() {
    this.ui.boxTip.visible = false;
    Mgr2City.getMe().ask();
  }
  override DrawUI() {
    const { ui } = this;
    const war = this.#war;
    const { open, today, opens, closes } = townWar();
    for (const [n, box] of this.#towns.entries()) {
      const state = war.towns[n];
      // A box without a town gets no data. `here` compares objects, which works because `place` is
      // found in this same array of towns.
      box.dataSource = state && { state, camp: war.campOf(state), count: war.defenders(state).length, here: state === war.place };
    }
    ui.labActPoint.text = `${war.own?.actvalue ?? 0}/${GlobalID.getVal(MOST_MOVES)}`;
    ui.LabLTimeHead.text = LT(today ? '倒计时：' : '距离开启：');
    this.#on = open;
    this.#left.runTo(open ? closes : opens);
    (war.againstBosses ? ui.imgState2 : ui.boxClash).turnTo();
    ui.btnDmgRank.label = war.againstBosses ? '伤害榜' : '占领榜';
    ui.listDmg.array = war.standing;
    ui.ListTown.array = this.#targets;
    ui.labNone.visible = !this.#targets.length;
    this.#fitTargets();
    this.#drawOwner();
  }
  /** Whoever is there at the end reads how his guild has done. */
  #showResult() {
    FlowTextUtils.message('城池争夺已结束');
    showGuildRanks(this.#war);
  }
  /** The list of targets leaves as much of the map in sight as it can. */
  #fitTargets() {
    const { boxTown, ListTown: list, imgArrow } = this.ui;
    // The lower edge is taken before the height changes, and the box is then hung from it, so it
    // grows upwards. With y 300 and height 200 the foot is 500; a new height of 120 gives y 380.
    const foot = boxTown.y + boxTown.height;
    // From one row to four: no targets still take one row, three take three, and seven take four.
    list.height = Math.min(MOST_TARGETS, Math.max(1, this.#targets.length)) * list.pitch;
    boxTown.height = list.y + list.height + 10;
    imgArrow.y = boxTown.height - imgArrow.height - 4;
    boxTown.y = foot - boxTown.height;
  }
  /** Who holds the main town, or until when nobody can. */
  #drawOwner() {
    const { boxClanOcc, boxProtect, labEmpty, labClanName, labOccupyT } = this.ui;
    const { protectedUntil } = this.#war;
    // Without the main town in the message the id falls back to 0 and there is no owner to show.
    const owner = this.#war.guild(this.#war.town(MAIN_TOWN)?.belongclan ?? 0);
    // An owner outweighs the protection, so exactly one of the three boxes below is visible.
    const safe = !owner && protectedUntil > GlobalData.SvrSecs;
    boxClanOcc.visible = Boolean(owner);
    boxProtect.visible = safe;
    labEmpty.visible = !owner && !safe;
    labClanName.text = unSrvName(owner?.clanname ?? '');
    // Whole minutes, rounded down: 150 seconds read as 2. The time is the guild's, as the message
    // gives it, not one kept for this town.
    labOccupyT.text = `${Math.floor((owner?.occupydelta ?? 0) / 60)}分钟`;
    if (safe) this.#protected.runTo(protectedUntil);
  }
  attack({ town, boss, player, left }: Target) {
    // Kept before the request leaves, since the fight that comes back reads it as the boss's
    // health before the blow. For a player as target it is 0.
    this.#before = left;
    const ask = boss !== undefined ? { querytype: Ask.boss } : { querytype: Ask.player, parm5: player?.onlyid ?? 0 };
    sendOnce(Cmd.townWar, { ...ask, parm1: town.id }, 'fight');
  }
  /** Who defends a town, beside it. */
  showDefenders(state: pbTCCityInfo, beside: Node) {
    const defenders = this.#war.defenders(state);
    const { boxTip, listBoxTip } = this.ui;
    const [x, y] = beside.toStage(beside.width / 2, 0);
    const [left, top] = this.view?.fromStage(x, y) ?? [0, 0];
    // At left 200 the tip starts at 200; at left 700 with a width of 300 it starts at 400 and ends
    // at the town.
    const to = left < BESIDE ? left : left - boxTip.width;
    listBoxTip.array = defenders;
    listBoxTip.height = Math.min(defenders.length, MOST_SEEN) * listBoxTip.pitch;
    boxTip.height = listBoxTip.height + 2 * listBoxTip.y;
    // Starts 100 to the left of its place and slides in. The y is held back so that the lower edge
    // of a tall tip stays inside the view.
    set(boxTip, { visible: true, x: to - 100, y: Math.min(top, (this.view?.height ?? 0) - boxTip.height), alpha: 0 });
    clock.tween<Node>(boxTip, { x: to, alpha: 1 }, SLIDE, { ease: 'backOut' });
  }
  #lineOf({ eventtype, etime: time, clanid, cityid, tarname }: pbTCEvent): Happened {
    // An empty name stays empty instead of becoming a pair of brackets with nothing between them.
    const marked = (name = '') => name && `【${name}】`;
    const guild = who(marked(unSrvName(this.#war.guild(clanid)?.clanname ?? '')));
    const town = thing(marked(row(Tbl2CityTown, { id: cityid })?.name));
    const target = who(marked(unSrvName(tarname)));
    // The event type is the index here, so the order must match the server's numbers from 0 to 4;
    // a type beyond them gives a line without words.
    const lines = [
      [LT('恭喜公会'), guild, LT('率先击败'), target, LT('，威震四方！')],
      [LT('守城首领已经撤离，群雄争霸开始！')],
      [LT('公会#102070'), guild, LT('在'), town, LT('击败守将'), target, LT('，占领了该城。')],
      [LT('公会#102070'), guild, LT('在'), town, LT('与'), target, LT('交战，取得胜利。')],
      [LT('公会#102070'), guild, LT('在'), town, LT('与'), target, LT('交战，不敌而退。')],
    ];
    return { time, words: lines[eventtype] ?? [] };
  }
  /** The home screen tells of the war on its day. */
  #announce = () => {
    const { open, today, opens, closes } = townWar();
    GlobalRef.LayACPreview.SetVis(today, this, FunctionID.FID_Yxzz, open ? 0 : opens);
    // One second past the boundary, so that townWar() already tells the new state. #turns then
    // calls #announce again, which sets the next waking: after the opening comes the one for the
    // close.
    atSecond((open ? closes : opens) + 1, this, this.#turns);
  };
  /** Whoever waits in the window for the war gets in, and he whose war is over out. */
  #turns = () => {
    this.#announce();
    if (Mgr2City.getMe().isOpen) Mgr2City.getMe().ask();
  };
}
interface ShownTown {
  state: pbTCCityInfo;
  camp: number | undefined;
  count: number;
  /** The player stands there. */
  here: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    TownBox: ShownTown;
    TownDefendBox: ReturnType<TownWar['defenders']>[number];
    TownAttackBox: Target;
    TownDMGRankBox: TownWar['standing'][number];
  }
}
cell('TownBox', (k, { state, camp, count, here }, self) => {
  const look = () => Mgr2CityZi2.getMe().showDefenders(state, self);
  k.townName.text = row(Tbl2CityTown, { id: state.cityid })?.name ?? '';
  k.townName.color = campColour(camp);
  k.imgLocation.visible = here;
  k.labDefend.text = `${LT('驻守')}：${count}`;
  k.btnCity.tap = k.boxName.tap = look;
});
cell('TownDefendBox', (k, { name, value }) => {
  k.labName.text = unSrvName(name);
  k.labVal.text = value;
});
cell('TownAttackBox', (k, target) => {
  const { town, camp, player, boss = '', left } = target;
  k.townName.text = town.name;
  k.townName.color = campColour(camp);
  k.ClanName.text = player ? unSrvName(player.pname) : boss;
  k.labHead.text = LT(player ? '行动力：' : '剩余血量：');
  k.labVal.text = player ? `${player.actvalue}/${GlobalID.getVal(MOST_MOVES)}` : `${left}%`;
  k.fightScore.text = player ? `${LT('战力：#100495')}${ShowPower(player.fightscore)}` : '';
  // With a limit of 12,000 and an own score of 1,000, a foe of 1,200 gets no colour here, and one
  // of 1,201 turns red.
  k.fightScore.color = player && !beatable(player.fightscore) ? CommonColor.CC_Hong : '';
  k.btnAttack.tap = () => Mgr2CityZi2.getMe().attack(target);
});
cell('TownDMGRankBox', (k, { rank, name, held, share, damage }) => {
  showRank(k.rank, k.labRank, rank);
  k.name.text = unSrvName(name);
  // While bosses are fought the column shows the share of damage, afterwards the time held; the
  // flag is the same in all rows.
  k.dmg.text = damage ? `${share}%` : heldFor(held);
});
