// The game's letters among the files that a small program may keep on the device.
import { device } from '../../engine/device.ts';
import { type } from '../../engine/text.ts';
import { logger } from '../../utils/log/Logger.ts';

type Ends<T = unknown> = { success: (answer: T) => void; fail: (why: unknown) => void };
export interface FileShell {
  getFileSystemManager(): {
    getFileInfo(what: { filePath: string } & Ends): void;
    copyFile(what: { srcPath: string; destPath: string } & Ends): void;
  };
  downloadFile(what: { url: string } & Ends<{ statusCode: number; tempFilePath: string }>): void;
  /** Name of the family that a font file brings. */
  loadFont(path: string): string;
}
/** Fetches the font once for each device, then takes it from the shelf. */
export async function useKeptFont(shell: FileShell, folder: string, path: string) {
  const kept = `${folder}/${path.slice(path.lastIndexOf('/') + 1)}`;
  const files = shell.getFileSystemManager();
  const there = await new Promise<boolean>((done) => {
    files.getFileInfo({ filePath: kept, success: () => done(true), fail: () => done(false) });
  });
  if (!there) {
    const { statusCode, tempFilePath } = await new Promise<{ statusCode: number; tempFilePath: string }>((success, fail) =>
      shell.downloadFile({ url: device.loader.url(path), success, fail }),
    );
    if (statusCode !== 200) throw new Error(`the font host answered ${statusCode}`);
    await new Promise((success, fail) => files.copyFile({ srcPath: tempFilePath, destPath: kept, success, fail }));
    logger.info('remote load font suc');
  }
  type.face = shell.loadFont(kept);
}
