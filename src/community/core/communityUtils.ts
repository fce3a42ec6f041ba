/** The community's rules and texts. None of them needs a screen, so tests and the test server use them, too. */

export * from './communityErrors';
export * from './communityFigures';
export * from './communityRoutes';
export * from './draftRules';
export * from './post/captionRules';
export * from './post/postRules';
