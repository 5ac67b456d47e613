// The rows of ranking boards, the figures of those at the top, and what the places win.
import type { Id } from '#gen/net';
import { GlobalRef } from '#refs';
import { RankEm } from '../../define/RankEm.ts';
import type { Image, Label, Node } from '../../engine/controls.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import type { IdCount } from '../../tables/rows.ts';
import { logger } from '../../utils/log/Logger.ts';
import { LT, ShowCoinStr, ShowPower, ToLev } from '../../utils/StrUtils.ts';
import { ModelDefine } from '../figures/ModelDefine.ts';
import type { IconRecord } from '../icons/icon.ts';
import { showPicture, showRank } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';
import { arenaRobot, FeatureUtils, ladderRobot, robotHead, SexKind, showFigure } from './FeatureUtils.ts';

/** Boards name the same things differently. */
interface Ids {
  guid?: Id;
  onlyid?: Id;
  onlyId?: Id;
}
/** An entry as the server tells it; the screen adds the kind of its board. */
export interface RankRecord extends Ids {
  type: number;
  rank: number;
  szName?: string;
  /** A look by its number, or the name of any picture: guilds have a flag. */
  headId?: number | string;
  headframeid?: number;
  headframe?: number;
  botid?: number;
  /** The ladder's names for it. */
  name?: string;
  headid?: number;
  clanname?: string;
  dwValue?: number;
  racepoint?: number;
  record?: number;
  val1?: number;
  /** In place of the value that its kind of board has. */
  text?: string;
  /** What else there is to tell, below the name. */
  more?: string;
}
export interface TopRecord extends Ids {
  /** The best one stands in the middle: his medal says so. */
  rank?: number;
  szName?: string;
  disInfo?: { bodyId: number; titleid: number };
  headId?: number | string;
  bodyId?: number;
  titleId?: number;
  tpl?: { card: readonly IdCount[]; name: string };
  botid?: number;
}
interface Fighter {
  /** 0 for none. */
  rank?: number;
  headId?: number;
  headframeid?: number;
  szName: string;
  scoreVal: number;
  dwVal?: number;
  /** Seconds. */
  time?: number;
}
interface TrialRank {
  rankIndex: number;
  guid: Id;
  headId: number;
  dwLevel: number;
  szName: string;
  dwValue: number;
  dwValue2: number;
}
/** What somebody has done to a boss; without a name the place is free. */
interface DamageRow {
  rank: number;
  name?: string;
  /** Some messages have it for the name. */
  szname?: string;
  damage?: number;
}
/** A band of places, from behind `lastid` to `id`, or one value a row. */
interface Band<R> {
  id: number;
  lastid?: number;
  /** It is no place, and has no medal. */
  daily?: boolean;
  rwd: readonly R[];
}
declare module '#gen/ui' {
  interface CellRecords {
    RankCell: RankRecord;
    RankRoleBox: TopRecord;
    RTCBPCell: Fighter;
    RankRwdsCell: { rank: number; rankDesc?: string; rwds: readonly IconRecord[] };
    RTJJCRwdItm: Band<IconRecord>;
    RTWJRank: TrialRank;
    RTBOSSCellDmg: DamageRow;
  }
}
const { RankEm_ZhanLi, RankEm_WuJing, RankEm_XianHua, RankEm_Meili, RankEm_KF_ZhanBu, RankEm_KF_RengQian, RankEm_KF_Zhanli } = RankEm;
const { RankEm_KF_Tianti, RankEm_Client_Jingji } = RankEm;
/** Whom a tap on an entry of a board is about. */
const personOf = ({ type, guid, onlyid, onlyId }: RankRecord) => {
  if ([RankEm_Client_Jingji, RankEm_WuJing, RankEm_KF_Tianti].some((kind) => kind === type)) return onlyid;
  if (type === RankEm_KF_Zhanli) return onlyId;
  return type === RankEm_XianHua || type === RankEm_Meili ? (onlyId ?? guid) : guid;
};
export const unSrvName = (name: string) => PlatformInterface.getMe().unSrvName(name);
export const fakeSrvName = (name: string) => PlatformInterface.getMe().fakeSrvName(name);
const isMe = (id: Id | undefined) => id !== undefined && id === GlobalData.Only64ID;
function ask(id: Id | undefined, far = false) {
  if (id && !isMe(id)) GlobalRef.s_SomeMgr?.QueryTarDetail(id, far);
}
function tapped(entry: RankRecord) {
  const id = personOf(entry);
  const { type } = entry;
  if (!id && (type === RankEm_Client_Jingji || type === RankEm_WuJing)) GlobalRef.LayObserv?.OpenLay(entry);
  else ask(id, type === RankEm_XianHua || type === RankEm_Meili);
}
/** Head and frame of somebody; of the player, those that he wears now. */
function showFace(icon: Image | undefined, border: Image | undefined, me: boolean, head: number | string, frame = 0) {
  if (icon && me) SexKind.SetIconByHead(icon);
  else if (icon) FeatureUtils.setHeadIcon(icon, head);
  if (border && me) FeatureUtils.setMyPortBorder(border);
  else if (border) FeatureUtils.setCosPortBorder(border, frame);
}
/** What a board says of somebody beside what it counts. */
export const levelAndPower = (level: number, power: number) => `${ToLev(level)} ${LT('战力：#100303')}${ShowPower(power)}`;
const BADGES: Partial<Record<number, string>> = { [RankEm_ZhanLi]: 'img_zhanli.png' };

