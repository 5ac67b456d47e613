// All diagnostic output: lines on the console, from a level on.
const LogLevel = { _LogType: { DEBUG: 0, INFO: 1, WARN: 2, ERROR: 3, FATAL: 4, ALL: 5, OFF: 6 } } as const;
const { _LogType: KIND } = LogLevel;

export class Logger {
  static #me: Logger | undefined;
  static get getMe() {
    return (Logger.#me ??= new Logger());
  }
  /** Traces of the framework and of resources. */
  _LogSys = false;
  _LogRes = false;
  #level: number = KIND.ALL;
  /** Where lines go. */
  write: (...line: unknown[]) => void = (...line) => console.log(...line);

  /** A name that the table lacks leaves errors only. */
  set level(name: string) {
    this.#level = (KIND as Record<string, number>)[name] ?? Number.NaN;
  }
  debug(message: unknown) {
    this.log(message, KIND.DEBUG);
  }
  info(message: unknown) {
    this.log(message, KIND.INFO);
  }
  warn(message: unknown) {
    this.log(message, KIND.WARN);
  }
  error(message: unknown) {
    this.log(message, KIND.ERROR);
  }
  fatal(message: unknown) {
    this.log(message, KIND.FATAL);
  }
  system(message: unknown) {
    if (this._LogSys) this.#line(message, '');
  }
  reslog(message: unknown) {
    if (this._LogRes) this.#line(message, '');
  }
  log(message: unknown, type: number) {
    if (this.#level === KIND.OFF) return;
    if (type >= KIND.ERROR || this.#level === KIND.ALL || this.#level <= type) this.#line(message, type);
  }
  #line(message: unknown, type: number | '') {
    this.write('[', new Date().toTimeString().slice(0, 8), ']', type, '>>', '\n', message);
  }
}
export const logger = Logger.getMe;
