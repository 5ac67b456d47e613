// Changes to how a skill looks. They live in the rows that the battles read, until the page is loaded anew.
import { TblSkill } from '#gen/tables';
import { rows } from '#kit';

/** What can be changed, with its label. */
const _modArgs = [
  ['flyEndOffLen', '飞行结束偏移长度'],
  ['flyEffDelay', '飞行特效延迟'],
  ['flyT', '飞行速度'],
  ['explodeDelay', '爆炸延时'],
  ['dotDmgs', '伤害多段拆分'],
  ['dmgDelay', '伤害延时'],
  ['retDelay', '结算延时'],
  ['isRange', '是否远程'],
  ['aoeType', '攻击范围类型'],
  ['castPosOffX', '施法偏移'],
  ['infectionHit', '只播放一次释放动作和特效'],
  ['infectionDelay', '多段结算延时'],
  ['shakeScreen', '是否震屏'],
  ['finishOffT', '技能结束偏移时间'],
  ['moveDelay', '动作位移延迟'],
  ['hilightCrets', '是否遮罩'],
  ['castEff', '施法特效'],
  ['castMotion', '施法动作'],
  ['explodeEff', '爆炸特效'],
  ['beatEff', '被击特效'],
  ['castSound', '释放音效'],
  ['floatParam', '浮空参数'],
  ['fullScreenEff', '全屏特效'],
  ['beatenEffOnce', '结算特效'],
  ['flyEff', '飞行特效'],
] as const;
type Field = (typeof _modArgs)[number][0];
/** A line of the form. */
export interface SkillArg {
  readonly field: Field;
  readonly label: string;
  value: string | number;
}

export class SkillDraft {
  /** A row for each level of the skill. */
  _curSkillTpls: readonly TblSkill[] = [];
  /** Rows as they were before their first change. */
  readonly _origSkillTplDic = new Map<TblSkill, TblSkill>();

  /** The row of the first level. */
  get tpl() {
    return this._curSkillTpls.find(({ level }) => level === 1) ?? this._curSkillTpls[0];
  }
  /** False for an unknown skill; the one before stays. */
  load(id: number) {
    const found = rows(TblSkill, { id });
    if (found.length) this._curSkillTpls = found;
    return found.length > 0;
  }
  form(): SkillArg[] {
    const { tpl } = this;
    return tpl ? _modArgs.map(([field, label]) => ({ field, label, value: tpl[field] })) : [];
  }
  /** What differs from the first level's row goes into all levels; in all else they keep their own. */
  modSkill(form: readonly SkillArg[]) {
    const changes = form.filter(({ field, value }) => !Object.is(value, this.tpl?.[field])).map(({ field, value }) => [field, value]);
    for (const tpl of this._curSkillTpls) {
      if (!this._origSkillTplDic.has(tpl)) this._origSkillTplDic.set(tpl, { ...tpl });
      Object.assign(tpl, Object.fromEntries(changes));
    }
  }
  resetSkill() {
    for (const tpl of this._curSkillTpls) Object.assign(tpl, this._origSkillTplDic.get(tpl));
  }
}
