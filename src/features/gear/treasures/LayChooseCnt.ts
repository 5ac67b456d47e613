import { type Counting, CountTip, once } from '#kit';

interface Feeding extends Pick<Counting, 'start' | 'done'> {
  id: number;
  /** How many there are that it still takes, as of now. */
  most(): number;
}

/** How many pieces of experience a treasure is fed. */
export class LayChooseCnt extends CountTip<Feeding> {
  static getMe = once(() => new LayChooseCnt());
  override onOpen = this.whileOpen({ itemCmdUpdateBagItem: () => this.drawAnew() }); // also when the treasure alone has changed

  protected override now(feeding: Feeding) {
    return feeding.most() > 0 ? feeding : undefined;
  }
  protected override counting({ id, most, ...range }: Feeding): Counting {
    return { title: '选择数量', item: { id, cnt: 1 }, caption: '使用数量：', min: 0, max: most(), ...range, ok: '使用' };
  }
}
