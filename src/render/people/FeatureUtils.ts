// How players look: their heads, the frames around them, and whole figures.

import { TplArenaRobot, TplLadderRot, TplPortBorder } from '#gen/tables';
import { GlobalRef } from '#refs';
import { Image, type Node } from '../../engine/controls.ts';
import { set } from '../../engine/set.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { row, rows } from '../../tables/rows.ts';
import { png } from '../../utils/StrUtils.ts';
import { ResUtils, standing } from '../effects/ResUtils.ts';
import { figures, lookOf } from '../figures/looks.ts';
import { RoleBase } from '../figures/RoleBase.ts';

/** Side of a head whose place tells none. */
const SIDE = 86;
const moving = new WeakMap<Image, { ids: string; effects: (Node | undefined)[] }>();
/** Has these effects go on over an image, and no others. */
function animate(image: Image, ids: string) {
  const before = moving.get(image);
  if ((before?.ids ?? '') === ids) return;
  for (const effect of before?.effects ?? []) effect?.destroy();
  moving.set(image, { ids, effects: ids.split('_').map((id) => ResUtils.playSkEffect(image, id, 'texiao', true)) });
}

export const FeatureUtils = {
  ...figures,
  getIcon: (look = 0) => png(lookOf(look)?.head),
  /** Shows a look by its number, or any head by the name of its picture. Some looks move. */
  setHeadIcon(image: Image, look: number | string = 0) {
    const tpl = typeof look === 'number' ? lookOf(look) : undefined;
    const effect = Number(tpl?.effIcon) ? tpl?.effIcon : '';
    if (!image.width || !image.height) image.width = image.height = SIDE;
    image.skin = effect ? '' : png(typeof look === 'number' ? tpl?.head : look);
    animate(image, effect || '');
  },

  /** Shows a frame; one that has expired gives way to the plain one. */
  setCosPortBorder(image: Image, border = 0, endTime = 0) {
    const expired = endTime > 0 && GlobalData.SvrSecs >= endTime;
    const tpl = row(TplPortBorder, { id: expired ? 0 : border });
    if (!tpl) return;
    image.skin = tpl.pic;
    animate(image, tpl.eff);
  },
  setPortBorderByDis(image: Image, { headframeid = 0, headframeendtime = 0 }: { headframeid?: number; headframeendtime?: number }) {
    FeatureUtils.setCosPortBorder(image, headframeid, headframeendtime);
  },
  getMyCosBorderID: () => GlobalRef.s_RoleCfgMgr?.borderID ?? 0,
  /** The player's own frame. */
  setMyPortBorder(image: Image) {
    const border = FeatureUtils.getMyCosBorderID();
    FeatureUtils.setCosPortBorder(image, border, GlobalRef.s_BorderMgr?.GetExpireTime(border));
  },
};

const signs = ['head_mzj.png', 'head_nzj.png'];
export const SexKind = {
  ...({ m_SexKindNv: 0, m_SetKindNan: 1, ALL: 2 } as const),
  GetXXIcon: (sex: number) => signs[sex] ?? '',
  GetSelfSexIcon: () => SexKind.GetXXIcon(GlobalData.sex),
  /** The player's own head. */
  GetIconByHead: () => FeatureUtils.getIcon(GlobalData.role.feature?.HeadId),
  SetIconByHead: (image: Image) => FeatureUtils.setHeadIcon(image, GlobalData.role.feature?.HeadId),
};
/** Some robots have only the head of their sex. */
export const robotHead = ({ head, sex }: { head: string; sex: number }) => head || SexKind.GetXXIcon(sex);
/** A robot of the arena, by the number that messages name. It has a minus there, which the table may lack. */
export const arenaRobot = (bot: number) => row(TplArenaRobot, { id: bot }) ?? row(TplArenaRobot, { id: -bot });
/** Rows of the ladder go by their places; messages name robots by their ids. */
export const ladderRobot = (robot: number) => rows(TplLadderRot).find(({ id }) => id === robot);
/** Whose figure stands in a box. */
const models = new WeakMap<Node, string>();
/** From the foot of a box to the feet of whoever stands in it. */
const GROUND = 14;
/** How many times his usual size somebody may have who is what a screen shows. */
const GIANT = 2.4;
/** Of his height, how wide somebody is at least who holds his weapon; horses are wider, but for the ends of nose and tail. */
const SPAN = { min: 0.62, max: 0.75 };
/** Boxes where somebody stands. */
const peopled = new WeakSet<Node>();
/** Whoever has no row with his height is as tall as the box where he stands. */
const heightOf = (figure: RoleBase, box: Node) => figure.bodyHeight || box.height / 1.15;
/** Has whoever stands in a box stand on its ground, as large as he fits. */
function seat(box: Node) {
  const figure = box.children.find((child) => child instanceof RoleBase);
  if (!figure) return;
  const body = heightOf(figure, box);
  const span = Math.max(SPAN.min, Math.min(SPAN.max, figure.bodyWidth / body));
  const most = box.look === 'stage' ? Math.max(1, Math.min(GIANT, box.width / (body * span))) : 1;
  const size = Math.min(most, box.height / (body * 1.15), (box.height - GROUND) / (body + figure.m_OnHead.rise));
  set(figure, { x: box.width / 2, y: box.height - GROUND, scaleX: size, scaleY: size });
  standing.set(box, { y: box.height - GROUND - (body * size) / 2, size: Math.max(1, size) });
  const title = 1 / Math.max(1, size); // it is large enough
  set(figure.m_OnHead, { scaleX: title, scaleY: title });
}
/** Until the file of a figure is there, its shade stands in its place; for good, if the file cannot be read. */
export function foreshadow(figure: RoleBase, box: Node) {
  const height = heightOf(figure, box) * 1.1;
  const width = height * 0.67;
  const body = figure.m_RoleAni.GetAniYifu();
  if (!body || !height) return;
  const shade = figure.add(set(new Image(), { look: 'shade', width, height, x: -width / 2, y: -0.95 * height }));
  body.on('loaded', () => shade.destroy());
}
/** Has somebody stand in a box, in place of whoever stood there; he stays on its ground when it changes its size. */
export function showFigure(box: Node, figure: RoleBase | undefined) {
  box.destroyAll();
  standing.delete(box);
  if (!figure) return;
  foreshadow(figure, box);
  box.add(figure);
  if (!peopled.has(box)) box.on('resize', () => seat(box));
  peopled.add(box);
  figure.on('loaded', () => seat(box));
  seat(box);
}
/** By the name of his model, as he fights; he is made anew only when it is another one. */
export function showModel(box: Node, model: string) {
  if (models.get(box) === model) return;
  models.set(box, model);
  showFigure(box, FeatureUtils.getMonsterModel(model));
}
