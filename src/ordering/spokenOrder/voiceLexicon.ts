/** The small words of ordering in one language, each list a text of words between spaces. */
export interface OrderLexicon {
  /** By value. */
  numbers: Readonly<Record<number, string>>
  /** Politeness and hesitation, which say nothing of the order. */
  fillers: string
  /** Pieces, glasses and "times": a number before them belongs to the dish before. */
  units: string
  /** What follows is left out of the dish. */
  without: string
  /** What follows is added to it. */
  with: string
  /** Too short to name a dish by themselves. */
  weak: string
  /**
   * Words that join two things. Inside a dish name they are treated like those of `weak`: they
   * stay in the name but are kept out of its telling words and its category. A word may stand in
   * several lists, since each list becomes a set of its own. The menu search drops typed fillers,
   * not conjunctions, so in English "and", which is in both lists, is ignored, while "or" has to
   * be found in the name.
   */
  conjunctions: string
  /**
   * Words for the size of a dish. They stay in its names, so "duza" still finds "Duża kawa", but
   * they are kept out of the telling words, which leaves only "kawa" there. Unlike weak words they
   * also stay in a category. Words are looked up whole after folding, so every inflected form
   * needs its own entry, while accents and capitals make no difference. A size of two words would
   * be split at the space and count as two separate sizes.
   */
  sizes: string
}

