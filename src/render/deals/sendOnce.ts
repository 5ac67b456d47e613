// Requests that spend, claim or change something: none goes out twice, and the player learns what became of each.
import { answers, commands, news } from '#gen/net';
import { clock } from '../../engine/clock.ts';
import { DOUBLE_TAP, isTapping, tapsAgain } from '../../engine/finger.ts';
import { listen } from '../../frame/hub.ts';
import { once } from '../../frame/once.ts';
import { FlowTextUtils } from '../../logic/FlowText.ts';
import { type CmdOut, type Draft, isAnswered, LATE, LOST, net, SILENCE, SLOW, send, whenServed } from '../../net/net.ts';
import { LT } from '../../utils/StrUtils.ts';
import { type Deed, grey, sent, tellSlow } from './deeds.ts';
import { type Lost, tellLost, watchFor } from './lost.ts';
import { doubtsOf } from './questions.ts';
import { unveil, veilFor } from './veil.ts';

/** News that fights alone bring: some have no other answer. */
const FIGHT = '7.11';
/** One at a time, whichever server it goes to. */
const ANY_FIGHT = 'fight';
/** Other servers may take their time, and the veil does not wait for them: the own one is asked so early that it need not fall. */
const SOON = 50;
/** Where a success shows by news alone, nothing else comes within this time after them. */
const ALONE = 100;

const ears = once(() => {
  const all = {
    /** Commands, by what may answer them. */
    heard: new Map<string, Set<string>>(),
    /** What has answered one in this frame. */
    just: [] as { cmd: string; at: number; ids: Set<string> }[],
    /** Commands that have no answer of their own. */
    mute: new Set<string>(),
    /** When the server was last asked how far it is. */
    asked: 0,
    /** How many requests have gone out as the next of theirs. */
    nexts: 0,
  };
  listen('2.47', () => {
    const gone = [...sent().values()].filter(({ link }) => link !== net.link);
    for (const deed of gone) forget(deed);
    tellLost(gone.flatMap(({ lost }) => lost ?? []));
  });
  return all;
});
function forget(deed: Deed) {
  clock.clear(deed);
  unveil(deed);
  sent().delete(deed.about);
  grey(deed.about);
}
/** It can be asked for again, whatever has become of it. */
function free(deed: Deed) {
  deed.waits = false;
  deed.told = Math.min(deed.told, clock.now);
  grey(deed.about);
  clock.clear(deed);
  unveil(deed);
}
/** No answer comes any more. Should the link break soon, it went with that; later nobody could tell what has come of it. */
function lose(deed: Deed) {
  free(deed);
  deed.told = deed.at; // he has seen nothing of it: what he was asked meanwhile still holds
  clock.once(SILENCE, deed, () => deed.link === net.link && net.isUp() && forget(deed));
}
/** The second half of a double tap may still come. */
function answered(deed: Deed) {
  free(deed);
  deed.lost = undefined;
  clock.once(deed.at + DOUBLE_TAP - clock.now, deed, () => forget(deed));
}
/** Not every answer can be told from other news: one that is late is asked after, once for all that went out before. */
function askAfter({ at, link }: Deed) {
  const all = ears();
  if (all.asked > at || link !== net.link || !net.isUp()) return;
  const { now } = clock;
  all.asked = now;
  whenServed(() => [...sent().values()].filter((deed) => deed.at < now).forEach(served));
}
/** What he taps meanwhile would be about what this has changed. */
function veilLater(deed: Deed) {
  const ask = () => askAfter(deed);
  if (!deed.tapped) return;
  veilFor(deed, ask);
  if (isElsewhere(deed.cmd) || ears().mute.has(deed.cmd)) clock.once(SOON, deed, ask, { key: 'hint' });
}
/** Another server does it: how far this one is tells nothing of it. */
const isElsewhere = (cmd: string) => cmd.startsWith('31.');
/** The server is done with it. Only what another server does may take longer: its button waits on, but not for ever. */
function served(deed: Deed) {
  if (!deed.waits) return void (deed.lost = undefined); // it was not waited for any more
  if (!isElsewhere(deed.cmd)) {
    if (deed.tapped) ears().mute.add(deed.cmd); // what windows ask together may well have had one answer for all
    return answered(deed);
  }
  clock.clear(deed);
  unveil(deed);
  clock.once(LOST, deed, () => answered(deed));
  deed.afar = deed.about === ANY_FIGHT;
  grey(deed.about);
}
/** The server answers in order: of all that wait for one of these commands it means the oldest. */
const oldest = (cmds: ReadonlySet<string>) =>
  [...sent().values()].find(({ cmd, waits, link }) => waits && link === net.link && cmds.has(cmd));
