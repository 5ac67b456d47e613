// The skills with which heroes of the chaos camp come to assist, and how likely they come.
import { TblAssistSkill } from '#gen/tables';
import { AssistOddsUpUI } from '#gen/ui';
import {
  Cmd,
  CommonColor,
  cStr,
  type EntityCard,
  EntityCardMgr,
  EntitySkill,
  FlowTextUtils,
  FunctionID,
  GlobalID,
  GlobalRef,
  isUnlocked,
  lacks,
  MgrCmn,
  once,
  onlyLent,
  Parse2Itm,
  richText,
  row,
  rows,
  sendOnce,
  sorted,
  TipBox,
} from '#kit';
import { type Choice, SkillChoice } from './SkillChoice.ts';
import { SkillStep, type Step } from './SkillStep.ts';
import { costs } from './talents.ts';

/** As the type of a request, and of its result. */
const Oper = { Raise: 0, Set: 1, Odds: 2 };
/**
 * Ids of global values: this one is read as a number, the next as text that holds a price.
 */
const ODDS = 810;
const ODDS_PRICE = 809;
const open = () => isUnlocked(FunctionID.FID_ZhuZhan);
/**
 * Undefined where the table has no such level, which is how #step finds out that a skill can rise
 * no further.
 */
const priceAt = (id: number, lev: number) => row(TblAssistSkill, { id, lev })?.unLockItm;

/** Knows the skills of the player, of which each serves one hero at a time. */
export class LayAssistStageSK extends MgrCmn {
  static getMe = once(() => new LayAssistStageSK());
  #levels = new Map<number, number>();

  override on = this.msgs({
    '3.173': ({ skillinfos }) => {
      // A list with entries replaces the known levels as a whole; an empty one is ignored and
      // leaves them as they were.
      if (skillinfos.length) this.#levels = new Map(skillinfos.map(({ skillid, skilllev }) => [skillid, skilllev]));
    },
    '2.6:3.170': ({ dwRet, nParam1: skill, nParam2: level, nParam3: oper }) => {
      // Putting a skill on a hero needs nothing here: `put` has closed the window already when it
      // sent the request.
      if (dwRet || oper === Oper.Set) return;
      // Only raising names a skill and its level; an answer about the odds must not touch the map.
      if (oper === Oper.Raise) this.#levels.set(skill, level);
      // Unlocking is a raise from nothing, so a new level of 1 tells it from a real rise.
      FlowTextUtils.messageLocal(oper === Oper.Raise && level === 1 ? '助战技能解锁成功' : '提升成功');
      SkillStep.getMe().TurnOff();
      SkillChoice.getMe().Redraw();
    },
  });
  /** For the hero who is shown: what his skill can become, or which one he is to have. */
  override TurnOn() {
    const hero = GlobalRef.MgrHeroLay.card;
    if (!hero || !open()) return false;
    const step = this.#step(hero);
    // A hero who already has a skill gets the window for raising it, even when lent, since `lent`
    // disables its buttons. The choice is kept from lent heroes altogether.
    return step ? SkillStep.getMe().open(step) : !onlyLent(hero) && this.#choose(hero);
  }
  #step(hero: EntityCard | undefined): Step | undefined {
    const [worn] = hero?.Assists ?? [];
    if (!hero || !worn) return undefined;
    const price = priceAt(worn.skillid, worn.skilllev + 1);
    return {
      skill: new EntitySkill(worn.skillid, worn.skilllev),
      price: price && costs(price),
      // Starts over from the hero's id, so the window follows a new level and has nothing to show
      // once he or his skill is gone.
      now: () => this.#step(EntityCardMgr.getMe().getCard(hero.OnlyID)),
      rise: () => sendOnce(Cmd.assistSkill, { opttype: Oper.Raise, skillid: worn.skillid }),
      other: '更换技能',
      else: () => {
        // Closes this window before the choice takes its place.
        SkillStep.getMe().TurnOff();
        this.#choose(hero);
      },
      lent: hero.isTryUse,
    };
  }
  #choose({ OnlyID }: EntityCard) {
    return SkillChoice.getMe().open(() => {
      const hero = EntityCardMgr.getMe().getCard(OnlyID);
      return hero ? this.#choices(hero) : [];
    });
  }
  #choices(hero: EntityCard) {
    // The table has a row for each level, so the ids repeat; the set leaves one of each skill.
    const ids = [...new Set(rows(TblAssistSkill).map(({ id }) => id))];
    const all = ids.map((id): Choice => {
      const level = this.#levels.get(id);
      const wearer = EntityCardMgr.getMe().Cards.find(({ Assists }) => Assists[0]?.skillid === id);
      // Compares objects, not ids. It works because #choose fetches the hero from the same manager
      // that lists the wearers.
      const his = wearer === hero;
      // A skill id of 0 takes the skill off, as the button of his own skill does.
      const put = (skillid: number) => {
        if (sendOnce(Cmd.assistSkill, { opttype: Oper.Set, skillid, cardonlyid: hero.OnlyID, postype: 0 })) SkillChoice.getMe().TurnOff();
      };
      const ask = () =>
        TipBox.STip(richText('该技能已被&0&配置，是否替换？', cStr(wearer?.Name ?? '', CommonColor.CC_Hong)), () => put(id));
      return {
        skill: new EntitySkill(id, level ?? 1),
        price: level ? [] : costs(priceAt(id, 1) ?? []),
        deed: !level ? '解锁' : his ? '卸下' : '配置',
        // A locked skill comes first, as it can only be unlocked. Then his own is taken off,
        // another hero's needs the player's yes, and a free one is put on directly.
        go() {
          if (!level) sendOnce(Cmd.assistSkill, { opttype: Oper.Raise, skillid: id });
          else if (his) put(0);
          else if (wearer) ask();
          else put(id);
        },
        gray: !level,
        rec: hero.Tpl?.AssistSk.includes(id) ?? false,
        wearer,
      };
    });
    // Unlocked and free gives 0, unlocked and worn 1, locked and free 2. Suited skills lead within
    // a group, then higher ids, as the id is negated.
    return sorted(
      all,
      ({ gray, wearer }) => (gray ? 2 : 0) + (wearer ? 1 : 0),
      ({ rec }) => !rec,
      ({ skill }) => -skill.dwBaseId,
    );
  }
}

