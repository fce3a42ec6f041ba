import { fireEvent, render, screen } from '@testing-library/react';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { clearErrors, readErrors } from '@/services/errorLog';
import { AppErrorBoundary } from './errorBoundary';

const insets = { top: 0, bottom: 0, left: 0, right: 0 };
let broken = true;

function Screen() {
  if (broken) throw new Error('broken screen');
  return 'works';
}

test('a broken screen can be tried again, and is in the log', () => {
  jest.spyOn(console, 'error').mockImplementation(() => {});
  clearErrors();
  render(
    <SafeAreaInsetsContext value={insets}>
      <AppErrorBoundary>
        <Screen />
      </AppErrorBoundary>
    </SafeAreaInsetsContext>,
  );
  expect(screen.getByText('broken screen')).toBeTruthy();
  expect(screen.queryByText('Geri dön')).toBeNull();
  expect(readErrors()).toMatchObject([{ kind: 'render', message: 'broken screen' }]);
  broken = false;
  fireEvent.click(screen.getByText('Yeniden dene'));
  expect(screen.getByText('works')).toBeTruthy();
});
