// The land of a chapter, with a flag for each of its stages.
import type { TblGemChapter } from '#gen/tables';
import type { Cell } from '#gen/ui';
import { cell, LT, type Node, ResUtils, type RTLayerMap } from '#kit';
import { hasStar, type Stage } from './stages.ts';

/**
 * A stage together with what a tap on its flag does. ChapterMap only passes that function on, so
 * the caller decides what a tap means.
 */
export interface Flag extends Stage {
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTBSStage: Flag;
  }
}
export const WIDTH = 750;
const HIGHEST = 2000;
const CLOSED = 0.45;
const ORDINARY = '11058';
const BOSS = '11057';
cell('RTBSStage', (k, { tpl, open, tap, ...stage }, self) => {
  const effect = tpl.isBoss ? BOSS : ORDINARY;
  // Both effects are gone through on every draw because a marker is reused for other stages: one
  // that showed a boss and now shows an ordinary stage must have 11057 switched off as well as
  // 11058 switched on.
  for (const id of [ORDINARY, BOSS]) ResUtils.showTipOperEff(k.bg, id === effect, id);
  k.name.text = LT('第#100297') + tpl.pass + LT('关#100330');
  for (const [n, star] of [k.star0, k.star1, k.star2].entries()) star.gray = !hasStar(stage, n);
  k.bg.alpha = open ? 1 : CLOSED;
  self.tap = tap;
});

export class ChapterMap {
  /**
   * Kept in a field because the land calls back later: #place then reads the flags of the latest
   * show.
   */
  #flags: readonly Flag[] = [];
  /**
   * One marker for each position, made at its first use and kept for the chapters that follow.
   */
  readonly #markers: Cell<'RTBSStage'>[] = [];
  constructor(
    /** What slides. */
    readonly box: Node,
    readonly land: RTLayerMap,
    readonly make: () => Cell<'RTBSStage'>,
  ) {
    land.canOper = false;
    box.mask = { shapes: [{ rect: [0, 0, WIDTH, HIGHEST] }] }; // its land reaches far beyond the screen
  }
  show({ mapRes: res }: TblGemChapter, flags: readonly Flag[]) {
    this.#flags = flags;
    if (this.land.dataSource?.res === res) this.#place();
    else this.land.dataSource = { res, comp: () => this.#place() };
  }
  #place() {
    const { land } = this;
    land.centre(land.width / 2, land.height / 2);
    // All markers come off first, so none is left over when the new chapter has fewer stages or
    // its land lacks a place.
    for (const marker of this.#markers) marker.remove();
    for (const [n, flag] of this.#flags.entries()) {
      // Names on the land count from 1: the stage at position 0 stands at flag1.
      const place = land.objLayer.getObjectDataByName(`flag${n + 1}`);
      const marker = (this.#markers[n] ??= this.make());
      if (!place) continue;
      marker.dataSource = flag;
      land.addItemByObjLayer(marker, place.x, place.y, { setZ: false }); // above whatever grows there
    }
  }
}
