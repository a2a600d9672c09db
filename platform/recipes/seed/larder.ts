/**
 * The goods that dishes are made of, by category: name | unit of recipes | in stock | gross price
 * of one stock unit | marks. "4 szt 30000" are four kegs of 30,000 ml. The marks: allergens, and
 * what its card knows more (`min`, `par`, `pack`, days to the best-before day as `until`).
 */
export const larder = {
  vegetables: `
    Cebula | g | 38 kg | 3.2 | min=8 par=30 pack=10
    Ziemniaki | g | 95 kg | 2.4 | min=25 par=90 pack=25
    Marchewka | g | 24 kg | 3.1 | min=5 par=20
    Buraki | g | 26 kg | 3.4 | min=6
    Kapusta biała | g | 28 kg | 2.6 | min=6
    Kapusta kiszona | g | 42 kg | 5.9 | min=10 pack=10
    Seler korzeniowy | g | 19 kg | 5.2 | seler
    Botwinka | g | 8 kg | 9.8 | until=2
    Rzodkiewka | g | 4 kg | 8.9 | until=3
    Ogórek | g | 22 kg | 7.4 | min=5
    Ogórek kiszony | g | 16 kg | 9.9 | min=4
    Pomidor | g | 17 kg | 9.6 | min=5
    Pomidorki | g | 7 kg | 16.5 | until=4
    Papryka | g | 8 kg | 13.2
    Papryczka chili | g | 0.9 kg | 42
    Cukinia | g | 7 kg | 8.4
    Sałata | g | 21 kg | 14.5 | min=4 until=3
    Rukola | g | 5 kg | 38 | until=1
    Szpinak | g | 11 kg | 19 | until=2
    Awokado | g | 6 kg | 27
    Czosnek | g | 4.5 kg | 26
    Pieczarki | g | 9 kg | 11.8 | until=3
    Kurki | g | 9 kg | 58 | until=2
    Koper włoski | g | 6 kg | 17
    Rabarbar | g | 9 kg | 11`,

  fruit: `
    Jabłko | g | 34 kg | 4.1 | min=8
    Gruszka | g | 9 kg | 8.6
    Cytryna | g | 8 kg | 8.2
    Limonka | g | 4 kg | 16
    Pomarańcza | g | 52 kg | 6.9 | min=15 pack=15
    Ananas | g | 7 kg | 12
    Maliny | g | 8 kg | 46 | until=1
    Arbuz | g | 16 kg | 5.5
    Żurawina | g | 3 kg | 34`,

  'fresh-herbs': `
    Bazylia | g | 1.2 kg | 88 | until=2
    Mięta | g | 1.4 kg | 79 | until=2
    Natka pietruszki | g | 1.5 kg | 42 | until=2
    Koperek | g | 1.8 kg | 44 | until=2
    Tymianek | g | 0.6 kg | 96
    Imbir | g | 1.1 kg | 28`,

  meat: `
    Polędwica wołowa | g | 11 kg | 148 | min=3 until=3
    Antrykot sezonowany | g | 3.3 kg | 168 | min=3 par=9 until=6
    Zrazowa wołowa | g | 16 kg | 62
    Wołowina na burgery | g | 24 kg | 54 | min=5 par=20 until=2
    Mięso mielone | g | 21 kg | 32 | min=4 until=2
    Schab z kością | g | 28 kg | 24.5 | min=6 par=25
    Polędwiczka wieprzowa | g | 15 kg | 36
    Żeberka wieprzowe | g | 34 kg | 27 | min=8
    Dziczyzna | g | 9 kg | 68`,

  poultry: `
    Kurczak | g | 26 kg | 21 | min=6 until=3
    Połówka kaczki | pcs | 4 szt | 31 | min=6 par=24 pack=6 until=4
    Noga kaczki | g | 9 kg | 39`,

  charcuterie: `
    Biała kiełbasa | g | 19 kg | 27 | min=4
    Kiełbasa | g | 12 kg | 31
    Boczek | g | 17 kg | 29 | min=4
    Szynka | g | 11 kg | 37
    Szynka dojrzewająca | g | 8 kg | 96
    Salami | g | 8 kg | 58
    Smalec | g | 18 kg | 14`,

  'fish-seafood': `
    Filet z łososia | g | 16 kg | 89 | ryby min=4 until=2
    Łosoś wędzony | g | 6 kg | 118 | ryby
    Filet z sandacza | g | 1.2 kg | 74 | ryby min=3 par=8 until=1
    Pstrąg | pcs | 64 szt | 13.5 | ryby min=12 until=2
    Pstrąg wędzony | g | 8 kg | 62 | ryby
    Śledź matjas | g | 11 kg | 34 | ryby
    Anchois | g | 0.8 kg | 92 | ryby
    Krewetki | g | 14 kg | 76 | skorupiaki min=3`,

  dairy: `
    Masło | g | 26 kg | 34 | min=5 par=20 pack=5
    Mleko | ml | 96 l | 3.6 | min=24 par=96 pack=12 until=6
    Śmietana 18% | ml | 24 l | 11.8 | min=5 until=5
    Śmietanka 30% | ml | 28 l | 17 | min=6 until=7
    Kefir | ml | 24 l | 6.4 | until=-1
    Twaróg półtłusty | g | 27 kg | 19.5 | min=6 until=4
    Mascarpone | g | 6 kg | 33
    Mozzarella | g | 36 kg | 32 | min=8 par=30 pack=3
    Feta | g | 11 kg | 39
    Gorgonzola | g | 9 kg | 54
    Oscypek | g | 11 kg | 66
    Cheddar | g | 9 kg | 43
    Ser kozi | g | 10 kg | 72
    Ser dojrzewający | g | 12 kg | 84`,

  eggs: `
    Jajko | pcs | 900 szt | 0.95 | min=180 par=900 pack=30 until=16`,

  bakery: `
    Pieczywo na zakwasie | g | 34 kg | 12 | min=8 until=1
    Bułka burgerowa | pcs | 180 szt | 1.9 | min=40 pack=12 until=2
    Grzanki | g | 5 kg | 22`,

  'flour-baking': `
    Mąka pszenna | g | 74 kg | 3.1 | min=20 par=75 pack=25
    Panierka | g | 19 kg | 8.2
    Drożdże | g | 1.6 kg | 14 | until=9
    Czekolada gorzka | g | 9 kg | 48`,

  pasta: `
    Makaron | g | 16 kg | 9.4
    Spaghetti | g | 18 kg | 8.8
    Tagliatelle | g | 15 kg | 14
    Penne | g | 19 kg | 8.8`,

  'rice-grains': `
    Ryż | g | 12 kg | 6.2
    Ryż arborio | g | 13 kg | 15
    Kasza gryczana palona | g | 14 kg | 7.9`,

  legumes: `
    Ciecierzyca | g | 13 kg | 11`,

  'spices-herbs': `
    Majeranek | g | 1 kg | 62
    Kminek | g | 3 opak | 7.5
    Oregano | g | 0.8 kg | 71`,

  'oils-vinegars': `
    Oliwa | ml | 14 l | 46 | min=4 pack=5
    Olej rzepakowy | ml | 32 l | 8.3 | min=10 pack=10`,

  'sauces-condiments': `
    Musztarda | g | 7 kg | 13 | gorczyca
    Chrzan | g | 4 kg | 21
    Majonez | ml | 12 l | 17
    Ketchup | ml | 9 l | 12
    Sos barbecue | ml | 7 l | 24
    Sos chili | ml | 7 l | 26
    Sos sojowy | ml | 6 l | 28`,

  'canned-preserves': `
    Pomidory krojone | g | 14 opak 2500 | 19.5 | min=4 par=18 pack=6
    Oliwki | g | 8 kg | 31
    Kapary | g | 2.4 kg | 57
    Pikle | g | 8 kg | 18
    Jalapeño | g | 5 kg | 26
    Konfitura z cebuli | g | 5 kg | 38`,

  'sugar-sweeteners': `
    Cukier | g | 42 kg | 3.9 | min=10 par=40 pack=10
    Miód | g | 9 kg | 36`,

  'nuts-dried-fruit': `
    Orzechy włoskie | g | 7 kg | 52 | orzechy
    Migdały | g | 3 kg | 58 | orzechy
    Śliwka suszona | g | 4 kg | 33
    Rodzynki | g | 3 kg | 24
    Borowiki suszone | g | 3 kg | 280`,

  frozen: `
    Frytki mrożone | g | 48 kg | 9.2 | min=10 par=50 pack=10
    Bataty mrożone | g | 16 kg | 16
    Uszka z grzybami | pcs | 960 szt | 0.55
    Lód w kostkach | g | 40 kg | 2.1`,

  'semi-finished': `
    Zakwas żytni | ml | 34 l | 6.8 | min=6
    Zakwas buraczany | ml | 38 l | 7.9
    Cebula prażona | g | 3 kg | 29`,

  'coffee-tea': `
    Kawa ziarnista | g | 16 kg | 92 | min=4 par=18 pack=6
    Herbata liściasta | g | 2 kg | 140`,

  'bar-mixers': `
    Sok z cytryny | ml | 14 l | 22 | min=3
    Syrop cukrowy | ml | 12 l | 9
    Pulpa z marakui | ml | 6 l | 47
    Woda sodowa | ml | 9 szt 20000 | 24
    Woda z chininą | ml | 24 l | 11`,

  beer: `
    Piwo jasne keg | ml | 5 szt 30000 | 285 | min=2 par=6
    Piwo pszeniczne keg | ml | 3 szt 30000 | 320 | min=1
    Piwo ciemne keg | ml | 3 szt 30000 | 310 | min=1
    IPA keg | ml | 2 szt 30000 | 395 | min=2 par=4`,

  wine: `
    Wino do gotowania | ml | 12 l | 16
    Wino białe na kieliszki | ml | 36 szt 750 | 28 | siarczyny pack=6
    Wino czerwone na kieliszki | ml | 36 szt 750 | 28 | siarczyny pack=6
    Riesling półwytrawny | ml | 24 szt 750 | 39 | siarczyny pack=6
    Solaris wytrawny | ml | 18 szt 750 | 52 | siarczyny pack=6
    Wino różowe wytrawne | ml | 18 szt 750 | 34 | siarczyny pack=6
    Pinot noir wytrawny | ml | 24 szt 750 | 44 | siarczyny pack=6
    Wino musujące brut | ml | 30 szt 750 | 36 | siarczyny pack=6`,

  spirits: `
    Wódka ziemniaczana | ml | 14 szt 700 | 54 | min=4
    Gin | ml | 9 szt 700 | 78
    Rum biały | ml | 8 szt 700 | 69
    Whisky torfowa | ml | 9 szt 700 | 149
    Likier z gorzkiej pomarańczy | ml | 11 szt 1000 | 64
    Nalewka z wiśni | ml | 8 szt 500 | 58
    Śliwowica łącka | ml | 6 szt 700 | 86`,
}

