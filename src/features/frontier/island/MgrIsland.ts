// The island: everybody walks about the same map, and fights the monsters that live there.
import type { CmdIn } from '#gen/net';
import { xsdsceneUI } from '#gen/ui';
import {
  Cmd,
  cell,
  clock,
  FlowTextUtils,
  FProcMgr,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  getHour,
  InsMapType,
  LayJieSuan2,
  MgrCmn,
  momentIn,
  once,
  Parse2Itm,
  ResTypeEm,
  send,
  sendOnce,
  summed,
} from '#kit';
import { type IslandMonData, IslandScene, monstersOf, percent, titles } from './IslandScene.ts';
import { MgrbossScene } from './MgrbossScene.ts';
import { MgrHB } from './MgrHB.ts';
import { MgrXSDTiShi } from './MgrXSDTiShi.ts';
import { Ask, BOSS, HOURS, IN_BOX, INTERVAL, MAP, SPIRIT } from './rules.ts';

/**
 * Keeps the latest 31.19 message as the one state of the island, and derives monsters, lists and
 * figures from it whenever they are needed. The scene of walking figures is built only when the
 * window is open, the map is loaded and that state is there, whichever comes last; a redraw then
 * puts the monsters in. Tapping a monster leads to its window, from there to a request, and 31.64
 * brings the fight record that the field plays. Idling, tokens and the box follow 31.38, never the
 * player's click alone.
 */
const { FID_XiongShouDao: FUNCTION } = FunctionID;
const SHOP = { type: 1, subType: 11 };
/** The answer to a challenge that comes too soon. */
const RESTS = 4;
/** Milliseconds between two looks whether bosses return. */
const LOOKS = 300_000;
/** How long the home screen tells of them. */
const TOLD = 720_000;
const FOLDS = 200;

