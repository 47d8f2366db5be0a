/** Something to do about an entry. */
export interface SuggestedTask {
  readonly id: number;
  readonly title: string;
}

/** What has happened to somebody of the manager's team. */
export interface TeamNewsItem {
  readonly teamNewsId: number;
  readonly eeid: string;
  readonly coid?: string | null;
  readonly employeeName: string;
  readonly shortTitle: string;
  readonly title: string;
  readonly date: string;
  readonly dueDate?: string | null;
  /** Only with an entry's own answer, as the description is. */
  readonly suggestedTasks?: readonly SuggestedTask[];
  readonly description?: string;
  /** Added here. */
  readonly employeeId: string;
  readonly employeeInitials: string;
}

export interface TeamNewsPage {
  readonly items: readonly TeamNewsItem[];
  readonly nextCursor?: string | null;
}

export interface SuggestedTaskDetails {
  readonly id: number;
  readonly title: string;
  /** Markup, which may hold links. */
  readonly description?: string | null;
  /** Its description is not for people. */
  readonly isSystem?: boolean;
}
