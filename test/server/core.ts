import { readFile } from 'node:fs/promises';
import { createServer, get, type IncomingMessage, type Server, type ServerResponse } from 'node:http';
import type { AddressInfo, Socket } from 'node:net';
import { extname, join, normalize } from 'node:path';
import { gzipSync } from 'node:zlib';
import { ApiError } from '@/api/errors';
import { leanAnswer } from './lean.ts';

/** A refusal that reaches the client as the server writes its errors. */
export class Refusal extends Error {
  readonly status: number;
  readonly code: string | null;
  readonly fields: Record<string, string[]> | null;
  readonly retryAfter: number | null;

  constructor(
    status: number,
    message: string,
    code: string | null = null,
    fields: Record<string, string[]> | null = null,
    retryAfter: number | null = null,
  ) {
    super(message);
    this.status = status;
    this.code = code;
    this.fields = fields;
    this.retryAfter = retryAfter;
  }
}

/** Bytes for the client, where an address answers a file. */
export class FileAnswer {
  readonly bytes: Uint8Array;
  readonly mime: string;

  constructor(bytes: Uint8Array, mime: string) {
    this.bytes = bytes;
    this.mime = mime;
  }
}

export interface Call {
  method: string;
  path: string;
  params: string[];
  query: URLSearchParams;
  headers: IncomingMessage['headers'];
  /** The parsed JSON body, or the plain fields of a form. */
  body: Record<string, unknown>;
  files: { field: string; file: File }[];
  /** Fires when the client gives up. */
  signal: AbortSignal;
}

export interface LoggedRequest {
  method: string;
  path: string;
  query: Record<string, string>;
  headers: IncomingMessage['headers'];
  body: Record<string, unknown>;
  status: number;
  at: number;
}

/** What a test wants to happen to some requests. */
export interface Script {
  method?: string;
  /** The path below the API's base address. */
  path: string | RegExp;
  /** How many requests it concerns; all, when absent. */
  times?: number;
  /** Concerns only one request in so many. */
  oneIn?: number;
  /** Milliseconds on the way to the server: later requests may overtake this one. */
  late?: number;
  /** Milliseconds before the answer. */
  delay?: number;
  /** The answer waits for this. */
  until?: Promise<void>;
  /** An answer in place of the real one. */
  answer?: { status?: number; body?: unknown; text?: string };
  /**
   * "refuse": the connection breaks before the server has done anything. "lose": the server does its work, the answer
   * gets lost. "cut": half of the answer arrives. "stall": half arrives, and then nothing more.
   */
  fault?: 'refuse' | 'lose' | 'cut' | 'stall';
}

export type Handler = (call: Call) => unknown;

const patternOf = (path: string) => new RegExp(`^${path.replace(/[.?]/g, '\\$&').replace(/\{\}/g, '([^/]+)')}$`);

const BASE = '/api/mobile/v1';
const MIME: Record<string, string> = {
  '.html': 'text/html; charset=utf-8',
  '.js': 'text/javascript; charset=utf-8',
  '.json': 'application/json',
  '.css': 'text/css',
  '.png': 'image/png',
  '.jpg': 'image/jpeg',
  '.svg': 'image/svg+xml',
  '.ttf': 'font/ttf',
  '.wav': 'audio/wav',
  '.ico': 'image/x-icon',
};

const sleep = (ms: number) => new Promise((wake) => setTimeout(wake, ms));

/** A small HTTP server on loopback that speaks the app's API and can serve the built app beside it. */
export class HttpCore {
  readonly log: LoggedRequest[] = [];
  /** Leaves out every field that is empty, as a server may. */
  lean = false;
  private readonly routes: { method: string; pattern: RegExp; handler: Handler }[] = [];
  private readonly openFiles: { pattern: RegExp; file: (params: string[]) => FileAnswer }[] = [];
  private scripts: Script[] = [];
  private readonly server: Server;
  private readonly sockets = new Set<Socket>();
  private readonly app: string | undefined;
  /** Sends the app's files packed, as a server on a real line does. */
  packs = false;

  constructor(app?: string) {
    this.app = app;
    this.server = createServer((request, response) => {
      this.answer(request, response).catch((error) => {
        // A client may leave while it is still sending.
        if (request.complete) console.error(error);
        response.destroy();
      });
    });
    this.server.on('connection', (socket) => {
      this.sockets.add(socket);
      socket.on('close', () => this.sockets.delete(socket));
    });
  }

