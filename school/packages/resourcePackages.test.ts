/*
 * Checks that packages contain the file that the resource or tool path promises, over the whole
 * demo world.
 */
import { basename } from 'node:path'
import { expect, test } from 'vitest'
import { demoWorld } from '../world/demo'
import { placedResources, resourcePath } from '../world/resourceFiles'
import { packageOf } from './resourcePackages'
import { toolPackageOf } from './toolPackages'

// Resources with a link are skipped. A missing package counts as an empty list, so it fails with
// the resource's title as the message.
test('every resource of the demo has a package with the file that its path names', async () => {
  for (const placed of placedResources(demoWorld).filter(({ resource }) => !resource.link)) {
    expect(Object.keys((await packageOf(placed)) ?? {}), placed.resource.title).toContain(basename(resourcePath(placed)))
  }
})

// Stricter than the test above: the package must hold that one file and no other.
test('every map and tool has a package with the file that its path names', () => {
  const { learningTools } = demoWorld
  for (const { id, path } of [...learningTools.atlas, ...learningTools.toolbox.flatMap(({ tools }) => tools)]) {
    expect(Object.keys(toolPackageOf(learningTools, `${id}2`) ?? {})).toEqual([basename(path)])
  }
})
