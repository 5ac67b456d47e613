// Writes what a publisher puts on his host into dist/, and says what that is.
import { readdirSync, statSync } from 'node:fs';
import { join } from 'node:path';
import { buildClient } from './client.ts';

await buildClient();
const files = readdirSync('dist', { recursive: true, encoding: 'utf8' }).filter((file) => statSync(join('dist', file)).isFile());
const pages = files.filter((file) => file.endsWith('.html'));
const size = files.reduce((sum, file) => sum + statSync(join('dist', file)).size, 0);
const { API_HOST = 'their own host, at /api' } = process.env;
console.log(
  `dist/ has ${pages.length} pages and ${files.length - pages.length} files for them, ${(size / 1e6).toFixed(1)} MB. They ask ${API_HOST} for the servers.`,
);
