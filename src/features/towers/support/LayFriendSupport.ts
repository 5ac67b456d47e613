// Players lend heroes to each other, one at a time, for modes that allow it.
import type { CmdIn } from '#gen/net';
import { fubenshilian3UI } from '#gen/ui';
import {
  CardJobDefine,
  Cmd,
  CommonColor,
  cell,
  countStanding,
  EntityCard,
  EntityCardMgr,
  GlobalRef,
  LT,
  MgrCmn,
  once,
  ShowPower,
  send,
  sendOnce,
  set,
  showPicture,
  sorted,
  unSrvName,
} from '#kit';

/** For which mode heroes are lent. */
export enum Source {
  EndlessTrial = 0,
  PeachGarden = 1,
}
interface Helper {
  hero: EntityCard;
  power: number;
  /** His player, where he belongs to another one. */
  owner?: string;
  /** He is too strong to come along. */
  tooStrong?: boolean;
  label: string;
  /** He can be chosen. */
  can: boolean;
  tap(): void;
  /** Shows a hero who belongs to another player. */
  look?(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    RTWJSupport: Helper;
  }
}
const OWN = 0;

export class LayFriendSupport extends MgrCmn<fubenshilian3UI> {
  static getMe = once(() => new LayFriendSupport(fubenshilian3UI));
  override cfg = { free: true };
  source = Source.EndlessTrial;
  #told: CmdIn['10.35'] = { fromType: 0, lent: [], offers: [] };
  /** The player's own heroes, the strongest first: reckoned once while he chooses. */
  #ranked: readonly Pick<Helper, 'hero' | 'power'>[] | undefined;
  readonly #ask = () => send(Cmd.supportHeroes, { fromType: this.source });
  override on = this.msgs({
    '10.35': (told) => {
      this.#told = told;
      this.Redraw();
    },
    '13.14': this.#ask,
    '2.6:13.11': this.#ask,
    '2.6:13.12': this.#ask,
  });

  /** The player's own heroes, or those of others. */
  OpenByIdx(page = OWN, source = Source.EndlessTrial) {
    this.source = source;
    const opened = this.TurnOn();
    if (opened) this.ui.tabSupport.selectedIndex = page;
    return opened;
  }
  /** Heroes whom the player has lent, and whom he has hired. */
  get MySupport() {
    return this.#told.lent;
  }
  get MyHire() {
    return this.#told.offers.filter(({ hired }) => hired);
  }
  override MgrInit() {
    countStanding(() => `${this.MySupport.length} ${this.MyHire.length}`);
  }
  override InitLay() {
    this.ui.tabSupport.selectedIndex = OWN;
    this.ui.tabSupport.selectHandler = () => this.DrawUI();
  }
  override Opened() {
    this.#ranked = undefined;
    this.#ask();
  }
  override uncovered() {
    this.#ranked = undefined; // he may have raised some of them there
  }
  override DrawUI() {
    const { ui } = this;
    const own = ui.tabSupport.selectedIndex === OWN;
    const helpers = own ? this.#own : this.#others;
    ui.boxMySupport.visible = own;
    ui.boxSupportMe.visible = !own;
    (own ? ui.listMySupport : ui.listSupportMe).array = helpers;
    ui.imgNull.visible = !helpers.length;
    ui.labState.text = own ? `已派遣：${this.MySupport.length}/1` : `已雇佣：${this.MyHire.length}/1`;
  }
  get #own(): readonly Helper[] {
    const { source: fromType, MySupport } = this;
    this.#ranked ??= sorted(
      EntityCardMgr.getMe().Cards.map((hero) => ({ hero, power: hero.Cp })),
      ({ power }) => -power,
    );
    return this.#ranked.map(({ hero, power }) => {
      const lent = MySupport.find(({ cardonlyId }) => cardonlyId === hero.OnlyID);
      return {
        hero,
        power,
        label: LT(lent ? '已派遣' : '派遣'),
        can: !MySupport.length,
        tap: () => sendOnce(Cmd.lendHero, { cardonlyId: Number(hero.OnlyID), fromType }, 'lent hero'),
      };
    });
  }
  get #others(): readonly Helper[] {
    const { source: fromType, MyHire } = this;
    return this.#told.offers.map(({ onlyId, szName, cardid, cardLev: lev, cardonlyid, scoreVal: power, canHire, hired }) => ({
      hero: new EntityCard({ cardid, lev }),
      power,
      owner: szName,
      look: () => GlobalRef.s_RoleViewMgr.askHero({ targetonlyId: onlyId, cardonlyid, fromType }),
      tooStrong: !canHire,
      label: canHire ? LT(hired ? '已雇佣' : '雇佣') : '战力过高',
      can: canHire && !MyHire.length,
      tap: () => sendOnce(Cmd.hireHero, { onlyId, cardonlyId: cardonlyid, fromType }, 'hired hero'),
    }));
  }
}
cell('RTWJSupport', (k, { hero, power, owner, tooStrong, label, can, tap, look }) => {
  k.boxCard.dataSource = hero;
  k.boxCard.ui.labName.visible = false;
  k.boxCard.ui.icon.tap = look;
  k.labName.text = hero.Name;
  k.labJob.text = `(${CardJobDefine.getName(hero.job)})`;
  showPicture(k.imgJob, CardJobDefine.GetModIcon(hero.job));
  k.labCP.text = LT('战力：#101091') + ShowPower(power);
  k.labCP.color = tooStrong ? CommonColor.CC_Hong : '';
  k.labOthersName.text = owner ? unSrvName(owner) : '';
  set(k.btnChoose, { label, disabled: !can });
  k.btnChoose.tap = tap;
});
