// Lists of modes: each is a large picture with its name and what it brings, and says why it is still closed.
import { TblRift, TplFuncOpen } from '#gen/tables';
import { type CellKids, kuafuUI } from '#gen/ui';
import {
  appear,
  CRedDot,
  cell,
  cStr,
  FunctionID,
  fitSnugly,
  GameAction,
  GlobalRef,
  html,
  isUnlocked,
  LT,
  leadTo,
  lockText,
  MgrCmn,
  type RedType,
  row,
  rows,
  set,
  sorted,
  ToXing,
} from '#kit';

/** Two modes of one type share an entry. */
type Entry = TblRift | readonly [left: TblRift | undefined, right: TblRift | undefined];
declare module '#gen/ui' {
  interface CellRecords {
    /**
     * Tells a mode that stands alone from a pair by `funID`, which only a row of the table has.
     */
    RiftCell1: Entry;
    RiftWide: TblRift;
    RiftHalf: TblRift;
  }
}
const ALONE = 1;
const LEFT = 1;
/** The red dots of modes, by their functions. */
const DOTS: Readonly<Record<number, RedType>> = {
  [FunctionID.FID_KuafuLadder]: 'CS_LADDER',
  [FunctionID.FID_Zudui]: 'CS_TEAMS',
  [FunctionID.FID_Chaofan]: 'CS_TIERS',
  [FunctionID.FID_Kuafuguanjun]: 'CS_TOURNAMENT',
  [FunctionID.FID_Junxu]: 'CS_ESCORT',
  [FunctionID.FID_XiongShouDao]: 'CS_ISLAND',
  [FunctionID.FID_Grab2]: 'CS_RAID',
  [FunctionID.FID_Qdrq]: 'CS_INVASION',
};

export class ModeList extends MgrCmn<kuafuUI> {
  override cfg = { free: true };
  /**
   * Locks are looked up only while a cell is drawn, so the cells are drawn anew at this event.
   */
  override onOpen = this.whileOpen({ UIE_MainPLev: () => this.ui.listRifts.refresh() });

  /** The modes with numbers from `from` to `to` stand behind a function. */
  constructor(
    readonly title: string,
    override readonly fun: number,
    readonly from: number,
    readonly to: number,
  ) {
    super(kuafuUI);
  }
  /**
   * Walks the modes by rank, both ends of the range included, and is worked out anew at each
   * reading. A mode of type 1 gets an entry of its own; any other takes the first free one of its
   * type as partner, and the pair stands where the better ranked of the two would.
   */
  get entries() {
    const modes = sorted(
      rows(TblRift).filter(({ id }) => id >= this.from && id <= this.to),
      ({ listRank }) => listRank,
    );
    const taken = new Set<TblRift>();
    return modes.flatMap((mode): Entry[] => {
      if (taken.has(mode)) return [];
      if (mode.type === ALONE) return [mode];
      // The partner needs another function too: two rows of one type and one function do not pair
      // with each other.
      const other = modes.find((one) => one !== mode && !taken.has(one) && one.type === mode.type && one.funID !== mode.funID);
      taken.add(mode);
      if (other) taken.add(other);
      // Only the mode met first decides the sides. With `res` 0 it goes right and its partner
      // left; if it has no partner, the left half stays undefined.
      return mode.res === LEFT ? [[mode, other]] : [[other, mode]];
    });
  }
  override Opened() {
    this.ui.listRifts.scrollTo(0);
    appear(this.ui.listRifts);
  }
  override DrawUI() {
    this.ui.labTitle.text = this.title;
    this.ui.listRifts.array = this.entries;
    fitSnugly(this);
  }
}

/**
 * Draws what wide and half cells have in common. The wide cell reads the mask and the lock text
 * afterwards, so both must be set here in any case, also for an open mode.
 */
function showMode(k: CellKids['RiftWide'] | CellKids['RiftHalf'], mode: TblRift) {
  const closed = !isUnlocked(mode.funID);
  k.imgBg.skin = mode.bgRes;
  k.imgBg.gray = closed;
  k.imgName.text = mode.funName;
  k.listItems.array = mode.rwdList;
  k.listItems.visible = !closed;
  k.listItems.renderHandler = (item) => set(item, { tap: () => enter(mode) }); // a tap anywhere goes in
  k.imgMask.visible = closed;
  k.open.text = lockText(mode.funID);
  CRedDot.DBind(k.imgTip, DOTS[mode.funID] ?? 'NONE');
}
/**
 * Does not ask whether the mode is open: a tap on a closed one runs its action as well.
 */
const enter = ({ chosenAct }: TblRift) => leadTo(() => GameAction.doAction(chosenAct));
cell('RiftCell1', (k, entry) => {
  const pair = 'funID' in entry ? undefined : entry;
  k.boxWhole.dataSource = 'funID' in entry ? entry : undefined;
  k.boxLeft.dataSource = pair?.[0];
  k.boxRight.dataSource = pair?.[1];
});
cell('RiftHalf', (k, mode, self) => {
  showMode(k, mode);
  self.tap = () => enter(mode);
});
/** Some want a hero whom the player does not have yet. */
cell('RiftWide', (k, mode, self) => {
  // The function's row decides whether the player's best hero falls short, but the number shown is
  // the mode's own `maxStar`. A mode without that number never asks for a hero, whatever the
  // function needs.
  const best = GlobalRef.s_CardBagMgr.maxStar;
  const needed = row(TplFuncOpen, { funcID: mode.funID })?.maxStar ?? 0;
  const waits = best < needed && Boolean(mode.maxStar);
  const [wants, stars, opens] = [LT('需要#101619'), ToXing(Number(mode.maxStar)), LT('英雄开启')];
  showMode(k, mode);
  k.labDesc.html = mode.desc;
  // Must come after `showMode`, which sets the mask and the text read here. With a best of 0 and
  // 13 needed, a closed mode without a lock text gets the wish as its text; an open one, or one
  // closed for a told reason, shows it in `star` instead.
  const alone = waits && k.imgMask.visible && !k.open.text; // nothing else locks it
  k.star.visible = waits && !alone;
  k.star.html = html`${[cStr(wants, '#acacac'), cStr(stars, '#eb5253'), cStr(opens, '#acacac')]}`;
  if (alone) k.open.text = wants + stars + opens;
  self.tap = () => enter(mode);
});
