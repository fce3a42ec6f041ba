export { default } from '@/business/staff/ShiftNotesScreen';
export { ErrorBoundary } from '@/ui/errorBoundary';
