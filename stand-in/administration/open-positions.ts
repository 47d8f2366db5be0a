import type { Structure } from './structure-book';

/** Positions below a node that nobody holds. The position service isn't part of this machine's peers yet. */
export const openPositionsOf = (_structure: Structure, _nodeId: string): number => 0;
