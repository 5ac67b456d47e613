// Requests that spend, claim or change something: none goes out twice, and the player learns what became of each.
import { answers, commands, news } from '#gen/net';
import { GlobalRef } from '#refs';
import { clock } from '../../engine/clock.ts';
import { DOUBLE_TAP, isTapping, tapsAgain } from '../../engine/finger.ts';
import type { Node } from '../../engine/node.ts';
import { listen, listenAll } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { GlobalData } from '../../logic/GlobalData.ts';
import { askHowFar, type CmdOut, type Draft, isAnswered, LATE, net, SILENCE, SLOW, send } from '../../net/net.ts';
import type { IdCount } from '../../tables/rows.ts';
import { dayOf } from '../../utils/calendar.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Changes, watchHoldings } from './holdings.ts';

type Show = (won: readonly IdCount[]) => void;
/** For a mere question that takes its turn among deeds, so that none of them takes its answer for their own: nobody misses it after a lost link. */
export const untold: Show = () => {};
interface Deed {
  readonly cmd: string;
  readonly request: string;
  /** What it is about: by itself, only the very same request. */
  readonly about: string;
  readonly at: number;
  /** Of the server's calendar. */
  readonly day: number;
  readonly link: number;
  /** Its answer is still to come. */
  waits: boolean;
  /** When the player saw its result, as far as is known: with the last news that may tell it, or else with its answer. */
  told: number;
  /** Only another server's answer is still to come: this bars what goes there, but nothing else. */
  afar: boolean;
  readonly changes: () => Changes;
  readonly show: Show | undefined;
}
/** After a return, what a fight has won may still be told. */
const SETTLED = 1500;
/** News that fights alone bring: some have no other answer. */
const FIGHT = '7.11';
/** One at a time, whichever server it goes to. */
const ANY_FIGHT = 'fight';
/** Where a success shows by news alone, nothing else comes within this time after them. */
const ALONE = 100;
const DONE = '断线前的操作已经完成';
const UNSURE = '断线前的操作可能没有完成，请查看后再试';

/**
 * By what they are about, in the order in which they went out; the buttons that wait for them; the commands whose answers are heard; and since when
 * the server owes word of how far it is.
 */
const deeds = once(() => {
  const all = { sent: new Map<string, Deed>(), greyed: new Map<Node, string>(), heard: new Set<string>(), asked: 0 };
  const { sent } = all;
  listen('2.47', () => {
    const gone = [...sent.values()].filter(({ link }) => link !== net.link);
    for (const deed of gone) forget(deed);
    tellLost(gone.filter(({ waits, show }) => waits && show !== untold));
    all.asked = 0;
  });
  listen('8.2', () => {
    for (const deed of [...sent.values()]) if (deed.waits && deed.at < all.asked) served(deed);
    all.asked = 0;
  });
  return all;
});
const today = () => dayOf(GlobalData.SvrSecs);
/** The player is back. What he had asked for was done or not, but nobody could tell him. */
function tellLost(lost: readonly Deed[]) {
  const [first] = lost;
  if (!first) return;
  if (first.day !== today()) return FlowTextUtils.message(UNSURE); // a new day takes and gives, too
  const { won, paid } = first.changes();
  const show = lost.findLast((deed) => deed.show)?.show ?? ((all) => GlobalRef.LayGotEasy?.OpenLay(all, { desc: DONE }));
  if (won.length) return show(won);
  if (paid) return FlowTextUtils.message(DONE);
  clock.once(SETTLED, deeds, () => {
    const later = first.changes();
    if (!later.won.length && !later.paid) FlowTextUtils.message(UNSURE);
  });
}
function forget(deed: Deed) {
  clock.clear(deed);
  deeds().sent.delete(deed.about);
  grey(deed.about);
}
/** Tells him why his tap does nothing yet. */
export const tellSlow = () => FlowTextUtils.message('网络不稳定，请稍候');
/** Tells him when nothing has come of it for a while. */
const warn = (deed: Deed) => clock.once(SLOW, deed, () => net.isUp() && tellSlow(), { key: 'slow' });

/** The second half of a double tap may still come. */
function answered(deed: Deed) {
  deed.waits = false;
  deed.told = Math.min(deed.told, clock.now);
  grey(deed.about);
  clock.clear(deed);
  clock.once(deed.at + DOUBLE_TAP - clock.now, deed, () => forget(deed));
}
/** Not every answer can be told from other news: one that is late is asked after, once for all that wait. */
function askAfter(deed: Deed) {
  const all = deeds();
  if (all.asked || deed.link !== net.link || !net.isUp()) return;
  all.asked = clock.now;
  askHowFar();
}
/** Another server does it: how far this one is tells nothing of it. */
const isElsewhere = (cmd: string) => cmd.startsWith('31.');
/** The server is done with it. Only what another server does may take longer: its button waits on, but not for ever. */
function served(deed: Deed) {
  if (!isElsewhere(deed.cmd)) return answered(deed);
  clock.clear(deed);
  clock.once(SILENCE, deed, () => answered(deed));
  deed.afar = deed.about === ANY_FIGHT;
  grey(deed.about);
}
/** The server answers in order, by a message or only by a result. News may have another cause: after them it is asked. */
function hear(cmd: keyof CmdOut) {
  const { sent, heard } = deeds();
  if (heard.has(cmd)) return;
  heard.add(cmd);
  const oldest = (then: (deed: Deed) => void) => () => {
    const deed = [...sent.values()].find((deed) => deed.cmd === cmd && deed.waits && deed.link === net.link);
    if (deed) then(deed);
  };
  // one answer may be several messages: those that come with the first of them do not answer the next request
  let [at, told] = [-1, new Set<string>()];
  const answer = (id: string) =>
    oldest((deed) => {
      if (at === clock.now && !told.has(id)) return void told.add(id);
      [at, told] = [clock.now, new Set([id])];
      deed.told = clock.now;
      answered(deed);
    });
  const hint = oldest((deed) => {
    deed.told = clock.now;
    clock.once(ALONE, deed, () => askAfter(deed), { key: 'hint' });
    warn(deed);
  });
  const isHint = (id: string) => news.includes(id) && id !== cmd && id !== FIGHT && !isElsewhere(cmd);
  for (const id of [cmd, ...(answers[cmd] ?? [])]) {
    const result = `2.6:${id}`;
    listenAll({ [id]: isHint(id) ? hint : answer(id), [result]: answer(result) });
  }
}

