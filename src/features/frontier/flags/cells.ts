// Vehicles with their crews, and the members of a team.
import type { pbFWVehicleDeploySimple, pbPlayerSimpleShowInfo } from '#gen/net';
import type { TplFightFlag } from '#gen/tables';
import { cell, EntityCard, type Image, type Label, PanelIntro, PlatformInterface, set, showHero, showPerson, showVip } from '#kit';
import { STRATEGIES } from './rules.ts';

/** Somebody's hero on a vehicle. */
type Crew = pbFWVehicleDeploySimple | undefined;
declare module '#gen/ui' {
  interface CellRecords {
    CardRankGrid1: EntityCard;
    /**
     * The cell draws and passes taps on; what choose and plan do is up to whoever fills the list.
     */
    FlagPresetCell: {
      car: TplFightFlag;
      card: Crew;
      /** The player commands it. */
      leads: boolean;
      choose(): void;
      plan(): void;
    };
    FlagTeamCardCell: { card: Crew; look(): void };
    FlagTeamReqCell: { who: pbPlayerSimpleShowInfo | undefined; leads: boolean; invite(): void };
  }
}
/**
 * Looked up by the vehicle's type, counted from 1, so the first entry is a filler.
 */
const COLOURS = ['', '#eb5253', '#dd983e', '#ae72eb', '#6097cc'];
/**
 * Without a card it gives undefined, which empties the hero cell instead of building a card from
 * nothing.
 */
const heroOf = (card: Crew) => card && new EntityCard({ cardid: card.cardbaseid, lev: card.cardlevel });

cell('CardRankGrid1', (k, hero, self) => {
  showHero(k, hero, self);
  k.icon.tap = undefined; // the cell around it knows what a tap is for
});
cell('FlagPresetCell', (k, { car, card, leads, choose, plan }) => {
  k.labName.text = car.name;
  k.labName.color = COLOURS[car.type] ?? '';
  k.imgdesc.tap = () => PanelIntro.getMe().showDescStr(car.name);
  // The name of the strategy shows when there is a hero and his strategyid is known; otherwise the
  // button keeps its general label.
  set(k.btnTactics, { label: (card && STRATEGIES[card.strategyid]) ?? '策略', tap: plan });
  k.myCard.tap = choose;
  k.card.dataSource = heroOf(card);
  k.imgNull.visible = k.imgAdd.visible = !card;
  k.leaderImg.visible = leads;
});
cell('FlagTeamCardCell', (k, { card, look }, self) => {
  k.card.dataSource = heroOf(card);
  self.tap = look;
});

interface Face {
  imgHead: Image;
  imgBorder: Image;
  labLev: Label;
}
/** Whoever is not the player himself can be looked at. */
export function showFace(k: Face, { onlyid, headid, headframe, level }: pbPlayerSimpleShowInfo) {
  showPerson(k, { id: onlyid, head: headid, frame: headframe });
  k.labLev.text = String(level);
}
export const nameOf = ({ strname }: pbPlayerSimpleShowInfo) => PlatformInterface.getMe().unSrvName(strname);

cell('FlagTeamReqCell', (k, { who, leads, invite }, self) => {
  k.imgAdd.visible = !who;
  k.imgHead.visible = k.labLev.visible = k.imgVip.visible = who !== undefined;
  k.leaderImg.visible = leads;
  // Assigned in both cases, so that an invite handler from an empty seat does not stay once
  // somebody sits there.
  self.tap = who ? undefined : invite;
  // An empty seat needs no more than the plain border, as the other parts were hidden above. Going
  // on would make showFace take fields from undefined, which throws.
  if (!who) return void (k.imgBorder.skin = 'img_head1.png');
  showFace(k, who);
  showVip(k.imgVip, who.viplev);
});
