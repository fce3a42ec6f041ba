import { createServer, type IncomingMessage, type ServerResponse } from 'node:http';
import type { AddressInfo } from 'node:net';

export interface SeenRequest {
  method: string;
  url: string;
  headers: IncomingMessage['headers'];
  body: string;
}

type Answer = (response: ServerResponse, request: SeenRequest) => void;

/** A real server for one test file: it keeps what it was asked and answers as the test last said. */
export async function startHttpFixture() {
  const seen: SeenRequest[] = [];
  let answer: Answer = (response) => response.end('{}');

  const server = createServer(async (request, response) => {
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Headers', '*, Authorization, X-Mirelo-App-Version, X-Mirelo-Tenant');
    if (request.method === 'OPTIONS') {
      response.end();
      return;
    }
    const chunks: Buffer[] = [];
    try {
      for await (const chunk of request) chunks.push(chunk);
    } catch {
      return; // The client went away while it was sending.
    }
    const { method = '', url = '', headers } = request;
    const record = { method, url, headers, body: Buffer.concat(chunks).toString() };
    seen.push(record);
    answer(response, record);
  });
  await new Promise<void>((resolve) => server.listen(0, '127.0.0.1', resolve));

  return {
    url: `http://127.0.0.1:${(server.address() as AddressInfo).port}`,
    seen,
    last: () => seen[seen.length - 1]!,
    answerWith(next: Answer) {
      answer = next;
    },
    answerJson(status: number, body: unknown) {
      answer = (response) => {
        response.statusCode = status;
        response.end(typeof body === 'string' ? body : JSON.stringify(body));
      };
    },
    close() {
      server.closeAllConnections();
      return new Promise((resolve) => server.close(resolve));
    },
  };
}

export type HttpFixture = Awaited<ReturnType<typeof startHttpFixture>>;
