/*
 * Renders the app's outer boundary around components that throw, and checks both ways back: the
 * retry button and new data in the query cache. What the components draw depends on a flag or on
 * the shared queryClient, both outside React, so a test can mend them without rendering the tree
 * again itself.
 */
import { act, fireEvent, render, screen } from '@testing-library/react';
import type { ReactNode } from 'react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { queryClient } from '@/api/serverCache';
import { clearErrors, readErrors } from '@/services/errorLog';
import { AppErrorBoundary } from './errorBoundary';

const insets = { top: 0, bottom: 0, left: 0, right: 0 };
const wrapper = ({ children }: { children: ReactNode }) => (
  <SafeAreaInsetsContext value={insets}>{children}</SafeAreaInsetsContext>
);

let broken = true;

function Screen() {
  if (broken) throw new Error('broken screen');
  return 'works';
}

test('a broken screen can be tried again, and is in the log', () => {
  // React also reports caught render errors to the console; this keeps them out of the test
  // output.
  jest.spyOn(console, 'error').mockImplementation(() => {});
  clearErrors();
  render(
    <AppErrorBoundary>
      <Screen />
    </AppErrorBoundary>,
    { wrapper },
  );
  expect(screen.getByText('broken screen')).toBeTruthy();
  // The outer boundary offers no way back, only another try.
  expect(screen.queryByText('Geri dön')).toBeNull();
  expect(readErrors()).toMatchObject([{ kind: 'render', message: 'broken screen' }]);
  // Must come before the click, which draws the children again at once.
  broken = false;
  fireEvent.click(screen.getByText('Yeniden dene'));
  expect(screen.getByText('works')).toBeTruthy();
});

/**
 * With a null name, trim throws a TypeError while rendering, which is what breaks this screen.
 */
const drawName = jest.fn(() => queryClient.getQueryData<{ name: string }>(['me'])!.name.trim());
const Name = () => drawName();

test('a broken screen comes back by itself when its data are new', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  const answer = (data: object) => act(() => void queryClient.setQueryData(['me'], data));
  answer({ name: null });
  render(
    <AppErrorBoundary>
      <Name />
    </AppErrorBoundary>,
    { wrapper },
  );
  expect(screen.getByText('Bir şey ters gitti')).toBeTruthy();

  // Forgets the draws so far. Writing equal data must not cause a retry; only the changed name may
  // bring the screen back.
  drawName.mockClear();
  answer({ name: null });
  expect(drawName).not.toHaveBeenCalled();
  answer({ name: 'Ayşe' });
  expect(screen.getByText('Ayşe')).toBeTruthy();
});
