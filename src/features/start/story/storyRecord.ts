// Makes a fight record of a story that is written row by row.
import type { pbCardObjOnMap, pbSingleCardAction } from '#gen/net';
import { TblSkill, type TplStory } from '#gen/tables';
import { ActionBuffUpdateKind, CreateObj, BattleDmgDefine as Dmg, logger, made, row, StoryStep } from '#kit';

/** Skills that heal, by their `affectType`. */
const HEALS = [1, 3, 4, 7, 8];
/** Those that hurt. */
const HURTS = [0, 5, 6, 9];
/**
 * Keyed by actorID; now changes with each cast, so it holds the state after the rows read so far.
 */
type Health = Map<number, { now: number; max: number }>;

/**
 * Reads the rows once, in order, and carries health from one cast to the next. Standing actors
 * become objects on the map; every other row becomes an action of the single round and keeps its
 * row as tpl.
 */
export function storyRecord(lines: readonly TplStory[], insid: number) {
  const carobjs: pbCardObjOnMap[] = [];
  const health: Health = new Map();
  const actions: pbSingleCardAction[] = [];
  for (const line of lines) {
    const { type, actorID, actorMaxHP } = line;
    if (type === StoryStep.stands || type === StoryStep.enters) health.set(actorID, { now: actorMaxHP, max: actorMaxHP });
    if (type === StoryStep.stands) carobjs.push(CreateObj(line));
    else actions.push({ ...(type === StoryStep.casts ? cast(line, health) : made.action({ tmpid: actorID })), tpl: line });
  }
  return made.record({ insid, carobjs, rounds: [made.round(actions)] });
}
function cast({ skillID, skillLev, actorID, targetInfos }: TplStory, health: Health): pbSingleCardAction {
  const { affectType = 0, buffMeID = 0, buffMeLev = 0, addBuffID = 0, addBuffLev = 0 } = row(TblSkill, skillID)?.[skillLev] ?? {};
  // A skill in neither list gets 0 and leaves health alone. A missing skill row falls back to
  // affectType 0, which is among those that hurt.
  const sign = HEALS.includes(affectType) ? 1 : HURTS.includes(affectType) ? -1 : 0;
  const changetype = ActionBuffUpdateKind.ActionBuffUpdateKind_Add;
  // A statusid of 0 means no buff and gives null. The health is read at the moment of the call, so
  // the caster's own buff, made before the targets, shows his health before this cast.
  const gets = (tmpid: number, statusid: number, statuslv: number) =>
    statusid ? { changeInfo: [made.change({ tmpid, statusid, statuslv, changetype, finalhp: health.get(tmpid)?.now ?? 0 })] } : null;
  const selfstatuschange = gets(actorID, buffMeID, buffMeLev);
  const reached = new Set<number>();
  const targets = targetInfos.flatMap((info) => {
    // '11_0_1800' gives target 11, no critical hit and an amount of 1800; parts left out count as
    // 0.
    const [tmpid = 0, critical = 0, amount = 0] = info.split('_').map(Number);
    const left = health.get(tmpid);
    const changehp = sign * amount;
    if (!left) {
      logger.error(`story: nobody has the number ${tmpid}`);
      return [];
    }
    // Only the health is held between 0 and max. With 3000 left, a hit of 5000 gives finalhp 0 but
    // still reports changehp -5000.
    left.now = Math.max(0, Math.min(left.max, left.now + changehp));
    const damagemask = Dmg.BattleDmgDefine_Normal | (critical ? Dmg.BattleDmgDefine_BAOJI : 0);
    // A target listed several times in one cast takes each hit but gets the buff only with the
    // first.
    const statuschange = reached.has(tmpid) ? null : gets(tmpid, addBuffID, addBuffLev);
    reached.add(tmpid);
    return made.target({ tmpid, attackertmpid: actorID, changehp, finalhp: left.now, damagemask, statuschange });
  });
  return { ...made.cast(actorID, [skillID, skillLev], targets), selfstatuschange };
}
