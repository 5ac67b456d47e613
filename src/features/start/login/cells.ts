// What the server lists show.
import { cell, GResPath, getSrvName, type SrvRecord, SrvState, set } from '#kit';

/** A server, or the account's role on the server above it. */
export type SrvRow = SrvRecord | { roleOf: SrvRecord };
/** A page of the server list. */
export interface SrvPage {
  page: number;
  cntPerPage: number;
  descTxt: string | undefined;
}
declare module '#gen/ui' {
  interface CellRecords {
    SrvItem: SrvRow;
    SrvSecItem: SrvPage;
  }
}
/** The first of them counts. */
const STATES = [
  [SrvState.OFF, 'art_fu4.png', '关闭'],
  [SrvState.MAINTAIN, 'art_fu3.png', '维护'],
  [SrvState.REC, 'art_fu1.png', '推荐'],
  [0, 'art_fu2.png', '流畅'],
] as const;

/** Picture and word for the state of a server. */
export function getSrvStateRes({ state }: SrvRecord) {
  const [bit, file, text] = STATES.find(([bit]) => (state & bit) === bit)!;
  return { skin: GResPath('uiAtlasClip', 'denglu', file), text, gray: bit > SrvState.REC };
}

cell('SrvItem', (k, row) => {
  const role = 'roleOf' in row;
  k.boxSrv.visible = !role;
  k.imgRole.visible = role;
  if (role) {
    k.imgPort.skin = row.roleOf.rolename ?? ''; // the same name always has the same face
    k.labRoleName.text = `${row.roleOf.rolename}  lv.${row.roleOf.lv}`;
    return;
  }
  k.btnName.label = getSrvName(row);
  set(k.imgState, getSrvStateRes(row));
});
cell('SrvSecItem', (k, { page, cntPerPage, descTxt }) => {
  k.btnSrvSec.label = descTxt || `${(page - 1) * cntPerPage + 1}~${page * cntPerPage}服`;
});
