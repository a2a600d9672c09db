/** What a dish can be marked with, beside the owner's own words. */
export const menuItemTags = ['vege', 'vegan', 'spicy', 'gluten_free', 'lactose_free']
