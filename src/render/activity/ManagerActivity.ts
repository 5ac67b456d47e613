// What all timed events share: which ones are withheld, how often packs were bought, and which panel shows which event.

import type { pbLuaOARechargePack } from '#gen/net';
import { TplActivityMain, TplRmb } from '#gen/tables';
import { provide } from '#refs';
import { raise } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { serverTime } from '../../logic/serverTime.ts';
import { row } from '../../tables/rows.ts';
import { DAY } from '../../utils/calendar.ts';
import { logger } from '../../utils/log/Logger.ts';
import { MgrCmn } from '../windows/MgrCmn.ts';
import { stageMgr } from '../windows/UIStage.ts';
import type { ActWindow } from './ActWindow.ts';
import { PanelRMBGift } from './PanelRMBGift.ts';
import { moneyPacks } from './packs.ts';
import { PackChoice } from './TipsOptBox.ts';

const EVERY_TYPE = 0;
const NO_LIMIT = -1;
/** Shows events of a kind: on a tab of their window, or in a window of its own. */
type ActPanel = MgrCmn & { open(entry: TplActivityMain, father: ActWindow): unknown };
const panels = new Map<string, () => ActPanel>();
const keyOf = (kind: number, big: number) => `${big}/${kind}`;
/** Makes a panel known for a kind of events; where windows use a kind for different things, for those of one big type. */
export const RegAct = (kind: number, get: () => ActPanel, big = EVERY_TYPE) => void panels.set(keyOf(kind, big), get);

export class ManagerActivity extends MgrCmn {
  static getMe = once(() => new ManagerActivity());
  blockOA: readonly number[] = [];
  blockOAType: readonly number[] = [];
  #bought = new Map<number, Pick<pbLuaOARechargePack, 'boughttimes' | 'actversion'>>();
  override on = this.msgs({
    '28.12': ({ code, lackrestype }) => FlowTextUtils.StrErr('28.12', code, { nParam1: lackrestype }),
    '28.122': ({ blockids, blocktypes }) => {
      const before = this.#withheld;
      [this.blockOA, this.blockOAType] = [blockids, blocktypes];
      stageMgr.CloseFloats();
      if (this.#withheld !== before) raise('UIE_ConInited');
    },
    '28.14': ({ infos }) => {
      this.#bought = new Map(infos.map((pack) => [pack.rechargeindex, pack]));
      raise('lecgiftchange');
    },
    '28.15': ({ packinfo }) => {
      const pack = packinfo && row(TplRmb, { id: packinfo.rechargeindex });
      if (!pack || pack.limitCnt === NO_LIMIT) return;
      this.#bought.set(pack.id, packinfo);
      if (packinfo.boughttimes < pack.limitCnt) new PackChoice(pack).forget();
      raise('lecgiftchange');
    },
  });
  get #withheld() {
    return [this.blockOA, this.blockOAType].join('|');
  }
  /** Every panel listens from the start. */
  override MgrInit() {
    for (const get of panels.values()) get();
  }
  /** What shows an event; nothing where nobody shows such events. */
  panelOf({ subType, type }: TplActivityMain) {
    return (panels.get(keyOf(subType, type)) ?? panels.get(keyOf(subType, EVERY_TYPE)))?.();
  }
  /** Opens the panel of an event in its window. */
  OpenAct(entry: TplActivityMain, father: ActWindow) {
    const panel = this.panelOf(entry);
    if (!panel) logger.error(`nothing shows events of the kind ${entry.subType}, such as ${entry.mainID}`);
    panel?.open(entry, father);
    return panel;
  }
  /** Has the player buy packs, by their ids. */
  OpenRmbGift(packs: readonly number[], title: string, desc = '') {
    PanelRMBGift.getMe().open({ title, desc, packs: () => moneyPacks(packs) });
  }
  isBlock(entry: number) {
    return this.blockOA.includes(entry);
  }
  /** How often a pack was bought; with a version, while the event that sells it had that one. */
  getGiftChargeNum(pack: number, version?: number) {
    const { boughttimes = 0, actversion } = this.#bought.get(pack) ?? {};
    return version === undefined || version === actversion ? boughttimes : 0;
  }
  /** Milliseconds since an event began; less than 0 before that. */
  getOATime(entry: number) {
    const { startT, openDay = 0 } = row(TplActivityMain, entry) ?? {};
    return (serverTime.now - (startT ?? serverTime.opened + openDay * DAY)) * 1000;
  }
}
declare module '#refs' {
  interface UiEvents {
    /** Packs were bought, or what is in them was chosen. */
    lecgiftchange: undefined;
  }
}
provide('s_ActMainMgr', ManagerActivity.getMe);
