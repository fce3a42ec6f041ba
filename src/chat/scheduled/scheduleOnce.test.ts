import { ApiError } from '@/api/errors';
import type { ScheduledMessage } from '@/api/records/chat';
import { scheduleOnce } from './scheduleOnce';

const mockApi = { schedule: jest.fn(), scheduledList: jest.fn() };
jest.mock('@/api/apiFactory', () => ({ getApi: () => mockApi }));

const silence = new ApiError('Sunucu yanıt vermedi.', 0, 'timeout');
const input = { body: 'Vardiya listesi', send_at: '2030-01-01T09:00:40.000Z' };
// As the server keeps it.
const stored = { ...input, send_at: '2030-01-01T09:00:00Z', status: 'pending' } as ScheduledMessage;

beforeEach(() => {
  mockApi.schedule.mockReset();
  mockApi.scheduledList.mockReset();
});

test('a message whose answer was lost is scheduled once', async () => {
  mockApi.schedule.mockRejectedValueOnce(silence);
  mockApi.scheduledList.mockResolvedValue([stored]);
  await scheduleOnce(7, input);
  expect(mockApi.schedule).toHaveBeenCalledTimes(1);
  // One that is asked for on purpose goes out without a look.
  await scheduleOnce(7, input);
  expect(mockApi.schedule).toHaveBeenCalledTimes(2);
});

test('whoever could not look then looks before the next try', async () => {
  mockApi.schedule.mockRejectedValueOnce(silence);
  mockApi.scheduledList.mockRejectedValueOnce(silence);
  await expect(scheduleOnce(7, input)).rejects.toBe(silence);
  mockApi.scheduledList.mockRejectedValueOnce(silence);
  await expect(scheduleOnce(7, input)).rejects.toBe(silence);
  mockApi.scheduledList.mockResolvedValue([stored]);
  await scheduleOnce(7, input);
  expect(mockApi.schedule).toHaveBeenCalledTimes(1);
});

test('a refusal is told, and nothing is looked for', async () => {
  const refusal = new ApiError('En fazla 50 mesaj zamanlanabilir.', 422);
  mockApi.schedule.mockRejectedValueOnce(refusal);
  await expect(scheduleOnce(7, input)).rejects.toBe(refusal);
  expect(mockApi.scheduledList).not.toHaveBeenCalled();
});
