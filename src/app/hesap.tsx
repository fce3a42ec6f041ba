export { default } from '@/account/settings/HesapAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
