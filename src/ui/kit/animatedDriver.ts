/** React Native's own animated values run off the script thread on the phone; a browser has only one. */
export const offScriptThread = process.env.EXPO_OS !== 'web';
