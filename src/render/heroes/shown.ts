// What others have: their heroes, what those wear, their skills, and the techs of their lords.

import type { Id, stDisplayInfo, stItem } from '#gen/net';
import type { TblCard, TblMonster, TblSkill, TplRelicSkill } from '#gen/tables';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { CommonColor } from '../../define/CommonColor.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import { set } from '../../engine/set.ts';
import type { CardData } from '../../logic/entity/EntityCard.ts';
import type { EntityItem } from '../../logic/entity/EntityItem.ts';
import { SkyBook } from '../../logic/entity/hero/SkyBook.ts';
import type { AttrPair } from '../../tables/rows.ts';
import { AttrKind } from '../../utils/AttrKind.ts';
import { showIcon } from '../icons/cells.ts';
import { showHead, showPicture } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';

/** What messages tell of him; each tells as much as its screen needs. */
interface ShownData extends Omit<CardData, 'cardonlyid' | 'siscards'> {
  cardonlyid?: Id;
  equips?: readonly (stItem | EntityItem)[];
  iscrystalslothero?: boolean;
}
/** Somebody else's hero. Robots and previews have a row alone. */
export interface ShownCard {
  tpl?: TblCard | TblMonster | undefined;
  display?: ShownData | undefined;
  onlyId?: Id;
  /** All that is known of his player. */
  owner?: stDisplayInfo | undefined;
}
interface HeroSlot extends ShownCard {
  /** An empty place shows its number. */
  place?: number;
  /** What is left of his health, 0 to 1, where that counts. */
  hp?: number;
  /** A tap tells all about him. */
  click?: boolean;
}
/** A place for equipment or a rune, and who wears what lies there. */
interface WornPiece {
  item?: EntityItem | undefined;
  cardid?: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTJJCParItm: HeroSlot;
    RTJJCHeroBoxSkill: { baseInfo?: TblSkill | undefined };
    RTJJCCellAbi: AttrPair;
    RTJJCParBoxEquip: WornPiece;
    ObsRSGrid: { tpl: TplRelicSkill } | undefined;
  }
}
const [TREASURE, ARTIFACT] = [4, 5];

cell('RTJJCParItm', (k, slot, self) => {
  const { tpl, display, hp, place, click } = slot;
  k.labPos.visible = !tpl && place !== undefined;
  k.labPos.text = String((place ?? 0) + 1);
  k.stardi.visible = k.starBg.visible = k.imggray.visible = false;
  k.progHP.visible = hp !== undefined;
  k.progHP.value = hp ?? 1;
  self.gray = hp === 0;
  k.labLev.text = String(display?.cardlev || (tpl && 'level' in tpl && tpl.level) || '');
  k.labLev.color = display?.iscrystalslothero ? CommonColor.IN_CRYSTAL : '';
  k.listStar.Star = tpl?.star ?? 0;
  showPicture(k.imgQuality, tpl && QualityDefine.GetTouXiangKuangIconByQua(tpl.quality));
  if (!tpl) k.imgQuality.look = 'slot';
  showPicture(k.imgType, tpl && CardCampType.getCampIconName(tpl.camp));
  showHead(k.imgHead, tpl?.icon, tpl && { camp: tpl.camp });
  self.tap = tpl && click ? () => GlobalRef.MgrCardInfo?.OpenCardLay(slot) : undefined;
});
cell('RTJJCHeroBoxSkill', (k, { baseInfo }) => {
  set(k.icon, { look: baseInfo ? 'picture' : 'slot', skin: baseInfo?.resID ?? '' });
  k.level.text = baseInfo ? String(baseInfo.level) : '';
  k.icon.tap = baseInfo && (() => GlobalRef.SkillTips?.open({ baseInfo, act: true }));
});
cell('RTJJCCellAbi', (k, { type, value }) => {
  showPicture(k.imgDot, 'tipsdian1.png');
  k.labName.text = `${AttrKind.GetAttrName(type)}:`;
  k.labAttr.text = AttrKind.GetAttrShowStr(type, value);
});
cell('RTJJCParBoxEquip', (k, { item, cardid }, self) => {
  showIcon(k.icon, item);
  const { TipEquips, TipLingBao, LayGodWeapon, RuneTips } = GlobalRef;
  self.tap =
    item &&
    (() => {
      if (item instanceof SkyBook) RuneTips?.open({ index: item.pos, info: item }, false);
      else if (item.equipInfo?.index === TREASURE) TipLingBao?.Open(item, false, false, cardid);
      else if (item.equipInfo?.index === ARTIFACT) LayGodWeapon?.Open(item, false, false);
      else TipEquips?.Open(item, false, false, true, cardid);
    });
});
cell('ObsRSGrid', {
  draw(k, tech, self) {
    showIcon(k.ctn, { baseInfo: { icon: tech.tpl.icon } }, { blockQBg: true });
    k.locked.visible = false;
    self.tap = () => GlobalRef.TipLordSkill?.open(tech);
  },
  empty(k, self) {
    showIcon(k.ctn, undefined);
    k.locked.visible = false;
    self.tap = undefined;
  },
});
