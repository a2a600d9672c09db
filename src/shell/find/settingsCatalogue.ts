/*
 * Lists the single settings that can be found by name, each with its route and the phrases that
 * lead to it. The entries are written with their phrases in one string, and the exported catalogue
 * splits that string into a list once, when the module loads. `settingsEntriesForRole` then
 * filters the result by role and by what the venue has, using the screen that `findNavEntry` finds
 * for the route. An entry without roles of its own therefore depends on the screen catalogue to be
 * seen at all.
 */
import type { LabelKey } from '@/core/i18n/labels'
import type { VenueRole } from '@/core/session/roles'

/** A single setting or function that people look for by name: a card, a section or a tab of a page. */
export interface SettingsEntry {
  /** Its title, and at the same time the name of its `data-find` anchor on the page. */
  key: LabelKey
  /**
   * The route of the page, with a query where a certain tab should open. `findNavEntry` looks for
   * this exact route first, then for the path without its query, then for a screen that shares the
   * path. So '/owner/hardware?tab=devices' takes its roles and needs from the devices screen, and
   * '/owner/hours?tab=courier' from the hours screen. If no screen is found, as with
   * '/owner/sales-counter', an entry without `roles` is shown to nobody, while one with `roles` is
   * shown to them whatever the venue has, because a missing screen counts as having no needs.
   */
  to: string
  /** Who sees it; without them, whoever sees its screen. */
  roles?: readonly VenueRole[]
  /** What staff call it, in the form of `normalizeSearchText`. */
  words: readonly string[]
}

/**
 * An entry as it is written below, with its phrases in one string. The separator is exactly a
 * comma and one space: 'faq,pytania' would stay a single phrase with a comma in it. Nothing here
 * normalizes the phrases, so they have to be typed in lower case, without accents or punctuation,
 * which is why it says 'wi fi' and 'e papier' and not the hyphenated forms.
 */
type Setting = Omit<SettingsEntry, 'words'> & {
  /** Separated by commas. */
  words: string
}

/**
 * Splitting and filtering both keep this order, so moving an entry can change which answer wins.
 * That matters where entries share a phrase: 'zdjecia' stands under `PARAMS_PHOTOS_TITLE` and
 * again under `MBULK_TAB_PHOTO`, and the venue's photos come first. `roles` given here replace
 * those of the screen and aren't combined with them, so a role listed here gets the entry even if
 * its screen leaves that role out; the needs of the screen still apply. For example, 'hotel, lokal
 * w hotelu, room service, rachunek na pokoj' turns into four phrases.
 */
