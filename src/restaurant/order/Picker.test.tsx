/*
 * Plays the picker through from opening to the lines it hands over. Opener holds what is open, as
 * a screen would, and offers one button for the list and one for each product. The menu has a
 * plain product, a combo and a product with three groups of options. Tests work through visible
 * texts and labels, and then compare the lines that onAdd has recorded.
 */
import { fireEvent, render, screen } from '@testing-library/react';
import { useState } from 'react';
import { Text } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';
import type { CatalogProduct } from '@/api/records/restaurant';
import type { ListProps } from '@/platform/list';
import type { NewLine } from '../core/cartRules';
import { menuOf } from '../core/catalogRules';
import { Picker } from './Picker';

// The list draws only what has a size, and nothing has one here.
jest.mock('@/platform/list', () => ({
  List: ({ data, renderItem: Row }: ListProps<unknown>) =>
    data.map((item, index) => <Row key={index} {...{ item, index, data, extraData: null, type: undefined }} />),
}));

/**
 * Gives the provider its window and insets from the start, as nothing can be measured here.
 */
const metrics = { frame: { x: 0, y: 0, width: 412, height: 892 }, insets: { top: 0, right: 0, bottom: 0, left: 0 } };
const product = (id: string, name: string, more: Partial<CatalogProduct> = {}) => ({
  id,
  name,
  price: 100,
  categoryId: '1',
  ...more,
});
/**
 * A min of 1 makes the choice compulsory, and def makes it in advance. Each option adds 5 to the
 * price, and its id is ten times that of its group.
 */
const group = (id: number, name: string, min: number, def = false) => ({
  id,
  name,
  min,
  max: 1,
  options: [{ id: 10 * id, name: `${name} seçeneği`, price: 5, def }],
});
/**
 * Boy is compulsory but already chosen by default, so for Pide only Peynir and Hamur are left to
 * ask for.
 */
const menu = menuOf({
  categories: [],
  products: [
    product('1', 'Türk çayı'),
    product('2', 'Kahvaltı menüsü', { combo: true }),
    product('3', 'Pide', { groups: [1, 2, 3] }),
  ],
  option_groups: [group(1, 'Boy', 1, true), group(2, 'Peynir', 1), group(3, 'Hamur', 1)],
});

const onAdd = jest.fn<void, [NewLine]>();
/**
 * Reduces each recorded line to name, quantity, unit price and note.
 */
const added = () => onAdd.mock.calls.map(([{ name, qty, unit, note }]) => [name, qty, unit, note]);

/** The picker as a screen uses it, with buttons that open it. */
function Opener() {
  // Null is closed, 'list' opens without a product, and a product opens the picker on its details.
  const [open, setOpen] = useState<CatalogProduct | 'list' | null>(null);
  return (
    <SafeAreaProvider initialMetrics={metrics}>
      <Text onPress={() => setOpen('list')}>aç</Text>
      {menu.products.map((one) => (
        <Text key={one.id} onPress={() => setOpen(one)}>
          aç {one.id}
        </Text>
      ))}
      <Picker
        visible={open !== null}
        onClose={() => setOpen(null)}
        loading={false}
        error={null}
        {...menu}
        inCart={new Map()}
        cartCount={0}
        cartTotal={0}
        onAdd={onAdd}
        initial={open === 'list' ? null : open}
      />
    </SafeAreaProvider>
  );
}

const press = (text: string | RegExp) => fireEvent.click(screen.getByText(text));
/**
 * Null when no heading is on screen, which is how the tests tell that the picker has closed.
 */
const title = () => screen.queryAllByRole('heading')[0]?.textContent ?? null;

// Testing Library removes the rendered tree after each test, but the mock is shared and has to be
// cleared here.
beforeEach(() => {
  onAdd.mockClear();
  render(<Opener />);
});

test('the button names the first choice that is missing, and adds once all are made', () => {
  press('aç 3');
  press('Peynir seçin');
  press('Peynir seçeneği');
  press('Hamur seçin');
  expect(onAdd).not.toHaveBeenCalled();
  press('Hamur seçeneği');
  fireEvent.click(screen.getByLabelText('Artır'));
  fireEvent.change(screen.getByLabelText('Not'), { target: { value: 'az tuzlu' } });
  // The dish costs 100, and three options at 5 each, the preset one included, make it 115; two of
  // them are 230.
  press('Sepete ekle · 230,00 ₺');
  expect(added()).toEqual([['Pide', 2, 115, 'az tuzlu']]);

  // The next guest begins afresh.
  press('aç 3');
  expect(screen.getByText('Peynir seçin')).toBeTruthy();
  expect(screen.getByLabelText<HTMLInputElement>('Not').value).toBe('');
});

test('products without choices go into the cart from the list, which stays open and keeps its search', () => {
  press('aç');
  // Typed without Turkish letters, "cay" still has to find "Türk çayı".
  fireEvent.change(screen.getByLabelText('Ürün ara'), { target: { value: 'cay' } });
  expect(screen.queryByText('Pide')).toBeNull();
  press('Türk çayı');
  // The field is still there after adding, which shows that the list stayed open. Emptying it
  // brings the other products back.
  fireEvent.change(screen.getByLabelText('Ürün ara'), { target: { value: '' } });
  press('Kahvaltı menüsü');
  expect(added()).toEqual([
    ['Türk çayı', 1, 100, ''],
    ['Kahvaltı menüsü', 1, 100, ''],
  ]);
  press('Pide');
  press('← Ürün listesine dön');
  expect(title()).toBe('Ürün ekle');
});

test('opened on one product, the picker closes with what is chosen, even another one', () => {
  press('aç 1');
  press('← Ürün listesine dön');
  press('Pide');
  press('Peynir seçeneği');
  press('Hamur seçeneği');
  // The picker was opened on product 1, and that decides that it closes after adding, although the
  // line is for Pide.
  press(/^Sepete ekle/);
  expect(added()).toEqual([['Pide', 1, 115, '']]);
  expect(title()).toBeNull();
});
