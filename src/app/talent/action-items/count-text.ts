import { ActionItem } from './action-item.model';

/** What is open between the user and somebody: "Me — 2, Priya — 1". */
export function actionItemCountText(
  openItems: readonly ActionItem[],
  me: { readonly id: string; readonly name: string },
  them: { readonly id: string; readonly name: string },
): string {
  const count = (assignee: string, subject: string): number =>
    openItems.filter((item) => item.assignee === assignee && item.subject === subject).length;
  const counts = [
    { name: me.name, open: count(me.id, them.id) },
    { name: them.name, open: count(them.id, me.id) },
  ];
  return counts
    .filter(({ open }) => open > 0)
    .map(({ name, open }) => `${name} — ${open}`)
    .join(', ');
}
