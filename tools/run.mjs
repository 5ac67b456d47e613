// Runs a builder written in TypeScript, which Node alone does not: `node tools/run.mjs gen`.
import { runnerImport } from 'vite';

const [, , name] = process.argv;
await runnerImport(new URL(`./${name}.ts`, import.meta.url).pathname, { configFile: false, logLevel: 'error' });
