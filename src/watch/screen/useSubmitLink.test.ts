/*
 * Checks what becomes of a start whose request or answer is lost, on a fake clock and a fixture's
 * server. The tests prepare a failure, start a film through one helper, and then look at the
 * message for the sheet, at whether the sheet was closed, and at the session or menu that results.
 */
import { FILM, openStage, pass, SECOND_FILM, signOut, type WatchStage } from '@test/watchFixture';
import { renderHook } from '@testing-library/react';
import { ApiError } from '@/api/errors';
import { actionSheet } from '@/ui/actionSheets';
import { useSubmitLink } from './useSubmitLink';
import { sessionOf } from './watchActions';

let stage: WatchStage;
const close = jest.fn();

beforeEach(() => {
  jest.useFakeTimers({ now: 1_000_000 });
  stage = openStage();
  close.mockClear();
  jest.spyOn(actionSheet, 'show').mockReturnValue(undefined as never);
});
afterEach(() => {
  signOut();
  jest.useRealTimers();
  jest.restoreAllMocks();
});

/** Starts a film from the sheet, and gives what stands under the link in the end. */
async function start(link: string): Promise<string | undefined> {
  const { result } = renderHook(() => useSubmitLink(stage.key, 'start', close));
  // Stays undefined unless the hook's promise fails, so undefined means that the sheet has nothing
  // to show.
  let told: string | undefined;
  result.current(link, 'host').catch((error) => {
    told = error.message;
  });
  // Leaves time for further tries and for the menu, which opens only MENU_GAP_MS after the sheet
  // has closed.
  await pass(10_000);
  return told;
}

const lost = new ApiError('Bağlantı yok', 0, 'network');

/** The next start is done, and nobody hears of it. */
function loseAnswer(): void {
  // The real call is put back before it is used, so only one answer is lost. The start is through
  // by the time the error is thrown, and the next try meets its session.
  const ask = stage.api.startWatch!;
  stage.api.startWatch = async (...input) => {
    stage.api.startWatch = ask;
    await ask(...input);
    throw lost;
  };
}

// isOwnStart knows the session by is_host and by the media id parsed from the link, so a short
// link is recognised as well as a plain file.
test.each([FILM, 'https://youtu.be/aaaaaaaaaaa'])(
  'a start whose answer got lost is none that failed: %s',
  async (link) => {
    loseAnswer();
    expect(await start(link)).toBeUndefined();
    expect(close).toHaveBeenCalled();
    expect(actionSheet.show).not.toHaveBeenCalled();
    expect(sessionOf(stage.key)).toMatchObject({ is_host: true, state: 'paused' });
  },
);

test('a start that never arrived is sent again', async () => {
  stage.refusals.startWatch = [lost];
  expect(await start(FILM)).toBeUndefined();
  expect(close).toHaveBeenCalled();
  expect(sessionOf(stage.key)?.url).toBe(FILM);
});

// The friend is the host, so isOwnStart is false and the menu opens. The hook's promise still
// resolves, which leaves nothing under the link.
test('what somebody else has begun meanwhile is offered, and not taken for one’s own', async () => {
  stage.refusals.startWatch = [lost];
  stage.rooms.start(stage.place(stage.friend), SECOND_FILM, 'host');
  expect(await start(FILM)).toBeUndefined();
  expect(close).toHaveBeenCalled();
  expect(actionSheet.show).toHaveBeenCalledWith(expect.objectContaining({ message: '"ikinci.mp4" izleniyor.' }));
});

// No session runs, so runningSession gives null and the error's message reaches the sheet, which
// stays open.
test('without any line the sheet says so', async () => {
  stage.refusals.startWatch = Array(5).fill(lost);
  expect(await start(FILM)).toBe('Bağlantı yok');
  expect(close).not.toHaveBeenCalled();
});
