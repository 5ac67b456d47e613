// The window in which lords practise and fate is asked.
import { xiulianzhuUI } from '#gen/ui';
import { once, TabFrame } from '#kit';

export class MgrBeautyXLMain extends TabFrame<xiulianzhuUI> {
  static getMe = once(() => new MgrBeautyXLMain(xiulianzhuUI, 'tabDev'));
}
