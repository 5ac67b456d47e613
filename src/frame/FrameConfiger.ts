// Checks the module table before anything is made of it.
import { logger } from '../utils/log/Logger.ts';
import type { ModuleHeader } from './modules.ts';

export interface ModuleTable {
  /** Totem of the module that opens the game. */
  first: string;
  entries: readonly ModuleHeader[];
}
const BAD_TABLE = 101620;
const ConfigErr = (what: string) => logger.fatal(`进行配置失败(${BAD_TABLE}:${what})`);

/** The entries by their symbolic names, in the table's order. Throws on a table with which the client cannot run. */
export function ParseAsObj({ first, entries }: ModuleTable): ReadonlyMap<string, ModuleHeader> {
  const symbols = new Map<string, ModuleHeader>();
  for (const header of entries)
    if (symbols.has(header.m_SymbStr)) ConfigErr(`Model 重复 : ${header.m_SymbStr}`);
    else symbols.set(header.m_SymbStr, header);
  if (!entries.some(({ m_Totem }) => m_Totem === first)) throw new Error('配置文件错误 启动模块未指定');
  for (const { m_SymbStr, m_Requires } of symbols.values()) {
    const lacking = m_Requires.find((name) => !symbols.has(name));
    if (lacking) throw new Error(`${m_SymbStr} requires ${lacking}, which is not in the module table`);
  }
  return symbols;
}
