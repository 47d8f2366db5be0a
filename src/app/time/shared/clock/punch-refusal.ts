import { refusalOf } from '../../../core/changes/change-toasts';
import { Words } from '../../../core/changes/change';
import { Refusal } from '../../../core/http/retry-with-backoff';

/** A clock has said no with a good status, or nothing was sent. */
export class PunchRefusal extends Refusal {
  constructor(readonly told: Words) {
    super('The punch was refused');
  }
}

export const LOCATION_ERROR_CODE = 'LOCATION_ERROR';

/** The company wants to know where people punch, and nobody knows it. */
export class MissingPositionError extends PunchRefusal {
  readonly code = LOCATION_ERROR_CODE;
  override readonly message = 'Geolocation is enforced but missing coordinates!';

  constructor() {
    super('selmo.time_clock.location_error_message');
  }
}

export const tellRefusedPunch =
  (refused: string) =>
  (error: unknown): Words | null =>
    error instanceof PunchRefusal ? error.told : refusalOf({ refused }, error);
