// Icons of events and offers in the boxes of the home screen.
import type { TplBtnPos } from '#gen/tables';
import { ButtonIdDefine as B, type Box, type Button, GlobalData, Label, LoginDefine, notYet, openEntry, set } from '#kit';

interface Icon {
  row: TplBtnPos;
  sprite: Button;
  attach: Box;
}
/** Whoever wants to see an icon. A tap opens its window, or the frame that it is. */
export interface Sender {
  TurnOn?(): unknown;
  open?(): unknown;
}
/** The edition for shops that forbid events. */
const REDUCED = '1';
/** It has only these. */
const REDUCED_ICONS: readonly number[] = [B.BID_Fuli, B.BID_Chongzhi];
/** Icons that lead to nothing but a payment. */
const PAYING: readonly number[] = [B.BID_Chongzhi, B.BID_HaoHuaChongZhi, B.BID_RiChong];

export const SIDE = 84;

/** A medal with its red dot at the corner, and its countdown below its name, whether the dot is lit or not. */
function shape(icon: Button) {
  set(icon, { flow: undefined, look: 'badge', size: 20, wordsAt: undefined, visible: true, width: SIDE, height: SIDE });
  for (const part of icon.children)
    if (part instanceof Label) {
      set(part, { x: -7, y: SIDE - 2, width: SIDE + 14, height: 20 });
      part.font = { ...part.font, size: 15, style: 'count', align: 'center' };
    } else set(part, { x: SIDE - 26, y: 0 });
}

/** Shows each icon while somebody wants it and the player is far enough, in the order of its row. */
export class Icons {
  readonly m_DicBtn = new Map<number, Icon>();
  canPay = true;
  /** By icon; requests may come long before there is a screen to show the icon on. */
  readonly #senders = new Map<number, Set<Sender>>();

  request(id: number, show: boolean, sender: Sender) {
    const senders = this.#senders.get(id) ?? new Set<Sender>();
    if (show) senders.add(sender);
    else senders.delete(sender);
    this.#senders.set(id, senders);
    this.update();
  }
  InitSprites(row: TplBtnPos, sprite: Button, attach: Box) {
    if (LoginDefine.s_VarsionType === REDUCED && !REDUCED_ICONS.includes(row.id)) return;
    sprite.remove();
    shape(sprite);
    sprite.tap = () => openEntry(sprite.name, sprite.label, () => this.#openSender(row.id, sprite.label));
    this.m_DicBtn.set(row.id, { row, sprite, attach });
  }
  update() {
    for (const icon of this.m_DicBtn.values()) {
      const { sprite, attach } = icon;
      if (!this.#shows(icon.row)) sprite.remove();
      else if (sprite.parent !== attach) attach.add(sprite, this.#placeOf(icon));
    }
  }

  #shows({ id, level, vip }: TplBtnPos) {
    return this.#senders.get(id)?.size && GlobalData.MyLev() >= level && GlobalData.VipLev >= vip && (this.canPay || !PAYING.includes(id));
  }
  #placeOf({ row, attach }: Icon) {
    const later = new Set<unknown>([...this.m_DicBtn.values()].filter((i) => i.row.order > row.order).map((i) => i.sprite));
    const at = attach.children.findIndex((child) => later.has(child));
    return at < 0 ? attach.children.length : at;
  }
  /** Where no feature has taken an icon by its name, it belongs to whoever asked for it last. */
  #openSender(id: number, title: string) {
    const sender = [...(this.#senders.get(id) ?? [])].findLast((s) => s.TurnOn ?? s.open);
    if (!sender) return notYet(title);
    return sender.TurnOn?.() || (!('scene' in sender && sender.scene) && sender.open?.());
  }
}
