// The call managers bring WebRTC along, which is no part of the start: they are loaded when first needed.

export function loadCalls() {
  const { calls } = require('@/calls/callManager') as typeof import('@/calls/callManager');
  return calls;
}

export function loadGroupCalls() {
  const { groupCalls } = require('@/calls/groupCallEngine') as typeof import('@/calls/groupCallEngine');
  return groupCalls;
}
