// Chance that comes out the same for the same number.

export class Dice {
  #seed: number;
  constructor(seed: number) {
    this.#seed = seed % 2147483647;
  }
  between(least: number, most: number) {
    this.#seed = (this.#seed * 48271 + 11) % 2147483647;
    return least + ((most - least) * this.#seed) / 2147483647;
  }
  chance(percent: number) {
    return this.between(0, 100) < percent;
  }
}
