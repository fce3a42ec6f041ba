import { fireEvent, render, screen } from '@testing-library/react';
import { RichText } from './RichText';

const HIDDEN = 'Gizli metin, göstermek için dokunun';

test('a tap on one piece of a spoiler shows all of that spoiler and no other', () => {
  const { container } = render(<RichText text="||kod *1234* bitti|| ve ||başka||" accent="#7c4dff" />);
  expect(container.textContent).toBe('▒▒▒ ▒▒▒▒ ▒▒▒▒▒ ve ▒▒▒▒▒');
  fireEvent.click(screen.getAllByLabelText(HIDDEN)[1]!);
  expect(container.textContent).toBe('kod 1234 bitti ve ▒▒▒▒▒');
  expect(screen.getAllByLabelText(HIDDEN)).toHaveLength(1);
});

test('a tap on a known name tells who it is', () => {
  const onMention = jest.fn();
  render(
    <RichText text="@Kasa ve @depo" accent="#7c4dff" mentions={[{ id: 5, username: 'KASA' }]} onMention={onMention} />,
  );
  fireEvent.click(screen.getByText('@depo'));
  expect(onMention).not.toHaveBeenCalled();
  fireEvent.click(screen.getByText('@Kasa'));
  expect(onMention).toHaveBeenCalledWith({ id: 5, username: 'kasa' });
});

test('a long text without markup is drawn whole, and code stands apart from the text around it', () => {
  const long = 'a'.repeat(9000);
  const { container, rerender } = render(<RichText text={long} accent="#7c4dff" />);
  expect(container.textContent).toBe(long);
  rerender(<RichText text={'önce\n```\nx = 1\n```\n```\ny\n``` sonra'} accent="#7c4dff" numberOfLines={1} />);
  expect([...container.firstElementChild!.children].map((part) => part.textContent)).toEqual([
    'önce',
    'x = 1',
    'y',
    ' sonra',
  ]);
});
