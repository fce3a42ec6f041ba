import * as Application from 'expo-application';
import Constants from 'expo-constants';
import * as Device from 'expo-device';

export const installedVersion = (): string | null => Application.nativeApplicationVersion;
export const installedBuild = (): string | null => Application.nativeBuildVersion;
export const configuredVersion = (): string | null => Constants.expoConfig?.version ?? null;
export const configuredExtra = (): Record<string, unknown> => Constants.expoConfig?.extra ?? {};
export const deviceManufacturer = (): string | null => Device.manufacturer;
export const deviceModel = (): string | null => Device.modelName;
