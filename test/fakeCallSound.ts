// Stands for '@/platform/callSound': what calls ask of the phone's sound, and have not given back yet.

export const phone = {
  sounds: [] as string[],
  /** The phone tells the call whether the loudspeaker is on. */
  tell: (_isOn: boolean): void => {},
};

function sound(name: string): () => void {
  phone.sounds.push(name);
  return () => {
    phone.sounds.splice(phone.sounds.indexOf(name), 1);
  };
}

export function startCallSound(speaker: boolean, onSpeaker: typeof phone.tell): () => void {
  phone.tell = onSpeaker;
  return sound(speaker ? 'loud call' : 'call');
}

export const askForHeadset = async () => {};
export const chooseSpeaker = jest.fn();
export const ringBack = () => sound('ringback');
export const ring = (seconds: number) => sound(`ringtone for ${seconds} s`);
