// The numbers and words of one result of a skill, and what it leaves of the bars.
import type { pbSkillEffectDetail } from '#gen/net';
import { BattleDmgDefine as Dmg, BattleResolveEffDefine as Resolve } from '../../../define/BattleDefine.ts';
import { numbers } from './columns.ts';
import type { Blow } from './hits.ts';
import { type Scene, ShowDmg, UpdateEng, UpdateHP, UpdateShield } from './scene.ts';
import type { Troop } from './troops.ts';

/** A result, or one segment of it. */
export interface Result extends pbSkillEffectDetail {
  /** False for a segment that another one follows. */
  islast?: boolean;
}
const has = Dmg.HaveDamageType;
/** Results that tell nothing of shield and energy. */
const BARE: readonly number[] = [Resolve.BattleResolveEffDefine_OnlyBuf, Resolve.BattleResolveEffDefine_XI];
/** Only the first of these that a hit has gives a number, and only the first of the words is shown. */
const KINDS = [
  Dmg.BattleDmgDefine_BAOJI,
  Dmg.BAOJIZHILIAO,
  Dmg.BattleDmgDefine_SHANBI,
  Dmg.BattleDmgDefine_FUHUO,
  Dmg.BattleDmgDefine_HUANYANG,
  Dmg.BattleDmgDefine_ZHUANGTAI,
  Dmg.BattleDmgDefine_XI,
  Dmg.BattleDmgDefine_FANSHE,
  Dmg.BattleDmgDefine_Normal,
];
const WORDS: readonly (readonly [kind: number, image: string])[] = [
  [Dmg.BattleDmgDefine_NOD_LBCY, 'zt_chiyuan.png'],
  [Dmg.BattleDmgDefine_NOD_WSZS, 'zt_chiyuan.png'],
  [Dmg.BattleDmgDefine_NOD_MYSH, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_PIGU, 'zt_bigu.png'],
  [Dmg.BattleDmgDefine_NOD_WUDI, 'zt_wudi.png'],
  [Dmg.BattleDmgDefine_NOD_SSWJ, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_YZMS, 'zt_mianyi.png'],
  [Dmg.BattleDmgDefine_NOD_ZZMY, 'zt_mianyizhuangtai.png'],
];

/** The sum of a skill's damage is shown when it comes in several parts. */
const ShowDmgStatic = ({ skill, targets, caster }: Blow) =>
  numbers(skill.dmgDelay).length > 1 || targets.filter(({ maineffect: m }) => m && m.tmpid !== caster.id && m.changehp < 0).length > 1;

export function RunDamageRet(blow: Blow, at: number, troop: Troop, result: Result) {
  const { changehp, finalhp, elechangehp } = result;
  if (changehp < 0 && ShowDmgStatic(blow)) blow.cues.push({ at, do: 'DrawAccumDamage', who: troop.id, amount: -changehp });
  ToShowDmg(blow, at, troop, result);
  if (elechangehp < 0) ShowDmg(blow, at, troop, { kind: Dmg.BattleDmgDefine_YUANSU, change: elechangehp, hp: finalhp });
  takeOver(blow, at, troop, result);
}
/** The bars follow the record, also where its flags call for no number. */
export function takeOver(scene: Scene, at: number, troop: Troop, { changehp, finalhp, effecttype, shield, xsenergy }: Result) {
  if (changehp && troop.hp !== finalhp) UpdateHP(scene, at, troop, finalhp);
  if (BARE.includes(effecttype)) return;
  UpdateShield(scene, at, troop, shield);
  UpdateEng(scene, at, troop, xsenergy);
}
function ToShowDmg(scene: Scene, at: number, troop: Troop, result: Result) {
  const { changehp: change, finalhp: hp, attackertmpid: from, islast = true } = result;
  const mask = result.damagemask || Dmg.BattleDmgDefine_Normal;
  const kind = KINDS.find((flag) => has(mask, flag));
  const word = (image: string) => scene.cues.push({ at, do: 'DrawFlyStr', who: troop.id, image });
  // beside another number a block is only a word, so that the damage counts once
  if (has(mask, Dmg.BattleDmgDefine_ZUDANG)) ShowDmg(scene, at, troop, { kind: Dmg.BattleDmgDefine_ZUDANG, change: kind ? 0 : change, hp });
  if (kind && (kind !== Dmg.BattleDmgDefine_Normal || change)) ShowDmg(scene, at, troop, { kind, change, hp, from });
  if (!islast) return;
  if (has(mask, Dmg.BattleDmgDefine_Invaild_Ctrl)) word('zt_mianyikongzhi.png');
  const [, immune] = WORDS.find(([flag]) => has(mask, flag)) ?? [];
  if (immune) word(immune);
}
