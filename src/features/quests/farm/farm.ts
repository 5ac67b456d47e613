// The farm as the server tells it, and what its tables say of a plot and a seed.
import type { CmdIn, CmdOut } from '#gen/net';
import { TblFarm, TblFarmOpen, TblFarmRwd, TblFarmSeed } from '#gen/tables';
import { Cmd, GlobalData, type IdCount, LT, once, row, rows, sendOnce } from '#kit';

type Told = CmdIn['2.77'];
export type Plot = Told['fields'][number];
export type Card = CmdIn['13.21']['info'][number];
export enum CaiYuanOpDef {
  COP_UpSeeds = 0,
  COP_SowSeeds = 1,
  COP_ReqRwd = 2,
  COP_ResetCD = 3,
  COP_GradeLands = 4,
  COP_GradePreSeeds = 5,
  COP_DoPreSeed = 6,
  COP_CancelPreSeed = 7,
  COP_ReqGetAll = 8,
  COP_UpAll = 9,
  COP_PlatAll = 10,
}
export const FARM_CARD = 29;
const PLOTS = [1, 2, 3, 4, 5, 6];
/** A card with more days than this never ends. */
export const ENDLESS = 999;

export class Farm {
  static getMe = once(() => new Farm());
  told: Told = { fields: [], seeds: [], preseeds: [], planttimes: [] };
  card: Card | undefined;

  /** All six, those that are still locked, too. */
  get plots(): readonly Plot[] {
    return PLOTS.map((fieldindex) => this.told.fields.find((plot) => plot.fieldindex === fieldindex) ?? locked(fieldindex));
  }
  /** The farm card gives more of each crop, and lets its owner plan ahead. */
  get isAct() {
    return (this.card?.left ?? 0) > 0;
  }
  /** What the player has made of a seed: once for sowing, and for each plot that he plans. */
  quality(seed: number, planned = 0) {
    const { seeds, preseeds } = this.told;
    const known = planned
      ? preseeds.find((one) => one.landindex === planned && one.seedindex === seed)
      : seeds.find((one) => one.seedindex === seed);
    return known?.seedqua ?? 1;
  }
  /** Whether a seed has such a quality for a plot already, or a better one. */
  isRaised({ id, quality }: TblFarmSeed, plot: number) {
    return this.told.preseeds.some(({ landindex, seedindex, seedqua }) => landindex === plot && seedindex === id && seedqua >= quality);
  }
  /** The player has paid for a better quality; the server need not tell the whole farm again. */
  raise({ querytype, parm1, parm2, parm3 }: CmdIn['2.79']) {
    const { seeds, preseeds } = this.told;
    if (querytype === CaiYuanOpDef.COP_GradePreSeeds) {
      const others = preseeds.filter(({ landindex, seedindex }) => landindex !== parm1 || seedindex !== parm2);
      this.told = { ...this.told, preseeds: [...others, { landindex: parm1, seedindex: parm2, seedqua: parm3 }] };
    } else {
      // ~ for a seed that is sown at once: the seed, then its new quality
      const seedqua = Math.max(parm2, this.quality(parm1));
      this.told = { ...this.told, seeds: [...seeds.filter(({ seedindex }) => seedindex !== parm1), { seedindex: parm1, seedqua }] };
    }
  }
  /** How often a seed may still be sown. */
  left(seed: number) {
    const most = seedAt(seed)?.count ?? 0;
    const sown = this.told.planttimes.find(({ itemid }) => itemid === seed)?.itemcount ?? 0;
    return most ? Math.max(0, most - sown) : Number.POSITIVE_INFINITY;
  }
  /** What a crop brings on such land. */
  harvest(land: number, { id, quality }: Pick<TblFarmSeed, 'id' | 'quality'>): IdCount | undefined {
    const tpl = row(TblFarmRwd, { index: land, id, quality });
    return (this.isAct ? tpl?.preRwd : tpl?.rwd)?.[0];
  }
  /** The same in words. */
  yieldOf(land: number, { id, quality }: TblFarmSeed) {
    const tpl = row(TblFarmRwd, { index: land, id, quality });
    return (this.isAct ? tpl?.preDesc : tpl?.desc) ?? '';
  }
}
/** All qualities of a seed, from the lowest. */
export const levelsOf = (id: number) => rows(TblFarmSeed, { id });
const locked = (fieldindex: number): Plot => ({
  fieldindex,
  fieldlandindex: row(TblFarmOpen, fieldindex)?.id ?? 1,
  lock: true,
  timeend: 0,
  growupseed: 0,
  growupseedqua: 0,
  prepireseed: 0,
});
export const isResting = ({ timeend, growupseed }: Plot) => !growupseed && timeend > GlobalData.SvrSecs;
export const isFree = (plot: Plot) => !plot.lock && !plot.growupseed && !isResting(plot);
export const seedAt = (id: number, quality = 1) => row(TblFarmSeed, { id, quality });
/** The name of a quality is that of its picture. */
export const qualityName = ({ quaName }: TblFarmSeed) => quaName.replace(/.*\/|\.png$/g, '');
export const landAt = (grade: number) => row(TblFarm, { index: grade });
export const isMax = (grade: number) => !landAt(grade + 1);
export const aboutSeed = (seed: TblFarmSeed | undefined) => seed?.desc.split('\\')[0] ?? '';
/** Why nobody may sow it here: it takes the farm card, or the land is too poor. */
export function whyNot(seed: TblFarmSeed, land: number) {
  if (seed.pre && !Farm.getMe().isAct) return LT('激活农场卡后可种植');
  return seed.reqQua > land ? LT('需要土地：') + (landAt(seed.reqQua)?.name ?? '') : '';
}
export const operate = (querytype: CaiYuanOpDef, parms: Partial<CmdOut['2.78']>, thing?: string) =>
  sendOnce(Cmd.farm, { querytype, ...parms }, thing);
/** What raises or sows seeds waits for each other: who has paid for a better quality sows that one. */
export const SEEDS = 'seeds';
