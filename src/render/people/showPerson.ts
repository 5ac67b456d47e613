// Somebody in a list: how he looks, who he is, and how strong.

import type { Id } from '#gen/net';
import { GlobalRef } from '#refs';
import type { Image, Label } from '../../engine/controls.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { LT, ShowPower, ToLev } from '../../utils/StrUtils.ts';
import { FeatureUtils } from './FeatureUtils.ts';

interface Parts {
  imgHead: Image;
  imgBorder?: Image;
  labLev?: Label;
  labName?: Label;
  labCP?: Label;
}
export interface Person {
  /** A tap on the head of whoever has one shows more of him, unless it is the player himself. */
  id?: Id | undefined;
  head: number | string | undefined;
  frame?: number | undefined;
  /** When his frame expires. */
  frameEnds?: number | undefined;
  lev?: number | undefined;
  name?: string | undefined;
  cp?: number | undefined;
}
/** Draws what is told of him, on those parts that the scene has. */
export function showPerson(k: Parts, who: Person) {
  const { id, head, frame, frameEnds, lev, name, cp } = who;
  FeatureUtils.setHeadIcon(k.imgHead, head);
  if (k.imgBorder) FeatureUtils.setCosPortBorder(k.imgBorder, frame, frameEnds);
  if (k.labLev && lev !== undefined) k.labLev.text = lev ? ToLev(lev) : '';
  if (k.labName && name !== undefined) k.labName.text = PlatformInterface.getMe().unSrvName(name);
  if (k.labCP && cp !== undefined) k.labCP.text = LT('战力：#100303') + ShowPower(cp);
  if ('id' in who) k.imgHead.tap = id && id !== GlobalData.Only64ID ? () => GlobalRef.s_SomeMgr?.QueryTarDetail(id) : undefined;
}
