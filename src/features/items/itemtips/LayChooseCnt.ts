import type { TblItem } from '#gen/tables';
import { type Counting, CountTip, FlowTextUtils, GlobalData, GlobalRef, once } from '#kit';

type Food = Pick<TblItem, 'id'>;
/** As much as the player has, and as the treasure can still take. */
const mostToFeed = ({ id }: Food) => Math.min(GlobalData.GetBag.GetItemCnt(id), Math.max(0, GlobalRef.s_LingBaoInten?.expNum ?? 0));

/** Experience for a spirit treasure: its screen follows the choice, and gets the old one back if the player leaves. */
export class LayChooseCnt extends CountTip<Food> {
  static getMe = once(() => new LayChooseCnt());
  m_Value = 0;
  m_BeforeV = 0;
  m_Used = false;

  Open(food: Food) {
    if (!mostToFeed(food))
      return FlowTextUtils.messageLocal(GlobalData.GetBag.GetItemCnt(food.id) ? '所选经验已达上限' : '没有可使用的经验道具');
    this.m_BeforeV = this.m_Value;
    this.open(food);
  }
  /** The treasure's screen also sets it while the dialog is closed. */
  SetCnt(count: number) {
    this.m_Value = Math.max(0, count);
    if (this.isOpen) this.Num = this.m_Value;
    GlobalRef.s_LingBaoInten?.GetChooseCnt(this.m_Value);
  }
  protected override counting(food: Food): Counting {
    return {
      title: '选择数量',
      item: { id: food.id, cnt: 1 },
      caption: '使用数量：',
      min: 0,
      max: mostToFeed(food),
      start: this.m_Value,
      changed: (count) => this.SetCnt(count),
      ok: '使用',
      done: () => {
        this.m_Used = true;
      },
    };
  }
  override Closed() {
    super.Closed();
    if (!this.m_Used) this.SetCnt(this.m_BeforeV);
    this.m_Used = false;
    GlobalRef.s_LingBaoInten?.UpdateBar();
    GlobalRef.s_LingBaoInten?.DrawUI();
  }
}
