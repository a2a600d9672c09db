/**
 * What goes into one portion of a dish, in each ingredient's own unit. "x 20" behind the name:
 * written down for a whole pot of twenty. Some dishes are still to be written down.
 */
export const dishRecipes = `
  Tatar wołowy: Polędwica wołowa 140, Jajko 1, Kapary 10, Pikle 30, Cebula 20
  Śledź w oleju z cebulką: Śledź matjas 130, Cebula 40, Jabłko 30, Olej rzepakowy 30, Pieczywo na zakwasie 80
  Placuszki ziemniaczane z łososiem: Ziemniaki 250, Łosoś wędzony 60, Śmietana 18% 40, Jajko 1, Mąka pszenna 20, Koperek 3
  Carpaccio z buraka: Buraki 180, Ser kozi 50, Orzechy włoskie 15, Oliwa 15
  Krewetki w maśle czosnkowym: Krewetki 160, Masło 40, Czosnek 10, Wino do gotowania 50, Pieczywo na zakwasie 60, Papryczka chili 3
  Deska serów i wędlin: Ser dojrzewający 80, Gorgonzola 50, Oscypek 60, Szynka dojrzewająca 60, Salami 50, Konfitura z cebuli 40, Orzechy włoskie 20
  Smalec z ogórkiem kiszonym: Smalec 80, Ogórek kiszony 80, Pieczywo na zakwasie 120

  Rosół z kury: Bulion drobiowy 350, Makaron 40, Marchewka 25, Natka pietruszki 3
  Żurek na zakwasie: Zakwas żytni 180, Biała kiełbasa 90, Jajko 1, Śmietana 18% 30
  Barszcz czerwony z uszkami: Zakwas buraczany 300, Uszka z grzybami 8, Czosnek 3
  Krem z pomidorów: Pomidory krojone 250, Cebula 30, Śmietanka 30% 30, Bazylia 2
  Chłodnik litewski: Botwinka 80, Kefir 200, Rzodkiewka 30, Ogórek 50, Jajko 1, Koperek 4
  Zupa rybna x 20: Filet z sandacza 1800, Pomidory krojone 1600, Koper włoski 600, Krewetki 400

  Pierogi ruskie: Pierogi ruskie lepione 8, Cebula 40, Masło 15
  Pierogi z mięsem: Ciasto pierogowe 130, Mięso mielone 110, Cebula 25
  Pierogi z kapustą i grzybami: Ciasto pierogowe 130, Kapusta kiszona 100, Borowiki suszone 8, Cebula 20
  Pierogi ze szpinakiem: Ciasto pierogowe 130, Szpinak 90, Feta 40, Czosnek 3
  Pierogi z kaczką: Ciasto pierogowe 130, Noga kaczki 90, Jabłko 30
  Pierogi z serem na słodko: Ciasto pierogowe 130, Twaróg półtłusty 110, Cukier 15, Śmietana 18% 30

  Kotlet schabowy: Schab z kością 220, Panierka 45, Jajko 1, Smalec 60
  Kaczka z jabłkami: Połówka kaczki 1, Jabłko 100, Majeranek 2
  Żeberka w miodzie: Żeberka wieprzowe 450, Miód 40, Musztarda 20, Sos sojowy 15
  Zrazy wołowe: Zrazowa wołowa 200, Boczek 30, Ogórek kiszony 40, Musztarda 10, Cebula 20
  Bigos staropolski x 30: Kapusta kiszona 7500, Dziczyzna 2400, Kiełbasa 1500, Śliwka suszona 450
  Gołąbki w sosie pomidorowym: Kapusta biała 150, Mięso mielone 120, Ryż 40, Pomidory krojone 100
  Polędwiczki w sosie kurkowym: Polędwiczka wieprzowa 200, Kurki 60, Śmietanka 30% 50, Tymianek 2
  Pstrąg z patelni: Pstrąg 1, Masło 30, Migdały 15, Cytryna 30
  Łosoś z grilla: Filet z łososia 200, Śmietana 18% 30, Koperek 4, Cytryna 20
  Stek z antrykotu: Antrykot sezonowany 300, Masło 25
  Kotlet z selera: Seler korzeniowy 220, Orzechy włoskie 25, Panierka 30, Chrzan 10

  Spaghetti carbonara: Spaghetti 130, Boczek 60, Jajko 2, Ser dojrzewający 25
  Tagliatelle z kurkami: Tagliatelle 130, Kurki 80, Śmietanka 30% 60, Tymianek 2
  Penne arrabbiata: Penne 130, Pomidory krojone 150, Czosnek 6, Papryczka chili 4, Oliwa 15
  Risotto z borowikami: Ryż arborio 90, Borowiki suszone 12, Masło 25, Ser dojrzewający 25, Wino do gotowania 40

  Margherita: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 120, Bazylia 3
  Marinara: Ciasto na pizzę 250, Sos pomidorowy 100, Czosnek 8, Oregano 2
  Capricciosa: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 110, Szynka 60, Pieczarki 60
  Salami pikantne: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 110, Salami 60, Jalapeño 20
  Cztery sery: Ciasto na pizzę 250, Mozzarella 90, Gorgonzola 40, Oscypek 40, Ser dojrzewający 30
  Szynka dojrzewająca i rukola: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 110, Szynka dojrzewająca 60, Rukola 20, Pomidorki 50
  Hawajska: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 110, Szynka 60, Ananas 70
  Ogrodowa: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 110, Cukinia 50, Papryka 50, Oliwki 25
  Wiejska: Ciasto na pizzę 250, Sos pomidorowy 80, Mozzarella 100, Kiełbasa 50, Boczek 40, Cebula 25, Ogórek kiszony 30
  Z gruszką i gorgonzolą: Ciasto na pizzę 250, Śmietanka 30% 50, Mozzarella 90, Gorgonzola 50, Gruszka 70, Orzechy włoskie 15

  Burger klasyczny: Bułka burgerowa 1, Wołowina na burgery 180, Sałata 20, Pomidor 40, Ogórek kiszony 25, Cebula 15
  Burger z boczkiem i serem: Bułka burgerowa 1, Wołowina na burgery 180, Cheddar 40, Boczek 40, Cebula prażona 15, Sos barbecue 30
  Burger z oscypkiem: Bułka burgerowa 1, Wołowina na burgery 180, Oscypek 60, Żurawina 30, Rukola 15
  Burger ostry: Bułka burgerowa 1, Wołowina na burgery 180, Jalapeño 25, Cheddar 40, Cebula 15, Sos chili 30
  Burger z ciecierzycy: Bułka burgerowa 1, Ciecierzyca 120, Sałata 20, Pomidor 40, Awokado 50, Pikle 30

  Sałatka cezar z kurczakiem: Sałata 120, Kurczak 120, Grzanki 25, Anchois 6, Ser dojrzewający 15
  Sałatka grecka: Feta 80, Pomidor 100, Ogórek 80, Oliwki 30, Oliwa 15
  Sałatka z kozim serem: Ser kozi 70, Buraki 80, Gruszka 50, Rukola 40, Orzechy włoskie 15
  Sałatka z wędzonym pstrągiem: Pstrąg wędzony 100, Ziemniaki 120, Sałata 50, Musztarda 10

  Rosołek z literkami: Bulion drobiowy 200, Makaron 25, Marchewka 20
  Kurczak w chrupkach: Kurczak 120, Panierka 35, Jajko 1, Frytki mrożone 100, Ketchup 30
  Naleśniki z serem: Mąka pszenna 50, Mleko 100, Jajko 1, Twaróg półtłusty 90
  Makaron z masłem: Penne 90, Masło 15

  Frytki: Frytki mrożone 200
  Frytki z batatów: Bataty mrożone 200, Majonez 40
  Ziemniaki z koperkiem: Ziemniaki 250, Masło 10, Koperek 3
  Kasza gryczana: Kasza gryczana palona 80, Masło 10, Cebula 20
  Mizeria: Ogórek 150, Śmietana 18% 50
  Zestaw surówek: Marchewka 60, Kapusta biała 60, Buraki 60
  Kapusta zasmażana: Kapusta kiszona 180, Boczek 20
  Chleb z masłem: Pieczywo na zakwasie 120, Masło 25

  Sernik krakowski: Twaróg półtłusty 120, Jajko 1, Cukier 30, Rodzynki 10
  Szarlotka na ciepło: Jabłko 150, Mąka pszenna 50, Masło 30, Cukier 25
  Beza z owocami: Jajko 2, Cukier 60, Mascarpone 50, Maliny 50
  Fondant czekoladowy: Czekolada gorzka 60, Masło 40, Jajko 1, Cukier 25, Mąka pszenna 15
  Lody domowe: Śmietanka 30% 80, Mleko 60, Jajko 1, Cukier 25

  Espresso: Kawa ziarnista 9
  Americano: Kawa ziarnista 9
  Cappuccino: Kawa ziarnista 9, Mleko 150
  Latte: Kawa ziarnista 9, Mleko 250
  Flat white: Kawa ziarnista 18, Mleko 130
  Kawa mrożona: Kawa ziarnista 9, Mleko 120, Lód w kostkach 80
  Herbata w dzbanku: Herbata liściasta 5
  Herbata zimowa: Herbata liściasta 5, Pomarańcza 40, Imbir 5
  Czekolada na gorąco: Czekolada gorzka 40, Mleko 200

  Lemoniada cytrynowa: Sok z cytryny 50, Syrop cukrowy 30, Mięta 3, Woda sodowa 250
  Lemoniada malinowa: Sok z cytryny 40, Maliny 50, Syrop cukrowy 30, Woda sodowa 250
  Lemoniada ogórkowa: Sok z cytryny 40, Ogórek 60, Limonka 20, Syrop cukrowy 30, Woda sodowa 250
  Lemoniada z marakują: Sok z cytryny 30, Pulpa z marakui 50, Syrop cukrowy 30, Woda sodowa 250
  Lemoniada arbuzowa: Sok z cytryny 30, Arbuz 120, Bazylia 2, Syrop cukrowy 20, Woda sodowa 200
  Kompot z rabarbaru: Rabarbar 80, Cukier 20
  Sok pomarańczowy: Pomarańcza 500

  Piwo jasne z beczki: Piwo jasne keg 500
  Piwo pszeniczne: Piwo pszeniczne keg 500
  Piwo ciemne: Piwo ciemne keg 500
  IPA: IPA keg 400
  Piwo grzane: Piwo jasne keg 500, Miód 20

  Wino domowe białe: Wino białe na kieliszki 150
  Wino domowe czerwone: Wino czerwone na kieliszki 150
  Riesling: Riesling półwytrawny 150
  Solaris: Solaris wytrawny 150
  Wino różowe: Wino różowe wytrawne 150
  Pinot noir: Pinot noir wytrawny 150
  Wino musujące: Wino musujące brut 150

  Spritz pomarańczowy: Likier z gorzkiej pomarańczy 60, Wino musujące brut 90, Pomarańcza 20
  Gin z tonikiem: Gin 40, Woda z chininą 150, Ogórek 10
  Mojito: Rum biały 50, Limonka 30, Mięta 5, Syrop cukrowy 20, Woda sodowa 100
  Whisky sour: Whisky torfowa 50, Sok z cytryny 25, Syrop cukrowy 20, Jajko 1
  Espresso martini: Wódka ziemniaczana 40, Kawa ziarnista 9, Syrop cukrowy 15
  Wódka czysta: Wódka ziemniaczana 40
  Nalewka wiśniowa: Nalewka z wiśni 40
  Śliwowica: Śliwowica łącka 40
  Whisky: Whisky torfowa 40`

/** What the venue makes itself, and what one batch of it takes: name, unit, batch, on hand. */
export const semiFinished = `
  Bulion drobiowy | ml | 10000 | 42000 | Kurczak 3000, Marchewka 800, Seler korzeniowy 400, Natka pietruszki 80, Liść laurowy 10
  Ciasto pierogowe | g | 5000 | 24000 | Mąka pszenna 3400, Jajko 6, Olej rzepakowy 200, Woda niegazowana 1200
  Ciasto na pizzę | g | 8000 | 48000 | Mąka pszenna 5200, Oliwa 200, Drożdże świeże 60
  Sos pomidorowy | ml | 5000 | 16000 | Pomidory krojone 4800, Oliwa 150, Czosnek 60, Oregano 15
  Pierogi ruskie lepione | pcs | 160 | 640 | Ciasto pierogowe 2600, Twaróg półtłusty 1300, Ziemniaki 2000, Cebula 300`
