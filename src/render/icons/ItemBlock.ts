// The block at the head of a tip: what the thing is, how good, and how many the player has.
import { LingShiTpl } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CommonColor } from '../../define/CommonColor.ts';
import { ItemEm } from '../../define/ItemEm.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { row } from '../../tables/rows.ts';
import { LT, ToLev } from '../../utils/StrUtils.ts';
import { cell } from '../windows/cell.ts';
import { showIcon } from './cells.ts';
import type { IconInfo, IconStyle } from './icon.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RTBItmData: IconInfo;
  }
}
const { CC_CNum4_NOK: SHORT, CC_CNum2_OK: ENOUGH } = CommonColor;
/** The highest qualities, for which the texts have no words. */
const BEYOND_RED: Readonly<Record<number, string>> = { [QualityDefine.BG_Caise]: '彩色', [QualityDefine.BG_shen]: '神级' };

/** What all such blocks have: an icon without its count that takes no taps, and the title of the quality. */
export function showBlock({ ctn, qualityTitle }: Pick<CellKids['RTBItmData'], 'ctn' | 'qualityTitle'>, item: IconInfo, style?: IconStyle) {
  const icon = showIcon(ctn, item, { ...style, spe: true });
  const quality = item.baseInfo?.quality ?? -1;
  if (icon) icon.clickEnable = false;
  qualityTitle.skin = QualityDefine.getTitleImgRes(quality);
  qualityTitle.text = QualityDefine.GetQuaColorStr(quality) || (BEYOND_RED[quality] ?? '');
}

cell('RTBItmData', (k, item) => {
  const { baseInfo = {} } = item;
  const { id = 0, type, name = '', quality = -1, reqLev = 0, subType = 0 } = baseInfo;
  const stars = type === ItemEm.ItemEm_Sub_Lingshi ? row(LingShiTpl, id)?.star : 0;
  const owned = item.expired ? item.dwCount : GlobalData.GetBag.GetItemCnt(id);
  const asks = reqLev > 1 && subType !== 0;
  showBlock(k, item);
  k.got.visible = k.dot.visible = false;
  k.name.text = name;
  k.name.color = QualityDefine.GetColorBigIn(quality);
  k.listStar.array = Array.from({ length: stars ?? 0 }, () => ({}));
  if (item.fragTpl) k.num.text = `${LT('拥有：')}${GlobalRef.s_Bag?.GetFragCnt(id) ?? 0}/${item.fragTpl.reqNum}`;
  else k.num.text = owned ? LT('拥有：') + owned + LT('个') : '';
  k.req.visible = k.reqLev.visible = asks;
  k.reqLev.text = ToLev(reqLev);
  k.reqLev.color = GlobalData.MyLev() >= reqLev ? ENOUGH : SHORT;
});
