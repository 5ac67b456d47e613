// Modules: the parts of the client that are there from start to end and talk by notices.
import { listenAll, type Msgs } from './hub.ts';

export type ModuleState = 'INSTALLED' | 'STARTING' | 'ACTIVE' | 'STOPPING' | 'DEAD';

export abstract class CmnModule {
  static m_ModuleCnt = 0;
  readonly m_ModuleID = ++CmnModule.m_ModuleCnt;
  #state: ModuleState = 'INSTALLED';

  getState() {
    return this.#state;
  }
  start() {
    if (this.#state === 'ACTIVE') return;
    this.#state = 'STARTING';
    this.Init();
  }
  protected Init() {
    this.#state = 'ACTIVE';
  }
  stop() {
    this.#state = 'STOPPING';
  }
  die() {
    this.#state = 'DEAD';
  }
}

/** A module that speaks for its totem. Each has a `static getMe = once(...)`, and its entry in `src/modules.ts`. */
export abstract class CmnModuleLeader extends CmnModule {
  /** What it hears. No notice is delivered before all modules have started. */
  on: Msgs = {};
  boot() {
    listenAll(this.on);
    this.start();
  }
  protected override Init() {
    super.Init();
    this.InitLeader();
  }
  InitLeader() {}
  /** Every 30 ms, while it is active. */
  update() {}
}

/** What a creator gets from the frame. */
export interface CmnModuleContext {
  /** Makes a leader the one of the entry's totem. */
  addBundle(leader: CmnModuleLeader): void;
  /** The modules so far, in the order in which they came. */
  getBundles(): readonly { header: ModuleHeader; leader: CmnModuleLeader }[];
}
export interface IModuleCreator {
  start(context: CmnModuleContext): void;
}
/** An entry of the module table. */
export interface ModuleHeader {
  m_SymbStr: string;
  m_Name: string;
  m_Totem: string;
  /** Symbolic names of the modules that it cannot do without. */
  m_Requires: readonly string[];
  m_Activator: IModuleCreator;
}
