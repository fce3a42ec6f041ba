export { default } from '@/account/HataKayitlari';
export { ErrorBoundary } from '@/ui/errorBoundary';
