// The window of both towers.
import { TowerTabNavUI } from '#gen/ui';
import { once, TabFrame } from '#kit';

export class MgrTowerTabNav extends TabFrame<TowerTabNavUI> {
  static getMe = once(() => new MgrTowerTabNav(TowerTabNavUI, 'tabNav'));
}
