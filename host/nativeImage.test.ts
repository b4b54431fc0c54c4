/*
 * Makes pictures from icon files and from buffers, and checks which scales they hold, what size
 * they report and what PNG bytes they give. Bytes from `toPNG` are read again as a new picture of
 * scale 1, which shows how many pixels they really have.
 */
import { copyFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, test } from 'vitest'
import { temporaryFolder } from '../src/testing/temporaryFolder'
import { nativeImage } from './nativeImage'

const icons = join(import.meta.dirname, '../resources/icons')

test('a picture takes its files for denser displays with it', () => {
  const image = nativeImage.createFromPath(join(icons, 'tray-idle.png'))
  const { width } = image.getSize()
  expect(image.getScaleFactors()).toEqual([1, 1.25, 1.5, 2])
  // Pixels are divided by the scale, so the file for scale 2 reports the same width; its bytes,
  // read as scale 1, give twice that.
  expect(image.getSize(2).width).toBe(width)
  expect(nativeImage.createFromBuffer(image.toPNG({ scaleFactor: 2 })).getSize().width).toBe(2 * width)

  const small = image.resize({ width: 8 })
  // The width in a PNG header begins at byte 16: 8 at scale 2 is drawn as 16 pixels.
  expect([small.getSize(), small.toPNG({ scaleFactor: 2 }).readUInt32BE(16)]).toEqual([
    { width: 8, height: 8 },
    16,
  ])
})

test('a file may be for one scale alone, and only PNG and JPEG are pictures', () => {
  const folder = temporaryFolder()
  copyFileSync(join(icons, 'tray-idle@2x.png'), join(folder, 'mark@2x.png'))
  expect(nativeImage.createFromPath(join(folder, 'mark@2x.png')).getScaleFactors()).toEqual([2])
  expect(nativeImage.createFromPath(join(folder, 'mark.png')).getScaleFactors()).toEqual([2])

  const jpeg = nativeImage.createFromBuffer(Buffer.from(oneJpegPixel, 'base64'))
  expect(jpeg.getSize()).toEqual({ width: 1, height: 1 })
  expect(nativeImage.createFromBuffer(jpeg.toPNG()).getSize()).toEqual({ width: 1, height: 1 })

  // It has neither signature, so no picture is kept.
  writeFileSync(join(folder, 'crest.webp'), 'RIFF....WEBPVP8 ')
  expect(nativeImage.createFromPath(join(folder, 'crest.webp')).isEmpty()).toBe(true)
  expect(nativeImage.createFromPath(join(folder, 'none.png')).isEmpty()).toBe(true)
})

const oneJpegPixel =
  '/9j/4AAQSkZJRgABAQAAAQABAAD/2wBDAKBueIx4ZKCMgoy0qqC+8P//8Nzc8P//////////////////////////////////////////////////////////2wBDAaq0tPDS8P//////////////////////////////////////////////////////////////////////////////wAARCAABAAEDASIAAhEBAxEB/8QAFQABAQAAAAAAAAAAAAAAAAAAAAP/xAAUEAEAAAAAAAAAAAAAAAAAAAAA/8QAFAEBAAAAAAAAAAAAAAAAAAAAAP/EABQRAQAAAAAAAAAAAAAAAAAAAAD/2gAMAwEAAhEDEQA/AIgA/9k='
