// Things on a map of the story that change when somebody uses them: barriers, levers, ways out.
import { TplMapEntity } from '#gen/tables';
import { Box, device, GResPath, Image, type MapObject, type Node, property, ResUtils, type RTLayerMap, rows, set } from '#kit';

const Type = { Plain: 0, Block: 1, Entry: 2, Switch: 3 };
const PICTURE = '0';
const SIDE = 100;

export class MapEntity extends Box {
  readonly tile;
  #state = -1;
  #shown: Node | undefined;

  constructor(
    readonly ins: MapObject,
    readonly tpl: TplMapEntity,
    readonly map: RTLayerMap,
  ) {
    super();
    set<MapEntity>(this, { width: SIDE, height: SIDE });
    this.tile = map.getXYByTilePos(...map.getScreenPosByTilePos(ins.x, ins.y));
    this.state = Number(property(ins, 'state') ?? 0);
  }
  /** Makes what an object of the map stands for; nothing where its row is missing. */
  static facEntity(ins: MapObject, map: RTLayerMap) {
    const [tpl] = rows(TplMapEntity, { index: Number(property(ins, 'entid') ?? 0) });
    return tpl && new MapEntity(ins, tpl, map);
  }
  get isEntry() {
    return this.tpl.type === Type.Entry;
  }
  /** Tasks know it by this, 0 for none. */
  get id() {
    return Number(property(this.ins, 'id') ?? 0);
  }
  get state() {
    return this.#state;
  }
  set state(state: number) {
    if (state === this.#state) return;
    const change = this.tpl.switchEff.find(([from, to]) => from === this.#state && to === state);
    this.#state = state;
    if (change?.[2]) ResUtils.playSkEffect(this, change[2]);
    this.refreshState();
  }
  /** A lever goes to and fro, all else happens once. */
  trigger() {
    this.state = this.tpl.type === Type.Switch ? 1 - this.#state : 1;
  }
  refreshState() {
    const { map, tile, tpl } = this;
    const [, kind, ...name] =
      tpl.res
        .split('|')
        .map((entry) => entry.split('_'))
        .find(([state]) => Number(state) === this.#state) ?? [];
    const res = name.join('_') || '0';
    this.#shown?.destroy();
    this.#shown = res === '0' ? undefined : kind === PICTURE ? this.#picture(res) : ResUtils.playSkEffect(this, res, 'texiao', true);
    if (tpl.type !== Type.Block) return;
    if (this.#state) map.delBlock(map.getIndex(tile.x, tile.y));
    else map.addBlock(map.getIndex(tile.x, tile.y));
  }
  #picture(res: string) {
    const image = this.add(set(new Image(), { look: 'picture', mouseEnabled: false, anchorX: 0.5, anchorY: 1, x: SIDE / 2, y: SIDE }));
    image.skin = GResPath('tile', `pic/${this.map.imgPath}/${res}`);
    device.loader.load(image.skin, 'picture', (found) => {
      if (found) set(image, { width: found.width, height: found.height });
    });
    return image;
  }
}
