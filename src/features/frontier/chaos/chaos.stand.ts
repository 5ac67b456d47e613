// The server knows nothing of the chaos invasion yet; with this the gallery plays its map.
export {};
