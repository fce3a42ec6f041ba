/*
 * Registers the routes for reading and filing reports. The account's own `reports` object does the
 * work, so these handlers mainly bring the request into shape. Filing stores the uploaded images
 * in `world.files`, builds the input, creates the report and can block the reported person.
 */
import type { ReportInput } from '@/api/records/people';
import type { HttpCore } from '../core.ts';
import type { World } from '../world.ts';
import type { Signed } from './accountRoutes.ts';

const numbers = (value: unknown) => (Array.isArray(value) ? value.map(Number) : []);

export function addReportRoutes(core: HttpCore, world: World, signed: Signed): void {
  core.route(
    'GET',
    '/chat/reports/meta',
    signed((_call, account) => account.reports.reportMeta()),
  );
  core.route(
    'GET',
    '/chat/reports',
    signed((_call, account) => account.reports.myReports()),
  );
  core.route(
    'GET',
    '/chat/reports/{}',
    signed(({ params }, account) => ({ report: account.reports.myReport(Number(params[0])) })),
  );
  core.route(
    'POST',
    '/chat/reports',
    signed(async ({ body, files }, account) => {
      // A missing, zero or non-numeric id becomes undefined, which also switches off the blocking
      // below.
      const userId = Number(body.user_id) || undefined;
      const images = files.filter(({ field }) => field === 'images[]').map(({ file }) => file);
      for (const file of images) {
        const id = world.nextId();
        world.files.set(id, { id, bytes: await file.bytes(), mime: file.type, name: file.name });
      }
      // The converted fields follow the spread so that they replace the raw form values. Images
      // are passed on by name and type; their bytes are already stored.
      const input = {
        ...body,
        user_id: userId,
        conversation_id: Number(body.conversation_id) || undefined,
        message_ids: numbers(body.message_ids ?? body['message_ids[]']),
        images: images.map(({ name, type }) => ({ uri: '', name, type })),
      } as ReportInput;
      // Runs before the block, so a report that throws blocks nobody. The callback supplies the
      // name and handle for an account id.
      const created = account.reports.createReport(input, (id) => {
        const { name, username } = world.account(id);
        return { name, handle: username };
      });
      // A form sends its fields as texts.
      if (userId && (body.block === true || body.block === '1')) account.blocked.add(userId);
      return created;
    }),
  );
}
