// Who is on the island: the player, bosses, elites, and the others who walk from boss to boss.
import type { pbIslandMon, stSimpleDisplayInfo } from '#gen/net';
import { TbIsland } from '#gen/tables';
import type { Cell, xsdsceneUI } from '#gen/ui';
import { cell, clock, type Node, playerValue, property, rows, showModel, Walker } from '#kit';
import { land } from '../land.ts';
import { BOSS } from './rules.ts';

export interface IslandMonData {
  readonly bossMsg: pbIslandMon;
  readonly tbl: TbIsland;
  /** Of his place on the map. */
  readonly name: string;
}
interface Placed extends IslandMonData {
  /** He looks to the other side. */
  readonly dir: boolean;
  tap(): void;
}
declare module '#gen/ui' {
  interface CellRecords {
    bossModel: Placed;
  }
}
/** Whoever has any health left has one percent. */
export const percent = ({ nowhp, maxhp }: pbIslandMon) => `${Math.ceil((nowhp / maxhp || 0) * 100)}%`;
cell('bossModel', (k, { bossMsg, tbl, dir, tap }, self) => {
  k.name.text = tbl.name;
  k.bar.value = bossMsg.nowhp / bossMsg.maxhp || 0;
  k.hp.text = percent(bossMsg);
  showModel(k.model, String(tbl.model));
  k.model.scaleX = dir ? -1 : 1;
  self.tap = tap;
  self.visible = bossMsg.montype === BOSS || bossMsg.nowhp > 0;
});

/** Places are counted for bosses and elites apart; whom no row knows gets none. */
export function monstersOf(mons: readonly pbIslandMon[]): IslandMonData[] {
  const counts = { boss: 0, elite: 0 };
  return mons.flatMap((bossMsg) => {
    const { monid: id, montype: type, monlv: lev } = bossMsg;
    const [tbl] = rows(TbIsland, { id, type, lev });
    const kind = type === BOSS ? 'boss' : 'elite';
    return tbl ? { bossMsg, tbl, name: `${kind}${++counts[kind]}` } : [];
  });
}

/** The player's own titles, as maps show them. */
export const titles = playerValue<string>('xsdTitles', '');
const ownTitles = () => titles.val.split(',').map(Number);

/** Milliseconds after which the next one sets out. */
const SETS_OUT = 2000;
/** How long they stay with a boss, before they begin anew. */
const STAYS = 5000;
/** Whoever stands beside a monster leaves its name readable: the player on its left, others on its right. */
const ASIDE = 120;
/** They are seen behind everybody else. */
const BEHIND = 50;

/** Tells who he is, once he stands: many set out from the same place. */
function introduce({ ui }: Cell<'DisplayModel'>, on: boolean) {
  for (const part of [ui.name, ui.chenghao0, ui.chenghao1, ui.chenghao2]) part.alpha = Number(on);
}
export class IslandScene {
  readonly me: Walker;
  readonly #monsters = new Map<string, Cell<'bossModel'>>();
  readonly #others: Node[] = [];
  /** Who stands with a boss, or is on his way there: one at a time, or their names would lie over each other. */
  readonly #guests = new Map<Node, Node>();

  /** The map is there. `meet` is told once the player stands beside a monster. */
  constructor(
    readonly ui: xsdsceneUI,
    readonly meet: (monster: IslandMonData) => void,
  ) {
    this.me = land(ui, ownTitles());
  }
  /** The player has others than when he came. */
  entitle() {
    const { boxPlayer } = this.ui;
    boxPlayer.dataSource = boxPlayer.dataSource && { ...boxPlayer.dataSource, titles: ownTitles() };
  }
  /** Those who stay keep their figures. */
  showMonsters(monsters: readonly IslandMonData[]) {
    const { boxMap: map, listMon } = this.ui;
    const left = new Set(this.#monsters.keys());
    for (const monster of monsters) {
      const { name } = monster;
      const at = map.objLayer.getObjectDataByName(name);
      if (!at) continue;
      left.delete(name);
      const box = this.#monsters.get(name) ?? listMon.make();
      box.dataSource = { ...monster, dir: Boolean(property(at, 'dir')), tap: () => this.goTo(monster) };
      if (this.#monsters.has(name)) continue;
      this.#monsters.set(name, box);
      map.addItemByObjLayer(box, at.x, at.y, { center: true });
    }
    for (const name of left) {
      this.#monsters.get(name)?.destroy();
      this.#monsters.delete(name);
    }
  }
  goTo(monster: IslandMonData) {
    const box = this.#monsters.get(monster.name);
    if (!box) return;
    if (this.me.isNear(box)) this.meet(monster);
    else this.me.visit(box, () => this.meet(monster), -ASIDE);
  }
  showOthers(others: readonly stSimpleDisplayInfo[]) {
    const { boxMap: map, listOther } = this.ui;
    for (const [n, siminfo] of others.entries()) {
      const box = listOther.make();
      const walker = new Walker(map, box, false, BEHIND);
      box.dataSource = { siminfo };
      box.mouseEnabled = false;
      walker.standAt('start');
      box.visible = false; // until he sets out, or all would stand in one place
      this.#others.push(box);
      clock.once(SETS_OUT * n || 1, box, () => this.#wander(walker, box));
    }
  }
  #wander(walker: Walker, who: Cell<'DisplayModel'>) {
    const bosses = [...this.#monsters].flatMap(([name, box]) => (name.startsWith('boss') && !this.#guests.has(box) ? box : []));
    const boss = bosses[Math.floor(Math.random() * bosses.length)];
    const again = () => {
      if (boss) this.#guests.delete(boss);
      walker.standAt('start');
      who.visible = false;
      clock.once(SETS_OUT, who, () => this.#wander(walker, who));
    };
    const arrived = () => {
      introduce(who, true);
      clock.once(STAYS, who, again);
    };
    who.visible = true;
    introduce(who, false);
    if (!boss || !walker.visit(boss, arrived, ASIDE)) return again();
    this.#guests.set(boss, who);
  }
  clear() {
    this.me.stopPath();
    for (const box of [...this.#monsters.values(), ...this.#others]) box.destroy();
  }
}
