// How much the player has of something, on any node with an icon and a number.
import { TblItem } from '#gen/tables';
import { GlobalRef } from '#refs';
import { ResTypeEm } from '../../define/ResTypeEm.ts';
import { Image, Label } from '../../engine/controls.ts';
import { kinds } from '../../engine/kinds.ts';
import { Script } from '../../engine/script.ts';
import { row } from '../../tables/rows.ts';
import { leadTo } from '../windows/entries.ts';

/** It shows its own picture here, not the small one. */
const TICKET = 206004;

/** An item or a resource, as the scene says; a tap tells where more of it comes from. */
export class HeadItm extends Script {
  m_ItmID = 0;
  m_resType = 0;
  override onAwake() {
    if (this.m_resType) this.resType = this.m_resType;
    else this.itemID = this.m_ItmID;
  }
  set itemID(item: number) {
    this.#release();
    [this.m_ItmID, this.m_resType] = [item, 0];
    if (!item) return;
    const found = row(TblItem, item);
    this.#show((item === TICKET ? found?.icon : found?.smallIcon) ?? '');
    GlobalRef.s_SomeMgr?.BAddItmCnt(item, this.#label);
  }
  set resType(resource: number) {
    if (!resource) return;
    this.#release();
    [this.m_ItmID, this.m_resType] = [0, resource];
    this.#show(ResTypeEm.GetResItemSmallIconStr(resource));
    if (this.#label) GlobalRef.s_SomeMgr?.bindResEmLab(resource, this.#label);
  }
  override onClick() {
    if (this.m_ItmID) GlobalRef.GetWayTip?.openID(this.m_ItmID);
    else leadTo(() => ResTypeEm.GetResGainTip(this.m_resType));
  }
  override onDestroy() {
    this.#release();
  }

  get #label() {
    const label = this.owner.child('num');
    return label instanceof Label ? label : undefined;
  }
  #show(picture: string) {
    const icon = this.owner.child('icon');
    if (icon instanceof Image) icon.skin = picture;
  }
  #release() {
    const label = this.#label;
    if (!label) return;
    if (this.m_ItmID) GlobalRef.s_SomeMgr?.RDelItmCnt(this.m_ItmID, label);
    if (this.m_resType) GlobalRef.s_SomeMgr?.delResEmLab(this.m_resType, label);
  }
}
kinds.script('HeadItm', HeadItm);
