// Records of fights as lists show them, with both sides and what can be done with the record.

import type { Id } from '#gen/net';
import { Cmd } from '#gen/net';
import { TplFmtShape } from '#gen/tables';
import type { CellKids } from '#gen/ui';
import { GlobalRef } from '#refs';
import { CardCampType } from '../../define/CardCampType.ts';
import { CommonColor } from '../../define/CommonColor.ts';
import { QualityDefine } from '../../define/QualityDefine.ts';
import { VideoOperType } from '../../define/VideoOperType.ts';
import { set } from '../../engine/set.ts';
import { EntityCard } from '../../logic/entity/EntityCard.ts';
import { PlatformInterface } from '../../logic/plat/PlatformInterface.ts';
import { send } from '../../net/net.ts';
import { row } from '../../tables/rows.ts';
import { LT, ShowPower, ToLev } from '../../utils/StrUtils.ts';
import { momentText } from '../../utils/TimerOfSvr.ts';
import { showHead, showPicture } from '../icons/pictures.ts';
import { cell } from '../windows/cell.ts';

/**
 * The level may stand beside `tpl` or inside it. `placed` looks in `cardlev` of the side first,
 * then here, then in `tpl`.
 */
interface Hero {
  tpl?: { id: number; lev?: number };
  lev?: number;
}
interface VideoSide {
  name: string;
  level: number;
  win?: boolean;
  /** His power, as some records call it; others fill the second. */
  cp?: number;
  fightscore?: number;
  /** 0 for none; told for fights of the arena. */
  racerank?: number;
  arena?: boolean;
  /**
   * Row of `TplFmtShape`. Missing or 0 counts as row 1, both for the places of the heroes and for
   * the name shown.
   */
  zhenxingindex?: number;
  card?: readonly Hero[];
  /**
   * Runs parallel to `card`: entry n is the level of hero n, before any shape moves him to another
   * place.
   */
  cardlev?: readonly number[];
  zhenfalev?: readonly number[];
  /** Heroes with their places, in another form. */
  fightobjs?: readonly { cardid: number; cardlev?: number; cardlevel?: number; fightpos: number }[];
  /** All that is known of the heroes. */
  cards?: readonly { cardinfo: { cardid: number; cardonlyid: Id } }[];
}
interface VideoRecord {
  fightindex: Id;
  resulttype: number;
  /** Seconds. */
  timetick: number;
  rounds: number;
  roundsmax: number;
  /** The right side won. */
  winside: boolean | number;
  leftPlayer: VideoSide;
  rightPlayer: VideoSide;
  thumbupcount?: number;
  replaycount?: number;
  sharecount?: number;
  hasLike?: boolean;
  /** Of a championship, where neither side attacks. */
  chapion?: boolean;
  /** Shows that it can be liked. */
  tip?: boolean;
  /** It stands among those that the player keeps. */
  collect?: boolean;
}
declare module '#gen/ui' {
  interface CellRecords {
    VideoBox: VideoRecord;
    VideoPlayerBox: VideoSide;
    VideoHero: EntityCard;
  }
}
/** A fight against a boss, who is no player. */
const BOSS = 29;
const { CC_Hei: LIKED, CC_Brown_L: NOT_YET } = CommonColor;
const { REQ_LIKE, REQ_COLLECT, REQ_CANCEL } = VideoOperType;

/** A place of a line-up; the empty ones show its shape. */
cell('VideoHero', {
  draw(k, hero) {
    showPicture(k.ctn, QualityDefine.GetCardGridIconStr(hero.Quality));
    showHead(k.icon, hero.LB?.icon, { camp: hero.Camp });
    showPicture(k.camp, CardCampType.getCampIconName(hero.Camp));
    k.level.text = hero.Lev ? String(hero.Lev) : '';
    // Has to be set again here, because `empty` hides both and the same cell may be filled later.
    k.icon.visible = k.camp.visible = true;
  },
  empty(k) {
    set(k.ctn, { look: 'slot', skin: '' });
    k.level.text = '';
    k.icon.visible = k.camp.visible = false;
  },
});

/** Heroes by the number of their place. */
function placed({ card = [], cardlev = [], fightobjs = [], zhenxingindex }: VideoSide) {
  const all = new Map<number, EntityCard>();
  const made = (cardid: number, lev = 0) => new EntityCard({ cardid, cardlev: lev });
  // Only a list of exactly six goes through the shape; in a list of any other length the index is
  // the place itself. Without a row for the shape the index serves as well.
  const shape = card.length === SIX ? row(TplFmtShape, zhenxingindex || 1)?.fmts : undefined;
  for (const [n, { tpl, lev }] of card.entries()) {
    // If `fmts` began with 2, 5, the first hero would stand at place 2 and the second at place 5.
    // An index that the shape does not cover gives undefined, and that hero is left out.
    const place = shape ? shape[n] : n;
    // `??` passes over missing levels only, so a 0 in `cardlev` is kept and does not fall through
    // to the others.
    if (tpl && place !== undefined) all.set(place, made(tpl.id, cardlev[n] ?? lev ?? tpl.lev));
  }
  // These bring their own place, so no shape applies. They come second and replace a hero from
  // `card` at the same place; a `cardid` of 0 marks nobody.
  for (const { cardid, cardlev: lev, cardlevel, fightpos } of fightobjs) if (cardid) all.set(fightpos, made(cardid, lev ?? cardlevel));
  return all;
}
const SIX = 6;
/**
 * The literal type lets `item${n}` be checked against the names of the cell's children.
 */
