/** The small pieces that the community's screens share. */
export * from './column';
export * from './followButtons';
export * from './imageSource';
export * from './pagedList';
export * from './placeholders';
export * from './requestsCard';
export * from './userRows';
