// Imported by name: a browser then runs these packages when they are first asked, and one of them is slow to start.
import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';
import Constants from 'expo-constants';
import { manufacturer, modelName } from 'expo-device';

export const installedVersion = (): string | null => nativeApplicationVersion;
export const installedBuild = (): string | null => nativeBuildVersion;
export const configuredVersion = (): string | null => Constants.expoConfig?.version ?? null;
export const configuredExtra = (): Record<string, unknown> => Constants.expoConfig?.extra ?? {};
export const deviceManufacturer = (): string | null => manufacturer;
export const deviceModel = (): string | null => modelName;
