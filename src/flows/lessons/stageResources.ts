import { DIGITAL_ASSETS, DIGITAL_TEST_ASSET } from '../../base/codes/contentKinds'
import { isIos } from '../../base/settings/settings'
import { decodeText, StringToASCII } from '../../base/text/text'
import { selectElements } from '../../base/wire/selectElements'
import { attributeOf, textOf } from '../../base/wire/xml'
import { resourceKindOf } from './resourceKind'

const storedText = (content: Element, name: string) => StringToASCII(decodeText(textOf(content, name)))

/** The columns that all resources of a package share. */
export const lessonTextColumns = (content: Element) => ({
  IsShared: '0',
  Theme: storedText(content, 'theme'),
  Description: storedText(content, 'description'),
  SubTheme: storedText(content, 'subtheme'),
})

/** Reads a resource of a lesson's stage, except its path. */
export function stageResourceColumns(resource: Element, descriptionOf: (code: string) => string) {
  const value = (name: string) => attributeOf(resource, name)
  return {
    resid: value('resid'),
    resname: StringToASCII(value('resname')),
    MetaDataName: StringToASCII(value('metadataName')),
    StageDesc: StringToASCII(descriptionOf(value('code'))),
    code: value('code'),
    resType: resTypeOf(value('AssetSubTypeName')),
    assetId: value('AssetID'),
    scheduleUserId: value('ScheduleUserID'),
    MarkAsCompleteBit: value('IsMarked'),
    AssetTypeName: value('AssetTypeName'),
  }
}

/** Tests and activities keep their sub-type; everything else is a learning resource. */
function resTypeOf(subType: string): string {
  const kind = resourceKindOf(subType)
  const isActivity = kind === 'activity' || kind === 'labActivity' || kind === 'offlineActivity'
  return isActivity || subType === DIGITAL_TEST_ASSET ? subType : DIGITAL_ASSETS
}

/** Reads a `LessonMetadata` element. */
export const stageColumns = (stage: Element) => ({
  ElementId: attributeOf(stage, 'ElementId'),
  code: attributeOf(stage, 'Code'),
  MetaDataName: attributeOf(stage, 'ElementName'),
})

const BULLET = '~%!~'

/** Returns a lookup of a package's stage descriptions by stage code. */
export function stageDescriptions(content: Element): (code: string) => string {
  const stages = selectElements(content, { element: 'resourcecategory/*' })
  return code => {
    const text = stages.find(({ localName }) => localName.toLowerCase() === code.toLowerCase())?.textContent ?? ''
    return (isIos() ? text.replaceAll('\u0226', "'") : text).replace(BULLET, '*').replaceAll(BULLET, '<br/>*')
  }
}
