import { actionSheet } from './actionSheets';

/** Tells what a toast of two lines has no room for. It stays until it has been read. */
export const tellAtLength = (title: string, message: string): void =>
  actionSheet.show({ title, message, options: [{ label: 'Tamam', onPress() {} }] });
