/*
 * Holds a fixed list of feedback topics and turns a topic into the nested form in which it is
 * answered. `versionOf` builds that form: it takes the ids of prompts from `promptId`, the kind of
 * answer from `responseType`, and wraps texts in both languages with `content`. The ids aren't
 * stored but put together from the id of the topic and a position, so the order of prompts and of
 * scale labels is part of the data.
 */
import { BUSINESS_ID } from './performance-people';

/** The questions that people can ask feedback on. Each text in English and French. */
type Words = readonly [english: string, french: string];

/**
 * What may be left out has a meaning: without `anonymous` the topic counts as not anonymous,
 * without `title` there is a `titleId` but no content for it, and a prompt without `optional` must
 * be answered before a request can be submitted.
 */
export interface TopicRecord {
  readonly id: string;
  readonly type: string;
  readonly anonymous?: true;
  readonly name: Words;
  readonly title?: Words;
  readonly description: Words;
  /** Rated where a scale is named, else answered in words. */
  readonly prompts: readonly { readonly text: Words; readonly scale?: keyof typeof scales; readonly optional?: true }[];
}

/**
 * The position of a label goes into its id, from 0: 'Often' becomes SCALE-often-3. A label put in
 * between would change the ids of those after it. `as const` keeps the keys narrow, so a prompt
 * can't name a scale that isn't here.
 */
const scales = {
  often: [
    ['Never', 'Jamais'],
    ['Rarely', 'Rarement'],
    ['Sometimes', 'Parfois'],
    ['Often', 'Souvent'],
    ['Always', 'Toujours'],
  ],
  skilled: [
    ['Beginner', 'Débutant'],
    ['Practised', 'Exercé'],
    ['Strong', 'Solide'],
    ['Expert', 'Expert'],
  ],
} as const satisfies Readonly<Record<string, readonly Words[]>>;

/**
 * Plain quotes on purpose of the syntax: `${subjectFirstName}` stays in the text as a placeholder
 * and goes out unfilled. In backticks it would be looked up as a variable of this module.
 */
const strengths: Words = ['What does ${subjectFirstName} do well?', 'Qu’est-ce que ${subjectFirstName} fait bien?'];
const better: Words = [
  'What could ${subjectFirstName} do differently?',
  'Qu’est-ce que ${subjectFirstName} pourrait faire autrement?',
];

/**
 * Topics are listed to people in this order. An id has to be unique, since `topicWithId` takes the
 * first match, and the ids of prompts and texts begin with it.
 */
export const topics: readonly TopicRecord[] = [
  {
    id: 'T-GENERAL',
    type: 'GENERAL_FEEDBACK',
    name: ['Working with me', 'Travailler avec moi'],
    title: ['How it is to work with ${subjectName}', 'Comment c’est de travailler avec ${subjectName}'],
    description: ['A short look at how we work together.', 'Un court regard sur notre collaboration.'],
    prompts: [{ text: strengths }, { text: better, optional: true }],
  },
  {
    id: 'T-PULSE',
    type: 'LEADERSHIP_PULSE',
    name: ['Leading a team', 'Diriger une équipe'],
    description: ['How clear goals and priorities are.', 'La clarté des objectifs et des priorités.'],
    prompts: [
      {
        text: ['How often are the priorities clear?', 'À quelle fréquence les priorités sont-elles claires?'],
        scale: 'often',
      },
      { text: ['What would help you most?', 'Qu’est-ce qui vous aiderait le plus?'], optional: true },
    ],
  },
  {
    id: 'T-MEETINGS',
    type: 'FEEDBACK_TOPIC',
    name: ['Running meetings', 'Animer des réunions'],
    description: [
      'Whether meetings help, and how they could.',
      'Si les réunions aident, et comment elles le pourraient.',
    ],
    prompts: [
      {
        text: [
          'How often do meetings with ${subjectFirstName} end with a decision?',
          'À quelle fréquence les réunions avec ${subjectFirstName} mènent-elles à une décision?',
        ],
        scale: 'often',
      },
      { text: better },
    ],
  },
  {
    id: 'T-ANONYMOUS',
    type: 'EVALUATION_360',
    anonymous: true,
    name: ['Open words', 'En toute franchise'],
    description: ['Nobody sees who has answered what.', 'Personne ne voit qui a répondu quoi.'],
    prompts: [
      { text: ['How often do you feel heard?', 'À quelle fréquence vous sentez-vous écouté?'], scale: 'often' },
      { text: better, optional: true },
    ],
  },
  {
    id: 'T-SKILL',
    type: 'SKILL_FEEDBACK_FIRST_PERSON',
    name: ['A skill of mine', 'Une de mes compétences'],
    description: ['Feedback on one skill that you name.', 'De la rétroaction sur une compétence que vous nommez.'],
    prompts: [
      {
        text: [
          'How good is ${subjectFirstName} at ${initiatorSkillName}?',
          'Quel est le niveau de ${subjectFirstName} en ${initiatorSkillName}?',
        ],
        scale: 'skilled',
      },
      { text: better },
    ],
  },
  {
    id: 'T-PROJECT',
    type: 'PROJECT_ASSESSMENT_FIRST_PERSON',
    name: ['My part in a project', 'Mon rôle dans un projet'],
    description: ['Feedback on your work in one project.', 'De la rétroaction sur votre travail dans un projet.'],
    prompts: [
      {
        text: [
          'What did ${subjectFirstName} add to ${initiatorProjectName}?',
          'Qu’est-ce que ${subjectFirstName} a apporté à ${initiatorProjectName}?',
        ],
      },
    ],
  },
  {
    id: 'T-GOAL',
    type: 'GOAL_FEEDBACK',
    name: ['A goal', 'Un objectif'],
    description: ['Feedback on a goal.', 'De la rétroaction sur un objectif.'],
    prompts: [{ text: better }],
  },
];

