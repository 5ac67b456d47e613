// Makes figures: for panels, and for battlefields and maps.
import { set } from '../../engine/set.ts';
import { type Look, modelSlots } from '../../logic/role/modelSlots.ts';
import { ImgApeIcon } from '../icons/ImgApeIcon.ts';
import { RoleType } from './MotionConfig.ts';
import { type FigureInfo, RoleBase } from './RoleBase.ts';

/** Somebody in a panel: he stands, and lets taps through. */
export class RolePlayerUI extends RoleBase {
  override m_RoleType: RoleType = RoleType.PLAYER_UI;
  override mouseEnabled = false;
}
/** A monster in a panel, with its shadow on the ground. */
export class RoleMonsterShadow extends RolePlayerUI {
  readonly shadow = this.add(set(new ImgApeIcon('touying.png', true), { width: 110, height: 26, anchorX: 0.5, anchorY: 0.5 }), 0);
}
/** A unit on a battlefield or map. */
export class RolePlayer extends RoleBase {
  override m_RoleType: RoleType = RoleType.PLAYER;
}
export const RoleProxy = {
  GetPlayerUIRole: (look: Look) => new RolePlayerUI().init({ arModels: modelSlots(look) }),
  GetMonRole: (look: Look) => new RoleMonsterShadow().init({ arModels: modelSlots(look) }),
  /** The unit and its figure share what is in the slots. */
  GetPlayerRole: (unit: FigureInfo) => new RolePlayer().init(unit),
};
