import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../configuration/environment';
import { listIn } from '../http/expected-answer';
import { gatewayPath } from '../http/gateway-address';
import { GatewayRequest } from '../http/gateway-request';
import { joinEmployeeId } from '../ids/employee-id';
import { TeamNewsItem, TeamNewsPage } from './team-news.model';

type Sent = Omit<TeamNewsItem, 'employeeId' | 'employeeInitials'>;

function countIn(answer: number | { readonly count: number } | null): number {
  const count = typeof answer === 'number' ? answer : answer?.count;
  if (typeof count !== 'number') throw new Error('The answer holds no count.');
  return count;
}

/** What happened to the people of a manager's team. Employees are named by their numbers. */
@Injectable({ providedIn: 'root' })
export class TeamNewsService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getUnreadTeamNewsCount(): Observable<number> {
    return this.gateway.get<number>(gatewayPath`api/v1/team-news/unread/count`).pipe(map(countIn));
  }

  getUnreadEmployeeNewsCount(eeid: string): Observable<number> {
    return this.gateway.get<number>(gatewayPath`api/v1/team-news/employee/${eeid}/unread/count`).pipe(map(countIn));
  }

  getTeamNews(cursor?: string | null, limit = this.pageSize): Observable<TeamNewsPage> {
    return this.gateway
      .get<{ items: Sent[]; nextCursor?: string | null } | null>(gatewayPath`api/v1/team-news/`, {
        params: { limit, cursor: cursor || undefined },
      })
      .pipe(
        map((answer) => ({ ...answer, items: listIn(answer?.items).map((item) => this.normalizeTeamNewsItem(item)) })),
      );
  }

  /** Pages are counted from 1. */
  getEmployeeNews(eeid: string, page: number, limit = this.pageSize): Observable<readonly TeamNewsItem[]> {
    return this.gateway
      .get<Sent[] | null>(gatewayPath`api/v1/team-news/employee/${eeid}`, { params: { limit, page } })
      .pipe(map((answer) => listIn(answer).map((item) => this.normalizeTeamNewsItem(item))));
  }

  markAllNewsAsRead(): Observable<unknown> {
    return this.gateway.post(gatewayPath`api/v1/team-news/read`, null);
  }

  markEmployeeNewsAsRead(eeid: string): Observable<unknown> {
    return this.gateway.post(gatewayPath`api/v1/team-news/employee/${eeid}/read`, null);
  }

  getDetails(teamNewsId: number): Observable<TeamNewsItem> {
    return this.gateway.get<Sent | null>(gatewayPath`api/v1/team-news/${teamNewsId}`).pipe(
      map((answer) => {
        if (!answer?.teamNewsId) throw new Error('The answer holds no team news.');
        return { ...this.normalizeTeamNewsItem(answer), description: answer.title };
      }),
    );
  }

  normalizeTeamNewsItem(item: Sent): TeamNewsItem {
    return {
      ...item,
      employeeId: item.coid ? joinEmployeeId(item.eeid, item.coid) : item.eeid,
      employeeInitials: this.computeEmployeeInitials(item.employeeName),
    };
  }

  /** Of the first two words, whatever follows them. */
  computeEmployeeInitials(name: string | null | undefined): string {
    const [first = '', second = ''] = (name ?? '').split(' ');
    return [first, second].map((word) => [...word][0] ?? '').join('');
  }
}
