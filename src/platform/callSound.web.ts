export const askForHeadset = async () => {};
export const startCallSound = () => () => {};
export const chooseSpeaker = () => {};
export const hasTakenSound = () => false;
export const ringBack = () => null;
export const ring = () => null;