  /** `{}` in a path stands for one part of it, handed on in `params`. */
  route(method: string, path: string, handler: Handler): void {
    this.routes.push({ method, pattern: patternOf(path), handler });
  }

  /** A file beside the API, for which nobody has to sign in. */
  openFile(path: string, file: (params: string[]) => FileAnswer): void {
    this.openFiles.push({ pattern: patternOf(path), file });
  }

  script(script: Script): () => void {
    this.scripts.push(script);
    return () => {
      this.scripts = this.scripts.filter((other) => other !== script);
    };
  }

  /** Keeps the answers to some requests back until the function given back is called. */
  holdBack(script: Script): () => void {
    const { promise, resolve } = Promise.withResolvers<void>();
    this.script({ ...script, until: promise });
    return resolve;
  }

  clearScripts(): void {
    this.scripts = [];
  }

  async listen(port = 0): Promise<string> {
    await new Promise<void>((done) => this.server.listen(port, '127.0.0.1', done));
    return this.url;
  }

  get url(): string {
    return `http://127.0.0.1:${(this.server.address() as AddressInfo).port}`;
  }

  async close(): Promise<void> {
    for (const socket of this.sockets) socket.destroy();
    await new Promise((done) => this.server.close(done));
  }

  private takeScript(method: string, path: string): Script | undefined {
    const script = this.scripts.find(
      (one) =>
        one.times !== 0 &&
        (!one.method || one.method === method) &&
        (typeof one.path === 'string' ? one.path === path : one.path.test(path)) &&
        (!one.oneIn || Math.random() * one.oneIn < 1),
    );
    if (script?.times) script.times -= 1;
    return script;
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const url = new URL(request.url ?? '/', 'http://localhost');
    response.setHeader('Access-Control-Allow-Origin', '*');
    response.setHeader('Access-Control-Allow-Methods', 'GET, POST, PATCH, PUT, DELETE');
    response.setHeader(
      'Access-Control-Allow-Headers',
      'Authorization, Content-Type, X-Mirelo-App-Version, X-Mirelo-Tenant',
    );
    if (request.method === 'OPTIONS') {
      response.setHeader('Access-Control-Max-Age', '600');
      response.writeHead(204).end();
      return;
    }
    if (!url.pathname.startsWith(`${BASE}/`)) return this.serveApp(url.pathname, request, response);

    const method = request.method ?? 'GET';
    const path = url.pathname.slice(BASE.length);
    const { body, files } = await readBody(request);
    const script = this.takeScript(method, path);
    if (script?.fault === 'refuse') {
      request.socket.destroy();
      return;
    }
    if (script?.late) await sleep(script.late);

    const gone = new AbortController();
    response.on('close', () => gone.abort());
    // A client that left while it was still sending is not told of again.
    if (response.destroyed || request.socket.destroyed) gone.abort();
    const call: Call = {
      method,
      path,
      params: [],
      query: url.searchParams,
      headers: request.headers,
      body,
      files,
      signal: gone.signal,
    };
    const entry: LoggedRequest = {
      method,
      path,
      query: Object.fromEntries(url.searchParams),
      headers: request.headers,
      body,
      status: 0,
      at: Date.now(),
    };
    this.log.push(entry);

    const { status, payload, mime } = script?.answer
      ? scriptedAnswer(script.answer)
      : await this.handle(call).catch(errorAnswer);
    entry.status = status;
    if (script?.delay) await sleep(script.delay);
    await script?.until;
    if (response.destroyed) return;
    if (script?.fault === 'lose') {
      request.socket.destroy();
      return;
    }
    response.writeHead(status, { 'Content-Type': mime, 'Content-Length': payload.length });
    if (script?.fault !== 'cut' && script?.fault !== 'stall') {
      response.end(payload);
      return;
    }
    response.write(payload.subarray(0, Math.floor(payload.length / 2)));
    if (script.fault === 'cut') setTimeout(() => request.socket.destroy(), 5);
  }

