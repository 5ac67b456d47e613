// The comment service of the stand-in's platform host: one page for each kind of hero, for all players together.
import { TblQuanju } from '#gen/tables';
import { webCalls } from '#stand/feature';
import { sample } from '#stand/pack';
import type { Comment } from './service.ts';

sample(TblQuanju, { id: 228, value: 999 }, { id: 743, value: 10 });

/**
 * Votes are kept as sets of guids, so one player counts once and the sums are the sizes of the
 * sets.
 */
interface Written {
  commentid: number;
  rolename: string;
  comment: string;
  /** Who agrees, and who does not. */
  up: Set<string>;
  down: Set<string>;
}
interface Page {
  likes: Set<string>;
  comments: Written[];
}
const WORDS = ['这位英雄真是所向披靡', '前期就靠他了', '<升到六星>再说', '立绘好看，先收藏', '配上好阵容很强', '什么时候出新时装'];
const pages = new Map<number, Page>();
/**
 * Shared by all pages, so a commentid is unique across heroes and a vote can find its comment by
 * that alone.
 */
let last = 0;
const write = (rolename: string, comment: string): Written => ({ commentid: ++last, rolename, comment, up: new Set(), down: new Set() });
function pageOf(hero: number) {
  let page = pages.get(hero);
  if (!page) {
    const comments = WORDS.map((words, n) => write(`s${1 + ((hero + n) % 9)}.过客${(hero + 7 * n) % 100}`, words));
    // Gives the first words falling support: 30 for the first, 20 for the third, 5 for the sixth,
    // so their order by votes is fixed.
    for (const [n, { up }] of comments.entries()) for (let who = 0; who < 30 - 5 * n; who++) up.add(`p${who}`);
    pages.set(hero, (page = { likes: new Set(['p1', 'p2', 'p3']), comments }));
  }
  return page;
}
const shown = ({ up, down, ...said }: Written, guid: string): Comment => ({
  ...said,
  thumbsup: up.size,
  stamp: down.size,
  histhumbsup: Number(up.has(guid)),
  hisstamp: Number(down.has(guid)),
});
const mark = (all: Set<string>, guid: string, on: unknown) => (on ? all.add(guid) : all.delete(guid));

webCalls.set('getInfo/getComment.php', (_, text) => {
  const { cmd, body } = JSON.parse(text);
  const { guid, heroid, commentid, state } = body;
  // A string counts as a refusal with errCode 1, anything else as an answer with errCode 0.
  const answer = (errMsg: unknown, more = {}) => ({
    cmd: 'cm_operTip',
    body: { cmd, errCode: typeof errMsg === 'string' ? 1 : 0, errMsg, ...more },
  });
  const voted = [...pages.values()].flatMap(({ comments }) => comments).find((one) => one.commentid === commentid);
  // A call without a heroid gets page 0, made on the spot; that is why voted is searched over all
  // pages and not on this one.
  const page = pageOf(Number(heroid) || 0);
  const likes = () => [{ sumlike: page.likes.size, hislike: Number(page.likes.has(guid)) }];
  if (!body.sign) return answer('请重新登录');
  if (cmd === 'get_comment') {
    // Sorted as a copy, leaving the page in order of writing; among equal support the later
    // comment goes first.
    const best = [...page.comments].sort((a, b) => b.up.size - a.up.size || b.commentid - a.commentid);
    return answer(
      best.map((one) => shown(one, guid)),
      { errHeroMsg: likes() },
    );
  }
  if (cmd === 'id_comment') {
    page.comments.push(write(body.rolename, body.comment));
    return answer([]);
  }
  if (cmd === 'id_like') {
    mark(page.likes, guid, state);
    return answer(likes());
  }
  if (!voted) return answer('该评论已被删除');
  // A truthy state adds the guid and 0 removes it, so repeating a call changes nothing.
  mark(cmd === 'id_stamp' ? voted.down : voted.up, guid, state);
  const { thumbsup: sumthumbsup, stamp: sumstamp, histhumbsup, hisstamp } = shown(voted, guid);
  return answer([{ commentid, sumthumbsup, sumstamp, histhumbsup, hisstamp }]);
});
