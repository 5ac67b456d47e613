// Which version and which variants of each resource there are, and the address that follows from it.
import { device } from '../../engine/device.ts';
import { GameArguments } from '../../frame/GameArguments.ts';
import { ArrayByte } from '../../utils/ArrayByte.ts';
import { GetYaSuoPath, IsPathYSPng } from '../../utils/StrUtils.ts';

interface Entry {
  version: number;
  /** There is a compressed texture, a smaller and another form of it. */
  ktx: boolean;
  low: boolean;
  hx: boolean;
  /** Of a script: its SHA-256 in base64, without which it is not run. */
  sha: string;
}
const listed = new Map<string, Entry>();

/** Takes in the list of all resources: XML, whose entries have nothing but texts in them. */
export function readVersions(file: Uint8Array<ArrayBuffer>) {
  const bytes = new ArrayByte(file);
  bytes.inflate();
  bytes.readUTF();
  const xml = bytes.readUTFBytes(bytes.readInt());
  for (const [entry] of xml.matchAll(/<(\w+)>\s*(?:<(\w+)>[^<]*<\/\2>\s*)+<\/\1>/g)) {
    const its = Object.fromEntries([...entry.matchAll(/<(\w+)>([^<]*)<\/\1>/g)].map(([, name, text]) => [name, text]));
    const { resPath, resVer, isKTX, existLow, isHX, resSha = '' } = its;
    if (resPath) listed.set(resPath, { version: Number(resVer), ktx: isKTX === '1', low: existLow === '1', hx: isHX === '1', sha: resSha });
  }
}
export const shaOf = (path: string) => listed.get(path)?.sha;

/** Kinds that are listed by the folder of one model, effect or map. */
const FOLDERS = /(avatar|effect|skill|map)\//;
const folderOf = (path: string) => /^[^/]*\/[^/]*(?=\/)/.exec(path)?.[0] ?? '';

/** The variant that the settings ask for, as far as it is there, and its version. */
export function addressOf(path: string) {
  const { useLow, hx, astc, forceKTX, resCfgVer } = GameArguments.args;
  const { facts } = device;
  let base = FOLDERS.test(path) ? folderOf(path) : path;
  const entry = listed.get(base);

  let suffix = '';
  if (useLow && entry?.low && !path.includes('_low')) suffix += '_low';
  if (hx && entry?.hx && !path.includes('_hx')) suffix += '_hx';
  const packed = forceKTX || (astc && facts.astc && facts.mobile && !IsPathYSPng(path));
  const ktx = packed && (entry?.ktx || listed.get(GetYaSuoPath(base))?.ktx);
  [path, base] = [path, base].map((p) => {
    const there = p.replace('/', `${suffix}/`);
    return ktx ? GetYaSuoPath(there) : there;
  }) as [string, string];

  if (facts.native || path.includes('?v=')) return path;
  const version = listed.get(base)?.version ?? (base === 'resCfg/resCfg' ? resCfgVer : 0);
  return version ? `${path}?v=${version}` : path;
}
