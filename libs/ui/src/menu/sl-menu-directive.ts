import { CdkMenu, MENU_STACK } from '@angular/cdk/menu';
import { DestroyRef, Directive, inject } from '@angular/core';
import { BackStack } from '../back/back-stack.ts';

/** A menu of `cdkMenuItem`s beside its button. Back closes it instead of leaving the page. */
@Directive({ selector: '[slMenu]', hostDirectives: [CdkMenu] })
export class SlMenuDirective {
  constructor() {
    const backStack = inject(BackStack);
    const openMenus = inject(MENU_STACK);
    backStack.set(this, () => openMenus.closeAll({ focusParentTrigger: true }));
    inject(DestroyRef).onDestroy(() => backStack.delete(this));
  }
}
