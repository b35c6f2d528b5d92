import { NgTemplateOutlet } from '@angular/common';
import {
  Component,
  type ElementRef,
  type TemplateRef,
  afterRenderEffect,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import { SlIconComponent } from '../icon/sl-icon-component.ts';
import { SlFailureComponent } from '../load-status/sl-failure-component.ts';
import { MediaService } from '../media/media-service.ts';
import { SlSpinnerComponent } from '../spinner/sl-spinner-component.ts';
import { FormSelectMessages } from './form-select-messages.ts';
import type { FormSelectOption } from './form-select-option.ts';
import { FormSelectOptionComponent } from './form-select-option-component.ts';
import { SEARCH_FROM, optionFilter } from './option-filter.ts';
import { SelectFieldComponent } from './select-field-component.ts';

/** The estimated height of a list, until it is measured. */
const PANEL_HEIGHT = 320;
/** The number of cells in a row of a grid. */
const GRID_COLUMNS = 8;
/** The number of rows rendered beyond the visible ones, so that scrolling shows no gaps. */
const SPARE_ROWS = 8;
/** Letters that follow each other within this time belong to one word. */
const TYPING_PAUSE = 1000;

let lists = 0;

/**
 * The list of options in every select, in a panel or a sheet. It renders the options and emits
 * events, while the select around it manages the selection. Only the visible rows are rendered.
 */
@Component({
  selector: 'sl-option-list',
  imports: [
    FormSelectOptionComponent,
    NgTemplateOutlet,
    SlFailureComponent,
    SlIconComponent,
    SlSpinnerComponent,
  ],
  templateUrl: './option-list-component.html',
  styleUrl: './option-list-component.css',
})
export class OptionListComponent<O extends FormSelectOption> {
  readonly options = input.required<readonly O[]>();
  readonly isSelected = input.required<(option: O) => boolean>();
  /** The list's ID, to which the field refers. */
  readonly listId = input<string>();
  readonly label = input<string>();
  /** Shows only the icons, side by side. Their labels name them. */
  readonly grid = input(false, { transform: booleanAttribute });
  readonly multiple = input(false, { transform: booleanAttribute });
  readonly loading = input(false, { transform: booleanAttribute });
  /** The error if the options could not be loaded. */
  readonly error = input<unknown>();
  readonly failedText = input<string>();
  readonly notFoundText = input<string>(FormSelectMessages.NO_RESULTS);
  readonly showTooltip = input(false, { transform: booleanAttribute });
  /** Renders a row instead of `sl-form-select-option`. */
  readonly optionTemplate = input<TemplateRef<{ item: O }>>();

  /** Whether there is a search. Defaults to true for long lists. */
  readonly searchable = input<boolean>();
  readonly searchPlaceholder = input<string>(FormSelectMessages.SEARCH);
  readonly term = model('');
  /** Set this to false if the caller searches the options. */
  readonly filter = input(true);

  readonly picked = output<O>();
  /** Emits when Enter was pressed in an empty list. */
  readonly nothingPicked = output();
  readonly retried = output();

  protected readonly messages = FormSelectMessages;
  private readonly ownId = `sl-option-list-${lists++}`;
  protected readonly id = computed(() => this.listId() ?? this.ownId);
  private lastTyped = { text: '', time: 0 };
  private readonly scrollTop = signal(0);
  private readonly height = signal(PANEL_HEIGHT);
  protected readonly rowHeight = inject(MediaService).isMobileView() ? 50 : 40;

  protected readonly hasSearch = computed(
    () => this.searchable() ?? this.options().length >= SEARCH_FROM,
  );
  private readonly find = computed(() => optionFilter(this.options()));
  protected readonly shown = computed(() =>
    this.filter() ? this.find()(this.term()) : this.options(),
  );

  private readonly firstInSight = computed(() => Math.floor(this.scrollTop() / this.rowHeight));
  protected readonly firstRow = computed(() =>
    this.grid() ? 0 : Math.max(0, this.firstInSight() - SPARE_ROWS),
  );
  protected readonly rows = computed(() => {
    if (this.grid()) return this.shown();
    const inSight = Math.ceil(this.height() / this.rowHeight);
    return this.shown().slice(this.firstRow(), this.firstInSight() + inSight + SPARE_ROWS);
  });

  /**
   * The row that the keyboard has reached. It stays while its option exists. Otherwise a suitable
   * row is chosen.
   */
  protected readonly active = linkedSignal<{ term: string; shown: readonly O[] }, number>({
    source: () => ({ term: this.term(), shown: this.shown() }),
    computation: ({ term, shown }, previous) => {
      if (term && previous?.source.term !== term) return 0;
      const before = previous?.source.shown[previous.value];
      const stays = before ? shown.indexOf(before) : -1;
      if (stays >= 0) return stays;
      return untracked(() => Math.max(0, shown.findIndex(this.isSelected())));
    },
  });
  protected readonly activeId = computed(() =>
    this.shown().length ? `${this.id()}-${this.active()}` : null,
  );

  private readonly search = viewChild<ElementRef<HTMLInputElement>>('search');
  private readonly list = viewChild.required<ElementRef<HTMLElement>>('list');

  constructor() {
    const field = inject(SelectFieldComponent, { optional: true });
    effect(() => {
      const text = field?.typed();
      if (!text) return;
      untracked(() => {
        field?.typed.set('');
        if (this.hasSearch()) this.term.update(term => term + text);
        else this.activateByLetters(text);
      });
    });
    // The panel was placed before its options had loaded. Later it stays where it is, because the
    // user may be typing in it.
    let isPlaced = false;
    afterRenderEffect(() => {
      if (isPlaced || this.loading()) return;
      isPlaced = true;
      untracked(() => field?.updatePanelPosition());
    });
    afterRenderEffect(() => {
      this.shown();
      this.reveal(this.active());
      this.measure();
    });
  }

  focus(): void {
    (this.search() ?? this.list()).nativeElement.focus();
  }

  protected pick(option: O | undefined): void {
    if (!option) this.nothingPicked.emit();
    if (!option || option.disabled) return;
    this.active.set(Math.max(0, this.shown().indexOf(option)));
    this.picked.emit(option);
  }

  protected onKeydown(event: KeyboardEvent): void {
    const last = this.shown().length - 1;
    const active = this.active();
    const page = Math.floor(this.list().nativeElement.clientHeight / this.rowHeight);
    const targets: Record<string, number> = this.grid()
      ? {
          // In a typed text, these two keys move the cursor.
          ...(!this.term() && {
            ArrowRight: Math.min(last, active + 1),
            ArrowLeft: Math.max(0, active - 1),
          }),
          ArrowDown: active + GRID_COLUMNS > last ? active : active + GRID_COLUMNS,
          ArrowUp: active < GRID_COLUMNS ? active : active - GRID_COLUMNS,
        }
      : {
          ArrowDown: active === last ? 0 : active + 1,
          ArrowUp: active === 0 ? last : active - 1,
          PageDown: Math.min(last, active + page),
          PageUp: Math.max(0, active - page),
          ...(!this.hasSearch() && { Home: 0, End: last }),
        };
    const target = targets[event.key];
    // While the caller searches, the options are still those for an earlier text.
    const isOutdated = this.loading() && !this.filter();
    if (target !== undefined) this.active.set(target);
    else if (event.key === 'Enter' || (event.key === ' ' && !this.hasSearch())) {
      if (!isOutdated) this.pick(this.shown()[active]);
    } else if (event.key.length > 1) return;
    else if (this.hasSearch()) {
      // On phones the list has the focus at first. The key goes on to the search.
      this.search()!.nativeElement.focus();
      return;
    } else this.activateByLetters(event.key);
    event.preventDefault();
  }

  /** In a list without a search, typing letters activates the next option that starts with them. */
  private activateByLetters(letters: string): void {
    const now = Date.now();
    const isNewWord = now - this.lastTyped.time > TYPING_PAUSE;
    const text = (isNewWord ? '' : this.lastTyped.text) + letters.toLowerCase();
    this.lastTyped = { text, time: now };
    // The same letter again leads on to the next option.
    const isOneLetter = new Set(text).size === 1;
    const start = isOneLetter ? text[0]! : text;
    const shown = this.shown();
    const following = shown.map(
      (_, step) => (this.active() + (isOneLetter ? 1 : 0) + step) % shown.length,
    );
    const match = following.find(index => shown[index]!.label.toLowerCase().startsWith(start));
    if (match !== undefined) this.active.set(match);
  }

  protected measure(): void {
    const { scrollTop, clientHeight } = this.list().nativeElement;
    this.scrollTop.set(scrollTop);
    this.height.set(clientHeight || PANEL_HEIGHT);
  }

  private reveal(index: number): void {
    if (this.grid()) return;
    const list = this.list().nativeElement;
    const top = index * this.rowHeight;
    const lowest = top + this.rowHeight - list.clientHeight;
    list.scrollTop = Math.min(top, Math.max(lowest, list.scrollTop));
  }
}
