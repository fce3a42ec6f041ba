/*
 * Runs the cart store against the session store, so that signing in and out is what keeps or
 * clears the carts. Both tests share that one store: the second does not sign in and begins with
 * what the first has left.
 */
import type { Me } from '@/api/records/session';
import { useSession } from '@/api/sessionStore';
import { addToCart } from './cartRules';
import { cartKey, useWaiterCarts } from './waiterCarts';

const KEY = cartKey(null, null, 'A1');
const tea = { productId: '1', name: 'Çay', unit: 30, qty: 1, note: '', options: [], optionNames: [] };
const addTea = () => useWaiterCarts.getState().set(KEY, (cart) => addToCart(cart, tea));
const waiter = (id: number) => ({ user: { id } }) as Me;

test('the carts of a table belong to the person who filled them', async () => {
  const { signIn, signOut, setMe } = useSession.getState();
  await signIn('token', waiter(1));
  addTea();
  // The same product with the same options and note: one line with qty 2, not two lines.
  addTea();
  expect(useWaiterCarts.getState().carts[KEY]).toMatchObject([{ qty: 2 }]);

  await signOut();
  await signIn('token', waiter(1));
  setMe(waiter(1));
  expect(useWaiterCarts.getState().carts).toHaveProperty([KEY]);

  await signOut();
  await signIn('token', waiter(2));
  expect(useWaiterCarts.getState().carts).toEqual({});
});

test('a table without lines has no cart', () => {
  addTea();
  useWaiterCarts.getState().set(KEY, () => []);
  expect(useWaiterCarts.getState().carts).not.toHaveProperty([KEY]);
});
