// The measures of `npm run bench`.
export { measure as default } from '../bench.ts';
