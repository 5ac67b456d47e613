// Somebody on a map: he himself, his name, and up to three titles above it.
import { TblTitle } from '#gen/tables';
import type { Cell } from '#gen/ui';
import { set } from '../../engine/set.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { row } from '../../tables/rows.ts';
import { showPicture } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';
import { figures } from './looks.ts';
import { RoleBase } from './RoleBase.ts';

interface Person {
  name: string;
  bodyid: number;
  titles?: readonly number[];
}
interface Player {
  siminfo: { myname: string; bodyId: number; titleonmap?: readonly number[] };
}
declare module '#gen/ui' {
  interface CellRecords {
    DisplayModel: Person | Player;
  }
}
const personOf = (r: Person | Player): Person => {
  // The presence of `siminfo` alone tells the two forms apart; a `Person` is passed on as it is.
  if (!('siminfo' in r)) return r;
  const { myname, bodyId, titleonmap = [] } = r.siminfo;
  return { name: myname, bodyid: bodyId, titles: titleonmap };
};
/** Of the look that a player has chosen, or a model itself. */
const modelOf = (body: number) => figures.getCosModelID(body) || String(body);

cell('DisplayModel', (k, record) => {
  const { name, bodyid, titles = [] } = personOf(record);
  const model = modelOf(bodyid);
  // Looked up before anything is added, so a cell that is drawn again finds the figure of its last
  // record.
  const standing = figureOf(k.model);
  k.name.text = PlatformInterface.getMe().nearName(name);
  showPicture(k.shadow, 'touying.png');
  // Type 0 is the body: the figure stays where it is and only takes on the new model. A new one is
  // put at the middle of the box, its feet on the centre of the shadow.
  if (standing) standing.changeModel({ type: 0, model });
  else k.model.add(set(figures.getUIModel(model), { x: k.model.width / 2, y: k.shadow.y + k.shadow.height / 2 }));
  // Sorted as a copy, since the list belongs to the record. Titles 3, 12 and 7 give 12, 7, 3; from
  // a fourth on, the lowest ids are dropped.
  const best = [...titles].sort((a, b) => b - a);
  for (const [n, image] of [k.chenghao0, k.chenghao1, k.chenghao2].entries())
    showPicture(image, best[n] ? row(TblTitle, best[n])?.titleRes : undefined);
});
/** Whoever stands in a box. */
const figureOf = (box: Cell<'DisplayModel'>['ui']['model']) => box.children.find((c) => c instanceof RoleBase);
