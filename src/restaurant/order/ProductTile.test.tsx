import { render, screen } from '@testing-library/react';
import { ProductTile } from './ProductTile';

test('half a portion says so on a line of its own, where no long name cuts it off', () => {
  const product = { id: '1h', name: 'Zeytinyağlı enginar dolması (yarım)', price: 82, categoryId: '1' };
  const nothing = () => {};
  render(<ProductTile product={product} category="" qty={undefined} onPress={nothing} onLongPress={nothing} />);
  expect(screen.getByText('Zeytinyağlı enginar dolması')).toBeTruthy();
  expect(screen.getByText('(yarım)')).toBeTruthy();
});
