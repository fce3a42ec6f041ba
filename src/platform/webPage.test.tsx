import { fireEvent, render, screen } from '@testing-library/react';
import { WebPage } from './webPage.tsx';

const mockOpened = jest.fn();

// A browser has no such registry.
jest.mock('react-native-web/dist/index', () => ({ TurboModuleRegistry: { get: () => ({}) } }));
jest.mock('react-native-webview', () => ({
  WebView({ onRenderProcessGone }: { onRenderProcessGone: () => void }) {
    require('react').useEffect(() => mockOpened(), []);
    return <button type="button" onClick={onRenderProcessGone} />;
  },
}));

test('a page that the phone has ended begins anew, but not for ever', () => {
  const onError = jest.fn();
  render(<WebPage source={{ uri: 'https://ornek.example' }} onError={onError} />);
  for (const opened of [1, 2, 3, 4]) {
    expect(mockOpened).toHaveBeenCalledTimes(opened);
    expect(onError).not.toHaveBeenCalled();
    fireEvent.click(screen.getByRole('button'));
  }
  expect(mockOpened).toHaveBeenCalledTimes(4);
  expect(onError).toHaveBeenCalledTimes(1);
});
