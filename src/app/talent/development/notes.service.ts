import { Injectable, inject } from '@angular/core';
import { Observable, map } from 'rxjs';
import { ENVIRONMENT } from '../../core/configuration/environment';
import { parseInstant } from '../../core/dates/instant';
import { gatewayPath } from '../../core/http/gateway-address';
import { GatewayRequest } from '../../core/http/gateway-request';
import { EditNotePayload, ListAnswer, Note, NoteList, NoteToBeCreated } from './development.model';
import { splitEmployeeId } from '../../core/ids/employee-id';
import { listIn, recordIn } from './talent-answers';

/** What has been written down about people, their goals and their competencies. */
@Injectable({ providedIn: 'root' })
export class NotesService {
  private readonly gateway = inject(GatewayRequest);
  private readonly pageSize = inject(ENVIRONMENT).defaultPageSize;

  getNotes(list: NoteList, page = 1, limit = this.pageSize): Observable<ListAnswer<Note>> {
    const isOfTeam = 'teamGoalId' in list;
    const path = isOfTeam
      ? gatewayPath`api/v1/talent/team-goals/${list.teamGoalId}/notes`
      : gatewayPath`api/v1/talent/employees/${list.employeeId}/notes`;
    const filter = isOfTeam ? {} : { parentId: list.parentId, type: list.types?.join() };
    return this.gateway.get<unknown>(path, { params: { page, limit, ...filter }, keepError: true }).pipe(
      map((answer) => listIn<Note>(answer)),
      map((answer) => ({
        ...answer,
        items: answer.items.map((note) => toNote(note, isOfTeam ? note.forEeid : list.employeeId)),
      })),
    );
  }

  getNote(employeeId: string, id: string, type: string): Observable<Note> {
    return this.gateway
      .get<unknown>(gatewayPath`api/v1/talent/employees/${employeeId}/notes/${id}`, {
        params: { type },
        keepError: true,
      })
      .pipe(map((answer) => toNote(recordIn<Note>(answer), employeeId)));
  }

  createNote(employeeId: string, note: NoteToBeCreated): Observable<Note | null> {
    const { eeid } = splitEmployeeId(employeeId);
    return this.gateway.post(gatewayPath`api/v1/talent/employees/${eeid}/notes`, note, { keepError: true });
  }
  updateNote(employeeId: string, note: EditNotePayload): Observable<Note | null> {
    return this.gateway.put(gatewayPath`api/v1/talent/employees/${employeeId}/notes/${note.id}`, note, {
      keepError: true,
    });
  }
  deleteNote({ employeeId, id, type }: Note): Observable<unknown> {
    return this.gateway.delete(gatewayPath`api/v1/talent/employees/${employeeId}/notes/${id}`, {
      params: { type },
      keepError: true,
    });
  }
}

const toNote = (note: Note, employeeId: string): Note => ({
  ...note,
  employeeId,
  createDate: parseInstant(note.createDate),
});
