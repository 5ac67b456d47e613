// The leaders of the running modules, by their totems.
import { attempt } from '../engine/faults.ts';
import { logger } from '../utils/log/Logger.ts';
import type { CmnModuleLeader, ModuleHeader } from './modules.ts';

export class TotemMgr {
  readonly m_Leaders = new Map<string, { header: ModuleHeader; leader: CmnModuleLeader }>();
  /** Symbolic names of the modules that are still to come. */
  #awaited: Set<string> | undefined;

  RunFrame(symbols: Iterable<string>) {
    logger.system('TotemMgr starting run');
    this.#awaited = new Set(symbols);
  }
  TotModulesUpdate(header: ModuleHeader, leader: CmnModuleLeader) {
    this.m_Leaders.set(header.m_Totem, { header, leader });
    this.#awaited?.delete(header.m_SymbStr);
    logger.system(`TotemMgr 创建tot[${header.m_Totem}]完成`);
    if (this.IsActived()) logger.system('TotemMgr tots 创建完毕');
  }
  /** Every module of the table is there. */
  IsActived() {
    return this.#awaited?.size === 0;
  }
  /** Updates the active leaders; one that fails does not hold up the others. A dead one loses its totem. */
  ULeaders() {
    for (const [totem, { leader }] of this.m_Leaders)
      if (leader.getState() === 'ACTIVE') attempt(() => leader.update());
      else if (leader.getState() === 'DEAD') this.m_Leaders.delete(totem);
  }
}
