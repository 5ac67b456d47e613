// Heroes whom friends lend each other for the story, and what became of it.
import type { CmdOut } from '#gen/net';
import { TblIns } from '#gen/tables';
import {
  CardJobDefine,
  Cmd,
  CommonColor,
  cell,
  cStr,
  type EntityCard,
  EntityCardMgr,
  followLink,
  GlobalRef,
  html,
  LT,
  momentText,
  PlatformInterface,
  row,
  ShowPower,
  sendOnce,
} from '#kit';

interface Help {
  /** Seconds since 1970. */
  dwtime: number;
  iswin: boolean;
  friendname: string;
  fightinsid: number;
  fightrecordid: number;
}
/** A hero whom somebody else lends, with his owner, or one of the player's own. */
interface Lent {
  hero: EntityCard;
  score: number;
  owner?: { onlyId: CmdOut['13.12']['onlyId']; name: string };
  /** He may be taken, and was; of the player's own, he is away. */
  canHire: boolean;
  hired: boolean;
  /** So many the player has taken. */
  hires: number;
}
declare module '#gen/ui' {
  interface CellRecords {
    GXHJHelpLogCell: Help;
    GXHJSupportCell: Lent;
  }
}
const STORY = 1;
const RECORD = 36;
const MOST = 5;

cell('GXHJHelpLogCell', (k, { dwtime, iswin, friendname, fightinsid, fightrecordid }) => {
  const when = cStr(`[${momentText('[yy]-[momo]-[dd] [hh]:[mm]:[ss]', dwtime)}]`, CommonColor.CC_Brown_L);
  const what = LT(iswin ? '得到&0&的支援，成功通过了&1&' : '得到&0&的支援，挑战&1&失败', friendname, row(TblIns, fightinsid)?.name ?? '');
  k.desc.html = html`${when}<br/>${what}${LT('【查看战报】', `${fightrecordid}_${RECORD}`)}`;
  if (!k.desc.hears('link')) k.desc.on('link', followLink);
});
cell('GXHJSupportCell', (k, { hero, score, owner, canHire, hired, hires }) => {
  k.boxCard.dataSource = hero;
  k.labName.text = hero.Name;
  k.labJob.text = CardJobDefine.getName(hero.job);
  k.labCP.text = ShowPower(score);
  k.labOthersName.text = owner ? PlatformInterface.getMe().fakeSrvName(owner.name) : '';
  k.labOverCP.visible = owner !== undefined && !canHire;
  k.btnChoose.visible = !k.labOverCP.visible;
  k.btnChoose.label = LT(owner ? (hired ? '已雇佣' : '雇佣') : hired ? '已派遣' : '派遣');
  k.btnChoose.disabled = hired || (owner !== undefined && hires >= MOST);
  const cardonlyId = hero.OnlyID;
  k.boxCard.ui.icon.tap =
    owner && (() => GlobalRef.s_RoleViewMgr.askHero({ targetonlyId: owner.onlyId, cardonlyid: cardonlyId, fromType: STORY }));
  k.btnChoose.tap = () => {
    if (!owner) return sendOnce(Cmd.lendHero, { cardonlyId, fromType: STORY });
    const best = Math.max(...EntityCardMgr.getMe().Cards.map(({ Cp }) => Cp));
    return sendOnce(Cmd.hireHero, { onlyId: owner.onlyId, cardonlyId, fromType: STORY, myscoreVal: best });
  };
});
