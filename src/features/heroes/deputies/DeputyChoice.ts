// Has the player choose who serves a hero.
import type { Id } from '#gen/net';
import { fujiang1UI } from '#gen/ui';
import { Cmd, type EntityCard, EntityCardMgr, GlobalRef, LT, MgrCmn, once, Places, sendOnce, sorted } from '#kit';
import { ruleOf } from '../deputyPlaces.ts';
import { byScore, byStar, type Deputy } from './bonus.ts';
import { MgrFuJiangGrid } from './MgrFuJiangGrid.ts';
import { TipFuJiang } from './TipFuJiang.ts';

/** Deputies have more stars than this, and fewer than whom they serve. */
const WEAK = 4;
const CRYSTAL = 5;

/** Whoever fits the place, whether or not something holds him. */
export function candidates({ Sign, Star }: EntityCard, place: number): EntityCard[] {
  // No rule for the place means no candidates. The star bounds are strict on both sides: a master
  // with 6 stars can take only those with 5, and one with 5 can take nobody.
  const rule = ruleOf(Sign, place);
  return EntityCardMgr.getMe().Cards.filter(
    (hero) => rule && hero.Star > WEAK && hero.Star < Star && ('camp' in rule ? hero.Camp === rule.camp : hero.Sign === rule.sign),
  );
}
/**
 * itemcount holds the place, and an Id of 0 stands for an empty one.
 */
export const deputyAt = ({ sisCards }: EntityCard, place: number): Id =>
  sisCards.find(({ itemcount }) => Number(itemcount) === place)?.itemid ?? 0;

interface Place {
  master: Id;
  place: number;
}
export class DeputyChoice extends MgrCmn<fujiang1UI> {
  static getMe = once(() => new DeputyChoice(fujiang1UI));
  override cfg = { free: true };
  #at: Place = { master: 0, place: 0 };
  /**
   * 0 for nobody. It starts as the present deputy and reaches the server only through #save.
   */
  #chosen: Id = 0;
  readonly #places = new Places();

  /**
   * A code of 0 in either message closes the window; any other leaves it open with the choice
   * kept.
   */
  override onOpen = this.whileOpen({
    formatrefresh: () => this.Redraw(),
    cardrefresh: () => this.Redraw(),
    bagRefresh: () => this.Redraw(),
    '2.90': ({ thecode }) => thecode || this.TurnOff(),
    '2.92': ({ thecode }) => thecode || this.TurnOff(),
  });
  override tap = this.taps({
    btnRemove: () => MgrFuJiangGrid.getMe().remove(this.#at.master, this.#at.place),
    btnsave: () => this.#save(this.#at),
    imgtips: () => this.#master && TipFuJiang.getMe().open({ master: this.#master, place: this.#at.place, score: this.#hero?.Cp ?? 0 }),
  });
  /** For a place of one of the player's heroes. */
  open(master: EntityCard, place: number) {
    this.#at = { master: master.OnlyID, place };
    this.#chosen = deputyAt(master, place);
    this.#places.forget();
    this.TurnOn();
  }
  /**
   * Looked up by id each time, so a hero who has left the collection is noticed at the next
   * redraw.
   */
  get #master() {
    return EntityCardMgr.getMe().FindByOnlyID(this.#at.master);
  }
  get #hero() {
    return EntityCardMgr.getMe().FindByOnlyID(this.#chosen);
  }
  /** What he has learned by insight stays behind. */
  #save({ master, place: gridindex }: Place) {
    const hero = this.#hero;
    // Saving with nobody chosen empties the place.
    if (!hero) return MgrFuJiangGrid.getMe().remove(master, gridindex);
    if (hero.XinDe.length) GlobalRef.s_exSK.clearEXSkillwCard(hero);
    sendOnce(Cmd.placeDeputy, { srconlyid: Number(master), targetonlyid: hero.OnlyID, gridindex });
  }
  override DrawUI() {
    const { ui } = this;
    const { place } = this.#at;
    const master = this.#master;
    const deputies = MgrFuJiangGrid.getMe();
    if (!master) return this.TurnOff();
    const now = deputyAt(master, place);
    // Falls back to the present deputy, or to 0 if there is none, which also disables the save
    // button again.
    if (this.#chosen && !this.#hero) this.#chosen = now; // whom he had chosen has gone
    const hero = this.#hero;
    // The present deputy is exempt from the test, so he can be tapped off and on again.
    const held = ({ OnlyID }: EntityCard) => OnlyID !== now && !deputies.canBecomeSisCard(OnlyID);
    // The keys apply in turn, false before true: the present deputy, then the free, then the held.
    // The minus signs put higher stars, levels and card ids first.
    const fit = sorted(
      candidates(master, place),
      ({ OnlyID }) => OnlyID !== now,
      held,
      ({ Star }) => -Star,
      ({ Lev }) => -Lev,
      ({ CardID }) => -CardID,
    );
    const all = this.#places.keep(fit, ({ OnlyID }) => OnlyID);
    const chosen: Deputy | undefined = hero && { sign: hero.Sign, star: hero.Star, score: hero.Cp, place };
    ui.labName.text = LT('副将：') + (hero?.Name ?? LT('无#100485'));
    ui.labCP.text = hero ? LT('战力：#200208') + hero.Cp : '';
    ui.listAttr.array = chosen ? byStar(chosen) : [];
    ui.CpAttrList.array = chosen ? byScore(master.Sign, chosen) : [];
    ui.listCard.array = all.map((of) => ({
      of,
      chosen: of === hero,
      held: held(of),
      choose: () => {
        // Tapping a held hero leaves the choice as it is and hands him to DisMiss instead.
        if (held(of)) return void of.DisMiss(true, CRYSTAL);
        // A second tap on the same hero clears the choice.
        this.#chosen = of === hero ? 0 : of.OnlyID;
        this.Redraw();
      },
    }));
    ui.imgNull.visible = !all.length;
    ui.btnRemove.visible = now !== 0;
    ui.btnsave.disabled = now === this.#chosen;
  }
}
