import { sharedLoop } from './sharedLoop';

function loop() {
  const log: string[] = [];
  const state = { calm: false };
  const join = sharedLoop(
    () => {
      log.push('start');
      return () => log.push('stop');
    },
    () => !state.calm,
  );
  return { log, state, join };
}

test('the first starts it, the last stops it, and it can start again', () => {
  const { log, join } = loop();
  const leaveFirst = join();
  const leaveSecond = join();
  leaveFirst();
  expect(log).toEqual(['start']);
  leaveSecond();
  join();
  expect(log).toEqual(['start', 'stop', 'start']);
});

test('who joins others while nothing runs starts nothing, even once it may run', () => {
  const { log, state, join } = loop();
  state.calm = true;
  const leaveFirst = join();
  state.calm = false;
  const leaveSecond = join();
  leaveFirst();
  leaveSecond();
  expect(log).toEqual([]);
  join();
  expect(log).toEqual(['start']);
});
