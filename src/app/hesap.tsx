export { default } from '@/account/HesapAyarlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
