/// <reference types="vite/client" />
// All features, a bundle of their own.
import.meta.glob('./*/*/index.ts', { eager: true });
