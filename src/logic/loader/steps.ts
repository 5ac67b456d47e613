// What loads before anybody can play, in order.
import { device } from '../../engine/device.ts';
import { layouts } from '../../engine/layout.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { notify } from '../../frame/hub.ts';
import { Codec } from '../../net/codec.ts';
import { net } from '../../net/net.ts';
import { TableParser } from '../../tables/TableParser.ts';
import { ArrayByte } from '../../utils/ArrayByte.ts';
import { logger } from '../../utils/log/Logger.ts';
import { page } from '../plat/channels.ts';
import { PlatformInterface } from '../plat/PlatformInterface.ts';
import { SpiriteHttpValue } from '../startor/SpiriteHttpValue.ts';
import { findNames, findTables, tellLacks } from './lacks.ts';
import { type Content, GResPath, type LoadKind } from './ResKind.ts';
import { ResSeri } from './ResSeri.ts';
import { LoaderTaskFactory } from './TaskLoader.ts';
import { readVersions, shaOf } from './versions.ts';

/** Tells how far the step is, with its own text or another. */
type Report = (part: number, text?: string) => void;
export interface Step {
  /** Its place on the progress bar, from 1. */
  door: number;
  desc: string;
  /** What the player reads when it fails. Without it the game goes on as it can. */
  fault?: string;
  /** Whether this build takes the step; all do, unless told. */
  when?(): boolean;
  /** Begins at once, beside the others; what it returns is done when all before it have finished. */
  run(report: Report): Promise<(() => unknown) | void>;
}
export const DOORS = 11;
/** What the client brings itself, but later than its start: the rest of the program, and the address of all layouts. */
export const program = { code: (): Promise<unknown> => Promise.resolve(), layouts: 'ui.json' };
const FONT = 'tessary.ttf';

export const MESSAGES = [
  'login',
  'logic_1',
  'package',
  'package_2',
  'equip',
  'clan_1',
  'pet',
  'gamesuper_1',
  'battleserver',
  'quest',
  'fight',
  'mail',
  'activities',
  'racerank',
  'relation',
  'trade',
]
  .map((subject) => `about_${subject}.proto`)
  .concat('baseStructs.proto');
/** Grounds that many screens share. */
const PICTURES = [
  ['uiACBase', 'di_tongyong.png'],
  ...['bg_yxzm.jpg', 'img_shangcen.png', 'bg_bag.jpg', 'bg_kapaibeibao1.png'].map((file) => ['uiAtlasClip', 'common', file] as const),
] as const;

export const STEPS: readonly Step[] = [
  {
    door: 1,
    desc: '(版本号加载中...)',
    fault: '加载资源版本号错误',
    async run(report) {
      readVersions(await load('resCfg', 'resCfg', report));
      await channelScript(report);
      notify('ChkResDone');
    },
  },
  {
    door: 3,
    desc: '(名字库加载中...)',
    run: async (report) => TableParser.parse(await load('template', 'nameTable', report)),
  },
  {
    door: 4,
    desc: '(消息协议加载中...)',
    fault: '网络协议加载失败',
    when: () => !protocolsArePacked(),
    async run(report) {
      const files = await messageFiles(report);
      return () => LoadingStep2(files);
    },
  },
  {
    door: 4,
    desc: '(消息协议加载中...)',
    fault: '消息协议加载失败',
    when: protocolsArePacked,
    async run(report) {
      await loadSubpack('protos', (part) => report(part, '消息协议加载中...'));
      const { protos } = page;
      const files = Array.isArray(protos) ? protos : await messageFiles(report); // some packages bring classes in place of texts
      return () => LoadingStep2(files);
    },
  },
  {
    door: 5,
    desc: '(正在加载程序文件...)',
    fault: '程序加载错误',
    async run(report) {
      if (GameArguments.args.subProgram) await loadSubpack('gamePlay', (part) => report(part, '正在加载程序文件...'));
      return async () => {
        await program.code();
        notify('Spe_MainLoaded');
      };
    },
  },
  {
    door: 6,
    desc: '(正在加载屏蔽字库文件...)',
    fault: '屏蔽字库加载失败，请刷新重试',
    run: async (report) => BWordsLoaded(new ArrayByte(await load('template', 'bannedWords', report))),
  },
  {
    door: 7,
    desc: '(正在加载UI配置信息...)',
    fault: 'UI资源加载失败 请重试',
    run: async (report) => void Object.assign(layouts, await loadFrom('uiCfg', program.layouts, report)),
  },
  { door: 9, desc: '(预加载资源加载中...)', run: async (report) => void (await loadAll(PICTURES, report)) },
  {
    door: 10,
    desc: '(数据表加载中...)',
    fault: '数据表加载失败，请刷新重试',
    async run(report) {
      const pack = await load('template', 'tables', report); // ~ `template/tables`: the file of the table pack
      return async () => {
        await TableParser.parse(pack);
        findTables();
        tellLacks(net.codec.files);
      };
    },
  },
  /** Large, and the login can do without: what has been written by then is written anew. */
  { door: 11, desc: '(字体文件加载中...)', run: async (report) => () => font(report) },
];