/** What a row of a board shows of an entry; each has those of the parts that its scene gives it. */
interface RankParts {
  imgRank?: Image;
  labRank?: Label;
  icon?: Image;
  imgBorder?: Image;
  name?: Label;
  val?: Label;
  labMore?: Label;
  imgIde?: Image;
}
/** Name, value and head of a player, or of one of the ladder's robots. */
function entryOf(r: RankRecord) {
  const { szName, name, botid = 0, headId = r.headid ?? 0 } = r;
  const { s_SomeMgr } = GlobalRef;
  const robot = szName ? undefined : ladderRobot(botid);
  if (szName)
    return {
      name: unSrvName(s_SomeMgr?.ToPlatName(szName) ?? szName),
      val: RankEm.GetRankValDesc(r),
      head: botid ? (s_SomeMgr?.BotIcon(botid) ?? '') : headId,
    };
  if (robot) return { name: fakeSrvName(robot.name), val: LT('暂无公会'), head: robotHead(robot) };
  if (!name) return { name: LT('虚位以待#100318'), val: '' };
  return { name: fakeSrvName(name), val: fakeSrvName(r.clanname ?? '') || LT('暂无公会'), head: headId };
}
/** An entry of a board, which tells more about whom it names when it is tapped. Rows that show more than this begin with it. */
export function showRankRow(k: RankParts, r: RankRecord, self: Node) {
  const { name, val, head } = entryOf(r);
  const idle = r.type >= RankEm_KF_ZhanBu && r.type <= RankEm_KF_RengQian;
  showRank(k.imgRank, k.labRank, r.rank, r.rank ? String(r.rank) : LT('未上榜#100010'));
  showFace(k.icon, k.imgBorder, isMe(personOf(r)), head ?? 0, r.headframeid || r.headframe);
  for (const part of [k.icon, k.imgBorder]) if (part) part.visible = head !== undefined;
  if (k.name) k.name.text = name;
  if (k.val) k.val.text = r.text ?? val;
  if (k.labMore) {
    k.labMore.text = r.more ?? '';
    k.labMore.visible = r.more !== undefined;
  }
  if (k.imgIde) showPicture(k.imgIde, r.szName ? BADGES[r.type] : undefined);
  self.tap = idle ? undefined : () => tapped(r);
}
cell('RankCell', (k, r, self) => {
  showRankRow(k, r, self);
  const more = k.labMore.visible ? k.labMore.height : 0;
  const middle = (self.height - more) / 2; // of the name's line, which stands alone where there is no more to tell
  for (const part of [k.name, k.imgIde, k.val]) part.y = middle - part.height / 2;
  k.labMore.y = middle + k.name.height / 2;
});

