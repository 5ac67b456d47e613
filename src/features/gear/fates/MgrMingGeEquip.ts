// The fate stones that the player has: those in the bag, and who wears the others.
import type { CardFateItem, Id } from '#gen/net';
import {
  AttrUtils,
  Cmd,
  countHeld,
  type EntityCard,
  EntityCardMgr,
  FunctionID,
  GlobalID,
  GlobalRef,
  HeroTab,
  isUnlocked,
  MgrCmn,
  once,
  sendOnce,
} from '#kit';
import { GetMGLb, given, itemOf, openGrid, placeFor, ranked, wearerOf } from '../fateStones.ts';

/** The global value with the room of the bag. */
const ROOM = 72;
declare module '#refs' {
  interface ShownHero {
    fates?: readonly Pick<CardFateItem, 'baseId' | 'level' | 'cellIndex'>[];
  }
}

export class MgrMingGeEquip extends MgrCmn {
  static getMe = once(() => new MgrMingGeEquip());
  /** What nobody wears. */
  BagInfo: readonly CardFateItem[] = [];
  /** One of each kind: all heroes are asked about them, again and again. */
  #kinds: readonly CardFateItem[] = [];
  override on = this.msgs({
    '3.68': ({ infos }) => {
      this.BagInfo = infos;
      this.#kinds = [...new Map(infos.map((stone) => [stone.baseId, stone])).values()];
      this.ChkRD();
    },
    formatrefresh: () => this.ChkRD(),
    UIE_ConInited: () => this.ChkRD(),
    UIE_MainPLev: () => this.ChkRD(),
  });
  override MgrInit() {
    countHeld(() => this.BagInfo.map(({ baseId: id }) => ({ id, cnt: 1 })));
    AttrUtils.bindFuncExt('hero', (id) => given(EntityCardMgr.getMe().getCard(id)?.Fates ?? []));
    AttrUtils.bindFuncExt('shownHero', ({ fates = [] }) => given(fates));
  }
  get #open() {
    return isUnlocked(FunctionID.FID_Yunshi);
  }
  /** Whether the bag has a stone that he could wear. */
  GetMGTip(hero: EntityCard) {
    return this.#open && this.#kinds.some((stone) => placeFor(stone, hero) !== undefined);
  }
  override ChkRD = () => {
    this.dot(
      GlobalRef.s_FormationMgr.GetHerosInType(0).some((hero) => this.GetMGTip(hero)),
      'RedEm_Yunshi9',
    );
  };

  get openGrid() {
    return openGrid();
  }
  GetMGLb(id: number, level?: number) {
    return GetMGLb(id, level);
  }
  GetItmLB(id: number) {
    return itemOf({ baseId: id, level: 1 }).baseInfo;
  }
  /** All that the player has, those first that heroes wear. */
  getAllBag(): readonly CardFateItem[] {
    return [...ranked(EntityCardMgr.getMe().Cards.flatMap(({ Fates }) => Fates)), ...ranked(this.BagInfo)];
  }
  get maxsize() {
    return GlobalID.getVal(ROOM);
  }
  IsEquiped(stone: Id) {
    return wearerOf(stone) !== undefined;
  }
  MGInCard(stone: Id): Id {
    return wearerOf(stone)?.OnlyID ?? -1;
  }
  OpenByOID(hero: Id) {
    GlobalRef.MgrHeroLay.OpenCardTabByOid(hero, HeroTab.Fate);
  }
  Op_TakeOn(onlyId: Id, cellIndex: number) {
    sendOnce(Cmd.wearFateStone, { onlyId, cellIndex, cardonlyid: GlobalRef.MgrHeroLay.currID });
  }
  Op_TakeOff(onlyId: Id) {
    const cardonlyid = this.MGInCard(onlyId);
    if (cardonlyid !== -1) sendOnce(Cmd.takeOffFateStone, { onlyId, cardonlyid });
  }
}
