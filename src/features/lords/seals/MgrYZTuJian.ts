// The best seals of all kinds, as they are when fully grown.
import { TplYinZhangBase } from '#gen/tables';
import { yinzhangtujianUI } from '#gen/ui';
import { by, EntityItem, fitSnugly, MgrCmn, once, rows, set } from '#kit';
import { BEST } from './seals.ts';

/**
 * Takes the seals at BEST.star and sets each to BEST.level, the highest pinzhi first and within it
 * the higher id first. toSorted returns a new array, so the rows it sorts keep their order.
 */
export class MgrYZTuJian extends MgrCmn<yinzhangtujianUI> {
  static getMe = once(() => new MgrYZTuJian(yinzhangtujianUI));
  override cfg = { free: true };
  override DrawUI() {
    this.ui.listtujian.array = rows(TplYinZhangBase, { starlev: BEST.star })
      .toSorted(
        by(
          ({ pinzhi }) => -pinzhi,
          ({ id }) => -id,
        ),
      )
      .map(({ id }) => set(new EntityItem(id), { param1: BEST.level }));
    fitSnugly(this);
  }
}
