/*
 * Writes the single page of an activity package, with its questions as JSON in an attribute of
 * main for the linked scripts; the relative links hold only at one folder depth.
 */
import { xml } from '../soap/xml'
import type { PlacedResource } from '../world/resourceFiles'
import { activityQuestions, questionsOn } from './texts/activityQuestions'

/** A page that holds only its questions. Scripts and styles come from the supporting files at the repository's root. */
export default function activityPackage({ plan, chapter, resource }: PlacedResource) {
  const topic = chapter?.title ?? plan.name
  // Questions written for this title win; otherwise general ones on the chapter are used, or on
  // the plan without a chapter.
  const questions = activityQuestions[resource.title] ?? questionsOn(topic)
  const page = xml`<!doctype html>
<html lang="en">
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<title>${resource.title}</title>
<link rel="stylesheet" href="../../../../shell/shell.css">
<link rel="stylesheet" href="../../../../activitiesCommon/choices.css">
<script defer src="../../../../framework/quiz.js"></script>
<script defer src="../../../../app-initializer.js"></script>
<header><p>${topic}</p><h1>${resource.title}</h1></header>
<main data-questions="${JSON.stringify(questions)}"></main>
</html>`
  return { 'index.html': page.text }
}
