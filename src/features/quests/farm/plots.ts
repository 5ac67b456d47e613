// The fields of the farm, and its seeds.
import { TblFarmOpen, type TblFarmSeed } from '#gen/tables';
import type { Cell } from '#gen/ui';
import { cell, GlobalData, lengthText, QualityDefine, ResUtils, row, set } from '#kit';
import { isFree, isMax, isResting, landAt, type Plot, seedAt } from './farm.ts';

/** What taps on the fields are for. */
export enum Mode {
  /**
   * Shows crops, rests and what can be sown.
   */
  Work = 0,
  Raise = 1,
  /**
   * Shows the seed planned for each field instead of what grows there.
   */
  Plan = 2,
}
export interface Field {
  plot: Plot;
  mode: Mode;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTCYTudi: Field;
    RTCYSingleSeed: Sowable;
    RTCYSeed: SeedChoice;
  }
}
/** What a field calls for, and its rise, by their motions. */
const FIELD = 11214;
const [RISES, RIPE, RAISABLE, UNPLANNED] = ['texiao1', 'texiao2', 'texiao3', 'texiao4'];
const HARVEST = 11037;
const SOWN = 11032;

cell('RTCYTudi', (k, { plot, mode, tap }, self) => {
  const land = landAt(plot.fieldlandindex);
  const plans = mode === Mode.Plan && !plot.lock;
  const raises = mode === Mode.Raise && !plot.lock && !plot.growupseed;
  // Planning shows the planned seed, drawn gray below. A field that can be raised shows no crop,
  // since raises already requires that nothing ripe stands on it.
  const crop = plans ? seedAt(plot.prepireseed) : raises ? undefined : seedAt(plot.growupseed, plot.growupseedqua);
  k.labLand.text = land?.name ?? '';
  k.field.visible = !plot.lock;
  set(k.field, { look: plot.growupseed ? 'crops' : 'soil', skin: land?.icon ?? '' });
  k.sow.visible = plans ? !plot.prepireseed : mode === Mode.Work && isFree(plot);
  k.seed.skin = crop?.icon1 ?? '';
  k.seed.gray = plans;
  k.hasys.visible = plans && crop !== undefined;
  k.assart.visible = plot.lock;
  const ripe = plot.growupseed > 0 && !plans;
  // Gives false when there is nothing to call for, which hides the mark in the loop below.
  const call = plans ? !crop && UNPLANNED : raises && !isMax(plot.fieldlandindex) && RAISABLE;
  for (const [box, motion] of [
    [k.eff, ripe && RIPE],
    [k.mark, call],
  ] as const) {
    box.visible = Boolean(motion);
    if (motion) ResUtils.playBtnEff(box, FIELD, motion, true);
  }
  ResUtils.showTipOperEff(k.harvest, ripe, HARVEST);
  self.tap = tap;
  // Comes last and reads the plot from the cell's dataSource, not from the arguments here.
  showTime(self);
});
/** How long a crop still takes, or what can be done. */
export function showTime({ ui: k, dataSource }: Cell<'RTCYTudi'>) {
  if (!dataSource) return;
  const { plot, mode } = dataSource;
  // Both times are in seconds, while lengthText and the land's cd are given milliseconds.
  const left = (plot.timeend - GlobalData.SvrSecs) * 1000;
  const rests = isResting(plot) && mode === Mode.Work;
  k.pro.visible = rests;
  // The share of the rest that is over: with 2 of 8 hours left, 1 - 0.25 = 0.75. Where the land
  // has no cd, left is divided by itself and the bar stands at 0.
  k.pro.value = Math.max(0, 1 - left / (landAt(plot.fieldlandindex)?.cd || left));
  k.cd.text = rests ? lengthText('[hh]:[mm]:[ss]', left) : stateOf(dataSource);
}
function stateOf({ plot, mode }: Field) {
  // The order matters: a locked plot tells only how it opens, whatever the mode, and planning
  // comes before the crop because a field with a ripe crop can still be planned.
  if (plot.lock) return row(TblFarmOpen, plot.fieldindex)?.tip ?? '';
  if (mode === Mode.Plan) return plot.prepireseed ? (seedAt(plot.prepireseed)?.name2 ?? '') : '可预种';
  if (plot.growupseed) return '可收获';
  if (mode === Mode.Raise) return isMax(plot.fieldlandindex) ? '已满级' : '可升级';
  return isFree(plot) ? '可种植' : '';
}
/** Shows what has become of a field. */
export function celebrate({ ui: k }: Cell<'RTCYTudi'>, raised: boolean) {
  // Raised land plays its rise with the effect that also holds the marks of a field; sowing has an
  // effect of its own.
  ResUtils.playSkEffect(k.field, raised ? FIELD : SOWN, raised ? RISES : 'texiao');
}

interface SeedChoice {
  seed: TblFarmSeed;
  /** What it is called, where that is not its own name. */
  name?: string;
  gray?: boolean;
}
interface Sowable extends SeedChoice {
  tap(): void;
}
function showSeed(
  k: Pick<Cell<'RTCYSeed'>['ui'], 'ctn' | 'icon' | 'name'>,
  { seed, name = seed.name2, gray = false }: SeedChoice,
  self: { gray: boolean },
) {
  // Qualities count from 1 and the frame colours are asked for from 0.
  k.ctn.skin = QualityDefine.GetGridColorByIcon2(seed.quality - 1);
  k.icon.skin = seed.icon;
  k.name.text = name;
  self.gray = gray;
}
cell('RTCYSingleSeed', (k, record, self) => {
  showSeed(k, record, self);
  // Called through the record, so tap keeps its this and the one in place at that moment is used.
  self.tap = () => record.tap();
});
cell('RTCYSeed', showSeed);
