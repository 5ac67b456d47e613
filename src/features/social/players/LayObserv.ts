// A look at another player: who he is, one of his line-ups, his lord, and what can be done about him.
import type { CmdIn, stDisplayInfo } from '#gen/net';
import { TblChar, TplFmtShape, TplRelicSkill } from '#gen/tables';
import { PK4UI } from '#gen/ui';
import {
  arenaRobot,
  CardFormatDefine,
  Cmd,
  CretKind,
  FeatureUtils,
  FlowTextUtils,
  FunctionID,
  fitSnugly,
  GlobalRef,
  LT,
  MgrCmn,
  mayEnter,
  once,
  PlatformInterface,
  robotHead,
  row,
  type ShownCard,
  ShowPower,
  send,
  sendOnce,
  showHead,
  showVip,
  ToGrade,
  ToLev,
} from '#kit';
import { TipReport } from './TipReport.ts';

/** Robots fill lists where players lack: nobody is asked about them, their row tells all. */
interface Robot {
  readonly botid?: number;
  readonly name?: string;
}
/**
 * Either the server's answer about a player or a robot's few fields; the presence of displayInfo
 * tells them apart.
 */
export type Target = CmdIn['2.17'] | Robot;
/** The player hides his VIP level. */
const HIDES_VIP = 0x100;
/**
 * Used only when the row of a shape names no places.
 */
const PLACES = 6;
const TECHS = 4;
const BLOCKED = 1;
const { CardFormatDefine_Normal: MAIN } = CardFormatDefine;

/** The heroes of a line-up in the order of their places, those who assist behind them. */
export function lineUpOf({ formationOnlyIds, formations }: stDisplayInfo, type: number) {
  // A line-up that was never set gives an empty list.
  const { onlyId = [], assistfightcards = [] } = formationOnlyIds[type] ?? {};
  const known = new Map(formations.map((hero) => [hero.cardonlyid, hero]));
  // Ids without a known hero drop out and the rest close up: with 11, 12 and 15 known, places [11,
  // 0, 12] and helpers [15] give 11, 12, 15.
  return [...onlyId, ...assistfightcards].flatMap((id) => known.get(id) ?? []);
}

export class LayObserv extends MgrCmn<PK4UI> {
  static getMe = once(() => new LayObserv(PK4UI));
  override cfg = { free: true };
  m_TarData: Target = {};

