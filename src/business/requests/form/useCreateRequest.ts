import { router, useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { getApi } from '@/api/apiFactory';
import { ApiError, errorMessage, type FieldMessages } from '@/api/errors';
import type { MaterialRequest, MaterialRequestInput } from '@/api/records/operations';
import { queryClient } from '@/api/serverCache';
import type { Attempt } from '@/api/serverClock';
import { useSession } from '@/api/sessionStore';
import { sendOnce } from '@/services/sendOnce';
import { toast } from '@/services/toastStore';
import { useChange } from '@/services/useChange';
import { haptic } from '@/ui/uiKit';
import { bizKeys } from '../../core/bizKeys';
import { invalidateBiz, ROUTES } from '../../core/bizRoutes';

const DOUBT_MS = 8000;

interface Created {
  request: MaterialRequest;
  sent: Attempt;
}

/** Sends the request and opens it. `onFaults` gets what the server has found wrong with the fields. */
export function useCreateRequest(onFaults: (messages: FieldMessages) => void) {
  const tenant = useSession((session) => session.tenantOverride);
  const [form] = useState(Date.now);
  const [sentId, setSentId] = useState<number | null>(null);
  const isInFront = useIsFocused();
  // Once the form knows that nothing is lost any more. A call or a notice may have opened another screen over it.
  useEffect(() => {
    if (sentId !== null && isInFront) router.replace(ROUTES.request(sentId));
  }, [sentId, isInFront]);
  const create = useChange<MaterialRequestInput, Created>({
    send: (input) => createOnce(input, form),
    done(created, input) {
      const { request } = created;
      queryClient.setQueryData(bizKeys.materialRequest(request.id, tenant), request);
      invalidateBiz('material-requests', 'inbox', 'summary');
      haptic.success();
      toast.success('Talep gönderildi', `${request.number} · ${request.branch.name}`);
      void lookForTwin(input, created);
    },
    onScreen: ({ request }) => setSentId(request.id),
    failed(error) {
      haptic.error();
      const status = error instanceof ApiError ? error.status : 0;
      if (status < 400 || status >= 500) {
        tellOfDoubt(error);
        return false;
      }
      if (status === 422 && error instanceof ApiError && error.fields) onFaults(error.fields);
      toast.error('Talep gönderilemedi', errorMessage(error));
      return false;
    },
  });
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

/** The server knows no key for a request: without an answer, the newest ones are looked through for it. */
const createOnce = (input: MaterialRequestInput, form: number): Promise<Created> =>
  sendOnce({
    key: `new material request ${form} ${JSON.stringify(input)}`,
    send: async (sent) => ({ request: await getApi().createMaterialRequest(input), sent }),
    async find(_, sent) {
      const request = await findCreated(input, (created) => sent.made(created));
      return request && { request, sent };
    },
  });

async function findCreated(
  input: MaterialRequestInput,
  isOurs: (created: { at: string }) => boolean,
): Promise<MaterialRequest | null> {
  const { me, tenantOverride } = useSession.getState();
  const { requests } = await getApi().materialRequests({ branch: input.branch_id });
  const candidates = requests.filter(
    ({ id, requested_by, item_count, created_at }) =>
      requested_by === me?.user.name &&
      item_count === input.items.length &&
      isOurs({ at: created_at }) &&
      // What this phone has opened is another one.
      !queryClient.getQueryData(bizKeys.materialRequest(id, tenantOverride)),
  );
  for (const { id } of candidates) {
    const request = await getApi().materialRequest(id);
    if (hasSameLines(request, input)) return request;
  }
  return null;
}

/**
 * The network layer may send a request again by itself when the connection breaks before the answer. The server then has
 * it twice, and the depot would prepare both.
 */
async function lookForTwin(input: MaterialRequestInput, { request, sent }: Created): Promise<void> {
  // The request itself is there, and the list shows everything.
  const twin = await findCreated(input, (created) => sent.madeBoth(created, { at: request.created_at })).catch(
    () => null,
  );
  if (!twin?.can.cancel) return;
  haptic.warning();
  toast.show({
    kind: 'info',
    title: 'Talep iki kez oluştu',
    body: `${twin.number} fazla, iptal edebilirsiniz.`,
    duration: DOUBT_MS,
    action: { label: 'Fazlayı iptal et', onPress: () => void cancelTwin(twin) },
  });
}

async function cancelTwin({ id }: MaterialRequest): Promise<void> {
  try {
    const { message } = await getApi().transitionMaterialRequest(id, { action: 'cancel' });
    toast.success(message);
  } catch (error) {
    toast.error('Yapılamadı', errorMessage(error));
  }
  invalidateBiz('material-requests', 'material-request', 'inbox', 'summary');
}

const hasSameLines = ({ items }: MaterialRequest, input: MaterialRequestInput): boolean =>
  input.items.every(({ product_id, quantity }) =>
    items.some((item) => item.product_id === product_id && item.quantity === quantity),
  );
