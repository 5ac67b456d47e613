// Who serves whom. The whole game asks here whether a hero is free.
import type { Id } from '#gen/net';
import {
  Cmd,
  countStanding,
  EntityCardMgr,
  EntityLeadroleMgr,
  FlowTextUtils,
  GlobalRef,
  MgrCmn,
  once,
  raise,
  richText,
  sendOnce,
  TipBox,
} from '#kit';

/** Deputies may sit in the crystal. */
const CRYSTAL = 5;

export class MgrFuJiangGrid extends MgrCmn {
  static getMe = once(() => new MgrFuJiangGrid());
  /** By deputy, whom he serves. */
  #masters = new Map<Id, Id>();
  /** The lord for whom heroes are being bound, 0 for none: those who are bound to others count as free meanwhile. */
  leadroleId = 0;

  override on = this.msgs({
    '2.88': ({ syscards }) => {
      const before = this.#masters;
      const now = (this.#masters = new Map(syscards.map(({ itemid, itemcount }) => [itemid, itemcount])));
      for (const onlyid of new Set([...before.keys(), ...now.keys()]))
        if (before.get(onlyid) !== now.get(onlyid)) raise('cardrefresh', { onlyid });
    },
    '2.92': ({ thecode }) => {
      if (!thecode) FlowTextUtils.messageLocal('卸下成功');
    },
  });

  override MgrInit() {
    countStanding(() => [...this.#masters].map(String).sort().join());
  }
  /** Whether he serves another hero, or a lord. With `tip` the player may set him free. */
  isSISCard(hero: Id, tip = false): boolean {
    const master = this.#masters.get(hero);
    if (master !== undefined) {
      const place = EntityCardMgr.getMe()
        .getCard(master)
        ?.sisCards.find(({ itemid }) => itemid === hero)?.itemcount;
      const free = () => place !== undefined && this.remove(master, Number(place));
      if (tip) TipBox.STip(richText('该英雄已是副将，是否卸下？'), free);
      return true;
    }
    const lords = EntityLeadroleMgr.getMe();
    const bound = this.leadroleId
      ? lords.findEntity(this.leadroleId)?.jiban.getTheHeroByOnlyid(hero)
      : lords.findLeadroleHeroByCardonlyid(hero);
    if (bound && tip) TipBox.STip(richText('该英雄已放入主公羁绊，是否将其卸下？'), () => GlobalRef.SelectJibanPanel.reqTakeoffAll(hero));
    return bound !== undefined;
  }
  /** Whether others serve him. */
  canHasSisCard(hero: Id, tip = false): boolean {
    const { sisCards = [] } = EntityCardMgr.getMe().getCard(hero) ?? {};
    if (sisCards.length && tip)
      TipBox.STip(richText('该英雄配有副将，是否全部卸下？'), () => {
        for (const { itemcount } of sisCards) this.remove(hero, Number(itemcount));
      });
    return sisCards.length > 0;
  }
  /** Whom he serves; -1 for no hero. */
  RET_src(hero: Id): Id {
    return EntityCardMgr.getMe().getCard(hero) ? (this.#masters.get(hero) ?? -1) : -1;
  }
  canBecomeSisCard(hero: Id) {
    return EntityCardMgr.getMe().getCard(hero)?.DisMiss(false, CRYSTAL) === 0;
  }
  remove(master: Id, gridindex: number) {
    sendOnce(Cmd.removeDeputy, { cardonlyid: Number(master), gridindex });
  }
}
