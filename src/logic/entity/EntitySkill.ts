// A skill at one of its levels.
import { ItemUtils } from '../../utils/ItemUtils.ts';

export class EntitySkill {
  /** In force, and not only promised. */
  act = false;
  constructor(
    public dwBaseId = 0,
    public dwLevel = 1,
  ) {}
  get baseInfo() {
    return ItemUtils.GetSkillLB(this);
  }
}
