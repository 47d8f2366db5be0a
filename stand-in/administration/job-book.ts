/*
 * Keeps one company's two job lists and the dated pairings between them. The constructor fills
 * both lists from one source and seeds one ended and one running pairing; after that the lists
 * stay fixed and only the pairings change. A new pairing is checked against those in force today,
 * the one it replaces is closed, and an open one is added. The end day decides whether a pairing
 * still counts.
 */
import { problem } from '../frame/answer';
import { jobsOn } from '../jobs';

/** The codes of the two products that have jobs, and their ids in addresses. */
export const jobTypes: Readonly<Record<string, 'HALVO' | 'QARN'>> = { '1': 'HALVO', '2': 'QARN' };

export interface MappedJob {
  readonly jobId: string;
  readonly displayValue: string;
}
interface Relationship {
  readonly id: string;
  /** Of the HR product. */
  readonly primary: string;
  /** Of the workforce product. */
  readonly secondary: string;
  readonly start: string;
  end: string;
}

/**
 * The end day of a pairing that is still running. Days are compared as ISO text, where text order
 * is also date order.
 */
const FOR_EVER = '3000-01-01';
/**
 * A bare ISO day is parsed as UTC and written back as UTC, so the local time zone can't shift it:
 * '2024-03-01' gives '2024-02-29'.
 */
const dayBefore = (day: string): string => new Date(Date.parse(day) - 86_400_000).toISOString().slice(0, 10);

/** The jobs of both products at one company, and which belongs to which. */
export class JobBook {
  readonly halvo: readonly MappedJob[];
  readonly qarn: readonly MappedJob[];
  private readonly relationships: Relationship[] = [];
  /**
   * Only goes up, so an id isn't given out again after its pairing has been removed.
   */
  private count = 0;

  constructor(private readonly today: () => string) {
    this.halvo = jobsOn(today()).map(({ code, description }) => ({ jobId: code, displayValue: description }));
    this.qarn = [
      ...this.halvo.map(({ jobId, displayValue }) => ({
        jobId: jobId.replace('J', 'Q'),
        displayValue: `Northlake/Plant/${displayValue}`,
      })),
      // somebody has made it and named it later, or never
      { jobId: 'Q99', displayValue: '' },
    ];
    const operator = this.named(this.halvo, 'Machine Operator');
    const lead = this.named(this.qarn, 'Northlake/Plant/Line Lead');
    const since = dayBefore(today());
    // Pushed directly, because `relate` can only add a pairing that starts today and is open. It
    // ended yesterday, so it shows in `detail` but no longer blocks the operator job below.
    this.relationships.push({
      id: this.nextId(),
      primary: operator.jobId,
      secondary: lead.jobId,
      start: '2020-01-01',
      end: since,
    });
    this.relate(operator.jobId, this.named(this.qarn, 'Northlake/Plant/Machine Operator').jobId, null, false);
  }

  named(jobs: readonly MappedJob[], name: string): MappedJob {
    const job = jobs.find(({ displayValue }) => displayValue === name);
    if (!job) throw problem(404, `No job is called ${name}`);
    return job;
  }

  /** Those of the other product, by the job of this one. */
  mappedTo(jobId: string): readonly MappedJob[] {
    // An unknown id gives an empty list here, not a 404.
    return this.current()
      .filter(({ primary, secondary }) => [primary, secondary].includes(jobId))
      .map(({ primary, secondary }) => this.find(jobId === primary ? secondary : primary));
  }

  /**
   * Looks from the primary side only and keeps ended pairings too, in the order they were added.
   */
  detail(jobId: string) {
    const { displayValue } = this.find(jobId);
    const jobMappings = this.relationships
      .filter(({ primary }) => primary === jobId)
      .map(({ id, secondary, start, end }) => ({
        ...this.find(secondary),
        jobRelationshipId: id,
        mappingEffectiveStartDate: start,
        mappingEffectiveEndDate: end,
      }));
    return { id: jobId, displayValue, jobMappings };
  }

  relate(primary: string, secondary: string, replaced: string | null, isManyToOne: boolean): void {
    if (!this.halvo.some(({ jobId }) => jobId === primary)) throw problem(404, 'No such job');
    if (!this.qarn.some(({ jobId }) => jobId === secondary)) throw problem(404, 'No such workforce job');
    // The pairing to be replaced is left out, or a job would clash with its own present mapping.
    const others = this.current().filter(({ id }) => id !== replaced);
    if (others.some((one) => one.primary === primary)) throw problem(409, 'This job is mapped already');
    if (!isManyToOne && others.some((one) => one.secondary === secondary)) {
      throw problem(409, 'Another job is mapped to this workforce job');
    }
    // Closed up to yesterday while the new one starts today, so their days don't overlap. If it
    // isn't running, this throws before anything is added.
    if (replaced) this.end(replaced);
    this.relationships.push({ id: this.nextId(), primary, secondary, start: this.today(), end: FOR_EVER });
  }

  end(id: string): void {
    // A pairing that has already ended isn't found: the index is -1, the lookup gives undefined,
    // and the answer is 404.
    const place = this.relationships.findIndex((one) => one.id === id && one.end === FOR_EVER);
    const relationship = this.relationships[place];
    if (!relationship) throw problem(404, 'No such job relationship');
    // one that began today has never held
    if (relationship.start === this.today()) this.relationships.splice(place, 1);
    else relationship.end = dayBefore(this.today());
  }

  private find(jobId: string): MappedJob {
    const job = [...this.halvo, ...this.qarn].find((one) => one.jobId === jobId);
    if (!job) throw problem(404, 'No such job');
    return job;
  }

  private current(): readonly Relationship[] {
    return this.relationships.filter(({ end }) => end >= this.today());
  }

  private nextId(): string {
    return `R${++this.count}`;
  }
}
