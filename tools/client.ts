import { build } from 'vite';

/** Writes the client into dist/. */
export async function buildClient(more: { emptyOutDir?: boolean } = {}) {
  const { NODE_ENV = 'development' } = process.env;
  process.env.NODE_ENV = 'production'; // who runs this may have set another, and developers' tools would come along
  await build({ logLevel: 'error', build: more });
  process.env.NODE_ENV = NODE_ENV;
}
