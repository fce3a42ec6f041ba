// The phone's two ways to the network. Requests really go out.
import type { Device } from './device.ts';
import type { Any, Props } from './views.ts';

interface Answer {
  status: number;
  url: string;
  headers: [string, string][];
  bytes: Uint8Array;
}

export class Requests {
  private device: Device;
  private running = new Map<unknown, AbortController>();

  constructor(device: Device) {
    this.device = device;
  }

  abort(id: unknown): void {
    this.running.get(id)?.abort();
  }

  end(): void {
    for (const one of this.running.values()) one.abort();
  }

  async load(url: string, request: RequestInit, id: unknown = {}): Promise<Answer> {
    const stop = new AbortController();
    this.running.set(id, stop);
    this.device.note('request', request.method ?? 'GET', url);
    try {
      const answer = await fetch(url, { ...request, signal: stop.signal });
      const bytes = new Uint8Array(await answer.arrayBuffer());
      this.device.note('answer', answer.status, url);
      return { status: answer.status, url: answer.url, headers: [...answer.headers], bytes };
    } finally {
      this.running.delete(id);
    }
  }

  /** Parts that are files come from the phone's storage. */
  private bodyOf({ string, formData }: Props): RequestInit['body'] {
    if (!formData) return string;
    const body = new FormData();
    for (const { fieldName, string: text, uri, type, name } of formData) {
      if (text !== undefined) {
        body.append(fieldName, text);
        continue;
      }
      const bytes = this.device.storage.bytesOf(uri);
      if (!bytes) throw new Error(`Could not retrieve file for uri ${uri}`);
      body.append(fieldName, new Blob([bytes.slice()], { type }), name ?? 'file');
    }
    return body;
  }

  /** What `XMLHttpRequest` asks for. */
  async send(method: string, url: string, id: number, headers: Any[], data: Props): Promise<void> {
    const tell = (name: string, ...facts: Any[]) => this.device.emit(name, [id, ...facts]);
    const ownType = ([name]: string[]) => Boolean(data?.formData) && /^content-type$/i.test(name!);
    const sent = Array.from(headers, (pair) => [...pair] as [string, string]).filter((pair) => !ownType(pair));
    try {
      const answer = await this.load(url, { method, headers: sent, body: this.bodyOf(data ?? {}) }, id);
      tell('didReceiveNetworkResponse', answer.status, Object.fromEntries(answer.headers), answer.url);
      tell('didReceiveNetworkData', Buffer.from(answer.bytes).toString());
      tell('didCompleteNetworkResponse', null, false);
    } catch (error) {
      tell('didCompleteNetworkResponse', String(error), false);
    }
  }

  /** The classes behind the app's `fetch`. */
  classes(Base: new () => object) {
    const { device } = this;
    const load = this.load.bind(this);
    const abort = this.abort.bind(this);

    class NativeResponse extends Base {
      answer?: Answer;
      get status(): number {
        return this.answer?.status ?? -1;
      }
      get _rawHeaders() {
        return device.app.own(this.answer?.headers ?? []);
      }
      async text(): Promise<string> {
        return Buffer.from(this.answer!.bytes).toString();
      }
    }

    class NativeRequest extends Base {
      response: NativeResponse;
      constructor(response: NativeResponse) {
        super();
        this.response = response;
      }
      async start(url: string, { method, headers }: Props, body: Uint8Array | null): Promise<NativeResponse> {
        const sent = Array.from(headers ?? [], (pair) => [...(pair as string[])] as [string, string]);
        try {
          this.response.answer = await load(url, { method, headers: sent, body: body?.slice() }, this);
        } catch (error) {
          throw device.app.error(String(error));
        }
        return this.response;
      }
      cancel(): void {
        abort(this);
      }
    }
    return { NativeRequest, NativeResponse };
  }
}
