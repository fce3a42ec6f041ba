import { createServer } from 'node:net';

const isFree = (port) =>
  new Promise((resolve) => {
    const server = createServer();
    server.once('error', () => resolve(false));
    server.listen(port, () => server.close(() => resolve(true)));
  });

/** The first port from this one on that nobody uses. */
export async function freePort(from) {
  let port = from;
  while (!(await isFree(port))) port += 1;
  return port;
}
