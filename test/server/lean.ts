/** Fields whose absence tells something else than their empty value. */
const TELLING = new Set([
  'enabled',
  'features',
  'kio_opt_in',
  'modules',
  'nick_only',
  'permissions',
  'read_receipts',
  'showcase',
  'unchanged',
]);

const isEmpty = (value: unknown) =>
  value === null || value === false || value === 0 || value === '' || (Array.isArray(value) && value.length === 0);

function withoutEmptyFields(value: unknown): unknown {
  if (Array.isArray(value)) return value.map(withoutEmptyFields);
  if (typeof value !== 'object' || value === null) return value;
  return Object.fromEntries(
    Object.entries(value)
      .filter(([name, field]) => TELLING.has(name) || !isEmpty(field))
      .map(([name, field]) => [name, TELLING.has(name) ? field : withoutEmptyFields(field)]),
  );
}

/** The answer of a server that leaves out whatever is empty. */
export function leanAnswer(path: string, answer: object): unknown {
  if (path !== '/realtime/wait') return withoutEmptyFields(answer);
  // In an answer of the long poll, a missing field means "unchanged": these stay.
  return Object.fromEntries(Object.entries(answer).map(([name, field]) => [name, withoutEmptyFields(field)]));
}