const PLACES = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9] as const;
cell('VideoPlayerBox', (k, side) => {
  const { name, level, win, cp = 0, fightscore, racerank, arena } = side;
  const channel = PlatformInterface.getMe();
  k.name.text = side.cardlev || side.zhenfalev ? channel.unSrvName(name) : channel.nearName(name);
  k.lev.text = ToLev(level);
  showPicture(k.state, win ? 'img_sheng.png' : 'img_bai.png');
  // `||` rather than `??`: a `fightscore` of 0 gives way to `cp`. If both are 0, the text stays
  // empty.
  const power = fightscore || cp;
  k.cp.text = power ? LT('战力：#101091') + ShowPower(power) : '';
  k.rank.text = !arena ? '' : racerank ? LT('排名：') + racerank : LT('未上榜#100430');
  k.zhenxing.text = row(TplFmtShape, { id: side.zhenxingindex || 1 })?.name ?? '';
  const heroes = placed(side);
  for (const n of PLACES) {
    const slot = k[`item${n}`];
    const hero = heroes.get(n);
    slot.dataSource = hero;
    // Only sides that list their heroes in `card` answer taps; those known from `fightobjs` alone
    // do not. Setting undefined also removes the tap of an earlier record.
    slot.tap = hero && side.card?.length ? () => openHero(side, hero) : undefined;
  }
});
function openHero({ cards = [] }: VideoSide, hero: EntityCard) {
  // Matches by `cardid`, not by place. Where `cards` is missing or lacks the hero, the tap does
  // nothing.
  const display = cards.find(({ cardinfo }) => cardinfo.cardid === hero.CardID)?.cardinfo;
  if (display && hero.LB) GlobalRef.MgrCardInfo?.OpenCardLay({ display, onlyId: display.cardonlyid, tpl: hero.LB });
}

cell('VideoBox', (k, record) => {
  const { resulttype, leftPlayer, rightPlayer, thumbupcount = 0, replaycount = 0, sharecount = 0, hasLike = false } = record;
  const right = Boolean(record.winside);
  k.time.text = momentText('[yy]-[momo]-[dd] [hh]:[mm]', record.timetick);
  k.round.text = `${record.rounds}/${record.roundsmax}${LT('回合#100549')}`;
  // Each side is copied, so that `win` is added for display without changing the record.
  k.boxLeft.dataSource = { ...leftPlayer, win: !right };
  // The name comes after the spread and so replaces the one from the record. For other types the
  // spread of `false` adds nothing.
  k.boxRight.dataSource = { ...rightPlayer, win: right, ...(resulttype === BOSS && { name: LT('首领') }) };
  showPicture(k.type, VideoOperType.getDesc(resulttype));
  k.resultType.text = VideoOperType.getFightResultType(resulttype);
  k.like.text = `${thumbupcount}`;
  k.like.color = hasLike ? LIKED : NOT_YET;
  k.replay.text = `${replaycount}`;
  k.share.text = `${sharecount}`;
  k.cha.visible = k.def.visible = !record.chapion;
  k.btnLike.selected = hasLike;
  k.tip.visible = Boolean(record.tip);
  act(k, record);
});
function act(k: CellKids['VideoBox'], record: VideoRecord) {
  const { fightindex: recordindex, resulttype: fightresulttype, collect } = record;
  const { s_Video } = GlobalRef;
  // Read once per drawing: the button's look and what its tap asks for both follow this value
  // until the cell is drawn again.
  const kept = s_Video?.hasCollect(recordindex) ?? false;
  const ask = (opttype: number) => send(Cmd.replay, { fightresulttype, opttype, recordindex });
  k.btnCollect.selected = kept;
  // Sends nothing unless `CanLike` agrees; the count and colour are not touched here, as they come
  // from the record.
  k.btnLike.tap = () => s_Video?.CanLike(recordindex) && ask(REQ_LIKE);
  k.btnCollect.tap = () => {
    // Giving up a kept record needs no check, while keeping a new one first has to pass
    // `CanAddFav`.
    if (kept) ask(REQ_CANCEL);
    else if (s_Video?.CanAddFav()) ask(REQ_COLLECT);
  };
  // A record from the player's own collection is shared through that panel, any other through
  // `s_Video`.
  k.btnShare.tap = () => (collect ? GlobalRef.PanelMyCollect : s_Video)?.showShare(record);
  k.btnData.tap = () => s_Video?.statistics(fightresulttype, recordindex);
  k.btnLook.tap = () => s_Video?.replay(fightresulttype, recordindex);
}
