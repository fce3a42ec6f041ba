/*
 * Reads the shift notes of the current tenant and branch, and marks one of them as resolved or
 * open again. Both hooks take their query key from the same helper, so the answer to a toggle is
 * written into the very list that useShiftNotes returns.
 */
import { useQuery } from '@tanstack/react-query';
import { getApi } from '@/api/apiFactory';
import type { ShiftNote, ShiftNoteList } from '@/api/records/restaurant';
import { putAnswer, queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { useSoleChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { useBizBranch } from '../../core/bizHooks';
import { bizKeys } from '../../core/bizKeys';

/** As many as the business home asks for, which shows the same list. */
const DAYS = 7;
const REFRESH_MS = 60_000;

/**
 * Tenant and branch are part of the key, so a switch of either reads another cache entry and does
 * not show the notes of the place before.
 */
function useNotesPlace() {
  const tenant = useSession((session) => session.tenantOverride);
  const branch = useBizBranch((state) => state.branch);
  return { branch, queryKey: bizKeys.shiftNotes(tenant, branch) };
}

export function useShiftNotes() {
  const { branch, queryKey } = useNotesPlace();
  return useQuery({ queryKey, queryFn: () => getApi().shiftNotes(DAYS, branch), refetchInterval: REFRESH_MS });
}

/** Marks a note as dealt with, or takes that back. */
export function useNoteToggle({ id, resolved }: ShiftNote) {
  const { queryKey } = useNotesPlace();
  const change = useSoleChange(`shift note ${id}`, {
    repeatable: true,
    send: (done: boolean) => getApi().shiftNoteResolve(id, done),
    // The note in the answer replaces its old copy by id, so the row changes without waiting for a
    // refetch. With no list in the cache the updater returns it as it is.
    done({ note }) {
      haptic.success();
      putAnswer<ShiftNoteList>(
        queryKey,
        (list) => list && { ...list, notes: list.notes.map((one) => (one.id === note.id ? note : one)) },
      );
      // Fetches the list again after the patch; exact keeps other keys that merely begin with this
      // one out of it.
      void queryClient.invalidateQueries({ queryKey, exact: true });
    },
    failed: () => haptic.error(),
    failure: 'Not',
  });
  // Sends the opposite of the state last rendered: an open note sends true, a resolved one false.
  return { busy: change.busy, toggle: () => change.run(!resolved) };
}
