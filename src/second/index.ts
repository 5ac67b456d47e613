/// <reference types="vite/client" />
// The second bundle: each folder beside this file extends a feature of the first, and tells `SysRef` what it replaces.
import { AsFactory } from '../frame/AsFactory.ts';
import { SysRef } from './SysRef.ts';

import.meta.glob('./*/index.ts', { eager: true });

const AsFactoryImpl = { initSysRef: SysRef.init };
AsFactory.me = AsFactoryImpl;
