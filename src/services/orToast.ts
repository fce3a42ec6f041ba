import { errorMessage } from '@/api/errors';
import { toast } from './toastStore';

/** What a request that belongs to no component gives, as a menu's. When it fails, the user is told, and there is nothing. */
export async function orToast<T>(failure: string, answering: Promise<T>): Promise<{ value: T } | null> {
  try {
    return { value: await answering };
  } catch (error) {
    toast.error(failure, errorMessage(error));
    return null;
  }
}
