import { fireEvent, render, screen } from '@testing-library/react';
import { SeekBar, type SeekBarProps } from './SeekBar';
import { Viewers } from './Viewers';

jest.mock('@/api/apiFactory', () => ({ getApi: () => ({}) }));

const onSeek = jest.fn();
beforeEach(() => onSeek.mockClear());
const bar = (props: Partial<SeekBarProps>) => (
  <SeekBar value={0} duration={100} onSeek={onSeek} accent="#7c4dff" {...props} />
);
const slider = () => screen.getByRole('slider', { name: 'Video konumu' });

test('keys move through the film by ten seconds, within its ends', () => {
  const { rerender } = render(bar({ value: 95 }));
  fireEvent.keyDown(slider(), { key: 'ArrowRight' });
  rerender(bar({ value: 4 }));
  fireEvent.keyDown(slider(), { key: 'ArrowLeft' });
  expect(onSeek.mock.calls).toEqual([[100], [0]]);
  expect(slider().getAttribute('aria-valuetext')).toBe('0:04 / 1:40');
});

test('nothing moves without control, or before the length is known', () => {
  const { rerender } = render(bar({ disabled: true }));
  fireEvent.keyDown(slider(), { key: 'ArrowRight' });
  rerender(bar({ duration: 0 }));
  fireEvent.keyDown(slider(), { key: 'ArrowRight' });
  expect(onSeek).not.toHaveBeenCalled();
  expect(screen.getByText('--:--')).toBeTruthy();
});

test('many viewers are counted, a single one is named', () => {
  const viewers = ['Ayşe', 'Mert', 'Zeynep'].map((name, index) => ({ id: index + 1, name, avatar: null }));
  const { rerender } = render(<Viewers viewers={viewers} max={2} />);
  expect(screen.getByText('+1')).toBeTruthy();
  expect(screen.getByLabelText('3 kişi izliyor: Ayşe, Mert, Zeynep')).toBeTruthy();
  rerender(<Viewers viewers={viewers.slice(0, 1)} />);
  expect(screen.getByText('Ayşe izliyor')).toBeTruthy();
});
