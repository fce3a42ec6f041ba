import { manufacturer, modelName } from 'expo-device';

export const deviceManufacturer = (): string | null => manufacturer;
export const deviceModel = (): string | null => modelName;
