/**
 * What the kitchen cooks, a dish a line: name | ticket name | price | description | allergens and
 * tags | picture | English name.
 */
export const kitchenCard = {
  PRZYSTAWKI: `
    Tatar wołowy | Tatar | 46 | z żółtkiem, kaparami i piklowanymi grzybami | jaja gorczyca gluten | plate #a83a32 #f2b632 #6f8f3f | Beef tartare
    Śledź w oleju z cebulką | Śledź | 28 | z jabłkiem i chlebem na zakwasie | ryby gluten | plate #9fb2bd #f1ead9 #b98ab0 | Herring in oil with onion
    Placuszki ziemniaczane z łososiem | Placuszki łosoś | 38 | z kwaśną śmietaną i koperkiem | gluten jaja ryby mleko | plate #d99a3d #f08a63 #6f9a4c | Potato pancakes with salmon
    Carpaccio z buraka | Carpaccio burak | 32 | z kozim serem i orzechami włoskimi | mleko orzechy vege gluten_free | plate #8c1f49 #f7f2e8 #7f9c46 | Beetroot carpaccio
    Krewetki w maśle czosnkowym | Krewetki | 48 | z białym winem, chili i grzanką | skorupiaki mleko gluten siarczyny spicy | plate #f0835f #f6d98b #5f8f3f | Prawns in garlic butter
    Pasztet z dziczyzny | Pasztet | 34 | z żurawiną i piklami | jaja gluten seler | plate #7d5238 #a3203a #86a04b | Game pâté
    Deska serów i wędlin | Deska | 58 | dla dwojga, z konfiturą z czerwonej cebuli | mleko orzechy gorczyca | plate #f0c85a #b8474a #5c3a2a | Cheese and cold cuts board
    Smalec z ogórkiem kiszonym | Smalec | 18 | z chlebem na zakwasie | gluten | plate #efe6d2 #7f9a3e #8a5a34 | Lard with pickled cucumber`,

  ZUPY: `
    Rosół z kury | Rosół | 22 | gotowany sześć godzin, z domowym makaronem | gluten jaja seler | soup #e8b53e #f6e5a8 #e2762e #5f9140 | Chicken broth with noodles
    Żurek na zakwasie | Żurek | 28 | z białą kiełbasą, jajkiem i chrzanem | gluten jaja mleko seler | soup #dccda2 #fffaf0 #f4c33c #b0604a | Sour rye soup
    Barszcz czerwony z uszkami | Barszcz | 24 | na własnym zakwasie z buraków | gluten seler vege | soup #8f1433 #f0dcb8 #b32a4c | Red borscht with mushroom dumplings
    Krem z pomidorów | Krem pomidor | 22 | z bazylią i grzankami | mleko seler vege | soup #d8462b #f8ead0 #4f8a3c | Cream of tomato soup
    Chłodnik litewski | Chłodnik | 22 | z botwinką, rzodkiewką i jajkiem | mleko jaja vege gluten_free | soup #e987a8 #fffaf0 #f3c03d #5d9a49 | Cold beetroot soup
    Flaki po warszawsku | Flaki | 26 | z pulpecikami i majerankiem | gluten seler | soup #c98b3f #e9d9b8 #7a5a30 | Tripe soup Warsaw style
    Zupa rybna | Rybna | 32 | z sandaczem, pomidorem i koprem włoskim | ryby skorupiaki seler gluten_free | soup #e07a35 #fdf3e4 #f2a07b #6a9a4a | Fish soup`,

  PIEROGI: `
    Pierogi ruskie | Ruskie | 32 | z twarogiem, ziemniakami i cebulką | gluten mleko vege | pierogi #f4e6c3 #c98a3a | Dumplings with potato and cheese
    Pierogi z mięsem | P. mięso | 35 | z pieczoną wołowiną i wieprzowiną | gluten seler | pierogi #ecd9b0 #9a4f33 | Dumplings with meat
    Pierogi z kapustą i grzybami | P. kapusta | 33 | z kiszoną kapustą i borowikami | gluten vegan | pierogi #efdfb6 #6d5a35 | Dumplings with cabbage and mushrooms
    Pierogi ze szpinakiem | P. szpinak | 33 | z serem feta i czosnkiem | gluten mleko vege | pierogi #dfe3b0 #4d8440 | Dumplings with spinach and feta
    Pierogi z kaczką | P. kaczka | 42 | z jabłkiem i sosem wiśniowym | gluten seler | pierogi #e6cc9c #8a1f37 | Dumplings with duck
    Pierogi z serem na słodko | P. ser | 31 | z wanilią i śmietaną | gluten mleko jaja vege | pierogi #fbf1d4 #f3d36a | Dumplings with sweet cheese
    Pierogi z jagodami | P. jagody | 34 | ze śmietaną i cukrem | gluten mleko vege | pierogi #efe2d2 #4b3a86 | Dumplings with blueberries`,

  'DANIA GŁÓWNE': `
    Kotlet schabowy | Schabowy | 44 | smażony na smalcu, z kością | gluten jaja | plate #c98632 #f3e2a4 #cfd9a0 | Breaded pork chop
    Kaczka z jabłkami | Kaczka | 69 | pół kaczki pieczonej z majerankiem | seler gluten_free | plate #8c4a24 #e9b64a #8a1f4a | Roast duck with apples
    Golonka pieczona w piwie | Golonka | 59 | z musztardą i chrzanem | gluten gorczyca | plate #a6582a #f0dca8 #d9c46a | Pork knuckle baked in beer
    Żeberka w miodzie | Żeberka | 62 | pieczone na wolnym ogniu | gorczyca soja gluten | plate #7b2f1d #e7b45a #a9bf6a | Ribs in honey
    Zrazy wołowe | Zrazy | 59 | z ogórkiem, boczkiem i sosem własnym | gluten gorczyca seler | plate #6b3b26 #c9b48a #a32a4a | Beef roulades
    Bigos staropolski | Bigos | 38 | z dziczyzną i suszoną śliwką | siarczyny gluten_free | soup #a8702f #7a3a22 #c9a04a #5a3a24 | Hunter's stew
    Gołąbki w sosie pomidorowym | Gołąbki | 36 | z mięsem i ryżem | seler mleko | plate #a9bf62 #d24a2c #f3e6c0 | Cabbage rolls in tomato sauce
    Placek po węgiersku | Placek węg. | 46 | placek ziemniaczany z gulaszem wołowym | gluten jaja mleko spicy | plate #d2953c #8f2f1d #f4efe2 | Potato pancake with goulash
    Polędwiczki w sosie kurkowym | Polędwiczki | 64 | wieprzowe, z kurkami i tymiankiem | mleko | plate #b5764a #eaa93a #7d9a48 | Pork tenderloin with chanterelles
    Pstrąg z patelni | Pstrąg | 54 | z masłem, migdałami i cytryną | ryby mleko orzechy | plate #c8a070 #f5e27a #6f9a52 | Pan-fried trout
    Łosoś z grilla | Łosoś | 66 | z sosem koperkowym | ryby mleko gluten_free | plate #f08f68 #f4eed8 #5f9348 | Grilled salmon
    Stek z antrykotu | Stek | 98 | 300 g, sezonowany 28 dni, z masłem ziołowym | mleko gluten_free | plate #5f2a1d #e3b04c #4f7f3a | Rib-eye steak
    Kotlet z selera | Seler | 36 | w panierce z orzechów, z sosem chrzanowym | gluten seler orzechy vegan | plate #cf9a48 #f3ecd6 #7fa04e | Celeriac cutlet`,

  MAKARONY: `
    Spaghetti carbonara | Carbonara | 39 | z boczkiem dojrzewającym i żółtkiem | gluten jaja mleko | pasta #f0cf6f #b4553c #f6ecd0 | Spaghetti carbonara
    Tagliatelle z kurkami | Tagl. kurki | 46 | w sosie śmietanowym z tymiankiem | gluten jaja mleko vege | pasta #f2dc98 #e39a2c #6f8f3f | Tagliatelle with chanterelles
    Penne arrabbiata | Arrabbiata | 34 | z pomidorami, czosnkiem i chili | gluten vegan spicy | pasta #dd5a30 #b01f1f #4f8a3c | Penne arrabbiata
    Risotto z borowikami | Risotto | 48 | z masłem i dojrzewającym serem | mleko siarczyny vege gluten_free | pasta #e9dab4 #7a5634 #f8f0dc | Risotto with porcini
    Lasagne wołowa | Lasagne | 43 | z sosem beszamelowym | gluten jaja mleko seler | pasta #d1692e #f4e3b4 #9c2f1c | Beef lasagne
    Kopytka ze szpinakiem | Kopytka | 38 | z gorgonzolą i orzechami | gluten jaja mleko orzechy vege | pasta #ecd9a2 #4f8a44 #a9713c | Potato dumplings with spinach`,

  PIZZA: `
    Margherita | Margherita | 32 | sos pomidorowy, mozzarella, bazylia | gluten mleko vege | pizza #d9482b #fbf3df #3f8a3c | Margherita
    Marinara | Marinara | 28 | sos pomidorowy, czosnek, oregano | gluten vegan | pizza #cf3f25 #f4e7c9 #6c8a3a | Marinara
    Capricciosa | Capricciosa | 39 | sos pomidorowy, mozzarella, szynka, pieczarki | gluten mleko | pizza #d9482b #f2b3a4 #b89a78 | Capricciosa
    Salami pikantne | Salami | 41 | sos pomidorowy, mozzarella, salami, jalapeño | gluten mleko spicy | pizza #d1401f #a3201c #6fa03a | Spicy salami
    Cztery sery | 4 sery | 43 | mozzarella, gorgonzola, oscypek, ser dojrzewający | gluten mleko vege | pizza #f3d98a #fff6da #8fa3b0 | Four cheeses
    Szynka dojrzewająca i rukola | Szynka rukola | 46 | sos pomidorowy, mozzarella, szynka dojrzewająca, rukola, pomidorki | gluten mleko | pizza #dc5a35 #c9626a #4f8f35 | Cured ham and rocket
    Hawajska | Hawajska | 39 | sos pomidorowy, mozzarella, szynka, ananas | gluten mleko | pizza #dd5d33 #f6cf45 #f0a99a | Hawaiian
    Ogrodowa | Ogrodowa | 38 | sos pomidorowy, mozzarella, cukinia, papryka, oliwki | gluten mleko vege | pizza #d94f2f #6c9a3c #e9b82f | Garden vegetables
    Wiejska | Wiejska | 43 | sos pomidorowy, mozzarella, kiełbasa, boczek, cebula, ogórek kiszony | gluten mleko gorczyca | pizza #cf5a30 #8f3a24 #a7b552 | Country style
    Z gruszką i gorgonzolą | Gruszka | 44 | sos śmietanowy, mozzarella, gorgonzola, gruszka, orzechy włoskie | gluten mleko orzechy vege | pizza #f4e6bd #d9cf6a #8a5a34 | Pear and gorgonzola`,

  BURGERY: `
    Burger klasyczny | B. klasyk | 42 | sałata, pomidor, ogórek kiszony, cebula | gluten jaja gorczyca sezam | burger #6fa03f #d8432c #6b3520 | Classic burger
    Burger z boczkiem i serem | B. boczek | 47 | cheddar, boczek, cebula prażona, sos barbecue | gluten mleko gorczyca sezam | burger #f2b230 #a33a26 #6b3520 | Bacon and cheese burger
    Burger z oscypkiem | B. oscypek | 48 | grillowany oscypek, żurawina, rukola | gluten mleko sezam | burger #efd08a #a11f3c #6b3520 | Smoked sheep cheese burger
    Burger ostry | B. ostry | 46 | jalapeño, cheddar, cebula, sos chili | gluten mleko sezam spicy | burger #79a83a #e0481f #6b3520 | Hot burger
    Burger z ciecierzycy | B. vegan | 40 | sałata, pomidor, awokado, pikle | gluten sezam vegan | burger #8fb350 #d8432c #c39a4a | Chickpea burger`,

  SAŁATKI: `
    Sałatka cezar z kurczakiem | Cezar | 39 | z grzankami i sosem anchois | gluten jaja ryby mleko gorczyca | salad #8fb64e #f3e3b0 #d99a4a | Caesar salad with chicken
    Sałatka grecka | Grecka | 34 | z fetą, oliwkami i oregano | mleko vege gluten_free | salad #7fae4a #d8432c #fbf7ec #3f2f3a | Greek salad
    Sałatka z kozim serem | S. kozi ser | 39 | z burakiem, gruszką i orzechami | mleko orzechy vege gluten_free | salad #6f9a44 #8c1f49 #fbf6e8 #e3cf74 | Goat cheese salad
    Sałatka z wędzonym pstrągiem | S. pstrąg | 44 | z ziemniakami i musztardą | ryby gorczyca gluten_free | salad #88ad52 #e9a27d #f2dd9a | Smoked trout salad
    Sałatka z wołowiną | S. wołowina | 47 | z rostbefem, rukolą i sezamem | soja sezam | salad #5f9a3c #7b2f22 #efe3c2 #e05a38 | Beef salad`,

  'DLA DZIECI': `
    Rosołek z literkami | Rosołek | 14 | z marchewką | gluten jaja seler | soup #f0c04a #fff0b8 #ee8a35 | Little broth with letters
    Kurczak w chrupkach | Chrupki | 27 | z frytkami i ketchupem | gluten jaja | plate #dba040 #f4cf55 #d8432c | Crunchy chicken
    Naleśniki z serem | Naleśniki | 24 | z owocami | gluten jaja mleko vege | plate #f0cf86 #fdf6e6 #d23a55 | Pancakes with cheese
    Makaron z masłem | Makaron dz. | 18 | z serem albo bez | gluten mleko vege | pasta #f6dc86 #fff3c9 | Pasta with butter`,

  DODATKI: `
    Frytki | Frytki | 14 | z solą morską | vegan gluten_free | sticks #f3c64a #e0a530 | French fries
    Frytki z batatów | Bataty | 17 | z majonezem limonkowym | jaja vege gluten_free | sticks #ee8a3a #d06a20 | Sweet potato fries
    Ziemniaki z koperkiem | Ziemniaki | 12 | z masłem | mleko vege gluten_free | salad #f0dc98 #f7ebbd #5f9a42 | Potatoes with dill
    Kasza gryczana | Kasza | 12 | z masłem i cebulką | mleko vege gluten_free | salad #8a5f3a #a87a4c #d9b277 | Buckwheat
    Mizeria | Mizeria | 12 | ogórek ze śmietaną | mleko vege gluten_free | salad #cfe0a4 #f9f8ee #8fb55a | Cucumber salad
    Zestaw surówek | Surówki | 13 | z tego, co dziś na targu | vegan gluten_free | salad #e98a3a #b32f55 #dfe3b4 | Mixed raw salads
    Kapusta zasmażana | Kapusta | 12 | z kminkiem i boczkiem | gluten | salad #cfa95a #e3c98a #8f5a34 | Braised cabbage
    Chleb z masłem | Chleb | 9 | na zakwasie, z naszego pieca | gluten mleko vege | sticks #a06a38 #f3df9a | Bread and butter`,

  DESERY: `
    Sernik krakowski | Sernik | 25 | z rodzynkami i skórką pomarańczową | gluten jaja mleko vege | cake #f7dd8f #c98a3c #fbf1d0 | Cracow cheesecake
    Szarlotka na ciepło | Szarlotka | 26 | z cynamonem i kruszonką | gluten jaja mleko vege | cake #d99a48 #f0cf8a #a8642e | Warm apple pie
    Beza z owocami | Beza | 28 | z mascarpone i malinami | jaja mleko vege gluten_free | cake #fdf7ee #e0405f #f6d9dd | Meringue with fruit
    Fondant czekoladowy | Fondant | 29 | z płynnym środkiem, 12 minut czekania | gluten jaja mleko vege | cake #4a2618 #7a3d22 #e6475f | Chocolate fondant
    Panna cotta | Panna cotta | 23 | z sosem z czarnej porzeczki | mleko gluten_free | cake #fbf6ec #5d1f4a #f0e6da | Panna cotta
    Makowiec z lodami | Makowiec | 26 | z lodami waniliowymi | gluten jaja mleko orzechy vege | cake #3a3440 #e9cf96 #f8eecb | Poppy seed cake with ice cream
    Lody domowe | Lody | 19 | trzy gałki | mleko jaja vege gluten_free | scoops #f7e6b0 #e4748c #6b3d28 | Home-made ice cream`,

  ZESTAWY: `
    Lunch dnia | Lunch | 39 | zupa, danie i kompot, do 16:00 | gluten jaja mleko seler | plate #d8462b #c98632 #e8b53e | Lunch of the day
    Kolacja dla dwojga | Kolacja x2 | 169 | przystawka na spółkę, dwa dania i deser | gluten jaja mleko ryby | plate #8c1f49 #f08f68 #f7dd8f | Dinner for two
    Zestaw małego głodomora | Zestaw dz. | 36 | zupa, danie i gałka lodów | gluten jaja mleko seler | plate #f0c04a #dba040 #e4748c | Hungry child's menu`,
}
