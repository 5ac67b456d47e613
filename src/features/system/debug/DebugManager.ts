// Compares the attributes that the server reckons with those of the client.
import type { AbilityBlock } from '#gen/net';
import { ceshiUI } from '#gen/ui';
import { AttrKind, type AttrPair, AttrUtils, Drag, GlobalRef, layers, MgrCmn, once, set, sorted } from '#kit';

/**
 * Both sides hand their figures over in this shape, in whatever order they have them; `open` does
 * the sorting.
 */
interface Attributes {
  name: string;
  cp: number;
  inner: readonly AttrPair[];
  outer: readonly AttrPair[];
  all: readonly AttrPair[];
}

/**
 * The x of the client's panel. The server's stands at 0, so the two open side by side.
 */
const COLUMN = 376;

/** One side's reckoning. The two stand beside each other, and can be dragged. */
class DebugAttrPanel extends MgrCmn<ceshiUI> {
  constructor(x: number) {
    super(ceshiUI);
    this.cfg = { uiStage: layers.alert, fixUI: true, inPos: { x } };
  }
  override InitLay() {
    const { view } = this;
    if (view) set(view, { drags: new Drag(view), solid: true });
  }
  /**
   * The panel is turned on before its labels and lists are filled. Sorting by type gives both
   * panels the same order, so that equal attributes can be compared by eye.
   */
  open({ name, cp, inner, outer, all }: Attributes) {
    const kind = (a: AttrPair) => a.type;
    this.TurnOn();
    const { ui } = this;
    ui.labName.text = name;
    ui.labCP.text = String(cp);
    ui.listBase.array = sorted(inner, kind);
    ui.listEx.array = sorted(outer, kind);
    ui.listAttr.array = sorted(all, kind);
  }
}
/**
 * The index in `valuedetail` is the attribute's type. Index 0 and zero values are dropped: [5, 0,
 * 7] gives only type 2 with value 7. A block that is null or absent gives an empty list.
 */
const told = (block: AbilityBlock | null | undefined): AttrPair[] =>
  (block?.valuedetail ?? []).flatMap((value, type) => (type && value ? [{ type, value }] : []));

export class DebugManager extends MgrCmn {
  static getMe = once(() => new DebugManager());
  readonly server = new DebugAttrPanel(0);
  readonly client = new DebugAttrPanel(COLUMN);
  override on = this.msgs({
    '7.6': ({ cardonlyid, zhugongindex, fightscore, abi, abiinside, abioutside }) => {
      const [system, whose] = cardonlyid < 0 ? (['lord', zhugongindex] as const) : (['hero', cardonlyid] as const);
      // A lord, a missing `CardUtils` and a missing team number all end as -1, and then no context
      // is passed. Number 0 still counts, hence the test for less than nothing.
      const fmt = cardonlyid < 0 ? -1 : (GlobalRef.CardUtils?.inTeamNum(cardonlyid) ?? -1);
      const context = fmt < 0 ? undefined : { fmt };
      const all = AttrUtils.getFinalAttr(system, whose, true, context);
      this.server.open({ name: '后端属性', cp: fightscore, inner: told(abiinside), outer: told(abioutside), all: told(abi) });
      this.client.open({
        name: '前端属性',
        cp: AttrKind.GetFightScoreByAttrArray(all),
        inner: AttrUtils.getBaseAttr(system, whose, context),
        outer: AttrUtils.getExtAttr(system, whose, context),
        all,
      });
    },
  });
}
