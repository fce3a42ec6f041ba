/** For `useNativeDriver`: phones run animations outside the JavaScript thread, browsers cannot. */
export const offScriptThread = process.env.EXPO_OS !== 'web';
