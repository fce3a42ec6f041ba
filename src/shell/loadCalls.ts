/**
 * The one-to-one call manager, loaded when it is first needed: WebRTC, which it
 * brings along, is no part of the start.
 */
export function loadCalls() {
  const { calls } = require('@/calls/callManager') as typeof import('@/calls/callManager');
  return calls;
}