const settings: readonly Setting[] = [
  {
    key: 'FISCD_TITLE',
    to: '/owner/fiscal-device',
    words: 'urzadzenie fiskalne, zamowienie drukarki, mam wlasna drukarke, kasa z kodami plu',
  },
  {
    key: 'STAFFDISC_TITLE',
    to: '/owner/promotions',
    words:
      'upusty od obslugi, upust od obslugi, rabat kelnera, rabaty kelnera, rabat dla stalego goscia, dzien chlopaka',
  },
  {
    key: 'LOY_TITLE',
    to: '/owner/loyalty',
    words:
      'pieczatki, program lojalnosciowy, lojalnosc, karta stalego klienta, dziesiata kawa gratis',
  },
  {
    key: 'LOY_GROUP_TITLE',
    to: '/owner/loyalty',
    words:
      'wspolna karta, wspolne pieczatki, pieczatki w kilku lokalach, pieczatki w obu lokalach, polacz pieczatki',
  },
  {
    key: 'PARAMS_SELFORDER_TITLE',
    to: '/owner/settings',
    words: 'zamawianie przez goscia, samoobsluga, zamawianie z telefonu, goscie zamawiaja sami',
  },
  {
    key: 'PARAMS_TABLEQR_TITLE',
    to: '/owner/settings',
    words: 'kody qr na stolikach, qr na stolikach, wlaczenie kodow qr',
  },
  {
    key: 'PARAMS_RES_LABEL',
    to: '/owner/settings',
    words: 'przyjmowanie rezerwacji, wylacz rezerwacje, wlaczanie rezerwacji',
  },
  {
    key: 'PARAMS_COUNTER_TITLE',
    to: '/owner/settings',
    words: 'sprzedaz przy ladzie, lada, kolejka numerkow, numerki',
  },
  {
    key: 'PARAMS_TAKEOUT_TITLE',
    to: '/owner/settings',
    words: 'sprzedaz na wynos, dostawa kurierem, odbior wlasny, wlacz wynos, wylacz wynos',
  },
  {
    key: 'SALES_COUNTER_RULES',
    to: '/owner/sales-counter',
    roles: ['owner'],
    words: 'zasady lady, ustawienia lady, zasady kiosku',
  },
  {
    key: 'PARAMS_PAGERS',
    to: '/owner/sales-counter',
    roles: ['owner'],
    words: 'pagery, pager, pagery dla gosci, liczba pagerow, ile pagerow',
  },
  {
    key: 'PARAMS_PREORDER_LABEL',
    to: '/owner/sales-counter',
    roles: ['owner'],
    words: 'zamowienia przed przyjsciem, zamow przed przyjsciem, lada z wyprzedzeniem',
  },
  {
    key: 'PARAMS_SELF_MIN_ORDER',
    to: '/owner/sales-counter',
    roles: ['owner'],
    words: 'minimalne zamowienie w kiosku, minimum w kiosku',
  },
  {
    key: 'SALES_TAKEOUT_RULES',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words: 'ustawienia wynosu, zasady wynosu, zasady dostawy, ustawienia dostawy',
  },
  {
    key: 'PARAMS_TAKEOUT_MIN',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words: 'minimalne zamowienie, minimalna wartosc zamowienia',
  },
  {
    key: 'PARAMS_TAKEOUT_CAPACITY',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words: 'okno odbioru, pojemnosc okna, ile dan na okno',
  },
  {
    key: 'PARAMS_TAKEOUT_FEE',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words:
      'strefa dostawy, promien dostawy, promien dowozu, oplata za dostawe, koszt dostawy, cena za kilometr',
  },
  {
    key: 'PARAMS_AGGREGATOR_ORDERS',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words:
      'pyszne, glovo, zamowienia z pyszne, zamowienia z glovo, zamowienia z posrednika, posrednicy',
  },
  {
    key: 'PACKAGING_BAG',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words: 'torba na zamowienie, torba, torby na wynos',
  },
  {
    key: 'PACKAGING_CHARGE_TITLE',
    to: '/owner/sales-takeout',
    roles: ['owner'],
    words:
      'oplata za opakowanie, oplaty za opakowania, doliczaj opakowania, cena opakowania, opakowania dla goscia, oplata za torbe, cena torby',
  },
  {
    key: 'PARAMS_EPAPER_TITLE',
    to: '/owner/settings',
    words: 'e papier, epapier, tabliczki na stolikach',
  },
  {
    key: 'PARAMS_HOTEL_TITLE',
    to: '/owner/settings',
    words: 'hotel, lokal w hotelu, room service, rachunek na pokoj',
  },
  {
    key: 'RES_EPAPER_AHEAD',
    to: '/owner/reservations',
    words:
      'e papier, epapier, zarezerwowano, tabliczka, tabliczka zarezerwowano, napis zarezerwowano, zarezerwowano na tabliczce',
  },
  {
    key: 'EXPORT_ACCOUNTANT_EMAIL',
    to: '/owner/data-export',
    words:
      'email ksiegowosci, email ksiegowej, adres ksiegowosci, wysylka do ksiegowosci, automatycznie do ksiegowosci',
  },
  {
    key: 'EXPORT_ARCHIVE_TITLE',
    to: '/owner/data-export',
    words:
      'archiwum danych, cale archiwum, zmiana dostawcy, przeniesienie danych, dane przy rezygnacji',
  },
  {
    key: 'BUFFET_SETTING',
    to: '/owner/settings',
    words: 'bufet ustawienia, ustawienia bufetu, prowadzimy bufet',
  },
  {
    key: 'EVENTS_TITLE',
    to: '/owner/settings',
    words: 'ustawienia imprez, organizujemy imprezy, imprezy przelacznik',
  },
  {
    key: 'PAYOUT_TITLE',
    to: '/owner/payments',
    words: 'platnosci, wyplaty, platnosci gosci, platnosci karta, stripe, konto do wyplat',
  },
  {
    key: 'PARAMS_TIP_TITLE',
    to: '/owner/payments',
    words: 'napiwki, napiwek, oplata serwisowa, serwis doliczany, obsluga doliczana',
  },
  {
    key: 'PARAMS_WAITER_AI_TITLE',
    to: '/owner/guest-info',
    words: 'kelner ai, wirtualny kelner, asystent goscia, czytanie zamowienia',
  },
  {
    key: 'PARAMS_PORTION_TITLE',
    to: '/owner/menu-bulk?tab=portions',
    words: 'rozmiary porcji, porcje, pol porcji, polowki, duza porcja',
  },
  {
    key: 'BUFFET_FORECAST_DAYS',
    to: '/buffet',
    roles: ['owner'],
    words: 'prognoza bufetu, bufet na liste zakupow, ile dni bufetu',
  },
  {
    key: 'PROMOS_TITLE',
    to: '/manager/menu',
    roles: ['manager'],
    words: 'promocje, wlacz promocje, wylacz promocje, happy hours',
  },
  {
    key: 'QR_TOKEN_TITLE',
    to: '/owner/qr',
    words:
      'bezpieczenstwo kodow, zabezpieczenie kodow qr, zabezpieczenie kartek, zmien kody qr, wymiana kodow qr, kartki bez zabezpieczenia',
  },
  {
    key: 'GEOFENCE_TITLE',
    to: '/owner/settings',
    words: 'ochrona zamawiania, geofence, zamawianie tylko na miejscu, zamawianie z domu',
  },
  {
    key: 'PARAMS_STOCK_TRACKING',
    to: '/owner/settings',
    words: 'prowadze magazyn, wylacz magazyn, prowadzenie magazynu, bez magazynu',
  },
  {
    key: 'PARAMS_STOCKTAKE_BLIND',
    to: '/owner/settings',
    words: 'remanent w ciemno, spis w ciemno, slepy remanent',
  },
  {
    key: 'SECTION_GENERAL',
    to: '/owner/venue',
    words: 'nazwa lokalu',
  },
  {
    key: 'SECTION_INVOICE',
    to: '/owner/venue',
    words:
      'nip, dane do faktury, dane firmy, nazwa firmy, adres, adres lokalu, kraj, waluta, symbol waluty, kod waluty, jezyk lokalu, domyslny jezyk goscia',
  },
  {
    key: 'SECTION_LOCATION',
    to: '/owner/venue',
    words: 'wspolrzedne, lokalizacja, pinezka, lokal na mapie',
  },
  {
    key: 'SECTION_CONTACT',
    to: '/owner/venue',
    words: 'telefon lokalu, email lokalu, kontakt, strona internetowa, strona www',
  },
  {
    key: 'PARAMS_PHOTOS_TITLE',
    to: '/owner/venue',
    words: 'zdjecia lokalu, zdjecia, fotografie lokalu',
  },
  {
    key: 'BACKUP_NET_TITLE',
    to: '/owner/hardware',
    words:
      'zapasowy internet, internet zapasowy, hotspot, hotspot telefonu, router, siec zapasowa, internet drukarki, brak internetu, awaria internetu',
  },
  {
    key: 'STAFF_GEOFENCE',
    to: '/owner/hardware?tab=devices',
    words:
      'sprzedaz tylko w lokalu, poza lokalem, tablet poza lokalem, gps zalogi, lokalizacja tabletu, wlacz lokalizacje, szare guziki, paragon poza lokalem',
  },
  {
    key: 'PARAMS_PRINTER_TITLE',
    to: '/owner/hardware',
    words:
      'drukarka fiskalna, model drukarki, novitus, posnet, kasa fiskalna, bon dla kuriera, bonowanie, bon kuchenny, przeglad techniczny drukarki, pamiec fiskalna, pamiec drukarki',
  },
  {
    key: 'PRINTER_SETUP_TITLE',
    to: '/owner/hardware',
    words:
      'stawki vat w drukarce, vat w drukarce, logo na paragonie, naglowek paragonu, ustawienia drukarki',
  },
  {
    key: 'PARAMS_TYPE_TITLE',
    to: '/owner/guest-info',
    words: 'kategoria lokalu, rodzaj lokalu, typ lokalu, opis lokalu, czym sie zajmujemy',
  },
  {
    key: 'PARAMS_AMEN_TITLE',
    to: '/owner/guest-info',
    words: 'udogodnienia, dla dzieci, ogrodek, klimatyzacja, krzeselko dla dziecka',
  },
  {
    key: 'GI_WIFI',
    to: '/owner/guest-info',
    words: 'wifi, wi fi, haslo do wifi, internet dla gosci',
  },
  {
    key: 'GI_PLACE',
    to: '/owner/guest-info',
    words:
      'parking, pies, psy, zwierzeta, toaleta, wejscie dla wozka, dostep dla niepelnosprawnych',
  },
  {
    key: 'GI_FAQ',
    to: '/owner/guest-info',
    words: 'pytania i odpowiedzi, faq, pytania gosci, wlasne pytania',
  },
  {
    key: 'HOURS_WEEKLY',
    to: '/owner/hours',
    words: 'godziny tygodniowe, plan tygodnia, godziny w tygodniu',
  },
  {
    key: 'LAST_ORDER_TITLE',
    to: '/owner/hours',
    words:
      'ostatnie zamowienie, ostatnie zamowienia, ostatnie zamowienie z kuchni, zamkniecie kuchni, zamkniecie baru',
  },
  {
    key: 'HOURS_EXCEPTIONS',
    to: '/owner/hours',
    words: 'wyjatki, swieta, dni wolne, wyjatki w godzinach, zamkniete w swieta, urlop lokalu',
  },
  {
    key: 'HOURS_TAB_COURIER',
    to: '/owner/hours?tab=courier',
    words: 'godziny kuriera, kurierzy, godziny dostaw, godziny dowozu, ostatnia dostawa',
  },
  {
    key: 'SET_CREATE',
    to: '/owner/menu',
    words: 'zestawy, zestaw, nowy zestaw, zestaw obiadowy',
  },
  {
    key: 'PACKGEN_TITLE',
    to: '/owner/menu',
    words: 'opakowania, opakowania na wynos, opakowania z ai, pojemniki, pudelka',
  },
  {
    key: 'DESCAI_TITLE',
    to: '/owner/menu',
    words: 'opisy, opis dania, opisy dan, opisy z ai, opis pozycji, brakuje opisu',
  },
  {
    key: 'IBULK_TAB_ALLERGENS',
    to: '/owner/ingredient-bulk?tab=allergens',
    words: 'alergeny hurtem, alergeny zbiorczo, sprawdz alergeny, czternastka alergenow',
  },
  {
    key: 'IBULK_TAB_STOCK',
    to: '/owner/ingredient-bulk?tab=stock',
    roles: ['owner', 'manager', 'supply'],
    words:
      'skladniki bez towaru, skladniki bez karty, bufet do magazynu, podlacz bufet, scal skladniki, dubel skladnika',
  },
  {
    key: 'MBULK_TAB_VAT',
    to: '/owner/menu-bulk?tab=vat',
    words: 'stawka vat, stawki vat, vat, ptu, podatek vat',
  },
  {
    key: 'MBULK_TAB_TIME',
    to: '/owner/menu-bulk?tab=time',
    words: 'czasy przygotowania, czas przygotowania, czas wydania, jak dlugo sie robi',
  },
  {
    key: 'MBULK_TAB_STATION',
    to: '/owner/menu-bulk?tab=station',
    words: 'stanowiska dan, ktora kuchnia robi, przypisanie do kuchni, przypisanie do baru',
  },
  {
    key: 'MBULK_TAB_PREP',
    to: '/owner/menu-bulk?tab=prep',
    words: 'robione wczesniej, dania z garnka, partiami',
  },
  {
    key: 'MBULK_TAB_CHANNELS',
    to: '/owner/menu-bulk?tab=channels',
    words:
      'dania na wynos, wynos dla dan, co na wynos, kanaly sprzedazy, kanaly sprzedazy dan, dania w dostawie, co w dostawie, co przy ladzie, gdzie sprzedaje danie',
  },
  {
    key: 'MBULK_TAB_PLU',
    to: '/owner/menu-bulk?tab=plu',
    words: 'plu hurtem, kody plu hurtem, plu zbiorczo, kody plu zbiorczo',
  },
  {
    key: 'MBULK_TAB_ALCOHOL',
    to: '/owner/menu-bulk?tab=alcohol',
    words: 'alkohol, alkohole, co jest alkoholem, napoje alkoholowe, alkohol na wynos',
  },
  {
    key: 'MBULK_TAB_PHOTO',
    to: '/owner/menu-bulk?tab=photo',
    words: 'zdjecia dan, zdjecia potraw, zdjecia hurtem, zdjecia',
  },
  {
    key: 'ROOMS',
    to: '/admin/structure?tab=rooms',
    words: 'sale, strefy, sale lokalu',
  },
  {
    key: 'STATIONS_BARS_KITCHENS',
    to: '/admin/structure?tab=stations',
    words: 'stanowiska, kuchnie i bary, bary i kuchnie, stanowiska pracy',
  },
  {
    key: 'OPENERS_W_TITLE',
    to: '/admin/staff',
    roles: ['owner'],
    words: 'kto otwiera lokal, kto otwiera, otwieranie lokalu',
  },
  {
    key: 'STAFF_BUYS_ANYTIME',
    to: '/admin/staff',
    roles: ['owner'],
    words:
      'zakupy o dowolnej porze, zakupy o kazdej porze, zakupy poza godzinami, zakupy przed otwarciem, kto robi zakupy, kucharz na targ, targ rano, zakupy w nocy, zaopatrzenie po godzinach',
  },
  {
    key: 'SETUP_NEXT_RATES',
    to: '/admin/staff',
    roles: ['owner'],
    words: 'stawki godzinowe, stawka godzinowa, stawki pracownikow, placa za godzine',
  },
  {
    key: 'STATS_TARGETS',
    to: '/stats?view=labor',
    roles: ['owner'],
    words:
      'cele, cele statystyk, progi alarmowe, cel food cost, limity kosztow, limit kosztu pracy, limit prime cost',
  },
  {
    key: 'PRINTER_REPORTS_SECTION',
    to: '/manager/printer',
    words: 'raport dobowy, raport okresowy, raport zmianowy, raport miesieczny',
  },
  {
    key: 'PRINTER_CASH_TITLE',
    to: '/manager/printer',
    words: 'gotowka w szufladzie, wplata do kasy, wyplata z kasy, stan kasy',
  },
  {
    key: 'PRINTER_CRK_TITLE',
    to: '/manager/printer',
    words: 'repozytorium, crk, wysylka do crk',
  },
  {
    key: 'PRINTER_SERVICE_TITLE',
    to: '/manager/printer',
    words: 'przeglad serwisowy, serwis drukarki, przeglad drukarki',
  },
  {
    key: 'PROD_PENDING_TITLE',
    to: '/products',
    words:
      'gramatura, przelicznik, ile gramow w opakowaniu, waga opakowania, brak przelicznika, uzupelnij gramature',
  },
  {
    key: 'ACCOUNT_TITLE',
    to: '/settings',
    words:
      'haslo, zmiana hasla, wyloguj wszedzie, wyloguj ze wszystkich urzadzen, usun konto, zdjecie profilowe, awatar, praca w zastepstwie, rezerwa w grafiku',
  },
  {
    key: 'SET_SEC_LOOK',
    to: '/settings',
    words:
      'motyw, skorka, ciemny motyw, jasny motyw, jezyk aplikacji, zmiana jezyka, rozmiar ekranu, wielkosc liter',
  },
  {
    key: 'SET_SEC_SOUND',
    to: '/settings',
    words: 'glosnik, odczyty na glos, dzwiek, wycisz',
  },
  {
    key: 'SET_SEC_VOICE',
    to: '/settings',
    words: 'asystent glosowy, klawiatura, dyktowanie, mikrofon',
  },
  {
    key: 'SET_SEC_DEVICE',
    to: '/settings',
    words: 'wspoldzielony tablet, wspolny tablet, tablet dla kilku osob',
  },
  {
    key: 'WAKE_TITLE',
    to: '/settings',
    words:
      'budzenie, budzenie tabletu, wygaszanie ekranu, ekran gasnie, zapalanie ekranu, powiadomienia, sprawdz budzenie',
  },
]

/** The order decides between equally good answers to a search. */
export const settingsCatalogue: readonly SettingsEntry[] = settings.map((setting) => ({
  ...setting,
  words: setting.words.split(', '),
}))
