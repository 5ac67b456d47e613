// The places of an expedition's floor: what they are, how they look, and which can be reached from where.
import type { stExpeditionStage } from '#gen/net';

export const YZTypeDef = {
  YD_Nothing: -1,
  YD_Start: 0,
  YD_Mob: 1,
  YD_JY: 2,
  YD_ShopMall: 3,
  YD_BuJi: 4,
  YD_FuHuo: 5,
  YD_JiuGuan: 6,
  YD_Boss: 7,
  YD_BaoZang: 8,
  YD_Portal: 9,
} as const;

/** What a guarded place is like, in `nState`. */
export const Foe = { waits: 0, beaten: 1, gone: 2 } as const;
const { YD_Mob, YD_JY, YD_Boss } = YZTypeDef;
export const isFoe = (type: number) => type === YD_Mob || type === YD_JY || type === YD_Boss;

/** The effect that stands on a place, and the picture; whoever is beaten has left. */
const LOOKS: Partial<Record<number, readonly [effect?: string, picture?: string]>> = {
  1: ['11043'],
  2: ['11042'],
  3: ['', 'img_shangdian.png'],
  4: ['', 'img_buji.png'],
  5: ['11040', 'icon_xuelian.png'],
  6: ['', 'img_jiuguan.png'],
  7: ['11041'],
  8: ['11038', 'img_box.png'],
  9: ['11039'],
};
export const lookOf = ({ nType, nState }: stExpeditionStage) => (isFoe(nType) && nState !== Foe.waits ? [] : (LOOKS[nType] ?? []));

/** A row's places lie in the middle of the map: how far from there one is, in steps. */
export const aside = (pos: number, places: number) => pos - (places - 1) / 2;
/** Whether a place is next to one of the row below. */
export const isNear = (to: number, from: number) => Math.abs(to - from) <= 0.5;
