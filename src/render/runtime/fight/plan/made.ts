// Parts of records that the client makes itself: what is not told is empty, as in a record of the server.
import type {
  pbCardObjOnMap,
  pbFightResult,
  pbSingleCardAction,
  pbSingleRound,
  pbSkillEffectDetail,
  pbSkillEffectTarget,
  pbStatusChangeDetail,
} from '#gen/net';
import { modelSlots } from '../../../../logic/role/modelSlots.ts';
import { CretKind } from '../../../../utils/CretKind.ts';

// biome-ignore format: several to a line
export const made = {
  /** A hero or monster in his own figure, at full health. */
  unit: (told: Partial<pbCardObjOnMap>): pbCardObjOnMap => ({
    tmpid: 0, cardid: 0, cardlev: 1, cardpos: 0, isplayerteam: false, nowhp: told.maxhp ?? 1, maxhp: 1, xsenergy: 0,
    task: 0, fusionindex: 0, iscrystalslothero: 0, ridelev: 0, castorder: [], assistfightpos: 0,
    feature: modelSlots({ szModel: (told.cardid && CretKind.GetCardOrMonLoaderBase(told.cardid)?.sceneModel) || 0 }),
    ...told,
  }),
  // What is told is spread last and wins, even a field given explicitly as undefined. Those left
  // out get plain values: finalhp is then 0, whatever changehp says.
  change: (told: Partial<pbStatusChangeDetail>): pbStatusChangeDetail => ({
    tmpid: 0, statusid: 0, statuslv: 1, statusplies: 1, changetype: 0, changehp: 0, finalhp: 0, shield: 0, xsenergy: 0, relive: 0,
    ...told,
  }),
  result: (told: Partial<pbSkillEffectDetail>): pbSkillEffectDetail => ({
    tmpid: 0, attackertmpid: 0, effecttype: 0, damagemask: 0, changehp: 0, elechangehp: 0, finalhp: 0,
    shield: 0, xsshield: 0, xsenergy: 0, statuschange: null,
    ...told,
  }),
  // The main effect is completed here, but the special ones are taken as they are, so they have to
  // be whole already, for instance from made.result.
  target: (told: Partial<pbSkillEffectDetail>, ...specialeffects: pbSkillEffectDetail[]): pbSkillEffectTarget => ({
    maineffect: made.result(told), specialeffects,
  }),
  action: (told: Partial<pbSingleCardAction>): pbSingleCardAction => ({
    tmpid: 0, actiontype: 0, castskills: null, selfstatuschange: null, xsenergyfinal: 0, bothtili: 0, replaceinfo: null, switchs: [],
    ...told,
  }),
  // The skill is a pair of id and level: [1200] casts 1200 at level 1, and an empty list gives id
  // 0.
  cast: (tmpid: number, [skillid = 0, skilllv = 1]: readonly number[], targets: pbSkillEffectTarget[]): pbSingleCardAction =>
    made.action({ tmpid, castskills: { skillid, skilllv, casttype: 0, targets } }),
  // The index is 1 unless told, so whoever makes several rounds must number them through `told`,
  // which could also replace the actions.
  round: (actions: pbSingleCardAction[], told: Partial<pbSingleRound> = {}): pbSingleRound => ({
    roundindex: 1, allaction: { actions }, statuseffects: [], xsenergychanges: [], lefttili: 0, righttili: 0, roundbytesize: 0,
    ...told,
  }),
  // A victory unless told otherwise. Rounds belong in the plain list, as the packed forms are null
  // with sizes of 0. The lists are new on each call, so filling one record does not touch another.
  record: (told: Partial<pbFightResult>): pbFightResult => ({
    ver: 1, win: true, insid: 0, fighttime: 0, championleagueperiod: 0, haverobotormonster: 0, carobjs: [], backobjs: [],
    rounds: [], newrounds: null, compressedrounds: null, uncompresssize: 0, newroundsize: 0,
    leftside: null, rightside: null, tiantibotid: 0, targetname: '',
    ...told,
  }),
};
