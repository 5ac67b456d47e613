// What stands over somebody's head: the title that he bears.
import { TblTitle } from '#gen/tables';
import { Node } from '../../engine/node.ts';
import { set } from '../../engine/set.ts';
import { row } from '../../tables/rows.ts';
import { ImgApeIcon } from '../icons/ImgApeIcon.ts';
import { RoleType } from './MotionConfig.ts';
import type { RoleBase } from './RoleBase.ts';

/** Titles are painted for maps. */
const ON_MAP = 0.7;
/** Panels show people twice as large. */
const IN_PANEL = 2;
const GAP = 3;
const INFO_GAP = 100;

export class HeadInfoOver extends Node {
  titleIcon: ImgApeIcon | undefined;
  #title = 0;
  constructor(readonly role: RoleBase) {
    super();
  }
  /** 0 for none. */
  changeTitle(title: number, isUI = false) {
    if (title === this.#title) return;
    this.#title = title;
    const picture = title ? row(TblTitle, title)?.titleRes : undefined;
    if (!picture) {
      this.titleIcon?.destroy();
      this.titleIcon = undefined;
      return;
    }
    if (!this.titleIcon) {
      const scale = isUI ? IN_PANEL : ON_MAP;
      this.titleIcon = this.add(set(new ImgApeIcon(), { anchorX: 0.5, anchorY: 0, scaleX: scale, scaleY: scale }));
      this.titleIcon.on('loaded', () => this.updatePos());
    }
    this.titleIcon.resID = picture;
  }
  /** Keeps the title clear of the head, however high its picture is. */
  updatePos() {
    const { titleIcon, role } = this;
    if (!titleIcon) return;
    titleIcon.y = -titleIcon.height * titleIcon.scaleY - (role.m_RoleType === RoleType.ROLE_INFO ? INFO_GAP : GAP);
    role.emit('loaded');
  }
  /** From the head to the upper edge of the title. */
  get rise() {
    return this.titleIcon ? -this.titleIcon.y : 0;
  }
}
