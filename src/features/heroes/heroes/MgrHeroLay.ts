// The window of one hero: who he is, what he wears, and doors to all that can be done for him. His pages stand below, most of them
// brought by other features.
import type { Id } from '#gen/net';
import { yingxiongxinxiUI } from '#gen/ui';
import {
  type Box,
  CardCampType,
  CardJobDefine,
  ChatDefine,
  Cmd,
  countStanding,
  EntityCard,
  EntityCardMgr,
  EntitySkill,
  FlowTextUtils,
  FunctionID,
  GlobalData,
  GlobalID,
  GlobalRef,
  HeroTab,
  isUnlocked,
  once,
  type Playing,
  Poser,
  raise,
  sendOnce,
  showPicture,
  showSkill,
  stageMgr,
  TabFrame,
} from '#kit';
import { speak, speaks } from '../speak.ts';
import { MgrCardStore } from './MgrCardStore.ts';
import { isResolve, MgrHeroReburn, resolve } from './reborn.ts';
import { showWorn } from './worn.ts';

/** As the first parameter of a lock command. */
const Lock = { On: 0, Off: 1, Share: 2 };
/** Global value: seconds between two things that he says. */
const PAUSE = 200;
/** Up to this level a player does not hear him. */
const BEGINNER = 10;
const SEAL = '11216';
const SEALING = 2000;
/** Beside the last button of a menu. */
const MARGIN = 12;

export class MgrHeroLay extends TabFrame<yingxiongxinxiUI> {
  static getMe = once(() => new MgrHeroLay(yingxiongxinxiUI, 'tabType'));
  override cfg = { free: true, noTween: true };
  /** His unique id, since the server may tell him anew at any time; one who is not the player's is shown as he came. */
  #who: Id | EntityCard = 0;
  #poser: Poser | undefined;
  #voice: Playing | undefined;
  /** Who is being sealed, and who is shown after him. */
  #sealing: { who: Id; next: EntityCard | undefined } | undefined;
  /** The most power that the player has seen of him here; what goes beyond it is worth a word. */
  #power = 0;