  private async handle(call: Call): Promise<Answer> {
    for (const { method, pattern, handler } of this.routes) {
      const match = method === call.method ? pattern.exec(call.path) : null;
      if (!match) continue;
      call.params = match.slice(1).map(decodeURIComponent);
      const result = await handler(call);
      if (result instanceof FileAnswer) return { status: 200, payload: Buffer.from(result.bytes), mime: result.mime };
      return json(200, this.lean ? leanAnswer(call.path, result ?? {}) : (result ?? {}));
    }
    throw new Refusal(404, 'Aradığınız kayıt bulunamadı.');
  }

  private async serveApp(path: string, request: IncomingMessage, response: ServerResponse): Promise<void> {
    for (const { pattern, file } of this.openFiles) {
      const match = pattern.exec(path);
      if (!match) continue;
      sendFile(file(match.slice(1).map(decodeURIComponent)), request.headers.range, response);
      return;
    }
    if (!this.app) {
      response.writeHead(404).end();
      return;
    }
    if (this.app.startsWith('http')) {
      const { url, headers } = request;
      get(new URL(url!, this.app), { headers }, (file) => {
        response.writeHead(file.statusCode!, file.headers);
        file.pipe(response);
      }).on('error', () => response.destroy());
      return;
    }
    const inside = normalize(decodeURIComponent(path)).replace(/^([/\\]|\.\.)+/, '');
    // A username may look like a file's.
    const file = MIME[extname(inside)] ? inside : 'index.html';
    try {
      const bytes = await readFile(join(this.app, file));
      response.writeHead(200, {
        'Content-Type': MIME[extname(file)],
        ...(this.packs && { 'Content-Encoding': 'gzip' }),
      });
      response.end(this.packs ? gzipSync(bytes) : bytes);
    } catch {
      response.writeHead(404).end();
    }
  }
}

/** The whole file, or the part that a film's player asks for when it jumps. */
function sendFile({ bytes, mime }: FileAnswer, range: string | undefined, response: ServerResponse): void {
  const headers = { 'Content-Type': mime, 'Cache-Control': 'max-age=3600', 'Accept-Ranges': 'bytes' };
  const [, from, to] = /^bytes=(\d+)-(\d*)$/.exec(range ?? '') ?? [];
  if (from === undefined) {
    response.writeHead(200, headers).end(bytes);
    return;
  }
  const part = bytes.subarray(Number(from), to ? Number(to) + 1 : undefined);
  const end = Number(from) + part.length - 1;
  response.writeHead(206, { ...headers, 'Content-Range': `bytes ${from}-${end}/${bytes.length}` }).end(part);
}

interface Answer {
  status: number;
  payload: Buffer;
  mime: string;
}

const json = (status: number, value: unknown): Answer => ({
  status,
  payload: Buffer.from(JSON.stringify(value)),
  mime: 'application/json',
});

function scriptedAnswer({ status = 200, body, text }: NonNullable<Script['answer']>): Answer {
  return text === undefined ? json(status, body) : { status, payload: Buffer.from(text), mime: 'text/html' };
}

function errorAnswer(error: unknown): Answer {
  // The demo's business, which the server shares, refuses with the app's own errors.
  if (!(error instanceof Refusal || error instanceof ApiError)) {
    console.error(error);
    return json(500, { message: 'Server Error' });
  }
  const { status, message, code, fields, retryAfter } = error;
  return json(status, {
    message,
    ...(fields && { errors: fields }),
    error: { code, message, ...(retryAfter !== null && { retry_after: retryAfter }) },
  });
}

async function readBody(request: IncomingMessage): Promise<Pick<Call, 'body' | 'files'>> {
  const chunks: Uint8Array[] = [];
  for await (const chunk of request) chunks.push(chunk);
  const bytes = Buffer.concat(chunks);
  const type = request.headers['content-type'] ?? '';
  if (!bytes.length) return { body: {}, files: [] };
  if (!type.startsWith('multipart/')) return { body: JSON.parse(bytes.toString()), files: [] };

  const form = await new Response(bytes, { headers: { 'Content-Type': type } }).formData();
  const body: Record<string, unknown> = {};
  const files: Call['files'] = [];
  for (const [field, value] of form as unknown as Iterable<[string, string | File]>) {
    if (typeof value !== 'string') files.push({ field, file: value });
    else if (field.endsWith('[]')) body[field] = [...((body[field] as string[]) ?? []), value];
    else body[field] = value;
  }
  return { body, files };
}
