/** An address below a host, which comes first: every other value is encoded, and leads nowhere else. */
export const at = ([, ...parts]: TemplateStringsArray, host: string, ...values: readonly (string | number)[]) =>
  host + parts.map((part, n) => part + encodeURIComponent(values[n] ?? '')).join('');