export class MgrIsland extends MgrCmn<xsdsceneUI> {
  static getMe = once(() => new MgrIsland(xsdsceneUI));
  override fun = FUNCTION;
  override cfg = { noTween: true };
  #told: CmdIn['31.19'] | undefined;
  /**
   * Stays 0 while no return is known, and then DrawUI leaves the countdown alone.
   */
  #backAt = 0;
  #idle = false;
  #boxTaken = false;
  /** When the player got tokens last, 0 for never. */
  #awarded = 0;
  /** The hour of which the home screen was told. */
  #hour = 0;
  /** Coming back from a fight, the player finds what he has left. */
  #enters = true;
  /** He has come back without asking the server anything. */
  #returned = false;
  /** He goes to fight, and stays on the island. */
  #fights = false;
  #won: CmdIn['31.64'] | undefined;
  #mapIsThere = false;
  #scene: IslandScene | undefined;
  readonly #returns = this.clock('labtime', { steps: [[0, '[hh]:[mm]:[ss]#101881']], before: '刷新 ' });
  readonly #field = once(
    () =>
      new FProcMgr(InsMapType.IMT_ISLAND, {
        back: () => ({
          TurnOn: () => {
            this.#enters = false; // he finds what he has left
            return this.TurnOn();
          },
        }),
        hideFoeHud: true,
        over: ({ here }) => {
          // Closed sends no leave when a fight shuts the window, so it is made up for here if the
          // player does not come back.
          if (!here && !this.isOpen && GlobalRef.BattleSwitch.HomeMode) send(Cmd.island, { querytype: Ask.leave });
          this.#showPrize();
        },
      }),
  );

  override on = this.msgs({
    UIE_MainPlayerAttChange: ({ lastislandprizetime, isauto }) => {
      [this.#awarded, this.#idle] = [lastislandprizetime, isauto];
      this.ChkRD();
      clock.loop(LOOKS, this, this.#announce);
      this.#announce();
    },
    UIE_PLevChanged: () => this.ChkRD(),
    '31.19': (b) => this.syncInfo(b),
    '31.38': ({ isauto, lastprizetime, getdayprize }) => {
      // This must come before the next line, which overwrites the old state: only a change from
      // off to on is worth a message.
      if (isauto && !this.#idle && this.isOpen) FlowTextUtils.message('已开始挂机，离开海岛也会继续');
      [this.#idle, this.#awarded, this.#boxTaken] = [isauto, lastprizetime, getdayprize];
      this.ChkRD();
      this.Redraw();
      MgrHB.getMe().Redraw();
    },
    '31.64': (b) => this.handleFight(b),
    '31.189': (b) => {
      // Stored first, because entitle reads the titles back from here.
      titles.val = b.titles.join(',');
      this.#scene?.entitle();
    },
  });
  override onOpen = this.whileOpen({
    // Only the spirit is drawn again, since a full draw would hide the preview that a tap on the
    // box has opened.
    UIE_URes: () => this.#drawSpirit(),
    '2.47': () => this.#returned && send(Cmd.island, { querytype: Ask.enter }), // a lost link has taken him off the island
  });
  override tap = this.taps({
    btnXGShop: () => GlobalRef.s_ShopMgr.OpenType(SHOP.type, SHOP.subType),
    btnHuangbang: () => MgrHB.getMe().TurnOn(),
    // Only a list resting at exactly 0 is folded away; tapped halfway through its slide, it comes
    // out again.
    btnshousuo: () => this.#fold(this.ui.boxList.x === 0),
    rwd: () => this.#tapBox(),
  });

  override MgrInit() {
    this.#field(); // it is there before the first record
  }
  override detour = () => this.#field().OpenByFighting();
  get #tokensWait() {
    // True if tokens were never taken, else once more than the interval has passed: with 1000 and
    // 600, not yet at 1600 but at 1601.
    return !this.#awarded || GlobalData.SvrSecs - this.#awarded > GlobalID.getVal(INTERVAL);
  }
  override ChkRD() {
    this.dot(this.#tokensWait, 'CS_ISLAND');
  }
  /** The home screen tells of the island in the hours at which bosses return. */
  #announce = () => {
    const now = GlobalData.SvrSecs;
    // Counts hours through all days, so the same hour tomorrow is a new one and is told again.
    const hour = Math.floor(now / 3600);
    if (hour === this.#hour) return;
    // Hours are compared as text between underscores: 9 matches in "9_21", but would not in
    // "09_21".
    const returns = GlobalID.getStrVal(HOURS)
      .split('_')
      .includes(String(getHour(now)));
    if (returns) this.#hour = hour;
    // Has to run before the timer below is set, because #tell clears that very timer.
    this.#tell(returns);
    if (returns) clock.once(TOLD, this, this.#untell);
  };
  #untell = () => this.#tell(false);
  #tell(on: boolean) {
    // Whatever is told last holds: a timer still running from an earlier hour must not take it
    // back.
    clock.clear(this, this.#untell);
    GlobalRef.LayACPreview.SetVis(on, this, FUNCTION);
  }

  // who is there

  syncInfo(b: CmdIn['31.19']) {
    const before = this.#told?.sceneinfo?.sims ?? [];
    const { mons = [], sims = [] } = b.sceneinfo ?? {};
    // Without refill the other players are kept from before, as such a message renews the monsters
    // only. It is stored before #arrive, which reads it.
    this.#told = { ...b, sceneinfo: { mons, sims: b.refill ? sims : before } };
    this.#backAt = b.nextbossdelta && momentIn(b.nextbossdelta);
    if (mons.length) this.#tell(mons.some(({ montype, nowhp }) => montype === BOSS && nowhp > 0));
    // Builds a scene without monsters; the redraw after it puts them in, so the order matters.
    if (b.refill) this.#arrive();
    this.Redraw();
  }
  get #monsters() {
    return monstersOf(this.#told?.sceneinfo?.mons ?? []);
  }
  override InitLay() {
    this.ui.imgBg.skin = 'bg_guixu2.jpg';
    this.ui.boxMap.dataSource = {
      res: MAP,
      comp: () => {
        this.#mapIsThere = true;
        this.#arrive();
        this.Redraw();
      },
    };
    this.ui.xsdckbox.on('change', () => this._setQuickSta());
  }
  override Opened() {
    this.#fold(false);
    // Read before #enters is set back below. A player returning from a fight sends no enter and
    // gets his scene from the state kept; the next opening asks the server again.
    this.#returned = !this.#enters;
    if (this.#enters) send(Cmd.island, { querytype: Ask.enter });
    else this.#arrive();
    this.#enters = true;
  }
  override Closed() {
    this.#leave();
    // While handleFight starts the field, #fights is true, and closing then does not take the
    // player off the island.
    if (!this.#fights) send(Cmd.island, { querytype: Ask.leave });
  }
  /** Everybody begins where one lands. */
  #arrive() {
    const { sims = [] } = this.#told?.sceneinfo ?? {};
    // Clears the old scene first, so that a second call does not leave two sets of figures on the
    // map.
    this.#leave();
    if (!this.isOpen || !this.#mapIsThere || !this.#told) return;
    this.#scene = new IslandScene(this.ui, (monster) => this.fightBoss(monster));
    // The player himself is left out, as the scene already has him as its own walker.
    this.#scene.showOthers(sims.flatMap(({ siminfo }) => (siminfo && siminfo.onlyId !== GlobalData.Only64ID ? siminfo : [])));
  }
  #leave() {
    this.#scene?.clear();
    this.#scene = undefined;
  }
  goToBossPosition(monster: IslandMonData) {
    this.#scene?.goTo(monster);
  }

  // fights

  fightBoss(monster: IslandMonData) {
    // The walk takes time, so the monster is looked up again for its present health; if it is
    // gone, the one he set out for serves.
    const met = this.#monsters.find(({ name }) => name === monster.name) ?? monster;
    const now = () => this.#monsters.find(({ bossMsg }) => bossMsg.monid === met.bossMsg.monid); // another may stand in his place
    // Only a beaten elite is turned away here; a boss without health still opens his window.
    if (met.bossMsg.montype !== BOSS && !met.bossMsg.nowhp) FlowTextUtils.messageLocal('该精英已被击败');
    else MgrbossScene.getMe().open({ ...met, now, fight: () => this.zhijiego(met), arrange: () => this.gobuzhen(met) });
  }
  gobuzhen(monster: IslandMonData) {
    GlobalRef.s_FormationMgr.Open(0, () => this.zhijiego(monster));
  }
  zhijiego({ bossMsg: { monid } }: IslandMonData) {
    // The window or the line-up may have been open for long, so health is checked once more, and
    // for a monster that is gone nothing is sent.
    const now = this.#told?.sceneinfo?.mons.find((mon) => mon.monid === monid);
    if (!now) return;
    if (!now.nowhp) FlowTextUtils.messageLocal('该怪物已被击败');
    else sendOnce(Cmd.island, { querytype: Ask.fight, parm1: monid }, 'fight');
  }
  handleFight(b: CmdIn['31.64']) {
    if (b.code === RESTS) return FlowTextUtils.messageLocal('还需等待&0&秒才能再次挑战', b.parm1);
    FlowTextUtils.StrErr('31.64', b.code);
    if (b.code || !b.rec) return;
    // The record names no monster, only its chapter, so the first one whose row has that chapter
    // lends its health to the fight.
    const foe = this.#monsters.find(({ tbl }) => tbl.chapID === b.rec?.insid)?.bossMsg;
    if (foe) GlobalRef.s_Combat.UpdateTarHP(foe.nowhp, foe.maxhp);
    // Must be set before the fight begins, since #showPrize reads it when the fight is over.
    this.#won = b;
    this.#fights = true;
    this.#field().fight(b.rec);
    this.#fights = false;
  }
  /** Whatever is left of a boss, the fight has brought something. */
  #showPrize() {
    const { prizeitms = [], killitms = [], isboss = false, rec } = this.#won ?? {};
    // For a boss the items for the kill are left out of the list; for an elite both kinds are
    // shown.
    const rwds = [...summed(prizeitms), ...(isboss ? [] : summed(killitms))];
    LayJieSuan2.getMe().OpenLay({ rwds }, InsMapType.IMT_ISLAND, false, rec?.insid);
  }

  // idling, and the daily box

  getAwd() {
    return this.#awarded;
  }
  _setQuickSta() {
    const on = this.ui.xsdckbox.selected;
    // Stops here when the box merely shows what already holds, so drawing it can cause no request.
    if (on === this.#idle) return;
    if (!on) return MgrXSDTiShi.getMe().ask();
    sendOnce(Cmd.island, { querytype: Ask.idle, parm1: 1 });
    this.tishiSta();
  }
  /** Until the server has said otherwise, the box shows what held before. */
  tishiSta() {
    this.Redraw();
  }
  get #spirit() {
    return { now: ResTypeEm.GetOwnResNum(ResTypeEm.RTE_XSDLQ), need: GlobalID.getVal(SPIRIT) };
  }
  #tapBox() {
    const { imgPreview } = this.ui;
    const { now, need } = this.#spirit;
    if (this.#boxTaken) return;
    if (now >= need) sendOnce(Cmd.island, { querytype: Ask.box });
    else imgPreview.visible = !imgPreview.visible;
  }
  #drawSpirit() {
    const { ui } = this;
    const { now, need } = this.#spirit;
    ui.labjindu.text = `${now}/${need}`;
    // Capped at a full bar: 60 of 50 gives 1, and 0 of 0 gives 0 instead of NaN.
    ui.proStar.value = Math.min(1, now / need || 0);
    ui.rwd.skin = this.#boxTaken ? 'img_box1.png' : 'img_box.png';
    ui.redpoint.visible = !this.#boxTaken && now >= need;
  }
  #fold(away: boolean) {
    const { leftbox, boxList, btnshousuo } = this.ui;
    // Moves the list left by its width and the offset of its parent: at offset 20 and width 300 it
    // goes to -320.
    clock.tween(boxList, { x: away ? -leftbox.x - boxList.width : 0 }, FOLDS);
    btnshousuo.label = away ? '首领' : '收起';
  }
  override DrawUI() {
    const { ui } = this;
    const monsters = this.#monsters;
    ui.imgPreview.visible = false;
    ui.listShowItem.array = Parse2Itm(GlobalID.getStrVal(IN_BOX));
    ui.xsdckbox.selected = this.#idle;
    ui.imgTipAwd.visible = this.#tokensWait;
    this.#drawSpirit();
    // An empty answer leaves the last list of bosses standing, while the figures on the map are
    // removed.
    if (monsters.length) ui.listBoss.array = monsters.filter(({ bossMsg }) => bossMsg.montype === BOSS);
    this.#scene?.showMonsters(monsters);
    if (this.#backAt) this.#returns.runTo(this.#backAt);
  }
}

declare module '#gen/ui' {
  interface CellRecords {
    bossItem: IslandMonData;
  }
}
cell('bossItem', (k, monster) => {
  const { bossMsg, tbl } = monster;
  const dead = !bossMsg.nowhp;
  k.boosname.text = tbl.name;
  k.blood.text = percent(bossMsg);
  k.boxLeft.visible = !dead;
  k.labwait.visible = dead;
  // Does nothing while there is no scene, or when the monster has no figure on the map.
  k.btngo.tap = () => MgrIsland.getMe().goToBossPosition(monster);
});
