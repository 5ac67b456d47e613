// Whom the player is about to challenge: both line-ups side by side.
import type { pbSimpleRankInfoEx, stBaseItemInfo } from '#gen/net';
import { TblChar, TplRelicSkill } from '#gen/tables';
import { ladderRivalUI } from '#gen/ui';
import {
  EntityCard,
  fitSnugly,
  GlobalData,
  GlobalRef,
  greyWhileAsked,
  LT,
  ladderRobot,
  MgrCmn,
  once,
  PlatformInterface,
  robotHead,
  row,
  showHead,
  showPerson,
  showVip,
  ToGrade,
  ToLev,
} from '#kit';
import { robotHeroes } from '../robots.ts';

/**
 * One bit of userconfig. When it is set, showVip is handed undefined instead of the level.
 */
const HIDES_VIP = 0x100;
const MAIN = 0;
/** Places of a lord's skills. */
const SKILLS = [0, 1, 2, 3];

export class LayKFJJTar extends MgrCmn<ladderRivalUI> {
  static getMe = once(() => new LayKFJJTar(ladderRivalUI));
  #target: pbSimpleRankInfoEx | undefined;
  #challenge: () => void = () => {};
  /**
   * The tap looks up #challenge when the button is pressed, so it runs the callback of the latest
   * OpenLay.
   */
  override tap = this.taps({ btnAdd: () => this.#challenge(), btnCopy: () => PlatformInterface.getMe().ClipCopy(this.ui.labID.text) });

  override InitLay() {
    greyWhileAsked('fight', this.ui.btnAdd);
  }
  /**
   * Target and callback are stored before TurnOn, because DrawUI takes its content from #target
   * and draws nothing without a basemsg.
   */
  OpenLay(target: pbSimpleRankInfoEx, challenge: () => void) {
    this.#target = target;
    this.#challenge = challenge;
    this.TurnOn();
  }
  /** Whoever stands where his rival stood has beaten him, though the fight went with the link. */
  follow(rank: number) {
    // Places count from 0 and a lower one is better. With the rival at 6, a player now at 6 or 3
    // closes the window, while one at 7 leaves it open. A rank of -1 is passed over, and without a
    // target the bound is -1, which no rank from 0 up can meet.
    if (this.isOpen && rank >= 0 && rank <= (this.#target?.basemsg?.rank ?? -1)) this.TurnOff();
  }
  override DrawUI() {
    const { ui } = this;
    const who = this.#target?.basemsg;
    if (!this.#target || !who) return;
    // An empty onlyid marks a robot. The bot then decides the head, the hidden id box and where
    // the heroes on the right come from.
    const bot = who.onlyid ? undefined : ladderRobot(who.botid);
    const name = PlatformInterface.getMe().fakeSrvName(who.name);
    const { s_FormationMgr } = GlobalRef;
    showPerson(ui, { head: bot ? robotHead(bot) : who.headid, frame: who.headframeid, lev: who.lev });
    ui.labName.text = name;
    ui.labClan.text = who.clanname || LT('无#100398');
    ui.labRank.text = String(who.rank + 1);
    ui.boxID.visible = !bot;
    ui.labID.text = String(who.onlyid);
    showVip(ui.imgVip, who.userconfig & HIDES_VIP ? undefined : who.viplevel);
    ui.boxLeft.dataSource = { name: GlobalData.name, heroes: s_FormationMgr.GetHerosInType(MAIN, true), cp: GlobalData.GetFScore() };
    ui.boxRight.dataSource = {
      name,
      heroes: bot ? robotHeroes(bot.card, bot.lev) : inPlaces(this.#target.cards),
      cp: who.fightscore,
      foes: true,
    };
    this.#drawLord(this.#target);
    fitSnugly(this); // robots have no lord
  }
  #drawLord({ lordinfo }: pbSimpleRankInfoEx) {
    const { ui } = this;
    // The row hangs on both the index and the grade of the lord. Without lordinfo or a matching
    // row the box is hidden and the rest is skipped.
    const tpl = lordinfo && row(TblChar, { relicID: lordinfo.index, grade: lordinfo.gradelev });
    ui.boxLord.visible = Boolean(tpl);
    if (!lordinfo || !tpl) return;
    showHead(ui.imgRelic, tpl.icon);
    ui.imgRelic.tap = () => GlobalRef.TipsRelicObs.open({ m_LordInfo: lordinfo });
    // This maps over the four fixed places, so the list keeps its length when castorder is
    // shorter.
    ui.listRelicSkill.array = SKILLS.map((n) => {
      const tech = row(TplRelicSkill, lordinfo.castorder[n] ?? 0);
      return tech && { tpl: tech };
    });
    ui.labRelicName.text = tpl.name;
    ui.labRelicLev.text = `${ToLev(lordinfo.lev)} (${ToGrade(lordinfo.gradelev)})`;
  }
}
/** The server tells heroes place by place. */
const inPlaces = (cards: readonly stBaseItemInfo[]) =>
  cards.map(({ itemid: cardid, itemcount: lev }) => (cardid ? new EntityCard({ cardid, lev }) : undefined));
