/*
 * Builds a workbook by packing the worksheet's PDF under the name workbook.pdf.
 */
import type { PlacedResource } from '../world/resourceFiles'
import worksheetPackage from './worksheetPackage'

export default async (placed: PlacedResource) => ({ 'workbook.pdf': (await worksheetPackage(placed))['worksheet.pdf'] })
