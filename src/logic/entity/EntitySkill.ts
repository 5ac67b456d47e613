// A skill at one of its levels.
import { TblSkill } from '#gen/tables';
import { row } from '../../tables/rows.ts';

export class EntitySkill {
  /** In force, and not only promised. */
  act = false;
  constructor(
    public dwBaseId = 0,
    public dwLevel = 1,
  ) {}
  get baseInfo() {
    return this.dwBaseId ? row(TblSkill, this.dwBaseId)?.[this.dwLevel] : undefined;
  }
}