function answer(id: string, cmds: ReadonlySet<string>) {
  const all = ears();
  all.just = all.just.filter(({ at }) => at === clock.now);
  // one answer may be several messages: those that come with the first of them do not answer the next request
  const more = all.just.find(({ cmd, ids }) => cmds.has(cmd) && !ids.has(id));
  if (more) return void more.ids.add(id);
  const deed = oldest(cmds);
  if (!deed) return;
  all.just.push({ cmd: deed.cmd, at: clock.now, ids: new Set([id]) });
  deed.told = clock.now;
  answered(deed);
}
/** News may have another cause: after them the server is asked. */
function hint(cmd: string) {
  const deed = oldest(new Set([cmd]));
  if (!deed) return;
  const ask = () => {
    askAfter(deed);
    veilLater(deed);
  };
  if (deed.told > clock.now) clock.once(SLOW, deed, () => answered(deed), { key: 'lost' }); // should the server not tell
  deed.told = clock.now;
  for (const timer of ['veil', 'slow']) clock.clear(deed, timer);
  clock.once(ALONE, deed, ask, { key: 'hint' });
}
/** A command is answered by a message or only by a result. Several may share one. */
function hear(cmd: keyof CmdOut) {
  const { heard, mute } = ears();
  const isHint = (id: string) => news.includes(id) && id !== cmd && id !== FIGHT && !isElsewhere(cmd);
  const hearAnswer = (id: string) => {
    const cmds = heard.get(id) ?? new Set();
    if (!cmds.size) listen(id, () => answer(id, cmds));
    heard.set(id, cmds.add(cmd));
  };
  if (heard.get(`2.6:${cmd}`)?.has(cmd)) return;
  const ids = [...new Set([cmd, ...(answers[cmd] ?? [])])];
  if (ids.some(isHint) && ids.every((id) => isHint(id) || !(id in commands.in))) mute.add(cmd);
  for (const id of ids) {
    if (isHint(id)) listen(id, () => hint(cmd));
    else hearAnswer(id);
    hearAnswer(`2.6:${id}`);
  }
}

/**
 * The first half of a double tap has sent something: since then another row may have moved up under the finger, or the button does something
 * else.
 */
const isSecondHalf = () => tapsAgain() && [...sent().values()].some(({ at }) => at < clock.now && clock.now - at < DOUBLE_TAP);

/**
 * Sends what a finger asks for, unless the very same went out a double tap ago or waits for its answer. With a `thing`, or a list that the
 * answer changes, nothing else that names it goes out meanwhile. Nor does what a question asks that was opened before that answer. `show` shows
 * what it has won if the answer was lost with the link. Tells whether it went out: a window that closes with it stays open otherwise.
 */
export const sendOnce = <C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, thing?: string, show?: Lost['show']) =>
  begin(cmd, draft, thing, () => watchFor(show));
/** The same for a mere question, so that no deed takes its answer for its own: nobody misses it after a lost link. */
export const askOnce = <C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, thing?: string) => begin(cmd, draft, thing);
/** Sends the next step of what repeats itself, whatever else is out: nothing takes its answer for its own. */
export function sendNext<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>) {
  if (net.isUp()) awaitNext(cmd, requestOf(cmd, draft));
  send(cmd, draft);
}
const awaitNext = (cmd: keyof CmdOut, request = '') =>
  awaitAnswer(cmd, { request, about: `next ${ears().nexts++}`, tapped: false, lost: undefined });
net.asksAgain = (cmd) => awaitNext(cmd as keyof CmdOut);

const requestOf = (cmd: string, draft: unknown) =>
  cmd + JSON.stringify(draft, (_, value) => (typeof value === 'bigint' ? String(value) : value));
function begin<C extends keyof CmdOut>(cmd: C, draft: Draft<CmdOut[C]>, thing?: string, watch?: () => Lost): boolean {
  const message = commands.out[cmd];
  const isKnown = !message || net.codec.has(message);
  if (!isKnown) FlowTextUtils.message(LT('敬请期待#100140')); // this server has no such request
  if (!isKnown || !net.isUp()) {
    send(cmd, draft); // which tells the log, or the player
    return false;
  }
  const request = requestOf(cmd, draft);
  const about = thing ?? request;
  const before = sent().get(about);
  const past = clock.now - (before?.at ?? Number.NEGATIVE_INFINITY);
  const isBarred = before?.waits && (!before.afar || isElsewhere(cmd));
  const doubts = doubtsOf(request);
  if (isBarred && (doubts.length || past > SLOW || before.request !== request)) tellSlow();
  if (isBarred || (before?.request === request && past < DOUBLE_TAP) || isSecondHalf()) return false;
  if (doubts.some(({ deed, asked }) => deed.told > asked)) {
    FlowTextUtils.message('刚才的操作已有结果，请查看后再试');
    return false;
  }
  if (before) forget(before);
  const deed = awaitAnswer(cmd, { request, about, tapped: isTapping() && watch !== undefined, lost: watch?.() });
  // he is told when nothing has come of it for a while, once for all that went out together
  if (deed.waits) clock.once(SLOW, deed, () => net.isUp() && clock.later(ears(), tellSlow), { key: 'slow' });
  send(cmd, draft);
  return true;
}
/** What goes out now is answered by the next answer of its kind that nobody has waited for longer. */
function awaitAnswer(cmd: keyof CmdOut, what: Pick<Deed, 'request' | 'about' | 'tapped' | 'lost'>) {
  hear(cmd);
  const deed: Deed = { ...what, cmd, at: clock.now, link: net.link, waits: true, told: Number.POSITIVE_INFINITY, afar: false };
  sent().set(deed.about, deed);
  grey(deed.about);
  clock.once(LATE, deed, () => askAfter(deed));
  veilLater(deed);
  clock.once(LOST, deed, () => lose(deed), { key: 'lost' });
  if (!isAnswered(cmd)) answered(deed);
  return deed;
}
