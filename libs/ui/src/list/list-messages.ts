/**
 * Fixed texts that lists can show when loading their entries fails.
 */
export const StreamScrollerMessages = {
  GRPC_ERROR: 'There was an issue loading this stream',
  NETWORK_ERROR: 'Network Error',
} as const;

export const PagedScrollerMessages = { FETCH_ERROR: 'Error fetching content' } as const;
