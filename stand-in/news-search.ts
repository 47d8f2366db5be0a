import { problem } from './frame/answer';
import { type Area, onGateway } from './frame/area';

const content = [
  { type: 'CONTENTBOX', value: '12', label: { value: 'Benefits and wellbeing' }, icon: 'folder-outline' },
  { type: 'CONTENTBOX', value: '14', label: { value: 'Plant safety' }, icon: 'folder-outline' },
  { type: 'ITEM', value: '301', label: { value: 'Open enrollment starts in October' } },
  { type: 'ITEM', value: '302', label: { value: 'Pay dates and holidays 2024' } },
  { type: 'ITEM', value: '303', label: { value: 'Safety shoes: how to order a new pair' } },
];

/** Finds what the company has to tell, by the words of its titles. */
export const newsSearch: Area = {
  routes: () => [
    onGateway('GET /api/v1/news-information/search', ({ query }) => {
      const text = query.get('searchText')?.trim().toLowerCase();
      if (!text) throw problem(400, 'searchText is missing');
      return content.filter(({ label }) => label.value.toLowerCase().includes(text));
    }),
  ],
};
