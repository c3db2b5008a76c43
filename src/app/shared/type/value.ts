/** A number as a channel delivers it: absent until the site has told it. Absent is never 0. */
export type Value = number | null | undefined;
