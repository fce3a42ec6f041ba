import { fireEvent, render, screen } from '@testing-library/react';
import { WebPage } from './webPage.tsx';

interface MockView {
  ref: React.Ref<object>;
  onRenderProcessGone: () => void;
  renderError: () => React.ReactNode;
}

const mockOpened = jest.fn();
const mockReload = jest.fn();

// A browser has no such registry.
jest.mock('react-native-web/dist/index', () => ({ TurboModuleRegistry: { get: () => ({}) } }));
jest.mock('react-native-webview', () => ({
  WebView({ ref, onRenderProcessGone, renderError }: MockView) {
    const { useEffect, useImperativeHandle } = require('react');
    useImperativeHandle(ref, () => ({ reload: mockReload }));
    useEffect(() => mockOpened(), []);
    return (
      <>
        <button type="button" onClick={onRenderProcessGone} aria-label="end" />
        {renderError()}
      </>
    );
  },
}));

test('a page that the phone has ended begins anew, but not for ever', () => {
  const onError = jest.fn();
  render(<WebPage source={{ uri: 'https://ornek.example' }} onError={onError} />);
  for (const opened of [1, 2, 3, 4]) {
    expect(mockOpened).toHaveBeenCalledTimes(opened);
    expect(onError).not.toHaveBeenCalled();
    fireEvent.click(screen.getByLabelText('end'));
  }
  expect(mockOpened).toHaveBeenCalledTimes(4);
  expect(onError).toHaveBeenCalledTimes(1);
});

test('a page that did not open says so in Turkish, and can be tried again', () => {
  render(<WebPage source={{ uri: 'https://ornek.example' }} />);
  expect(screen.getByText(/^Sayfa açılamadı/)).toBeTruthy();
  fireEvent.click(screen.getByText('Yeniden dene'));
  expect(mockReload).toHaveBeenCalledTimes(1);
});
