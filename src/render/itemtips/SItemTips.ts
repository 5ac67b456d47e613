// Which tip tells of which thing.
import { TblRuneAttr } from '#gen/tables';
import { EntityItem, GlobalRef, type IconInfo, ItemEm, row, type Slots } from '#kit';
import { TipItm } from './TipItm.ts';

/** Whatever an icon shows. Bags of their own hand over what they keep as `data`, or as `infos` beside the server's record. */
export interface Told extends IconInfo {
  readonly data?: EntityItem | undefined;
  readonly infos?: EntityItem | undefined;
  readonly isRune?: boolean | undefined;
  readonly isGem?: boolean | undefined;
}
export interface How {
  /** The opener lets the player do something with it. */
  canOp: boolean;
  /** Nothing is to be done from where it was opened. */
  hide: boolean;
}
type Open = (item: EntityItem, told: Told, how: How) => boolean;

/** A tip that no feature has brought yet leaves the thing to the general one. */
const by =
  <S extends keyof Slots>(slot: S, open: (tip: Slots[S], item: EntityItem, told: Told, how: How) => unknown): Open =>
  (item, told, how) => {
    const tip = GlobalRef[slot];
    if (tip) open(tip as Slots[S], item, told, how);
    return tip !== undefined;
  };
const general: Open = (item, _, { canOp }) => TipItm.getIns().open(item, canOp);

const ARTIFACT = 5,
  /** As `gameActionId`: nothing but the general tip. */
  PLAIN = -1;
const type = (kind: number) => (item: EntityItem) => item.baseInfo?.type === kind,
  isGear = type(ItemEm.ItemEm_Wuqi),
  isStone = type(ItemEm.ItemEm_Sub_Lingshi);

/** The first that holds. */
const TIPS: readonly (readonly [holds: (item: EntityItem, told: Told) => boolean, open: Open])[] = [
  [(item) => item.baseInfo?.gameActionId === PLAIN, general],
  [(item, told) => told.isRune === true && !row(TblRuneAttr, item.dwBaseId)?.isExp, by('RuneTips', (tip, _, told) => tip.open(told))],
  [(_, told) => told.isGem === true, by('LayGemTip', (tip, _, told, { hide }) => tip.open(told, hide))],
  [type(ItemEm.ItemEm_KapaiSuipian), by('TipSuiPian', (tip, item, _, { canOp }) => tip.open(item, canOp))],
  [type(ItemEm.ItemEm_ChooseBox), by('SelectTips', (tip, item) => tip.open(item))],
  [
    (item) => isGear(item) && item.baseInfo?.subType === ItemEm.ItemEm_Sub_Lingbao,
    by('TipLingBao', (tip, item, _, { canOp }) => tip.open(item, canOp)),
  ],
  [(item) => isGear(item) && item.equipInfo?.index === ARTIFACT, by('LayGodWeapon', (tip, item, _, { canOp }) => tip.open(item, canOp))],
  [isGear, by('TipEquips', (tip, item, _, { canOp }) => tip.open(item, canOp))],
  [(item, { info }) => isStone(item) && info !== undefined, by('LingshiTips', (tip, _, told) => tip.open(told))],
  [isStone, by('Lingshitip', (tip, item, _, { hide }) => tip.open(item, !hide))],
  [() => true, general],
];

const entityOf = (told: Told): EntityItem =>
  told instanceof EntityItem ? told : (told.data ?? told.infos ?? new EntityItem(told.dwBaseId ?? told.baseInfo?.id, told.dwCount));

/** Every icon of the game opens its tip here. */
export const SItemTips = {
  showTips(told: Told, canOp = false, hide = true) {
    const item = entityOf(told),
      how = { canOp, hide };
    for (const [holds, open] of TIPS) if (holds(item, told) && open(item, told, how)) return;
    general(item, told, how);
  },
  showID: (id: number) => SItemTips.showTips(new EntityItem(id)),
  /** Seals have levels, and a tip that no bag lends them. */
  showYZTips(seal: { yzwupinInfo: IconInfo['baseInfo']; yzinfo: { intenlev: number } }) {
    const { YinZhangRunTips: tip } = GlobalRef;
    if (tip) tip.open(seal);
    else general(new EntityItem(seal.yzwupinInfo?.id), {}, { canOp: false, hide: true });
  },
};