  /** The hero, something of his, or what the player could spend on him has changed. */
  refresh = () => this.later(this.#follow);
  #greet = () => this.PlayHeroSound();
  #follow = () => {
    if (!this.isOpen) return;
    if (!this.card) return this.#leave();
    this.nav?.refresh();
    this.DrawUI();
  };
  override onOpen = this.whileOpen({
    '3.46': this.refresh,
    '2.2': this.refresh,
    '3.128': this.refresh,
    ownedChanged: this.refresh,
    bagRefresh: this.refresh,
    cardrefresh: this.refresh,
    formatrefresh: this.refresh,
    '3.68': this.refresh,
    '3.158': this.refresh,
    '3.167': this.refresh,
    '2.6:3.32': ({ dwRet }) => !dwRet && this.untilClosed.grown(this.ui.boxModel),
    '2.6:28.182': ({ dwRet }) => {
      if (dwRet) this.#sealing = undefined;
    },
  });
  override tap = this.taps({
    btnPrev: () => this.#step(-1),
    btnNext: () => this.#step(1),
    btnLock: () => this.card && this.#toggleLock(this.card),
    btnMaster: () => this.#lead((hero) => GlobalRef.ReinMaster.open(hero)),
    btnPellet: () => this.#lead((hero) => GlobalRef.s_DragMgr.OpenDragCard(hero)),
    btnFeature: () => this.#lead((card) => GlobalRef.s_CardDisTip.open({ card })),
    btnLegend: () => this.#lead((hero) => GlobalRef.TipHeroStory.open(hero)),
    btnComment: () => this.#lead((hero) => GlobalRef.LayHeroComment.open(hero)),
    btnReborn: () => this.card && MgrHeroReburn.getMe().open(this.card),
    btnResolve: () => this.card && resolve(this.card),
    btnSeal: () => this.#seal(),
    btnShare1: () => this.#share(ChatDefine.ChatDefine_KuaFu),
    btnShare2: () => this.#share(ChatDefine.ChatDefine_GameSvr),
    btnShare3: () => (GlobalData.MyClanName ? this.#share(ChatDefine.ChatDefine_Guild) : FlowTextUtils.messageLocal('请先加入公会#101132')),
    boxModel: () => speaks(this.#voice) || this.PlayHeroSound(),
    boxStageSkill: () => GlobalRef.as_sktip.TurnOn(),
    boxStageOdd: () => GlobalRef.as_oddsup.TurnOn(),
    btnShare: () => this.#unfold(this.ui.boxShare),
    btnOper: () => this.#unfold(this.ui.boxMore),
  });

  /** Whom it shows; nobody when he is gone. */
  get card() {
    return typeof this.#who === 'object' ? this.#who : EntityCardMgr.getMe().getCard(this.#who);
  }
  get currID() {
    return this.card?.OnlyID ?? 0;
  }
  /** Whether the page with his gems is open, where equipment is not to be changed. */
  get isGem() {
    return this.nav?.bar.selectedIndex === HeroTab.Gem;
  }
  ShowCardLay(hero: EntityCard | undefined) {
    if (!hero) return;
    if (!this.view?.parent) stageMgr.closeAbove(this, true); // what waits with it is about the one whom it showed before
    this.#who = hero.OnlyID || hero;
    this.#power = 0;
    hero.isNew = false;
    if (this.isOpen) this.nav?.refresh(); // he may have other sides
    this.TurnOn();
  }
  /** A hero whom the player does not have, by his row. */
  openID(cardid: number) {
    const hero = new EntityCard({ cardid, lev: 1 });
    if (hero.LB) this.ShowCardLay(hero);
  }
  /** On one of `HeroTab`. */
  OpenCardTabByOid(id: Id, tab: number) {
    const hero = EntityCardMgr.getMe().getCard(id);
    if (!hero) return;
    this.ShowCardLay(hero);
    const { bar } = this.nav ?? {};
    if (bar?.items[tab]?.visible) bar.selectedIndex = tab;
    else if (tab === HeroTab.Skill) FlowTextUtils.messageLocal('英雄星级不足，武学尚未解锁');
  }
  /** He is gone; whoever was sealed is seen off. */
  #leave() {
    const { who, next } = this.#sealing ?? {};
    this.#sealing = undefined;
    if (who !== this.#who) return this.TurnOff();
    this.untilClosed.effect(this.ui.boxModel, SEAL);
    this.untilClosed.once(SEALING, () => (next ? this.ShowCardLay(next) : this.TurnOff()));
  }
  #seal() {
    const hero = this.card;
    const store = MgrCardStore.getMe();
    if (!hero) return;
    GlobalRef.s_CardSealMgr.seal(hero, () => {
      this.#sealing = { who: hero.OnlyID, next: store.beside(hero.OnlyID, 1) ?? store.beside(hero.OnlyID, -1) };
    });
  }
  /** A double tap does not undo it. */
  #toggleLock({ locked, OnlyID: param1 }: EntityCard) {
    sendOnce(Cmd.lockOrShareHero, { opttype: locked ? Lock.Off : Lock.On, param1 }, `lock of ${param1}`);
  }
  #share(param2: number) {
    const { s_ChatMgr } = GlobalRef;
    if (this.card && s_ChatMgr.ChkChannel(param2, true))
      sendOnce(Cmd.lockOrShareHero, { opttype: Lock.Share, param1: this.card.OnlyID, param2 });
  }
  /** He shows what he can, and says something, unless he is at it already. */
  PlayHeroSound() {
    if (this.card && this.#poser?.pose() && GlobalData.MyLev() > BEGINNER) this.#voice = speak(this.card);
  }
  #step(by: 1 | -1) {
    this.ShowCardLay(MgrCardStore.getMe().beside(this.currID, by));
  }
  #lead(open: (hero: EntityCard) => void) {
    if (this.card) open(this.card);
  }
  /** A few buttons behind one; the next tap anywhere folds them up again. */
  #unfold(menu: Box) {
    menu.visible = true;
  }
  override MgrInit() {
    const carried = ({ OnlyID, locked, FlySkill, Assists }: EntityCard) => [OnlyID, locked, FlySkill.dwBaseId, Assists[0]?.skillid];
    countStanding(() => EntityCardMgr.getMe().Cards.map(carried).sort().join()); // after a return, they come in any order
  }
  override InitLay() {
    const { boxShare, boxMore, boxModel } = this.ui;
    this.#poser = new Poser(boxModel);
    this.view?.on('press', () => (boxShare.visible = boxMore.visible = false));
  }
  override BeforeTurnOn() {
    this.ui.boxShare.visible = this.ui.boxMore.visible = false;
  }
  override DrawUI() {
    const { ui, card } = this;
    const store = MgrCardStore.getMe();
    if (!card) return;
    const { Tpl: tpl, Cp: cp } = card;
    const own = card.OnlyID !== 0 && !card.isTryUse;
    showPicture(ui.imgIcon, CardCampType.getCampIconName(card.Camp));
    showPicture(ui.imgJob, CardJobDefine.getIcon(card.job));
    ui.labName.text = card.fullName;
    ui.labProp.text = tpl?.jobName ?? '';
    ui.labProp.color = CardJobDefine.getDutyColor(tpl?.jobNameColor ?? 0);
    ui.star.Star = card.Star;
    ui.boxCP.dataSource = { cp };
    if (this.#power && cp > this.#power) GlobalRef.TipsCPChange.showCPChange(this.#power, cp);
    this.#power = Math.max(this.#power, cp);
    ui.btnPrev.visible = store.beside(card.OnlyID, -1) !== undefined;
    ui.btnNext.visible = store.beside(card.OnlyID, 1) !== undefined;
    ui.btnLock.visible = own;
    ui.btnLock.label = card.locked ? '解锁' : '锁定';
    for (const door of [ui.btnMaster, ui.btnPellet, ui.btnShare, ui.btnOper]) door.disabled = !own;
    ui.btnResolve.disabled = !isResolve(card);
    ui.btnSeal.visible = GlobalRef.s_CardSealMgr.offered;
    ui.boxMore.width = ui.btnSeal.x + (ui.btnSeal.visible ? ui.btnSeal.width + MARGIN : 0);
    ui.imgTipPellet.visible = own && GlobalRef.s_DragMgr.ChkCardRD(card);
    ui.imgTipFeature.visible = own && GlobalRef.s_CardDisTip.ChkCardRD(card);
    ui.imTipLegend.visible = GlobalRef.s_CardTujianMgr.isTip(card.CardID);
    showWorn(ui, card);
    this.#drawAssist(card);
    this.#poser?.show(card.ModelUI);
    raise('HeroShown', card);
  }
  /** Heroes of chaos come to the aid of others. */
  #drawAssist({ Camp, Assists: [worn] }: EntityCard) {
    const { ui } = this;
    ui.boxStageSkill.visible = ui.boxStageOdd.visible = Camp === CardCampType.CardCampType_HUNDUN && isUnlocked(FunctionID.FID_ZhuZhan);
    showSkill(ui.imgAssist, worn && new EntitySkill(worn.skillid, worn.skilllev).baseInfo);
  }
  override Opened() {
    this.later(this.#greet);
    this.untilClosed.loop(1000 * GlobalID.getVal(PAUSE), () => this.PlayHeroSound(), 'voice');
  }
  override Closed() {
    this.#voice?.stop();
    this.#who = 0;
    this.#sealing = undefined;
    MgrCardStore.getMe().ChkCardRD();
  }
}
