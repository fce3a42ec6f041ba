export type SoundName = 'send' | 'receive' | 'reward' | 'error' | 'tap' | 'welcome';

export type ChatSoundEvent =
  SoundName | 'record_start' | 'record_stop' | 'record_cancel' | 'voice_play' | 'voice_finish';

export function playChatSound(_event: ChatSoundEvent): void {}

export function preloadSfx(_names: readonly SoundName[] = ['send', 'receive', 'reward', 'tap']): void {}
