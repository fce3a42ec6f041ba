import { useState } from 'react';
import { View } from 'react-native';
import { ApiError, errorMessage } from '@/api/errors';
import type { CatalogProduct, VoiceOrderAnswer } from '@/api/records/restaurant';
import { QueryError } from '@/business/core/biz';
import { toast } from '@/services/toastStore';
import { TapShield } from '@/ui/TapShield';
import { layout } from '@/ui/theme';
import { haptic, ListSkeleton } from '@/ui/uiKit';
import { addToCart, lineOf, type NewLine } from '../core/cartRules';
import { isSoldOut, menuOf, voiceToCart } from '../core/catalogRules';
import { useWaiterPlace } from '../core/useWaiterPlace';
import { useWaiterCatalog, useWaiterTable } from '../core/waiterQueries';
import { CartSheet } from './CartSheet';
import { GuestWarning } from './GuestWarning';
import { OrderBar } from './OrderBar';
import { Picker } from './Picker';
import { StrandedCart } from './StrandedCart';
import { TableHeader } from './TableHeader';
import { TableMenu } from './TableMenu';
import { TableSheet } from './TableSheet';
import { useSendOrder } from './useSendOrder';
import { useTableCart } from './useTableCart';
import { useTableGuests } from './useTableGuests';
import { VoicePanel } from './VoicePanel';

type Opened = 'search' | 'table' | 'cart';

/** Takes the order of one table. */
export function TableScreen({ code }: { code: string }) {
  const { branch } = useWaiterPlace();
  const query = useWaiterTable(code);
  const catalog = useWaiterCatalog();
  const menu = catalog.data && menuOf(catalog.data);
  const menuError = catalog.error && errorMessage(catalog.error);
  const cart = useTableCart(code);
  const order = useSendOrder(code, menu);

  const [opened, setOpened] = useState<Opened | null>(null);
  const [picked, setPicked] = useState<CatalogProduct | null>(null);
  const [spoken, setSpoken] = useState<VoiceOrderAnswer | null>(null);

  const add = (...lines: NewLine[]) => cart.change((present) => lines.reduce(addToCart, present));
  const close = () => setOpened(null);

  const tap = (product: CatalogProduct) => {
    haptic.select();
    if (product.combo || menu?.groupsOf(product).length) setPicked(product);
    else add(lineOf(product, []));
  };

  const linesOf = (answer: VoiceOrderAnswer) => (menu ? voiceToCart(answer.lines, menu.byId, menu.groupsOf) : []);
  const hear = (answer: VoiceOrderAnswer) => {
    setSpoken(answer);
    if (!menu || linesOf(answer).length) return;
    const { unknown } = answer;
    const missing = unknown.length ? `Menüde yok: ${unknown.join(', ')}` : 'Ürün adlarını menüdeki gibi söyleyin.';
    toast.info('Ürün bulunamadı', missing);
  };
  const takeSpoken = (next: Opened | null) => {
    if (spoken) add(...linesOf(spoken));
    setSpoken(null);
    setOpened(next);
  };

  const isGone = query.error instanceof ApiError && query.error.status === 404;
  const table = isGone ? undefined : query.data?.table;

  const isWriting = cart.count > 0 || picked !== null || opened === 'search' || spoken !== null;
  const guests = useTableGuests(code, { table, readAt: query.dataUpdatedAt, isWriting, lines: cart.lines });
  const stranded = isGone ? cart.lines : guests.theirs;
  const isStranded = (isGone || guests.haveLeft) && stranded.length > 0 && !order.sending;
  return (
    <View style={layout.fill}>
      <TableHeader code={code} table={table} onOpen={() => setOpened('table')} onSearch={() => setOpened('search')} />
      {!table && !query.error && <ListSkeleton rows={5} avatar={0} />}
      {!table && query.error && <QueryError error={query.error} onRetry={() => void query.refetch()} record />}
      {isStranded && (
        <>
          <StrandedCart code={code} lines={stranded} table={table} onStay={guests.stay} />
          <TapShield />
        </>
      )}
      {table && !isStranded && (
        <>
          <GuestWarning note={table.guest?.note} onPress={() => setOpened('table')} />
          {spoken && (
            <VoicePanel
              spoken={spoken}
              lines={linesOf(spoken)}
              onAdd={() => {
                haptic.success();
                takeSpoken(null);
              }}
              onCorrect={() => takeSpoken('cart')}
            />
          )}
          <TableMenu
            menu={menu}
            loading={catalog.isLoading}
            error={menuError}
            onRetry={() => void catalog.refetch()}
            inCart={cart.byProduct}
            onPress={tap}
            onLongPress={setPicked}
          />
          <OrderBar
            branch={branch}
            cart={cart}
            sending={order.sending}
            unknown={order.unknown}
            ready={table.ready_tickets?.length ?? 0}
            soldOut={[...new Set(cart.lines.filter((line) => isSoldOut(menu, line)).map(({ name }) => name))]}
            onSend={() => {
              guests.accept();
              order.send();
            }}
            onCart={() => setOpened('cart')}
            onReady={() => setOpened('table')}
            onVoice={hear}
          />
          {/* The products move under the finger when what stands above them comes or goes, or one has sold out. */}
          <TapShield key={[spoken !== null, table.guest?.note, ...(menu?.products ?? []).map(({ id }) => id)].join()} />
        </>
      )}
      {table && <TableSheet visible={opened === 'table'} onClose={close} table={table} menu={menu} cart={cart} />}
      <CartSheet visible={opened === 'cart'} onClose={close} cart={cart} menu={menu} />
      <Picker
        visible={opened === 'search' || picked !== null}
        onClose={() => {
          close();
          setPicked(null);
        }}
        loading={catalog.isLoading}
        error={menuError}
        categories={menu?.categories ?? []}
        products={menu?.products ?? []}
        groupsOf={menu?.groupsOf ?? (() => [])}
        inCart={cart.byProduct}
        cartCount={cart.count}
        cartTotal={cart.total}
        initial={picked}
        onAdd={(line) => {
          haptic.select();
          add(line);
        }}
      />
    </View>
  );
}
