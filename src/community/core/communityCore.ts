/** What the community's screens share: cached answers, changes and their failures. */
export * from './communityKeys';
export * from './communityQueries';
export * from './communityToggles';
export * from './communityWrites';
export * from './useCommunityList';
