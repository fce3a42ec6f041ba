/** Stands in for the update check: no newer build is ever offered. */
export async function checkApk(_force = false): Promise<null> {
  return null;
}