  /**
   * What needs a real player goes through #who, which is undefined for a robot, so such a tap does
   * nothing then.
   */
  override tap = this.taps({
    btnCopy: () => PlatformInterface.getMe().ClipCopy(this.ui.labID.text),
    btnAdd: () =>
      this.#asNeighbour(({ onlyId, myname }) => {
        GlobalRef.s_FriendMgr.QueryAddF(0, myname, onlyId);
        this.TurnOff();
      }),
    btnBlock: () =>
      this.#asNeighbour(({ onlyId: dwOnlyId, myname: szName }) => {
        send(Cmd.addRelation, { btType: BLOCKED, szName, dwOnlyId });
        this.TurnOff();
      }),
    btnPriChat: () => this.#asNeighbour((who) => this.#talk(who)),
    btnCha: () => {
      const open = mayEnter(FunctionID.FID_Qiecuo);
      if (open && this.#who) sendOnce(Cmd.sparWith, { taronlyid: this.#who.onlyId }, 'fight');
    },
    btnReport: () => {
      // Does not pass through #asNeighbour, so players of other servers can be reported too.
      if (this.#seen?.displayInfo?.simpleinfo) TipReport.getIns().open(this.#seen.displayInfo.simpleinfo);
      else FlowTextUtils.messageLocal('无法举报该玩家');
    },
  });
  /**
   * Narrows the target to a server's answer; a robot gives undefined, and all that is read through
   * it falls away.
   */
  get #seen() {
    return 'displayInfo' in this.m_TarData ? this.m_TarData : undefined;
  }
  get #who() {
    return this.#seen?.displayInfo?.simpleinfo ?? undefined;
  }

  /**
   * The target is stored before the window opens, because DrawUI and the buttons read it from
   * there.
   */
  OpenLay(target: Target) {
    this.m_TarData = target;
    this.TurnOn();
  }
  /**
   * The selected line-up is shared with other code, so it goes back to the main one and the next
   * look does not start with the defence.
   */
  override Closed() {
    CardFormatDefine.m_SelectedFormation = MAIN;
  }
  override DrawUI() {
    const { ui } = this;
    const who = this.#who;
    const display = this.#seen?.displayInfo;
    // Must come before #drawPlayer, which then decides between adding and private chat by
    // friendship.
    for (const part of [ui.labIDCap, ui.labID, ui.btnCopy, ui.btnAdd, ui.btnBlock, ui.btnPriChat, ui.btnCha]) part.visible = Boolean(who);
    ui.labFormat.text = LT(CardFormatDefine.m_SelectedFormation === MAIN ? '主线阵容' : '防守阵容');
    if (display && who) this.#drawPlayer(display, who);
    else this.#drawRobot(this.m_TarData as Robot);
    // Without display data this hides the lord's box, so a robot shows none left from the player
    // before.
    this.#drawLord(display);
    fitSnugly(this);
  }
  #drawPlayer(display: stDisplayInfo, who: NonNullable<stDisplayInfo['simpleinfo']>) {
    const { ui } = this;
    const { unSrvName } = PlatformInterface.getMe();
    const type = CardFormatDefine.m_SelectedFormation;
    // Asked with the full name; only the labels show it without the server's part.
    const friend = GlobalRef.s_FriendMgr.IsRelationType(who.myname);
    ui.labName.text = unSrvName(who.myname);
    ui.labClan.text = unSrvName(who.clanname) || LT('无#100398');
    ui.labID.text = String(who.onlyId);
    ui.labLev.text = ToLev(who.lev);
    ui.labCP.text = ShowPower(who.fightscore[type] ?? 0);
    ui.btnPriChat.visible = friend;
    ui.btnAdd.visible = !friend;
    // Only this one bit counts: a userconfig of 0x101 hides the level, 0x001 shows it.
    showVip(ui.imgVip, who.userconfig & HIDES_VIP ? undefined : who.viplev);
    FeatureUtils.setHeadIcon(ui.imgHead, who.headId);
    FeatureUtils.setPortBorderByDis(ui.imgBorder, who);
    this.#drawHeroes(
      display.formationOnlyIds[type]?.fmtshape,
      lineUpOf(display, type).map((hero) => ({
        display: hero,
        tpl: CretKind.GetCardOrMonLoaderBase(hero.cardid),
        onlyId: who.onlyId,
        owner: display,
      })),
    );
  }
  #drawRobot({ botid = 0, name = '' }: Robot) {
    const { ui } = this;
    // May find no row; then the level and power fall back to 0 and the line-up to an empty one.
    const tpl = arenaRobot(botid);
    // A name that came with the target goes before the one in the row.
    ui.labName.text = name || (tpl?.name ?? '');
    ui.labClan.text = LT('无#100398');
    ui.labLev.text = ToLev(tpl?.lev ?? 0);
    ui.labCP.text = ShowPower(tpl?.fightscore ?? 0);
    showVip(ui.imgVip, undefined);
    FeatureUtils.setHeadIcon(ui.imgHead, tpl && robotHead(tpl));
    GlobalRef.s_SomeMgr.SetBotBorder(ui.imgBorder, botid);
    this.#drawHeroes(
      undefined,
      (tpl?.card ?? []).toSorted((a, b) => a.cnt - b.cnt).map(({ id }) => ({ tpl: CretKind.GetCardOrMonLoaderBase(id) })),
    );
  }
  /** They stand from the left; the places that are left over show their numbers. */
  #drawHeroes(shape = 0, heroes: readonly ShownCard[]) {
    const { labFmtShape, listCard } = this.ui;
    // A shape of 0 or none counts as shape 1. Without a row, the places are 0 to 5.
    const { name = '', fmts = Array.from({ length: PLACES }, (_, n) => n) } = row(TplFmtShape, { id: shape || 1 }) ?? {};
    labFmtShape.text = name;
    // Four heroes on a shape of six places leave the last two entries of fmts as numbers. With
    // assisting heroes there can be more heroes than places; then the slice is empty.
    listCard.array = [...heroes.map((hero) => ({ ...hero, click: true })), ...fmts.slice(heroes.length).map((place) => ({ place }))];
    listCard.scrollTo(0);
  }
  #drawLord(display: stDisplayInfo | null | undefined) {
    const { ui } = this;
    // Taken from the first entry, whichever line-up is selected. An index of 0 or none means no
    // lord.
    const index = display?.formationgws[0]?.godweaponindex;
    const lord = index ? display?.leadcardinfo?.godweapons.find((one) => one.index === index) : undefined;
    const tpl = lord && row(TblChar, { relicID: lord.index, grade: lord.gradelev });
    ui.boxLord.visible = Boolean(lord);
    // The box is hidden by now, so the old texts in it may stay.
    if (!display || !lord) return;
    ui.labRelicName.text = tpl?.name ?? '';
    ui.labRelicLev.text = ToLev(lord.lev);
    ui.labRelicGrade.text = `(${ToGrade(lord.gradelev)})`;
    showHead(ui.imgRelic, tpl?.icon);
    // Set anew at each draw, so that the tips get this lord and not the one drawn before.
    ui.imgRelic.tap = () => GlobalRef.TipsRelicObs.open({ m_LordInfo: lord, display });
    // Four entries in any case: a skill without a row leaves its entry empty, and the later ones
    // keep their places.
    ui.listRelicSkill.array = Array.from({ length: TECHS }, (_, n) => {
      const tpl = row(TplRelicSkill, lord.castorder[n] ?? 0);
      return tpl && { tpl };
    });
  }

  /** What is done only among players of one server. */
  #asNeighbour(act: (who: NonNullable<stDisplayInfo['simpleinfo']>) => void) {
    // Asked first, so that a player of another server gets the message and act is not run.
    if (this.#seen?.bOtherSvr) FlowTextUtils.messageLocal('对方不在本服，无法进行此操作');
    else if (this.#who) act(this.#who);
  }
  #talk({ onlyId, myname: szName, lev: dwLevel, sex: nSex, headId, headframeid }: NonNullable<stDisplayInfo['simpleinfo']>) {
    // Checked again here, since the friendship may have ended after the button was drawn.
    if (!GlobalRef.s_FriendMgr.IsRelationType(szName)) return FlowTextUtils.messageLocal('对方不是您的好友，无法私聊');
    GlobalRef.s_ChatMgr.ChkAddPMTar({ dwOnlyId: onlyId, szName, dwLevel, nSex, headId, headframeid });
    GlobalRef.s_ChatMgr.OpenPm(onlyId);
    this.TurnOff();
  }
}
