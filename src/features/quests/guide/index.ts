// The guide for players who want to become stronger.
import { bianqiangUI } from '#gen/ui';
import { once, provide, TabFrame } from '#kit';
import { MgrHeroHelper } from './MgrHeroHelper.ts';
import { MgrQuestion, MgrResHelper } from './questions.ts';

export class MgrHelper extends TabFrame<bianqiangUI> {
  static getMe = once(() => new MgrHelper(bianqiangUI, 'tabStrong'));
  override cfg = { free: true, hideSheildTip: true };
}
provide('s_helper', MgrHelper.getMe);
provide('MgrHeroHelper', MgrHeroHelper.getMe);
provide('MgrResHelper', MgrResHelper.getMe);
provide('MgrQuestion', MgrQuestion.getMe);
