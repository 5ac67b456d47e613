// The picker of the hero who is to be taken back.
import { TplLimitCardRecovery } from '#gen/tables';
import { yingxiongshengdianzi4UI } from '#gen/ui';
import { by, cell, type EntityCard, EntityCardMgr, GlobalID, GlobalRef, MgrCmn, once, rows } from '#kit';
import { showReturned } from './result.ts';

declare module '#gen/ui' {
  interface CellRecords {
    RollbackHeroCell: EntityCard;
  }
}
interface Opener {
  lists(hero: EntityCard, sign: number): boolean;
  report(card: number, hero?: EntityCard): void;
}
/** The star of the first or last row of the event's table. */
const limit = (at: 0 | -1) => rows(TplLimitCardRecovery).at(at)?.star ?? 0;
/** By the type of rollback. */
const OPENERS: readonly Opener[] = [
  { lists: ({ Star }) => Star >= GlobalID.getVal(602), report: (...choice) => GlobalRef.s_CardRecovery?.ReDrawCard(...choice) },
  {
    lists: ({ Star }) => Star >= limit(0) && Star <= limit(-1),
    report: (...choice) => GlobalRef.s_NewSvrCardRecovery?.UpdateShowRecovery(...choice),
  },
  {
    lists: ({ Sign, Star }, sign) => Sign === sign && Star >= limit(0),
    report: (...choice) => GlobalRef.HeroRetTips?.ReDrawCard(...choice),
  },
];
const freeFirst = by<EntityCard>(
  (hero) => hero.DisMiss() !== 0,
  (hero) => hero.Star,
  (hero) => hero.Camp,
  (hero) => hero.CardID,
);
/** As the first parameter of a result about a hero's lock. */
const LOCK_CHANGED = 1;

/** Lists the heroes that its opener can take back, and tells it the choice however it is closed. */
export class MgrCardHuiTuiChoose extends MgrCmn<yingxiongshengdianzi4UI> {
  static getMe = once(() => new MgrCardHuiTuiChoose(yingxiongshengdianzi4UI));
  m_Type = 0;
  ZhuanShuSign = -1;
  chosen: EntityCard | undefined;

  override on = this.msgs({ '2.6:3.130': showReturned });
  override onOpen = this.whileOpen({
    formatrefresh: () => this.Redraw(),
    '2.6:3.122': ({ dwRet, nParam1 }) => !dwRet && nParam1 === LOCK_CHANGED && this.Redraw(),
  });
  override tap = this.taps({ btnSure: () => this.TurnOff() });

  open(type = 0) {
    this.m_Type = type;
    return this.TurnOn();
  }
  override DrawUI() {
    const { listCard, labCnt, imgNull } = this.ui,
      opener = OPENERS[this.m_Type];
    listCard.array = EntityCardMgr.getMe()
      .Cards.filter((hero) => !hero.isTryUse && opener?.lists(hero, this.ZhuanShuSign))
      .sort(freeFirst);
    imgNull.visible = !listCard.array.length;
    labCnt.text = this.chosen ? '1/1' : '0/1';
  }
  /** A busy hero tells what holds him; where that can be undone, the picker makes room for the question. */
  choose(hero: EntityCard) {
    const busy = hero.DisMiss(true);
    if (busy > 0) return this.TurnOff();
    if (!busy) this.chosen = hero === this.chosen ? undefined : hero;
    this.Redraw();
  }
  override Closed() {
    const hero = this.chosen;
    this.chosen = undefined;
    OPENERS[this.m_Type]?.report(hero?.CardID ?? -1, hero);
  }
}

export const RollbackHeroCell = cell('RollbackHeroCell', ({ hero: grid, imgSelect }, hero, self) => {
  const picker = MgrCardHuiTuiChoose.getMe();
  grid.dataSource = hero;
  grid.mouseEnabled = false;
  imgSelect.visible = hero === picker.chosen;
  self.gray = hero.DisMiss() !== 0;
  self.tap = () => picker.choose(hero);
});
