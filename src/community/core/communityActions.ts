/** What can be done with people and posts, each with its question, its request and what follows from it. */
export * from './peopleActions';
export * from './post/postActions';
