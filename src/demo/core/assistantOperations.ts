/*
 * Builds the assistant operations from their names alone and leaves their behaviour to
 * `comingOperations`.
 */
import type { AssistantOperations } from '@/api/records/assistant';
import { comingOperations } from './answering';
import type { MockApi } from './MockApi';

export const assistantOperations = (_mock: MockApi): AssistantOperations =>
  comingOperations<AssistantOperations>(['kioMessages', 'kioAsk', 'kioClear']);
