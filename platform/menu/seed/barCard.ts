/** What the bar serves; the columns are those of the kitchen's card. */
export const barCard = {
  'KAWA I HERBATA': `
    Espresso | Espresso | 10 | z ziaren palonych w Warszawie | vegan | cup #3d2114 #8a5a34 | Espresso
    Americano | Americano | 13 | | vegan | cup #4a2a1a #6b4128 | Americano
    Cappuccino | Cappuccino | 16 | | mleko vege | cup #c99a68 #fbf1e2 | Cappuccino
    Latte | Latte | 18 | w wysokiej szklance | mleko vege | tall #cfa274 #f7ead8 | Latte
    Flat white | Flat white | 18 | | mleko vege | cup #b98352 #f6e6d0 | Flat white
    Kawa mrożona | Kawa mroż. | 21 | z lodami waniliowymi | mleko jaja vege | tall #9a6a42 #fdf3dc | Iced coffee
    Herbata w dzbanku | Herbata | 15 | liściasta, 400 ml | vegan | cup #b5622a #d88a45 | Pot of tea
    Herbata zimowa | Herb. zimowa | 19 | z imbirem, goździkami i pomarańczą | vegan | cup #a84a22 #f0a03a | Winter tea
    Czekolada na gorąco | Czekolada | 19 | z bitą śmietaną | mleko soja vege | cup #4f2716 #fbf3e6 | Hot chocolate`,

  LEMONIADY: `
    Lemoniada cytrynowa | Lem. cytryna | 16 | z miętą, 400 ml | vegan | tall #f6e272 #f0c62a #5fa04a | Lemonade
    Lemoniada malinowa | Lem. malina | 18 | z malinami z Podlasia, 400 ml | vegan | tall #e6506f #b81f45 #5fa04a | Raspberry lemonade
    Lemoniada ogórkowa | Lem. ogórek | 17 | z ogórkiem i limonką, 400 ml | vegan | tall #c9e09a #7fb04a #e9f3c9 | Cucumber lemonade
    Lemoniada z marakują | Lem. marakuja | 19 | z wanilią, 400 ml | vegan | tall #f4a92f #f7cf55 #3f2a20 | Passion fruit lemonade
    Lemoniada arbuzowa | Lem. arbuz | 18 | z bazylią, 400 ml | vegan | tall #f27a6a #4f9a44 #f9c9b8 | Watermelon lemonade`,

  'NAPOJE ZIMNE': `
    Kompot z rabarbaru | Kompot | 10 | 300 ml | vegan | | Rhubarb compote
    Sok pomarańczowy | Sok pomar. | 19 | wyciskany, 250 ml | vegan | | Fresh orange juice
    Woda gazowana | Woda gaz. | 9 | 330 ml | vegan | | Sparkling water
    Woda niegazowana | Woda ngaz. | 9 | 330 ml | vegan | | Still water
    Cola | Cola | 11 | 250 ml | vegan | | Cola
    Tonik | Tonik | 11 | 250 ml | vegan | | Tonic water
    Piwo bezalkoholowe | Piwo 0% | 15 | pszeniczne, 500 ml | gluten vegan | | Alcohol-free beer`,

  PIWO: `
    Piwo jasne z beczki | Jasne | 17 | 500 ml | gluten | beer #efb32f #fffaf0 | Draught lager
    Piwo pszeniczne | Pszeniczne | 19 | 500 ml | gluten | beer #f0c765 #fff8e8 | Wheat beer
    Piwo ciemne | Ciemne | 18 | 500 ml | gluten | beer #5a2a14 #f0dcb8 | Dark beer
    IPA | IPA | 22 | chmielona na zimno, 400 ml | gluten | beer #d98324 #fff1d6 | India pale ale
    Porter bałtycki | Porter | 23 | leżakowany rok, 330 ml | gluten | beer #2c140d #d9b98a | Baltic porter
    Piwo grzane | Grzane | 20 | z miodem i goździkami | gluten | beer #c8681f #f9e2b4 | Mulled beer`,

  WINO: `
    Wino domowe białe | Białe dom. | 19 | wytrawne, z Doliny Dunaju | siarczyny | wine #f2e6a2 | House white
    Wino domowe czerwone | Czerw. dom. | 19 | wytrawne, lekkie | siarczyny | wine #7a1230 | House red
    Riesling | Riesling | 26 | półwytrawny, cytrusowy | siarczyny | wine #eedf80 | Riesling
    Solaris | Solaris | 29 | z winnicy pod Sandomierzem | siarczyny | wine #f6dd6a | Solaris from Sandomierz
    Wino różowe | Różowe | 24 | wytrawne, truskawkowe | siarczyny | wine #f0a19a | Rosé
    Pinot noir | Pinot noir | 28 | wiśnia i przyprawy | siarczyny | wine #8f2440 | Pinot noir
    Wino musujące | Musujące | 24 | wytrawne | siarczyny | wine #f7edb8 | Sparkling wine`,

  'KOKTAJLE I MOCNIEJSZE': `
    Spritz pomarańczowy | Spritz | 32 | z winem musującym i gorzką pomarańczą | siarczyny | wine #f0702a #f7a93a | Orange spritz
    Gin z tonikiem | Gin tonik | 30 | z ogórkiem albo cytryną | | tall #eef5ea #b9d48a #7fb04a | Gin and tonic
    Mojito | Mojito | 33 | rum, limonka, mięta | | tall #dbe9b8 #8fbf4a #3f8f3a | Mojito
    Whisky sour | Whisky sour | 34 | z białkiem i cytryną | jaja | coupe #e8a63a #fff6df | Whisky sour
    Negroni | Negroni | 34 | gin, wermut, gorzka pomarańcza | siarczyny | coupe #b3261a #f08a2a | Negroni
    Espresso martini | Esp. martini | 36 | z naszym espresso | | coupe #3a1d12 #c99a68 | Espresso martini
    Wódka czysta | Wódka | 12 | z ziemniaków, 40 ml | | shot #eaf2f4 | Vodka
    Nalewka wiśniowa | Nal. wiśnia | 15 | domowa, 40 ml | | shot #8f1230 | Cherry cordial
    Nalewka z pigwy | Nal. pigwa | 15 | domowa, 40 ml | | shot #eab13a | Quince cordial
    Śliwowica | Śliwowica | 18 | 40 ml | | shot #f3e6b0 | Plum brandy
    Whisky | Whisky | 26 | dymna, 40 ml | gluten | shot #c8781f | Whisky`,
}
