/*
 * Sends a new material request, reports the outcome and replaces the form with the request that
 * was created. A success fills the cache and stores the id, and an effect navigates once the form
 * is in front. Failures split in two: a refusal by the server goes to the form and a toast, while
 * anything without a clear answer warns that the request may exist all the same. `createOnce`
 * looks for such a request before it is taken as failed.
 */
import { router, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, type FieldMessages } from '@/api/errors';
import type { MaterialRequest, MaterialRequestInput } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';
import { invalidateBiz, ROUTES } from '../../core/bizRoutes';

const DOUBT_MS = 8000;

/** Sends the request and opens it. `onFaults` gets what the server has found wrong with the fields. */
export function useCreateRequest(onFaults: (messages: FieldMessages) => void) {
  const tenant = useSession((session) => session.tenantOverride);
  // The time of mounting goes into the key of `sendOnce`, so the same goods asked for in a form
  // opened later count as a new request.
  const [form] = useState(Date.now);
  const [sentId, setSentId] = useState<number | null>(null);
  const isInFront = useIsFocused();
  // Not in `onScreen`: the form would still ask whether to leave it, and a call may have opened a screen over it.
  useEffect(() => {
    // Waits for focus: with another screen on top, the replacement happens when the user comes
    // back to the form.
    if (sentId !== null && isInFront) router.replace(ROUTES.request(sentId));
  }, [sentId, isInFront]);
  const create = useChange<MaterialRequestInput, MaterialRequest>({
    send: (input) => createOnce(input, form),
    done(request) {
      // Stored under the request's own key before the screen opens, so that the details are there
      // at once.
      queryClient.setQueryData(bizKeys.materialRequest(request.id, tenant), request);
      invalidateBiz('material-requests', 'inbox', 'summary');
      haptic.success();
      toast.success('Talep gönderildi', `${request.number} · ${request.branch.name}`);
    },
    onScreen: ({ id }) => setSentId(id),
    failed(error) {
      haptic.error();
      const status = error instanceof ApiError ? error.status : 0;
      // Errors other than `ApiError` have status 0 and land here with the 5xx ones: the request
      // may have been stored. A 4xx is a definite refusal.
      if (status < 400 || status >= 500) {
        tellOfDoubt(error);
        return false;
      }
      if (status === 422 && error instanceof ApiError && error.fields) onFaults(error.fields);
      toast.error('Talep gönderilemedi', errorMessage(error));
      return false;
    },
  });
  // Stays busy after success until the form is gone, which keeps the button from sending again.
  return { send: create.run, busy: create.busy || sentId !== null };
}

function tellOfDoubt(error: unknown): void {
  invalidateBiz('material-requests', 'inbox');
  toast.show({
    kind: 'error',
    title: 'Gönderilemedi',
    body: `${errorMessage(error)} Talep yine de oluşmuş olabilir; yeniden göndermeden önce listeyi kontrol edin.`,
    duration: DOUBT_MS,
    action: { label: 'Listeyi aç', onPress: () => router.push(ROUTES.requests) },
  });
}

/** Without an answer, looks for the request among the newest ones: the server would take a second one for a new one. */
const createOnce = (input: MaterialRequestInput, form: number): Promise<MaterialRequest> =>
  sendOnce({
    key: `new material request ${form} ${JSON.stringify(input)}`,
    send: () => getApi().createMaterialRequest(input),
    async find(_, sent) {
      const me = useSession.getState().me?.user.name;
      const { requests } = await getApi().materialRequests({ branch: input.branch_id });
      // Narrows the list to the user's own requests whose time fits this sending; only these are
      // fetched in full, one after another, until one has the same lines.
      const own = requests.filter((one) => one.requested_by === me && sent.made({ at: one.created_at }));
      for (const { id } of own) {
        const request = await getApi().materialRequest(id);
        if (hasSameLines(request, input)) return request;
      }
      return null;
    },
  });

/**
 * The order of lines does not matter. Equal counts rule out a request with further products.
 */
const hasSameLines = ({ items }: MaterialRequest, input: MaterialRequestInput): boolean =>
  items.length === input.items.length &&
  input.items.every(({ product_id, quantity }) =>
    items.some((item) => item.product_id === product_id && item.quantity === quantity),
  );
