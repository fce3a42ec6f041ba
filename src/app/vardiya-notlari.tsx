export { default } from '@/business/operations/screens/ShiftNotesScreen';
export { ErrorBoundary } from '@/shell/errorBoundary';
