// Figures of heroes and monsters, by their ids.
import { ModelSlots } from '../../define/CardCommand.ts';
import { CretKind } from '../../define/CretKind.ts';
import type { RecordCret } from '../../logic/role/RecordCret.ts';
import { RoleProxy } from './RoleProxy.ts';

/** In panels, people stand a little smaller than they are painted. */
const PANEL_SIZE = 0.9;

export const ModelDefine = {
  ...ModelSlots,
  /** As on a battlefield. */
  GetUIModel(id: number, monster = false) {
    const szModel = CretKind.GetCardOrMonLoaderBase(id)?.sceneModel;
    if (!szModel) return undefined;
    return monster ? RoleProxy.GetMonRole({ szModel }) : RoleProxy.GetPlayerUIRole({ szModel });
  },
  /** As panels show him, or in another skin. */
  GetUiModelCanSmall(id: number, small = true, szModel: number | string | undefined = CretKind.GetCardOrMonLoaderBase(id)?.uiModel) {
    return szModel ? getUIModel(szModel, small) : undefined;
  },
  /** A unit of a battle. */
  GetCardSceneModel: (cret: RecordCret) => RoleProxy.GetPlayerRole({ cret, arModels: cret.arModels }),
  GetOnlyCardSceneModel: (id: number) => CretKind.GetCardOrMonLoaderBase(id)?.sceneModel,
};
/** A figure for panels by its model, and that of his weapon where it is another one. */
export function getUIModel(szModel: number | string, small = true, weapon = 0) {
  const figure = RoleProxy.GetPlayerUIRole({ arModels: [szModel, 0, 0, weapon, 0] });
  figure.m_RoleAni.scaleX = figure.m_RoleAni.scaleY = small ? PANEL_SIZE : 1;
  return figure;
}
