// Names for new roles, put together from the table of name parts.
import { TblName } from '#gen/tables';
import { rows } from './rows.ts';

const Part = { surname: 1, male: 2, female: 3, either: 4 };

/** Puts a name into the request: a surname, and a given name for a man, or with sex 0 for a woman. */
export function GetRandRoleName2(request: { sex: number; szName?: string }) {
  const draw = (...tags: number[]) => {
    const parts = tags.flatMap((tag) => rows(TblName, { tag }));
    return parts[Math.floor(Math.random() * parts.length)]?.char ?? '';
  };
  request.szName = draw(Part.surname) + draw(request.sex ? Part.male : Part.female, Part.either);
}