/** Whoever stands on the podium. Where his look is not told, his face shows how he may look; robots look as their first hero. */
export function figureOf(r: TopRecord) {
  const id = r.onlyid ?? r.onlyId ?? r.guid;
  if (isMe(id)) return FeatureUtils.getMyUIModel();
  if (!id && !r.disInfo?.bodyId) {
    const card = (r.tpl ?? arenaRobot(r.botid ?? 0))?.card;
    if (card) return ModelDefine.GetUIModel(card[0]?.id ?? 0);
    logger.error(LT('找不到机器人数据：') + r.botid);
  }
  const look = r.disInfo?.bodyId || r.bodyId || Number(r.headId) || 0;
  return FeatureUtils.getCosUIModel(look, false, r.disInfo?.titleid ?? r.titleId);
}
cell('RankRoleBox', {
  draw(k, r, self) {
    k.model.visible = true;
    showRank(k.rank, undefined, r.rank ?? 0);
    k.name.text = r.tpl?.name ?? unSrvName(r.szName ?? '');
    showFigure(k.model, figureOf(r));
    self.tap = () => (r.tpl ? FlowTextUtils.messageLocal('该玩家没有详细信息') : ask(r.guid ?? r.onlyId ?? r.onlyid));
  },
  empty(k, self) {
    showFigure(k.model, undefined);
    k.rank.visible = false;
    k.name.text = LT('虚位以待#100318');
    self.tap = undefined;
  },
});
const timeText = (s: number) => (s > 60 ? `${Math.floor(s / 60)}${LT('分')}${s % 60}${LT('秒')}` : s + LT('秒'));
cell('RTCBPCell', {
  draw(k, r) {
    showRank(k.imgRank, k.labRank, r.rank ?? 0, r.rank ? String(r.rank) : LT('未上榜#100010'));
    showFace(k.imgPort, k.imgBorder, false, r.headId ?? 0, r.headframeid);
    k.imgBorder.visible = (r.headframeid ?? -1) >= 0;
    k.labName.text = unSrvName(r.szName);
    k.labCP.text = ShowPower(r.scoreVal);
    k.labContr.text = r.dwVal === undefined ? '' : ShowCoinStr(r.dwVal);
    k.labtime.text = timeText(r.time ?? 0);
  },
  /** The player himself, who is not on the board. */
  empty(k) {
    showRank(k.imgRank, k.labRank, 0, LT('暂无排名'));
    showFace(k.imgPort, k.imgBorder, true, 0);
    k.imgBorder.visible = true;
    k.labName.text = fakeSrvName(GlobalData.name);
    k.labCP.text = ShowPower(GlobalRef.s_FormationMgr?.GetScore(0) ?? 0);
    k.labContr.text = '0';
    k.labtime.text = timeText(0);
  },
});

const bandOf = ({ id, lastid = 0 }: Band<unknown>) => (lastid + 1 === id ? String(id) : `${lastid + 1}-${id}`);
cell('RankRwdsCell', (k, { rank, rankDesc, rwds }) => {
  const places = rank > 0 ? (rankDesc ?? String(rank)) : LT('参与奖');
  const isWords = /[^\d-]/.test(places);
  showRank(k.imgRank, k.labRank, rank, isWords ? '' : places);
  k.labDesc.text = places;
  k.labDesc.visible = isWords;
  k.rwds.array = rwds;
});
cell('RTJJCRwdItm', (k, band) => {
  showRank(k.imgRank, k.labRank, band.daily ? 0 : band.id, bandOf(band));
  k.listRwd.array = band.rwd;
});
cell('RTWJRank', (k, r, self) => {
  showRank(k.imgRank, k.labRank, r.rankIndex);
  FeatureUtils.setHeadIcon(k.imgHead, r.headId);
  k.labLev.text = String(r.dwLevel);
  k.labName.text = unSrvName(r.szName);
  k.labFloor.text = String(r.dwValue);
  k.labCP.text = ShowPower(r.dwValue2);
  self.tap = () => ask(r.guid);
});
/** The three who have done most; places that nobody has taken yet are shown, too. */
export const topThree = (best: readonly Omit<DamageRow, 'rank'>[]): DamageRow[] => [1, 2, 3].map((rank) => ({ ...best[rank - 1], rank }));
cell('RTBOSSCellDmg', (k, { rank, name, szname, damage = 0 }) => {
  const who = name || szname;
  showRank(k.rank, undefined, rank);
  k.name.text = who ? unSrvName(who) : LT('虚位以待#100318');
  k.dmg.text = who ? `[${ShowCoinStr(damage)}]` : '';
});