/** Goods without a recipe: sold as they were bought, or used up. */
export const otherGoods = {
  'soft-drinks': `
    Woda gazowana 0,33 l | - | 240 szt | 1.9 | min=48 par=240 pack=24
    Woda niegazowana 0,33 l | - | 216 szt | 1.9 | min=48 par=240 pack=24
    Cola 0,25 l | - | 168 szt | 2.9 | min=48 par=192 pack=24
    Tonik 0,25 l | - | 96 szt | 3.4 | min=24 pack=24
    Piwo bezalkoholowe 0,5 l | - | 80 szt | 4.6 | min=20 pack=20
    Porter bałtycki 0,33 l | - | 60 szt | 6.2 | min=20 pack=20`,

  packaging: `
    Pudełko na pizzę 32 cm | - | 340 szt | 2.5 | min=100 par=400 pack=100
    Pojemnik obiadowy | - | 620 szt | 1.5 | min=150 par=600 pack=50
    Pojemnik na zupę z wieczkiem | - | 280 szt | 1.5 | min=100 pack=50
    Kubek z wieczkiem | - | 410 szt | 0.9 | min=100 pack=50
    Torba papierowa | - | 520 szt | 1 | min=150 pack=100
    Świece na tort | - | 2 opak | 12`,

  'universal-cleaners': `
    Płyn do blatów | - | 8 l | 14 | min=3 pack=5
    Ręczniki papierowe | - | 36 szt | 6.5 | min=12 pack=6`,

  'dishwashing-liquid': `
    Płyn do zmywarki | - | 2 opak | 89 | min=2 par=6`,
}
