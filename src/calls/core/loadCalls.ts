// The call managers bring WebRTC along, which is no part of the start: they are loaded when first needed.

export function loadCalls() {
  const { calls } = require('../callManager') as typeof import('../callManager');
  return calls;
}

export function loadGroupCalls() {
  const { groupCalls } = require('../groupCallEngine') as typeof import('../groupCallEngine');
  return groupCalls;
}