/**
 * Both languages share one id and differ by their tag. The pair is read by position, English
 * first, so swapped words would go out under the wrong language.
 */
const content = (id: string, [english, french]: Words) => ({
  id,
  businessId: BUSINESS_ID,
  resources: [
    { languageTag: 'en-US', text: english },
    { languageTag: 'fr-CA', text: french },
  ],
});

/**
 * Counts from 1 while the index counts from 0: the first prompt of T-PULSE is T-PULSE-P1. Given
 * answers are matched to their prompts by this same id, so what is sent out and what is compared
 * must both come from here.
 */
export const promptId = (topic: TopicRecord, index: number): string => `${topic.id}-P${index + 1}`;

/** As an answer is written down, without what was answered. */
export function responseType(topic: TopicRecord, index: number) {
  // An index past the last prompt finds no scale and so gives the form of an open question instead
  // of failing.
  const scale = topic.prompts[index]?.scale;
  // For 'skilled' this names SCALE-skilled and lists its four labels as SCALE-skilled-0 to
  // SCALE-skilled-3. Without a scale `ratingScaleType` is undefined.
  return {
    promptId: promptId(topic, index),
    responseType: scale ? 'RATING_SCALE' : 'OPEN_ENDED',
    responseTypeId: scale ? `SCALE-${scale}` : 'TEXT',
    ratingScaleType: scale && {
      id: `SCALE-${scale}`,
      scaleIdsI18nContent: scales[scale].map((label, point) => content(`SCALE-${scale}-${point}`, label)),
    },
  };
}

/**
 * Each prompt is wrapped twice: the outer entry says whether it is required here, the inner one
 * holds the question and the single way to answer it. The two ids differ by -ENTRY, and answers
 * refer to the inner one.
 */
export const versionOf = (topic: TopicRecord) => ({
  topicVersionId: `${topic.id}-V1`,
  type: topic.type,
  anonymous: topic.anonymous ?? false,
  createdAt: '2023-01-09T09:00:00.000Z',
  nameI18nContent: content(`${topic.id}-NAME`, topic.name),
  titleId: `${topic.id}-TITLE`,
  titleI18nContent: topic.title && content(`${topic.id}-TITLE`, topic.title),
  descriptionId: `${topic.id}-TEXT`,
  descriptionI18nContent: content(`${topic.id}-TEXT`, topic.description),
  prompts: topic.prompts.map(({ text, optional }, index) => ({
    id: `${promptId(topic, index)}-ENTRY`,
    required: !optional,
    prompt: {
      id: promptId(topic, index),
      businessId: BUSINESS_ID,
      i18nContent: content(promptId(topic, index), text),
      responses: [responseType(topic, index)],
    },
  })),
});
/**
 * Throws for an unknown id, so that callers can use the result without a check of their own.
 */
export const topicWithId = (id: string): TopicRecord => {
  const topic = topics.find((one) => one.id === id);
  if (!topic) throw new Error('No such topic');
  return topic;
};
