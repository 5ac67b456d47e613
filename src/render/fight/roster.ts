// Who is in a record: what they wear, and what the heroes who help have to say.
import type { pbCardObjOnMap } from '#gen/net';
import { TblChar, type TblIns, TblRide, TplCardFeature } from '#gen/tables';
import { CretKind } from '../../define/CretKind.ts';
import { modelNo } from '../../logic/role/modelSlots.ts';
import { row } from '../../tables/rows.ts';
import { entries, given } from './plan/columns.ts';
import { LORD, SLOTS } from './plan/troops.ts';

/** Places in `feature`. */
const BODY = 0;
/** Whoever comes with a lord. */
export const COMPANION = 1;
const SKIN = 3;
const VICE_SKIN = 4;
/** Models above this are skins. */
const PLAIN = 10_000;
const robotsOf = ({ robotInfo }: TblIns) => entries(robotInfo).map(([hero]) => hero);

/** The row of a lord in a fight, which tells his number and not his rank. */
export const lordOf = (relicID: number) => row(TblChar, { relicID, grade: 1 });

/** A record names skins among the models: here the unit puts them on. Doing so twice changes nothing. */
export function dress(card: pbCardObjOnMap, ins: TblIns) {
  const { feature, cardid, cardpos, fusionindex, ridelev } = card;
  const take = (place: number) => {
    const skin = feature[place] ?? 0;
    if (skin) feature[place] = 0;
    return skin;
  };
  if (card.fashion !== undefined) return;
  card.fashion = take(SKIN);
  if (cardpos === LORD) {
    const mounted = ridelev && row(TblRide, ridelev)?.[cardid]?.battleRes;
    if (mounted) feature[BODY] = mounted;
    else if (!card.fashion) feature[BODY] = lordOf(cardid)?.sceneEff || 0;
    if (fusionindex) card.viceFashion = take(VICE_SKIN);
    return;
  }
  const own = robotsOf(ins).includes(cardid) ? modelNo(CretKind.GetCardOrMonLoaderBase(cardid)?.sceneModel) : 0;
  if (own > PLAIN) card.fashion = own;
  card.fashionTpl = card.fashion ? row(TplCardFeature, card.fashion) : undefined;
  if (card.fashionTpl) feature[BODY] = modelNo(card.fashionTpl.modelScene);
}

export interface Talk {
  who: number;
  words: string;
  voice: string;
}
/** What is said before the first round. Who has nothing to say, or is not on the field, is passed over. */
export function NeedBotTalk(ins: TblIns, cards: readonly pbCardObjOnMap[]): Talk[] {
  const texts = ins.speakWords.split('|');
  const voices = ins.speakPos.split('|');
  return robotsOf(ins).flatMap((hero, n) => {
    const who = cards.findLast((c) => c.isplayerteam && c.cardid === hero && c.cardpos > LORD && c.cardpos < SLOTS)?.tmpid;
    const words = given(texts[n]);
    return who !== undefined && words ? { who, words, voice: given(voices[n]) } : [];
  });
}
