// The small components that every screen is built from.
export { Button } from './kit/Button';
export { ChipRow } from './kit/ChipRow';
export { Chip, CountBadge } from './kit/counts';
export { EmptyLine, EmptyState } from './kit/EmptyState';
export { ErrorBanner } from './kit/ErrorBanner';
export { Field, type FieldProps } from './kit/Field';
export { FootBar } from './kit/FootBar';
export { Header, type HeaderProps } from './kit/Header';
export { haptic } from './kit/haptic';
export { IconButton, type IconButtonProps } from './kit/IconButton';
export { LoadFailure } from './kit/LoadFailure';
export { LoadingWheel } from './kit/LoadingWheel';
export { PlainInput } from './kit/PlainInput';
export { Divider, Row, type RowProps, Section } from './kit/rows';
export { SearchBox } from './kit/SearchBox';
export { Segments } from './kit/Segments';
export { ListSkeleton, Skeleton } from './kit/Skeleton';
export { SwitchMark } from './kit/SwitchMark';
