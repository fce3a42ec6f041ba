/*
 * Feeds the attention card from three separate queries: tables, products running out and shift
 * notes. Whatever data has arrived goes into one list, with undefined for the rest, so one slow or
 * failed query does not hold back the others. Queries that never loaded are named together in a
 * single retry note inside the card.
 */
import { type Href, router } from 'expo-router';
import { ApiError } from '@/api/errors';
import { trUpper } from '@/api/formatters';
import { useBizBranch } from '../../core/bizHooks';
import { ROUTES } from '../../core/bizRoutes';
import { AttentionCard } from './AttentionCard';
import { FailedNote } from './FailedNote';
import { attentionItems } from './homeForecasts';
import { useRunout, useShiftNotes, useTables } from './homeQueries';

interface Source {
  isLoadingError: boolean;
  error: Error | null;
}

/** Whether trying again can help. It cannot where the server is too old for the question, or the role may not ask. */
const isMissing = ({ isLoadingError, error }: Source): boolean =>
  isLoadingError && !(error instanceof ApiError && error.status >= 400 && error.status < 500);

export function AttentionBlock() {
  const branch = useBizBranch((state) => state.branch);
  const tables = useTables();
  const runout = useRunout();
  const notes = useShiftNotes();
  const items = attentionItems({
    tables: tables.data?.tables,
    runout: runout.data,
    runoutAt: runout.dataUpdatedAt,
    notes: notes.data,
    tableHref: (code) => ROUTES.waiterTable(code, branch),
    menuHref: ROUTES.menu,
    notesHref: ROUTES.shiftNotes,
  });
  // After a failed refetch the earlier data still feeds the list, so only a failed first load is
  // named. Tables and notes missing give "masalar, vardiya notları", shown with a capital M.
  const missing = [
    isMissing(tables) && 'masalar',
    isMissing(runout) && 'biten ürünler',
    isMissing(notes) && 'vardiya notları',
  ]
    .filter(Boolean)
    .join(', ');
  return (
    <AttentionCard
      items={items}
      onAll={() => router.navigate(ROUTES.hub as Href)}
      note={missing !== '' && <FailedNote inCard what={trUpper(missing[0]!) + missing.slice(1)} />}
    />
  );
}