/** Shells bring the message files in a package of their own. */
function protocolsArePacked() {
  const { m_WX, m_loadProto } = PlatformInterface.getMe();
  return m_WX || m_loadProto;
}
async function messageFiles(report: Report) {
  const files = await loadAll(
    MESSAGES.map((file) => ['protobuf', file] as const),
    report,
  );
  // many hosts have a page in the place of what is missing
  const other = MESSAGES.filter((_, n) => !/^\s*(syntax|package|message)\b/m.test(files[n] ?? ''));
  if (other.length) throw new Error(`no message files: ${other.join(', ')}`);
  return files;
}
/** The message files are in. */
function LoadingStep2(files: Iterable<string>) {
  net.codec = new Codec(files);
  findNames(net.codec.files);
  notify('Spe_CanDoLogin');
  notify('SpeAnalyze', { event: SpiriteHttpValue.Parm_SecLogin });
}
function BWordsLoaded(bytes: ArrayByte) {
  bytes.inflate();
  bytes.readUTF();
  ResSeri.BWords = bytes.readUTFBytes(bytes.readInt()).toUpperCase().split('\r\n');
}
/** Files of one kind or several, side by side; `report` counts those that are there. */
function loadAll<K extends LoadKind>(files: readonly (readonly [kind: K, id: string, file?: string])[], report: Report) {
  let there = 0;
  return Promise.all(
    files.map(async ([kind, id, file]) => {
      const content = await load(kind, id, undefined, file);
      report(++there / files.length);
      return content;
    }),
  );
}
const load = <K extends LoadKind>(kind: K, id: string, progress?: Report, file?: string) =>
  loadFrom(kind, GResPath(kind, id, file), progress);
const loadFrom = <K extends LoadKind>(kind: K, path: string, progress?: Report) =>
  new Promise<Content<K>>((done, fail) =>
    LoaderTaskFactory.GetLoader(kind).RunWithUrl(
      path,
      (content) => (content === undefined ? fail(new Error(`no ${path}`)) : done(content)),
      {
        progress,
      },
    ),
  );

/** The game's own letters; the machines of one maker keep theirs. */
async function font(report: Report) {
  const channel = PlatformInterface.getMe();
  if (channel.m_loadFont) await new Promise<void>((done) => channel.loadFont(GResPath('font', FONT), done));
  else if (!['ios', 'mac'].includes(device.facts.system)) await load('font', FONT, report);
}
/** A part of the program that the shell keeps apart. */
const loadSubpack = (name: string, report: Report) =>
  new Promise<void>((done, fail) =>
    PlatformInterface.getMe().loadSubpack(name, done, fail, ({ totalBytesWritten, totalBytesExpectedToWrite }) =>
      report(totalBytesWritten / totalBytesExpectedToWrite),
    ),
  );
/** The channel may bring a script of its own. It runs only when the list of resources vouches for its very content. */
async function channelScript(report: Report) {
  const { pfApi, subPack } = GameArguments.args;
  if (!pfApi || subPack !== 'true') return;
  const path = GResPath('js', pfApi);
  const sha = /^[\w.-]+$/.test(pfApi) && shaOf(path);
  if (!sha) return logger.error(`${pfApi} does not run: the list of resources does not vouch for it`);
  report(1, '(SDK加载中...)');
  Object.assign(globalThis, { PfApi: PlatformInterface });
  await device.runScript(path, sha).catch((e: unknown) => logger.error(e));
}