/** Whether an answer about a thing is on its way. */
export const isAsked = (about: string) => deeds().sent.get(about)?.waits === true;
/** When the latest request about it went out, as long as its answer is news. */
export const askedAt = (about: string) => deeds().sent.get(about)?.at;
function grey(about: string) {
  const { greyed } = deeds();
  for (const [button, its] of greyed) {
    if (button.destroyed) greyed.delete(button);
    else if (its === about) button.waits = isGrey(about);
  }
}
const isGrey = (about: string) => isAsked(about) && !deeds().sent.get(about)?.afar;
/** Keeps buttons grey, and out of play, while an answer about a thing is on its way. */
export function greyWhileAsked(about: string, ...buttons: readonly Node[]) {
  for (const button of buttons) {
    deeds().greyed.set(button, about);
    button.waits = isGrey(about);
  }
}

/**
 * The first half of a double tap has sent something: since then another row may have moved up under the finger, or the button does something
 * else.
 */
const isSecondHalf = () => tapsAgain() && [...deeds().sent.values()].some(({ at }) => at < clock.now && clock.now - at < DOUBLE_TAP);

/** What was out, or not known to be done, when the player was asked something at that time. */
export interface Doubt {
  readonly deed: Deed;
  readonly asked: number;
}
/** Of the question that he has just said yes to. */
let unsure: readonly Doubt[] = [];
/** What a question does not know that a finger opens now: by the time of its yes this may be done. */
export function unknownYet(): readonly Doubt[] {
  return isTapping() ? [...unsure, ...[...deeds().sent.values()].flatMap((deed) => (deed.waits ? { deed, asked: clock.now } : []))] : [];
}
/** Does what he has said yes to. What one of these buttons was grey for is known: it is live since that was answered. */
export function agreed(unknown: readonly Doubt[], buttons: readonly Node[], run: () => void) {
  const before = unsure;
  const known = buttons.map((button) => deeds().greyed.get(button));
  unsure = unknown.filter(({ deed }) => !known.includes(deed.about));
  try {
    run();
  } finally {
    unsure = before;
  }
}
/** Asks a question once more by what is so now: its yes counts, whatever was out at the one before. */
export const askAnew = (ask: () => void) => agreed([], [], ask);

/**
 * Sends what a finger asks for, unless the very same went out a double tap ago or waits for its answer. With a `thing`, or a list that the
 * answer changes, nothing else that names it goes out meanwhile. Nor does what a question asks that was opened before that answer. `show` shows
 * what it has won if the answer was lost with the link. Tells whether it went out: a window that closes with it stays open otherwise.
 */
export function sendOnce<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, thing?: string, show?: Show): boolean {
  const message = commands.out[cmd];
  const isKnown = !message || net.codec.has(message);
  if (!isKnown) FlowTextUtils.message(LT('敬请期待#100140')); // this server has no such request
  if (!isKnown || !net.isUp()) {
    send(cmd, draft); // which tells the log, or the player
    return false;
  }
  const { sent } = deeds();
  const request = cmd + JSON.stringify(draft, (_, value) => (typeof value === 'bigint' ? String(value) : value));
  const about = thing ?? request;
  const before = sent.get(about);
  const past = clock.now - (before?.at ?? Number.NEGATIVE_INFINITY);
  const isBarred = before?.waits && (!before.afar || isElsewhere(cmd));
  const doubts = unsure.filter(({ deed }) => deed.request === request);
  if (isBarred && (doubts.length || past > SLOW || before.request !== request)) tellSlow();
  if (isBarred || (before?.request === request && past < DOUBLE_TAP) || isSecondHalf()) return false;
  if (doubts.some(({ deed, asked }) => deed.told > asked)) {
    FlowTextUtils.message('刚才的操作已有结果，请查看后再试');
    return false;
  }
  if (before) forget(before);
  hear(cmd);
  const deed: Deed = {
    cmd,
    request,
    about,
    at: clock.now,
    day: today(),
    link: net.link,
    waits: true,
    told: Number.POSITIVE_INFINITY,
    afar: false,
    changes: watchHoldings(),
    show,
  };
  sent.set(about, deed);
  grey(about);
  clock.loop(LATE, deed, () => askAfter(deed));
  warn(deed);
  clock.once(SILENCE, deed, () => net.giveUp());
  if (!isAnswered(cmd)) answered(deed);
  send(cmd, draft);
  return true;
}
