// A rune, worn by a hero or lying in the rune bag.
import type { RuneInfo, stBaseAttrInfo, stBaseItemInfo } from '#gen/net';
import { TblRuneAttr } from '#gen/tables';
import { set } from '../../../engine/set.ts';
import { type AttrPair, type IdCount, row } from '../../../tables/rows.ts';
import { AttrKind } from '../../../utils/AttrKind.ts';
import { EntityItem } from '../EntityItem.ts';
import { EntitySkill } from '../EntitySkill.ts';

/** An item with attributes and skills of its own; what a recast gave waits beside them until it is saved. */
export class SkyBook extends EntityItem {
  readonly isRune = true;
  readonly baseid: number;
  readonly onlyid: RuneInfo['onlyid'];
  exp: number;
  lev: number;
  /** Place on the hero, from 0. */
  pos: number;
  readonly tryuse: boolean;
  readonly attrs: AttrPair[];
  readonly refine: AttrPair[];
  readonly skills: EntitySkill[];
  readonly tmpattrs: AttrPair[];
  readonly tmprefine: AttrPair[];
  readonly tmpskills: EntitySkill[];

  /** `equip`: a hero wears it. */
  constructor(
    rune: RuneInfo,
    public equip = false,
  ) {
    super(rune.tryuse ? rune.baseid : row(TblRuneAttr, rune.baseid)?.dwBaseId, 1, rune.onlyid);
    ({ baseid: this.baseid, onlyid: this.onlyid, exp: this.exp, lev: this.lev, pos: this.pos, tryuse: this.tryuse } = rune);
    const [saved, ...unsaved] = rune.dattrs;
    this.attrs = attributes(saved?.attrs);
    this.refine = attributes(saved?.attrsPlus);
    this.skills = learned(saved?.skills);
    this.tmpattrs = attributes(unsaved.flatMap((s) => s.attrs));
    this.tmprefine = attributes(unsaved.flatMap((s) => s.attrsPlus));
    this.tmpskills = learned(unsaved.flatMap((s) => s.skills));
  }
  get tpl() {
    return row(TblRuneAttr, this.baseid);
  }
  /** The item by which tips and icons show it: itself. */
  get data(): this {
    return this;
  }
  get cp() {
    return AttrKind.GetFightScoreByAttrArray([...this.attrs, ...this.refine]);
  }
}
const attributes = (list: readonly stBaseAttrInfo[] = []): AttrPair[] =>
  list.filter((a) => a.attrvalue).map((a) => ({ type: a.attrtype, value: a.attrvalue }));
const learned = (list: readonly stBaseItemInfo[] = []) =>
  list.filter((s) => s.itemcount).map((s) => set(new EntitySkill(s.itemid, s.itemcount), { act: true }));

/** As the server tells of it. */
export const attribute = ({ type: attrtype, value: attrvalue }: AttrPair) => ({ attrtype, attrvalue, type: attrtype, value: attrvalue });
const skill = ({ id: itemid, cnt: itemcount }: IdCount) => ({ itemid, itemcount, id: itemid, cnt: itemcount, mark: 0 });
/** One that only rows tell of, in the form in which the server tells of runes. */
export const madeRune = (baseid: number, pos: number, attrs: readonly AttrPair[], skills: readonly IdCount[]): RuneInfo => ({
  baseid,
  pos,
  lev: 0,
  exp: 0,
  onlyid: 0,
  tryuse: false,
  dattrs: [{ attrs: attrs.map(attribute), attrsPlus: [], skills: skills.map(skill) }],
});
