export { default } from '@/account/support/HataKayitlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
