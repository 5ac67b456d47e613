// Players as whole figures, in the look that they have chosen.
import { TplFeature } from '#gen/tables';
import { GlobalRef } from '#refs';
import { GlobalData } from '../../logic/GlobalData.ts';
import { row } from '../../tables/rows.ts';
import { getUIModel } from './ModelDefine.ts';
import { type RolePlayerUI, RoleProxy } from './RoleProxy.ts';

/** The look of those who have chosen none. */
const USUAL = 1006;
export const lookOf = (look: number) => row(TplFeature, { id: look || USUAL });
/** Figures of the player that follow what he chooses, and whether they stand in a panel. */
const own = new Map<RolePlayerUI, boolean>();
function followers() {
  for (const [figure] of own) if (figure.destroyed) own.delete(figure);
  return own;
}
const mine = () => ({ look: GlobalData.role.feature?.BodyId ?? 0, title: GlobalRef.s_TitleMgr?.TitleUsed ?? 0 });

/** Model of a look's figure, for panels or for the field. */
function getCosModelID(look: number, panel = false) {
  const tpl = lookOf(look);
  return tpl ? String(panel ? tpl.uiModel : tpl.sceneModel) : '';
}
/** Panels leave out the title unless told, and show the stars of the look in full size. */
function getCosUIModel(look: number, panel = false, title = 0, forceTitle = false, smallStars = !panel) {
  const figure = getUIModel(getCosModelID(look, panel), panel);
  if (!panel || forceTitle) figure.changeTitle(title, panel);
  figure.AddEff_Star(lookOf(look)?.effStr ?? '', smallStars);
  return figure;
}
export const figures = {
  getCosModelID,
  getCosUIModel,
  /** The player. With `follow` he changes whenever he chooses another look or title. */
  getMyUIModel(follow = true, panel = false) {
    const { look, title } = mine();
    const figure = getCosUIModel(look, panel, title, true, true);
    if (follow) followers().set(figure, panel);
    return figure;
  },
  updateMyUIModel() {
    const { look, title } = mine();
    for (const [figure, panel] of followers()) {
      figure.changeTitle(title, panel);
      figure.changeModel({ type: 0, model: getCosModelID(look, true) });
      figure.AddEff_Star(lookOf(look)?.effStr ?? '', true);
    }
  },
  getUIModel,
  getMonsterModel: (szModel: number | string) => RoleProxy.GetMonRole({ szModel }),
};
