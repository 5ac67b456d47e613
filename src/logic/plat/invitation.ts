// Who has invited the player: `masterId:123_newPlayer:1`.

export function invitation(query: string): { master: number | undefined; isNew: boolean } {
  const items = new URLSearchParams(query.replaceAll('_', '&').replaceAll(':', '=')),
    master = Number.parseInt(items.get('masterId') ?? '', 10);
  return { master: master || undefined, isNew: Number.parseInt(items.get('newPlayer') ?? '', 10) === 1 };
}
