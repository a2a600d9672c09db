/** Answers that have a picture, with what it shows. */
export const optionLooks: Record<string, string> = {
  Mozzarella: 'salad #f9f2df #fffaf0 #efe3c4',
  Szynka: 'salad #f0a99a #e58d80 #f7c4b6',
  Pieczarki: 'salad #cdb696 #e6d6bd #b1966f',
  Oliwki: 'salad #4a4a2c #6d7038 #33331f',
  Rukola: 'salad #5f9a3c #4a8030 #7fb552',
  Burrata: 'plate #e9dcc0 #f6efe0 #4f8f35',
  Wanilia: 'scoops #f7e6b0 #f7e6b0 #f2d98c',
  Truskawka: 'scoops #ee7f95 #ee7f95 #d94c68',
  Czekolada: 'scoops #6b3d28 #6b3d28 #4d2817',
  Pistacja: 'scoops #b5c77a #b5c77a #93a958',
}
