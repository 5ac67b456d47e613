// What makes a floor of the purgatory tower harder. Each has two, and the player accepts at least one.
import { type TblLianYuTa, TblSkill } from '#gen/tables';
import { LT, type Markup, row } from '#kit';

export interface Handicap {
  readonly name: string;
  readonly icon: string;
  /** Before it is accepted, and where the floor tells of it. */
  readonly desc: string | Markup;
  readonly tip: string | Markup;
  /** So many heroes may fight at most. */
  readonly most?: number;
  readonly noLord?: boolean;
}
enum Kind {
  Skill = 1,
  Most = 2,
  Curse = 3,
  NoLord = 4,
  Wounded = 5,
}
const told = (name: string, icon: string, desc: string | Markup, tip: string | Markup) => ({ name, icon, desc, tip });
/** Rows tell of the wounded in hundredths of a percent, below 0. */
const percent = (value: number) => `${value / -100}%`;

function handicapOf([kind, first = 0, most = 0]: readonly number[]): Handicap {
  switch (kind) {
    case Kind.Skill:
    case Kind.Curse: {
      const { name = '', resID = '', effDesc = '', desc = '' } = row(TblSkill, first)?.[1] ?? {};
      return told(name, resID, effDesc, desc);
    }
    case Kind.Most:
      return {
        ...told(LT('限制人数'), 'ly_xianzhirenshu', LT('上阵英雄不可超过&0&名#200477', most), LT('上阵英雄不可超过&0&名#200498', most)),
        most,
      };
    case Kind.NoLord:
      return {
        ...told(LT('禁用主公'), 'ly_jinyongzhugong', LT('本次战斗无法使用主公#200479'), LT('本次战斗无法使用主公#200499')),
        noLord: true,
      };
    case Kind.Wounded:
      return told(
        LT('负伤'),
        'ly_fushang',
        LT('我方英雄负伤出战，削弱&0&#200485', percent(first)),
        LT('我方英雄负伤出战，削弱&0&#200500', percent(first)),
      );
    default:
      return told('', '', '', '');
  }
}
export const handicaps = ({ Buff1, Buff2 }: TblLianYuTa) => [Buff1, Buff2].map((parts) => handicapOf(parts.map(Number)));
