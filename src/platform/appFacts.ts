import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import Constants from 'expo-constants';

export const installedVersion = (): string | null => nativeApplicationVersion;
export const installedBuild = (): string | null => nativeBuildVersion;
export const configuredVersion = (): string | null => Constants.expoConfig?.version ?? null;
export const configuredExtra = (): Record<string, unknown> => Constants.expoConfig?.extra ?? {};
