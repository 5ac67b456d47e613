// Makes a fight record of a story that is written row by row.
import type { pbCardObjOnMap, pbFightResult, pbSingleCardAction, pbSkillEffectDetail, pbSkillEffectTarget } from '#gen/net';
import { TblSkill, type TplStory } from '#gen/tables';
import { CretKind, BattleDmgDefine as Dmg, logger, row } from '#kit';

const Step = { stands: 2, comes: 3, casts: 4 } as const;
/** What a skill's formula does to health. */
const HEALS = [1, 3, 4, 7, 8],
  HURTS = [0, 5, 6, 9];

/** A unit of a story as fights know it. */
export const unitOf = ({ fellowID, fellowLev, fellowPos, actorID, actorMaxHP, isFoe }: TplStory) =>
  ({
    cardid: fellowID,
    cardlev: fellowLev,
    isplayerteam: !isFoe,
    nowhp: actorMaxHP,
    maxhp: actorMaxHP,
    cardpos: fellowPos,
    tmpid: actorID,
    feature: [Number(CretKind.GetCardOrMonLoaderBase(fellowID)?.sceneModel) || 0, 0, 0, 0, 0],
    xsenergy: 0,
    task: 0,
  }) as unknown as pbCardObjOnMap;

/**
 * Rows that stand become units of the record. Every other row becomes one action of a single round
 * and carries its own row as tpl, so words, sounds and effects travel in order with the skills.
 */
export function storyRecord(lines: readonly TplStory[], insid: number) {
  const carobjs: pbCardObjOnMap[] = [],
    health = new Map<number, { now: number; max: number }>(),
    actions: pbSingleCardAction[] = [];
  // The order matters: cast reads and changes the health left by the rows before it, so a unit
  // must stand or come before a skill can name it.
  for (const line of lines) {
    const { type, actorID, actorMaxHP } = line;
    // Whoever comes later gets health here but no place in carobjs. A second row for the same
    // actorID sets its health back to full.
    if (type === Step.stands || type === Step.comes) health.set(actorID, { now: actorMaxHP, max: actorMaxHP });
    if (type === Step.stands) carobjs.push(unitOf(line));
    else
      actions.push({
        tmpid: actorID,
        actiontype: 0,
        bothtili: 0,
        xsenergyfinal: 0,
        ...(type === Step.casts ? cast(line, health) : {}),
        tpl: line,
      } as pbSingleCardAction);
  }
  const round = { roundindex: 1, lefttili: 0, righttili: 0, statuseffects: [], xsenergychanges: [], allaction: { actions } };
  return { win: true, insid, carobjs, backobjs: [], rounds: [round], targetname: '' } as unknown as pbFightResult;
}
/**
 * A target reads "number_critical_amount". With affect type 0, "7_1_300" takes 300 from unit 7:
 * out of 1000 health it has 700 left, and the mask gets the critical bit.
 */
function cast({ skillID, skillLev, actorID, targetInfos }: TplStory, health: Map<number, { now: number; max: number }>) {
  // A skill or level that has no row counts as type 0, which is among HURTS, so its amounts do
  // damage.
  const affect = row(TblSkill, skillID)?.[skillLev]?.affectType ?? 0,
    targets = targetInfos.flatMap((info): pbSkillEffectTarget[] => {
      const [tmpid = 0, critical = 0, amount = 0] = info.split('_').map(Number),
        left = health.get(tmpid);
      // An unknown number drops this target alone; the others of the same skill still count.
      if (!left) {
        logger.error(`story: nobody has the number ${tmpid}`);
        return [];
      }
      // A type in neither list changes no health, whatever the amount.
      const changehp = HEALS.includes(affect) ? amount : HURTS.includes(affect) ? -amount : 0;
      // Health stays between 0 and max, while changehp keeps the whole amount: a hit of 500 on 200
      // health gives finalhp 0 and changehp -500.
      left.now = Math.max(0, Math.min(left.max, left.now + changehp));
      const damagemask = Dmg.BattleDmgDefine_Normal | (critical ? Dmg.BattleDmgDefine_BAOJI : 0),
        maineffect = { tmpid, attackertmpid: actorID, changehp, finalhp: left.now, damagemask, effecttype: 0, shield: 0, xsenergy: 0 };
      return [{ maineffect: maineffect as pbSkillEffectDetail, specialeffects: [] }];
    });
  return { castskills: { skillid: skillID, skilllv: skillLev, casttype: 0, targets } };
}
