// The small components that every screen is built from.
export { Button, type ButtonProps, type ButtonVariant } from './kit/Button';
export { ChipRow, type ChipRowProps } from './kit/ChipRow';
export { Chip, type ChipProps, CountBadge, type CountBadgeProps } from './kit/counts';
export { EmptyState, type EmptyStateProps } from './kit/EmptyState';
export { ErrorBanner, type ErrorBannerProps } from './kit/ErrorBanner';
export { Field, type FieldProps } from './kit/Field';
export { Header, type HeaderProps } from './kit/Header';
export { haptic } from './kit/haptic';
export { IconButton, type IconButtonProps } from './kit/IconButton';
export { PlainInput, type PlainInputProps } from './kit/PlainInput';
export { Divider, Row, type RowProps, Section, type SectionProps } from './kit/rows';
export { SearchBox, type SearchBoxProps } from './kit/SearchBox';
export { ListSkeleton, Skeleton, type SkeletonProps } from './kit/Skeleton';
export { SwitchMark } from './kit/SwitchMark';
