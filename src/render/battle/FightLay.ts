// The battlefield of the campaign's stages.
import { InsMapType, once } from '#kit';
import { FProcMgr } from './FProcMgr.ts';

export class FightLay extends FProcMgr {
  static getMe = once(() => new FightLay(InsMapType.IMT_ZhengZhan));
}
