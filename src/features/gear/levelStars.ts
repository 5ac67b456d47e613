/** By tens of levels, over and over. */
const PICTURES = ['img_star1.png', 'img_star3.png', 'img_star4.png'];
const TEN = 10;
/** A star for each level. Each ten levels have stars of their own, which take the place of those before; what a reset has taken is grey. */
export function levelStars(level: number, highest = level) {
  const round = Math.floor(level / TEN);
  return Array.from({ length: TEN }, (_, n) => {
    const nth = round * TEN + n;
    const reached = nth < highest;
    return {
      star: {
        visible: reached || round > 0,
        gray: reached && nth >= level,
        skin: PICTURES[(reached ? round : round - 1) % PICTURES.length] ?? '',
      },
    };
  });
}
