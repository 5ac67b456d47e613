// Files of a worker share its thread, which is quick, but not their modules: no test sees what another file has left.
import { vi } from 'vitest';

vi.resetModules();
