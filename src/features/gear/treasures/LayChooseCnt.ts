import { type Counting, CountTip, once } from '#kit';

type Feeding = Pick<Counting, 'max' | 'start' | 'done'> & { id: number };

/** How many pieces of experience a treasure is fed. */
export class LayChooseCnt extends CountTip<Feeding> {
  static getMe = once(() => new LayChooseCnt());

  protected override counting({ id, ...range }: Feeding): Counting {
    return { title: '选择数量', item: { id, cnt: 1 }, caption: '使用数量：', min: 0, ...range, ok: '使用' };
  }
}
