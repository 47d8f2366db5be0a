import { Injectable, inject, signal } from '@angular/core';
import { Store } from '@ngrx/store';
import { Observable, Subscription, catchError, forkJoin, map, of, switchMap, tap, throwError } from 'rxjs';
import { ShowTranslatedToast, ToastType } from '../../../core/errors/toast.actions';
import { listIn } from '../../../core/http/expected-answer';
import { gatewayPath } from '../../../core/http/gateway-address';
import { GatewayRequest } from '../../../core/http/gateway-request';
import { Poller } from '../../../core/http/poll';
import {
  BaseNode,
  BusinessStructureNode,
  NodeDto,
  StructureNodes,
  asLoading,
  buildFromBaseNodes,
  withChildren,
} from './structure-node';

const isOpen = ({ isExpanded, isLoadingNode }: BusinessStructureNode) => isExpanded || isLoadingNode;
/** Long enough to see the tree come to rest. */
const MARK_AFTER = 2000;

interface Awaited {
  /** The node whose children will change. */
  readonly parent: string;
  readonly isDone: (children: readonly NodeDto[]) => boolean;
  readonly told: { readonly key: string; readonly params: Readonly<Record<string, string>> };
  /** The unit whose row is shown once it is there. */
  readonly unitId?: string;
}

/** The tree on one page: which of its nodes are open, and what is still to come from the server. */
@Injectable()
export class StructureTree {
  private readonly gateway = inject(GatewayRequest);
  private readonly poller = inject(Poller);
  private readonly store = inject(Store);
  private structureId = '';
  private loading?: Subscription;

  readonly nodes = signal<StructureNodes | null>(null);
  readonly error = signal<unknown>(null);
  readonly markedId = signal<string | null>(null);

  /** Open down to the node, if one is named, which is marked. Branches that the user has opened stay open. */
  load(structureId: string, to?: string | null): void {
    const open = new Set((this.nodes() ?? []).filter(isOpen).map(({ id }) => id));
    this.structureId = structureId;
    this.error.set(null);
    this.loading?.unsubscribe();
    const read = (node?: string | null) =>
      this.gateway.get<{ readonly structureNodes: readonly BaseNode[] }>(
        gatewayPath`api/bs/v1/structures/${structureId}/nodes`,
        { caller: 'StructureTree.load', params: { to: node } },
      );
    this.loading = read(to)
      .pipe(
        // the node has been removed since, or the tree made anew
        catchError((error: { readonly status?: unknown }) =>
          to && error.status === 404 ? read() : throwError(() => error),
        ),
        switchMap(({ structureNodes }) => this.withOpened(buildFromBaseNodes(structureNodes), open)),
      )
      .subscribe({
        next: (nodes) => {
          this.nodes.set(nodes);
          this.markedId.set(to ?? null);
        },
        error: (error: unknown) => this.error.set(error ?? true),
      });
  }

  toggle(id: string): void {
    const node = this.nodes()?.find((one) => one.id === id);
    if (!node || node.isLoadingNode) return;
    this.markedId.set(null);
    if (node.isExpanded) this.change((nodes) => withChildren(nodes, id, null));
    else this.open(id);
  }

  /** The children of a node as they are now, or a failure. */
  childrenOf(id: string): Observable<readonly NodeDto[]> {
    const path = gatewayPath`api/bs/v1/structures/${this.structureId}/nodes/${id}/children`;
    return this.gateway.get<readonly NodeDto[]>(path, { caller: 'StructureTree.childrenOf' }).pipe(map(listIn));
  }

  /** The server works later than it answers: the node loads until the change shows. */
  await({ parent, isDone, told, unitId }: Awaited): void {
    this.change((nodes) => asLoading(nodes, parent));
    this.poller.follow({ read: () => this.childrenOf(parent), until: isDone }).subscribe({
      next: (children) => {
        if (!isDone(children)) return;
        this.change((nodes) => withChildren(nodes, parent, children));
        const payload = { id: crypto.randomUUID(), type: ToastType.Success, translationKey: told.key };
        this.store.dispatch(ShowTranslatedToast({ payload: { ...payload, translationParams: told.params } }));
        const added = children.find((child) => child.unitId === unitId);
        if (added) setTimeout(() => this.markedId.set(added.id), MARK_AFTER);
        // without the unit, all above it have fewer people and positions
        else if (!this.nodes()?.some(({ isLoadingNode }) => isLoadingNode)) this.load(this.structureId);
      },
      // it went on for too long: perhaps another administrator's change hides this one
      error: () => this.load(this.structureId, parent),
    });
  }

  /** Level by level, for only an open node shows what lies below it. */
  private withOpened(nodes: StructureNodes, open: ReadonlySet<string>): Observable<StructureNodes> {
    const closed = nodes.filter(({ id, hasChildren, isExpanded }) => hasChildren && !isExpanded && open.has(id));
    if (closed.length === 0) return of(nodes);
    const left = new Set([...open].filter((id) => !closed.some((node) => node.id === id)));
    return forkJoin(closed.map(({ id }) => this.childrenOf(id).pipe(catchError(() => of(null))))).pipe(
      map((lists) => closed.reduce((all, { id }, at) => withChildren(all, id, lists[at] ?? null), nodes)),
      switchMap((opened) => this.withOpened(opened, left)),
    );
  }

  private open(id: string): void {
    this.change((nodes) => asLoading(nodes, id));
    this.childrenOf(id)
      .pipe(
        map((children): readonly NodeDto[] | null => children),
        catchError((error: unknown) => of(null).pipe(tap(() => this.error.set(error ?? true)))),
      )
      .subscribe((children) => this.change((nodes) => withChildren(nodes, id, children)));
  }

  private change(to: (nodes: StructureNodes) => StructureNodes): void {
    this.nodes.update((nodes) => nodes && to(nodes));
  }
}