/** By two-letter language code. */
export const voiceLexicon: Readonly<Record<string, OrderLexicon>> = {
  pl: {
    numbers: {
      1: 'jeden jedna jedno jedną jednego jednej raz',
      2: 'dwa dwie dwóch dwoje dwu',
      3: 'trzy trzech troje',
      4: 'cztery czterech czworo',
      5: 'pięć pięciu pięcioro',
      6: 'sześć sześciu',
      7: 'siedem siedmiu',
      8: 'osiem ośmiu',
      9: 'dziewięć dziewięciu',
      10: 'dziesięć dziesięciu',
      11: 'jedenaście',
      12: 'dwanaście',
      15: 'piętnaście',
      20: 'dwadzieścia',
    },
    fillers:
      'poproszę proszę poprosimy poprosić dodaj dodać dołóż daj dajcie dla mnie nas niego niej pana pani panu państwa jeszcze też także również i oraz a no to ten ta te tę tą tak ok okej dobrze dobra chciałbym chciałabym chcielibyśmy chcę chcemy chce wezmę weźmiemy biorę bierzemy będzie będą niech zamawiam zamawiamy zamówienie może yyy eee hmm',
    units:
      'sztuka sztuki sztuk szt porcja porcje porcji razy x butelka butelki butelek szklanka szklanki szklanek kufel kufle kufli kieliszek kieliszki kieliszków lampka lampki lampek filiżanka filiżanki filiżanek',
    without: 'bez',
    with: 'z ze',
    weak: 'z ze w we na do po od o u za l ml cl g kg dag',
    conjunctions: 'i oraz lub albo a',
    sizes:
      'duży duża duże dużego dużą dużej mały mała małe małego małą małej średni średnia średnie średniego średnią',
  },
  en: {
    numbers: {
      1: 'one',
      2: 'two',
      3: 'three',
      4: 'four',
      5: 'five',
      6: 'six',
      7: 'seven',
      8: 'eight',
      9: 'nine',
      10: 'ten',
    },
    fillers:
      'please add and also plus a an the some of for me us i would like want take have can get give another more ok okay yes',
    units: 'x times piece pieces portion portions bottle bottles glass glasses pint pints cup cups',
    without: 'without no',
    with: 'with',
    weak: 'with in on of l ml cl g kg',
    conjunctions: 'and or',
    sizes: 'large big small medium',
  },
  de: {
    numbers: {
      1: 'ein eine einen einem einer einmal',
      2: 'zwei zweimal',
      3: 'drei dreimal',
      4: 'vier viermal',
      5: 'fünf fünfmal',
      6: 'sechs sechsmal',
      7: 'sieben siebenmal',
      8: 'acht achtmal',
      9: 'neun neunmal',
      10: 'zehn zehnmal',
    },
    fillers:
      'bitte und noch dazu auch ich möchte hätte gerne gern nehme nehmen für mich uns der die das den dem ok okay ja',
    units: 'x mal stück portion portionen flasche flaschen glas gläser tasse tassen',
    without: 'ohne',
    with: 'mit',
    weak: 'mit in auf von vom zum zur l ml cl g kg',
    conjunctions: 'und oder',
    sizes:
      'groß große großes großer großen klein kleine kleines kleiner kleinen mittel mittlere mittleres',
  },
  es: {
    numbers: {
      1: 'un una uno',
      2: 'dos',
      3: 'tres',
      4: 'cuatro',
      5: 'cinco',
      6: 'seis',
      7: 'siete',
      8: 'ocho',
      9: 'nueve',
      10: 'diez',
    },
    fillers:
      'por favor y también más quiero quisiera queremos para mí nosotros el la los las de del ok vale sí',
    units:
      'x veces pieza piezas porción porciones botella botellas vaso vasos copa copas taza tazas',
    without: 'sin',
    with: 'con',
    weak: 'con en de del al l ml cl g kg',
    conjunctions: 'y o',
    sizes: 'grande pequeño pequeña mediano mediana',
  },
  fr: {
    numbers: {
      1: 'un une',
      2: 'deux',
      3: 'trois',
      4: 'quatre',
      5: 'cinq',
      6: 'six',
      7: 'sept',
      8: 'huit',
      9: 'neuf',
      10: 'dix',
    },
    fillers:
      'sil vous plaît aussi encore je voudrais veux prends pour moi nous le la les de du des d l ok oui',
    units: 'x fois pièce pièces portion portions bouteille bouteilles verre verres tasse tasses',
    without: 'sans',
    with: 'avec',
    weak: 'avec à au aux en de du l ml cl g kg',
    conjunctions: 'et ou',
    sizes: 'grand grande petit petite moyen moyenne',
  },
  it: {
    numbers: {
      1: 'un uno una',
      2: 'due',
      3: 'tre',
      4: 'quattro',
      5: 'cinque',
      6: 'sei',
      7: 'sette',
      8: 'otto',
      9: 'nove',
      10: 'dieci',
    },
    fillers:
      'per favore e anche ancora vorrei voglio prendo per me noi il lo la i gli le di del della ok va bene sì',
    units:
      'x volte pezzo pezzi porzione porzioni bottiglia bottiglie bicchiere bicchieri tazza tazze',
    without: 'senza',
    with: 'con',
    weak: 'con in a al di del l ml cl g kg',
    conjunctions: 'e o',
    sizes: 'grande piccolo piccola medio media',
  },
  pt: {
    numbers: {
      1: 'um uma',
      2: 'dois duas',
      3: 'três',
      4: 'quatro',
      5: 'cinco',
      6: 'seis',
      7: 'sete',
      8: 'oito',
      9: 'nove',
      10: 'dez',
    },
    fillers: 'por favor e também mais quero queria queremos para mim nós o a os as de do da ok sim',
    units: 'x vezes unidade unidades porção porções garrafa garrafas copo copos taça taças',
    without: 'sem',
    with: 'com',
    weak: 'com em de do da ao l ml cl g kg',
    conjunctions: 'e ou',
    sizes: 'grande pequeno pequena médio média',
  },
  ru: {
    numbers: {
      1: 'один одна одно одну одного раз',
      2: 'два две двух',
      3: 'три трёх',
      4: 'четыре четырёх',
      5: 'пять пяти',
      6: 'шесть шести',
      7: 'семь семи',
      8: 'восемь восьми',
      9: 'девять девяти',
      10: 'десять десяти',
    },
    fillers:
      'пожалуйста добавь добавьте дайте и а ещё также тоже для меня нас хочу хотел хотела хотим возьму возьмём буду будем ок хорошо да',
    units:
      'x раза раз штука штуки штук порция порции порций бутылка бутылки бутылок стакан стакана стаканов бокал бокала бокалов кружка кружки кружек',
    without: 'без',
    with: 'с со',
    weak: 'с со в во на из по л мл г кг',
    conjunctions: 'и или',
    sizes:
      'большой большая большое большого маленький маленькая маленькое маленького средний средняя среднее',
  },
  uk: {
    numbers: {
      1: 'один одна одне одну одного раз',
      2: 'два дві двох',
      3: 'три трьох',
      4: 'чотири чотирьох',
      5: "п'ять п'ятьох",
      6: 'шість шістьох',
      7: 'сім сімох',
      8: 'вісім вісьмох',
      9: "дев'ять дев'ятьох",
      10: 'десять десятьох',
    },
    fillers:
      'будь ласка додай додайте дайте і й та ще також теж для мене нас хочу хотів хотіла хочемо візьму візьмемо буду будемо ок добре так',
    units:
      'x рази разів штука штуки штук порція порції порцій пляшка пляшки пляшок склянка склянки склянок келих келихи келихів кухоль кухлі',
    without: 'без',
    with: 'з із зі',
    weak: 'з із зі в у на до по л мл г кг',
    conjunctions: 'і й та або',
    sizes: 'великий велика велике великого малий мала мале малого середній середня середнє',
  },
  cs: {
    numbers: {
      1: 'jeden jedna jedno jednu jednou',
      2: 'dva dvě dvakrát',
      3: 'tři třikrát',
      4: 'čtyři čtyřikrát',
      5: 'pět pětkrát',
      6: 'šest šestkrát',
      7: 'sedm sedmkrát',
      8: 'osm osmkrát',
      9: 'devět devětkrát',
      10: 'deset desetkrát',
    },
    fillers:
      'prosím a i taky také ještě pro mě nás já chci chtěl chtěla bych budu budeme dám dáme ok dobře ano',
    units: 'x krát kus kusy kusů porce láhev láhve lahví sklenice sklenic',
    without: 'bez',
    with: 's se',
    weak: 's se v ve na z ze do po l ml cl g kg',
    conjunctions: 'a i nebo',
    sizes: 'velký velká velké malý malá malé střední',
  },
  ro: {
    numbers: {
      1: 'un o una unu',
      2: 'doi două',
      3: 'trei',
      4: 'patru',
      5: 'cinci',
      6: 'șase',
      7: 'șapte',
      8: 'opt',
      9: 'nouă',
      10: 'zece',
    },
    fillers: 'vă rog te rog și de asemenea încă mai vreau aș dori dorim pentru mine noi ok bine da',
    units: 'x ori bucată bucăți porție porții sticlă sticle pahar pahare ceașcă cești',
    without: 'fără',
    with: 'cu',
    weak: 'cu în la de din l ml cl g kg',
    conjunctions: 'și sau',
    sizes: 'mare mari mic mică mediu medie',
  },
  nl: {
    numbers: {
      1: 'een één eentje',
      2: 'twee',
      3: 'drie',
      4: 'vier',
      5: 'vijf',
      6: 'zes',
      7: 'zeven',
      8: 'acht',
      9: 'negen',
      10: 'tien',
    },
    fillers: 'alstublieft graag en ook nog ik wil zou willen wij voor mij ons de het ok oké ja',
    units: 'x keer stuk stuks portie porties fles flessen glas glazen kopje kopjes',
    without: 'zonder',
    with: 'met',
    weak: 'met in op van l ml cl g kg',
    conjunctions: 'en of',
    sizes: 'groot grote klein kleine middel middelgroot',
  },
  tr: {
    numbers: {
      1: 'bir',
      2: 'iki',
      3: 'üç',
      4: 'dört',
      5: 'beş',
      6: 'altı',
      7: 'yedi',
      8: 'sekiz',
      9: 'dokuz',
      10: 'on',
    },
    fillers: 'lütfen de da ayrıca daha istiyorum isterim alayım alalım için bana bize tamam evet',
    units: 'x tane adet porsiyon kere kez şişe bardak fincan',
    without: 'olmadan',
    with: 'ile',
    weak: 'ile l ml cl g kg',
    conjunctions: 've veya',
    sizes: 'büyük küçük orta',
  },
}
