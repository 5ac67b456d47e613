// The sample resource tree: what the client loads from a resource host, made from the project's own sources.
import { readdirSync, readFileSync } from 'node:fs';
import { zlibSync } from 'fflate';
import * as declared from '#gen/tables';
import type { RowClass } from '../src/tables/rows.ts';
import { tables } from '../src/tables/TableParser.ts';
import { ArrayByte } from '../src/utils/ArrayByte.ts';
import { skeletonFile } from './effects.ts';
import { mapFile } from './maps.ts';
import { BANNED } from './names.ts';
import { sample, writePack } from './pack.ts';
import { pictureFile } from './pictures.ts';
import { soundFile } from './sounds.ts';
import './rows/index.ts';

const file = (path: string) => readFileSync(new URL(`../${path}`, import.meta.url));
const FONT = 'node_modules/@fontsource/noto-sans-sc/files/noto-sans-sc-chinese-simplified-400-normal.woff2';
const MESSAGES = 'sample/messages/';
/** The client asks for these, too, though they have no message yet. */
const NO_MESSAGES = ['about_equip.proto', 'about_pet.proto'];
const head = (words: string) => `<span color='#b03a2e' size='28'>${words}</span><br/>`;
const NOTICES = [
  {
    type: '公告',
    prior: '1',
    ts: '0',
    content: `${head('桃园结义 今日开启')}<span>各位主公：</span><br/><span>新服“桃园结义”现已开启，首日登录即可招募名将，共图大业。</span><br/><br/>${head('开服活动')}<span>一、七日登录：每日登录皆有好礼。</span><br/><span>二、冲级竞赛：开服三日内等级靠前的主公另有赏赐。</span><br/><span>三、招募有礼：累计招募可得将魂与铜钱。</span><br/><br/><span>祝主公旗开得胜！</span>`,
  },
  {
    type: '更新',
    prior: '0',
    ts: '0',
    content: `${head('更新说明')}<span>一、新增试炼玩法，二十六级开启。</span><br/><span>二、战斗回放可以分享给公会成员。</span><br/><span>三、修正了若干文字与显示问题。</span>`,
  },
];

/** A text in a file of its own, under a name that nobody reads. */
export function packedText(name: string, text: string) {
  const out = new ArrayByte();
  const bytes = new TextEncoder().encode(text);
  out.writeUTF(name);
  out.writeInt(bytes.length);
  out.writeBytes(bytes);
  return zlibSync(out.bytes);
}

/** Also those that nobody has rows for yet: a client that asks for one is not to find it missing. */
function allTables() {
  for (const table of Object.values<RowClass<object, unknown>>(declared)) if (!tables.has(table.table)) sample(table);
  return writePack();
}

const made: Record<string, () => Uint8Array | string> = {
  'template/tables': allTables,
  'template/nameTable': () => writePack(['thename_vq_utf8']),
  'template/bannedWords': () => packedText('bannedWords', BANNED.join('\r\n')),
  'font/tessary.ttf': () => file(FONT),
  'resCfg/resCfg': () => packedText('resCfg', versions()),
};
for (const name of NO_MESSAGES) made[`protobuf/${name}`] = () => 'syntax = "proto3";\npackage netData;\n';
for (const name of readdirSync(new URL(`../${MESSAGES}`, import.meta.url))) made[`protobuf/${name}`] = () => file(MESSAGES + name);

/** All files get a new version with every start, so that no browser shows old ones; that of this list stands in the page. */
function versions() {
  const resVer = Math.floor(Date.now() / 1000);
  const paths = Object.keys(made).filter((path) => path !== 'resCfg/resCfg');
  const entries = paths.map((path) => `<res><resVer>${resVer}</resVer><resPath>${path}</resPath></res>`);
  return `<list>${entries.join('')}</list>`;
}
/** A file by its path in the tree; nothing when there is none. */
export async function treeFile(path: string): Promise<Uint8Array | string | undefined> {
  if (path.startsWith('notice/')) return JSON.stringify(NOTICES);
  return Object.hasOwn(made, path) ? made[path]?.() : (soundFile(path) ?? skeletonFile(path) ?? mapFile(path) ?? pictureFile(path));
}
