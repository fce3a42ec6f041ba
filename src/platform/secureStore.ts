import * as SecureStore from 'expo-secure-store';

// Readable after the first unlock, because a push can start the app while the phone is locked.
const options: SecureStore.SecureStoreOptions = { keychainAccessible: SecureStore.AFTER_FIRST_UNLOCK };

export function secureGet(key: string): Promise<string | null> {
  return SecureStore.getItemAsync(key, options);
}

export function secureSet(key: string, value: string): Promise<void> {
  return SecureStore.setItemAsync(key, value, options);
}

export function secureDelete(key: string): Promise<void> {
  return SecureStore.deleteItemAsync(key, options);
}
