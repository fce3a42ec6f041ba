export { default } from '@/account/screens/HataKayitlari';
export { ErrorBoundary } from '@/shell/errorBoundary';
