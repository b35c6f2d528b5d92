/*
 * Checks which addresses a file link offers to the browser and whether a press reaches the
 * downloader, which is replaced by a stub.
 */
import { inputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { create } from '@bufbuild/protobuf';
import { expect, it, vi } from 'vitest';
import { FileDetailsSchema } from '#generated/group_manager';
import { FileDownloader } from './file-downloader.ts';
import { SlFileLinkComponent } from './sl-file-link-component.ts';

it.each([
  ['http://intranet/menu', 'http://intranet/menu'],
  ['school.test:8080/menu', 'http://school.test:8080/menu'],
  ['javascript:alert(1)', null],
  ['file:///menu.pdf', null],
])('links "%s" to %s', (url, href) => {
  const downloadFromFileDetails = vi.fn();
  const useValue = { downloadFromFileDetails, statusOf: () => undefined };
  TestBed.configureTestingModule({ providers: [{ provide: FileDownloader, useValue }] });
  const file = create(FileDetailsSchema, { name: 'Menu', url });
  const fixture = TestBed.createComponent(SlFileLinkComponent, {
    bindings: [inputBinding('file', () => file)],
  });
  TestBed.tick();
  const link = (fixture.nativeElement as HTMLElement).querySelector('a')!;
  expect(link.getAttribute('href')).toBe(href);
  link.click();
  // Without an href, the press stops in the component before the downloader is called.
  expect(downloadFromFileDetails).toHaveBeenCalledTimes(href ? 1 : 0);
});
