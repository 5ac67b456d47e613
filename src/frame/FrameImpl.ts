// The frame: it starts the modules, and drives their notices and updates.
import { clock } from '../engine/clock.ts';
import { Emitter } from '../engine/events.ts';
import { logger } from '../utils/log/Logger.ts';
import { type ModuleTable, ParseAsObj } from './FrameConfiger.ts';
import { deliver } from './hub.ts';
import type { ModuleHeader } from './modules.ts';
import { once } from './once.ts';
import { TotemMgr } from './TotemMgr.ts';

interface FrameEvent {
  /** The module table is read; no module is made yet. */
  frameworkStart: ReadonlyMap<string, ModuleHeader>;
}

export class FrameImpl extends Emitter<FrameEvent> {
  static GetIns = once(() => new FrameImpl());
  readonly m_TotemMgr = new TotemMgr();
  /** Milliseconds between two updates of the leaders. */
  readonly m_UDelta = 30;
  m_Running = false;

  /** Starts the modules in the order of their table, which is also the order in which they hear of what concerns several. */
  SysBoost(table: ModuleTable) {
    const symbols = ParseAsObj(table);
    const totems = this.m_TotemMgr;
    totems.RunFrame(symbols.keys());
    this.emit('frameworkStart', symbols);
    for (const header of symbols.values())
      header.m_Activator.start({
        addBundle: (leader) => totems.TotModulesUpdate(header, leader),
        getBundles: () => [...totems.m_Leaders.values()],
      });
    clock.loopFrames(1, this, this.#UQueue);
    this.resume();
  }
  resume() {
    logger.system('Sys resume :');
    this.m_Running = true;
    clock.loop(this.m_UDelta, this, this.#Update);
  }
  /** Notices wait, and no leader is updated. */
  suspend() {
    logger.system('Sys suspend : ');
    this.m_Running = false;
    clock.clear(this, this.#Update);
  }

  #UQueue = () => {
    if (this.m_Running && this.m_TotemMgr.IsActived()) deliver();
  };
  #Update = () => {
    if (this.m_TotemMgr.IsActived()) this.m_TotemMgr.ULeaders();
  };
}
