// Events that the model raises once the record has changed, with their bodies.
import type { Id, stCretChangeFeature, stCretCharBase, stCretItems, stCretValueChange, stSendVipYB } from '#gen/net';
import type { EntityItem } from './entity/EntityItem.ts';
import type { RecordRole } from './role/RecordCret.ts';

/** One amount of the player has changed; each of these kinds has an event of its own as well. */
export const WEALTH_EVENTS = {
  33: 'UIE_ZhuanPanPoint',
  35: 'UIE_DayReburnTime',
  36: 'UIE_CJCanGet',
  44: 'UIE_SLBTime',
  31: 'UIE_dwrChange',
  6: 'UIE_MainPLev',
  19: 'UIE_Rune',
  12: 'UIE_TTPoint',
  24: 'UIE_DScoreChange',
  25: 'UIE_ZZPoint',
  21: 'UIE_GrabChange',
  29: 'UIE_RecThum',
  53: 'UIE_CLANTrea',
  54: 'UIE_CLANTrea',
} as const;
type WealthEvents = Record<(typeof WEALTH_EVENTS)[keyof typeof WEALTH_EVENTS], stCretValueChange>;

declare module '#refs' {
  interface UiEvents extends WealthEvents {
    /** Anything that the player owns and can spend: wealth, a resource, an item. */
    ownedChanged: undefined;
    /** Any amount: a kind of wealth with its `finalValue`, or a resource of a sync with its `value`. */
    UIE_URes: stCretValueChange | { type: number; value: number };
    /** An amount that counts as a resource, by the resource's number. */
    UIE_ResNum: { type: number; value: number };
    UIE_MainPExp: Pick<stCretValueChange, 'type' | 'finalValue'>;
    UIE_PLevChanged: { oldLv: number; curLv: number };
    /** The player's part in the guild has changed. */
    gradedClan: undefined;
    /** The player is out of his guild. */
    leftClan: undefined;
    /** The base values have arrived. */
    UIE_MainPlayerAttChange: stCretCharBase;
    UIE_AbiChange: { role: RecordRole } | undefined;
    /** Without a level when the role enters the world. */
    UIE_VipLevChange: { value: number } | undefined;
    /** How much the player has paid, in all and today. */
    Spe_ChongZhiGengxin: stSendVipYB;

    /** The role enters the world. */
    Spe_CreateMainRole: undefined;
    UIE_Feature: NonNullable<stCretChangeFeature['feature']>;
    SpeChangeFeature: { id: number; type: number; model: number; job: number };

    UIE_ItemsInit: Pick<stCretItems, 'btPosition'>;
    UIE_ItemUpdate: { btPosition: number; item: EntityItem; oldItem?: EntityItem | undefined };
    UIE_DeleteItemFinal: { dwPos: number; index: number; i64Id: Id; dwBaseId: number; item?: EntityItem | undefined };
    UIE_BagGridsChange: undefined;
    /** A line of the system for the chat. */
    UIE_SYSMes: { szChatMsg: string };
  }
}
