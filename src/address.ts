// The platform's signs come in the page's address. They leave it, so that nobody passes them on with a link or a picture.
const SIGNS = ['sign', 'pfSign'];

/** The query that the page was opened with. After a reload it is put back, for a channel's script reads it too. */
export function openingQuery() {
  if (history.state?.query) history.replaceState(history.state, '', history.state.query + location.hash);
  return location.search;
}
export const showsSigns = () => SIGNS.some((name) => new URL(location.href).searchParams.has(name));
export function hideSigns() {
  if (!showsSigns()) return;
  const address = new URL(location.href);
  for (const name of SIGNS) address.searchParams.delete(name);
  history.replaceState({ ...history.state, query: location.search }, '', address);
}
