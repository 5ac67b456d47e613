/// <reference types="vite/client" />
// All features, a bundle of their own, and the whole foundation of their screens: some of it only scenes name.
import.meta.glob(['../render/**/*.ts', '!../render/**/*.test.ts'], { eager: true });
import.meta.glob('./*/*/index.ts', { eager: true });
