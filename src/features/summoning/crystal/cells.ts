// Heroes around the crystal, and its slots.
import { CardJobDefine, cell, type EntityCard, FeatureUtils, GlobalData, lengthText, showFigure, showHero, showPicture } from '#kit';

/**
 * #place in MgrShuiJing builds one for each slot, locked ones included.
 */
export interface Place {
  hero: EntityCard | undefined;
  locked: boolean;
  /** When it has cooled down, in seconds of server time. */
  free: number;
  dot: boolean;
  tap(): void;
}
/**
 * The keys are the names given to cell() below, and tie each cell to the type of its data.
 */
declare module '#gen/ui' {
  interface CellRecords {
    CrystalHero: EntityCard;
    RTSJSlot: Place;
  }
}
cell('CrystalHero', (k, hero, self) => {
  showHero({ camp: k.camp, star: k.star, level: k.level }, hero, self);
  showPicture(k.job, CardJobDefine.getIcon(hero.job));
  showFigure(k.model, FeatureUtils.getUIModel(hero.ModelUI));
});
cell('RTSJSlot', (k, { hero, locked, free, dot, tap }, self) => {
  // A moment already past counts as 0, which clears the countdown and, in an open empty slot,
  // shows the plus sign.
  const left = Math.max(0, free - GlobalData.SvrSecs);
  k.boxCard.dataSource = hero;
  k.boxCard.mouseEnabled = false;
  k.boxEmpty.visible = !hero;
  k.imgLock.visible = locked;
  k.imgAddCard.visible = !hero && !locked && !left;
  k.labCD.text = left ? lengthText('[hh]:[mm]:[ss]', 1000 * left) : '';
  k.imgTipUnlock.visible = dot;
  self.tap = tap;
});