/** How likely a hero comes to assist. */
export class LayAssistStageOdds extends MgrCmn<AssistOddsUpUI> {
  static getMe = once(() => new LayAssistStageOdds(AssistOddsUpUI));
  override onOpen = this.whileOpen({ '3.46': () => this.Redraw(), itemCmdUpdateBagItem: () => this.Redraw() });
  override tap = this.taps({
    btnUpgrade: () => {
      const { card, currID: cardonlyid } = GlobalRef.MgrHeroLay;
      // Checks the price again on the tap; without a shown hero, or for one who is only lent,
      // nothing is sent.
      if (cardonlyid && !onlyLent(card) && !lacks(...this.#price)) sendOnce(Cmd.assistSkill, { opttype: Oper.Odds, cardonlyid });
    },
  });
  override CanOpen() {
    return open();
  }
  get #price() {
    // Uses just the first price of the text, even if it lists more.
    return costs(Parse2Itm(GlobalID.getStrVal(ODDS_PRICE)).slice(0, 1));
  }
  override DrawUI() {
    const { ui } = this;
    // Both parts count in hundredths of a percent: 500 of the hero's own and 2000 for all give 25.
    // The cap keeps the text from going beyond 100%.
    const odds = Math.min(100, ((GlobalRef.MgrHeroLay.card?.assistodds ?? 0) + GlobalID.getVal(ODDS)) / 100);
    const most = odds >= 100;
    ui.htmlskdesc.html = richText('战斗中有概率降临战场助战');
    ui.htmlDetail.html = richText('每回合开始时，有&0&的概率降临战场，释放已配置的助战技能。', `${odds}%`);
    ui.boxCost.dataSource = this.#price;
    // At 100% the price and the button give way to the note that there is no more to gain.
    ui.boxCost.visible = ui.btnUpgrade.visible = !most;
    ui.labMax.visible = most;
  }
}
