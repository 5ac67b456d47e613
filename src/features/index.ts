/// <reference types="vite/client" />
// All features, a bundle of their own, and the whole foundation of their screens. Every file is taken in: cells are named by scenes alone.
import.meta.glob(['../render/**/*.ts', '!../render/**/*.test.ts'], { eager: true });
import.meta.glob(['./*/**/*.ts', '!./**/*.{test,stand}.ts', '!./system/debug/*.ts', '!./start/login/accounts.ts'], { eager: true });

// What testers use is no player's: these two take it in by themselves, on this machine alone.
import './start/login/index.ts';
import './system/debug/index.ts';
