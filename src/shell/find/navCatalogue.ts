import type { LabelKey } from '@/core/i18n/labels'
import { venueRoles, type VenueRole } from '@/core/session/roles'

/** What a venue must have for a screen to be of use there. */
export type NavNeed =
  'stock' | 'network' | 'buffet' | 'events' | 'tableQr' | 'selfService' | 'printer'

/** The groups in which a list of all screens shows them, in order. */
export const navGroups = ['stock', 'kitchen', 'day', 'settings', 'app'] as const

export type NavGroup = (typeof navGroups)[number]

/** A screen that people can ask for by typing or speaking. */
export interface NavEntry {
  /** Its title. */
  labelKey: LabelKey
  to: string
  group: NavGroup
  roles: readonly VenueRole[]
  /** All of them must be met. */
  needs?: readonly NavNeed[]
  /** What staff call it, in the form of `normalizeSearchText`. */
  words: readonly string[]
  /** Gone once the venue is set up. */
  onboarding?: true
}

type Screen = Omit<NavEntry, 'group' | 'words'> & {
  /** Separated by commas. */
  words: string
}

const screens: Record<NavGroup, Screen[]> = {
  stock: [
    {
      labelKey: 'PRODUCTS_TITLE',
      to: '/products',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'magazyn, stany magazynowe, stany, produkty, towar, kartoteka towarow',
    },
    {
      labelKey: 'NAV_SHOPPING',
      to: '/shopping',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'lista zakupow, zakupy, co kupic, zakupowka',
    },
    {
      labelKey: 'STOCKTAKE_TITLE',
      to: '/stocktake',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'remanent, inwentaryzacja, spis z natury, spis',
    },
    {
      labelKey: 'MARKET_TITLE',
      to: '/market-intake',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words:
        'dokumenty zakupu, dokument zakupu, przyjecie towaru, dostawa, dowod wewnetrzny, targ, bazar',
    },
    {
      labelKey: 'KSEF_QR_TITLE',
      to: '/market-intake?mode=invoice',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'faktury zakupowe, faktura zakupowa, wczytaj fakture, faktura od dostawcy',
    },
    {
      labelKey: 'RR_INVOICE_TITLE',
      to: '/market-intake?mode=rr',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'faktura rr, faktury rr, faktura vat rr, faktura dla rolnika',
    },
    {
      labelKey: 'RECEIPT_INTAKE_TITLE',
      to: '/market-intake?mode=receipt',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'paragon zakupu, paragony zakupu, wczytaj paragon, zakup na paragon',
    },
    {
      labelKey: 'WZ_INTAKE_TITLE',
      to: '/market-intake?mode=wz',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'wz, dokument wz, zdjecie wz, dostawa z wz',
    },
    {
      labelKey: 'KSEF_BROWSE_TITLE',
      to: '/invoices',
      roles: ['owner', 'manager'],
      words: 'faktury, faktura, ksef, rejestr faktur',
    },
    {
      labelKey: 'NAV_ORDERS',
      to: '/orders',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words:
        'zamowienie do dostawcy, zamowienia do dostawcow, zamow u dostawcy, zamowienia zakupowe',
    },
    {
      labelKey: 'GO_TITLE',
      to: '/owner/group-order',
      roles: ['owner'],
      needs: ['stock', 'network'],
      words:
        'zamowienie zbiorcze, zamowienia zbiorcze, wspolne zamowienie, zamowienie dla wszystkich lokali',
    },
    {
      labelKey: 'SUPPLIER_TITLE',
      to: '/owner/suppliers',
      roles: ['owner', 'manager', 'supply'],
      words: 'dostawcy, lista dostawcow, dostawca',
    },
    {
      labelKey: 'FARMERS_TITLE',
      to: '/farmers',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'rolnicy, rolnik, umowa rr',
    },
    {
      labelKey: 'WH_NAV',
      to: '/warehouses',
      roles: ['owner', 'manager', 'supply', 'bar', 'kitchen'],
      words: 'miejsca przechowywania, lodowki, zamrazarki, gdzie lezy',
    },
    {
      labelKey: 'TRANSFER_TITLE',
      to: '/stock-transfers',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock', 'network'],
      words:
        'przekazania, przekazanie towaru, przekazania miedzy lokalami, przesuniecia miedzy lokalami, towar do drugiego lokalu',
    },
    {
      labelKey: 'WRITEOFF_TITLE',
      to: '/writeoffs',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar', 'waiter'],
      words: 'straty, protokol strat, wyrzucone, zniszczone',
    },
    {
      labelKey: 'SUPPLY_TITLE',
      to: '/supplies',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar', 'waiter'],
      words: 'pobrania, pobranie, wydanie na stanowisko, chemia',
    },
    {
      labelKey: 'PROMO_TITLE',
      to: '/owner/promo',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'gdzie najtaniej, promocje w sklepach, szukaj promocji, wyszukiwarka promocji',
    },
    {
      labelKey: 'PANEL_SUPPLY',
      to: '/supply',
      roles: ['owner', 'manager', 'supply'],
      words: 'zaopatrzenie, panel zaopatrzenia, warsztat',
    },
    {
      labelKey: 'SBULK_TITLE',
      to: '/owner/stock-bulk',
      roles: ['owner', 'manager', 'supply'],
      words:
        'edycja zbiorcza magazynu, magazyn zbiorczo, magazyn edycja zbiorcza, plansza magazynu',
    },
  ],
  kitchen: [
    {
      labelKey: 'RECIPES_TITLE',
      to: '/recipes',
      roles: ['owner', 'kitchen', 'bar'],
      words: 'receptury, receptura, kalkulacje',
    },
    {
      labelKey: 'INGREDIENTS_TITLE',
      to: '/recipes?tab=ingredients',
      roles: ['owner', 'kitchen', 'bar'],
      words: 'skladniki, kartoteka skladnikow, surowce',
    },
    {
      labelKey: 'IBULK_TITLE',
      to: '/owner/ingredient-bulk',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar'],
      words:
        'alergeny skladnikow, skladniki zbiorczo, edycja zbiorcza skladnikow, plansza skladnikow',
    },
    {
      labelKey: 'SEMI_FINISHED_PLURAL',
      to: '/recipes?tab=semi',
      roles: ['owner', 'kitchen', 'bar'],
      words: 'polprodukty, polprodukt, wlasne polprodukty',
    },
    {
      labelKey: 'NAV_AVAILABILITY',
      to: '/availability',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar'],
      needs: ['stock'],
      words: 'dostepnosc, ile porcji, czego brakuje',
    },
    {
      labelKey: 'MBULK_TITLE',
      to: '/owner/menu-bulk',
      roles: ['owner'],
      words:
        'ustawienia zbiorcze karty, edycja zbiorcza karty, karta zbiorczo, uzupelnij karte, ustawienia zbiorcze',
    },
    {
      labelKey: 'PREP_TITLE',
      to: '/prep',
      roles: ['owner', 'manager', 'kitchen', 'bar'],
      words: 'plan przygotowan, przygotowania, garnki',
    },
    {
      labelKey: 'RESTOCK_TITLE',
      to: '/restock',
      roles: ['owner', 'manager'],
      needs: ['stock'],
      words: 'progi porcji, progi, alarmy porcji',
    },
    {
      labelKey: 'MENU_TITLE',
      to: '/owner/menu',
      roles: ['owner'],
      words: 'karta, menu, karta menu, edytor karty, edytor menu, dania',
    },
    {
      labelKey: 'OPS_MENU',
      to: '/manager/menu',
      roles: ['owner', 'manager'],
      words:
        'korekta menu, korekty menu, korekta karty, menu, dostepnosc dan, wylacz danie, ceny dan',
    },
    {
      labelKey: 'PLU_TITLE',
      to: '/manager/plu',
      roles: ['owner', 'manager'],
      words: 'plu, numery plu, kody kasowe, kody plu',
    },
    {
      labelKey: 'EVENTS_TITLE',
      to: '/events',
      roles: ['owner', 'manager'],
      needs: ['events'],
      words: 'imprezy, impreza, wesela, wesele, imprezy okolicznosciowe, przyjecia',
    },
    {
      labelKey: 'NAV_BUFFET',
      to: '/buffet',
      roles: ['owner', 'manager', 'kitchen', 'bar', 'supply'],
      needs: ['buffet'],
      words: 'bufet, szwedzki stol, stol szwedzki',
    },
    {
      labelKey: 'BUFFET_MENU_TITLE',
      to: '/buffet/menu',
      roles: ['owner', 'manager'],
      needs: ['buffet'],
      words: 'szablon bufetu, karta bufetu, co na bufecie, plan bufetu',
    },
  ],
  day: [
    {
      labelKey: 'DESK_TITLE',
      to: '/desk',
      roles: ['owner', 'manager', 'kitchen', 'bar', 'waiter', 'courier'],
      words: 'pulpit, tablica, zamowienia',
    },
    {
      labelKey: 'DESK_TAB_LADA',
      to: '/takeout',
      roles: ['owner', 'manager', 'waiter', 'kitchen', 'bar'],
      words: 'wydawanie, wynos, na wynos, odbiory',
    },
    {
      labelKey: 'HISTORY_TITLE',
      to: '/history',
      roles: ['owner', 'manager', 'kitchen', 'bar', 'waiter'],
      words: 'historia, historia zamowien',
    },
    {
      labelKey: 'FISCAL_PANEL_TITLE',
      to: '/receipts',
      roles: ['owner', 'manager', 'bar', 'waiter'],
      words: 'paragony, paragon, e paragony',
    },
    {
      labelKey: 'ORDER_LOOKUP_TITLE',
      to: '/manager/orders',
      roles: ['owner', 'manager'],
      words:
        'szukaj zamowienia, znajdz zamowienie, stare zamowienie, co zamawial, zamowienie z wczoraj, numer paragonu',
    },
    {
      labelKey: 'CASH_REPORT_TITLE',
      to: '/cash-report',
      roles: ['owner', 'manager'],
      words: 'raport kasowy, kasa, utarg',
    },
    {
      labelKey: 'PRINTER_REPORTS_TITLE',
      to: '/manager/printer',
      roles: ['owner', 'manager'],
      needs: ['printer'],
      words: 'raporty drukarki, raport z drukarki, drukarka',
    },
    {
      labelKey: 'JOURNAL_TITLE',
      to: '/journal',
      roles: ['owner', 'manager'],
      words: 'dziennik, dziennik dnia, co sie dzialo',
    },
    {
      labelKey: 'STATS_LIVE_TITLE',
      to: '/live',
      roles: ['owner', 'manager'],
      words: 'na zywo, live, co teraz',
    },
    {
      labelKey: 'STATS_TITLE',
      to: '/stats',
      roles: ['owner', 'manager'],
      words: 'statystyki, raporty, wyniki, wyniki sprzedazy, statystyki sprzedazy',
    },
    {
      labelKey: 'WORKTIME_TITLE',
      to: '/worktime',
      roles: venueRoles,
      words: 'czas pracy, moje godziny',
    },
    {
      labelKey: 'WORKDAY_TITLE',
      to: '/workday',
      roles: ['owner', 'manager'],
      words: 'dzien pracy, obecnosci, lista obecnosci, kto odbil karte',
    },
    {
      labelKey: 'WD_SHEET_TITLE',
      to: '/workday/month',
      roles: ['owner', 'manager'],
      words:
        'karta czasu pracy, karta pracy, ewidencja czasu pracy, godziny za miesiac, rozliczenie godzin',
    },
    {
      labelKey: 'RESERVATIONS_TITLE',
      to: '/admin/reservations',
      roles: venueRoles,
      words: 'rezerwacje, kalendarz rezerwacji, kto zarezerwowal, ksiazka rezerwacji',
    },
    {
      labelKey: 'ROSTER_TITLE',
      to: '/manager/roster',
      roles: ['owner', 'manager'],
      words:
        'obsada, zmiana, kto dzis pracuje, gdzie jest tablet, gdzie jest telefon, zgubiony tablet, skradziony tablet, zgubiony telefon, gdzie jest urzadzenie',
    },
    {
      labelKey: 'SCHED_TITLE',
      to: '/schedule',
      roles: ['owner', 'manager'],
      words: 'grafik, grafik pracy, harmonogram, harmonogram pracy, uloz grafik, plan zmian',
    },
    {
      labelKey: 'ME_TITLE',
      to: '/me',
      roles: venueRoles,
      words: 'moj grafik, moje zmiany, kiedy pracuje, oddaj zmiane',
    },
    {
      labelKey: 'OPS_TITLE',
      to: '/manager',
      roles: ['owner', 'manager'],
      words: 'panel menadzera, menadzer, panel managera, manager, menedzer',
    },
  ],
  settings: [
    {
      labelKey: 'START_BAR_LIST',
      to: '/owner/start',
      roles: ['owner'],
      words: 'lista startowa, co jeszcze zostalo, co dalej, co zostalo, lista wdrozenia, wdrozenie',
    },
    {
      labelKey: 'SETUP_TITLE',
      to: '/owner/setup',
      roles: ['owner'],
      onboarding: true,
      words: 'kreator, kreator lokalu, kreator startowy',
    },
    {
      labelKey: 'MANAGE_VENUE',
      to: '/owner',
      roles: ['owner'],
      words: 'zarzadzanie lokalem, panel wlasciciela, panel lokalu',
    },
    {
      labelKey: 'PLACE_TITLE',
      to: '/owner/venue',
      roles: ['owner'],
      words: 'metryczka, dane lokalu, lokal',
    },
    {
      labelKey: 'EXPORT_TITLE',
      to: '/owner/data-export',
      roles: ['owner'],
      words:
        'eksport danych, eksport, pobierz dane, dane do ksiegowosci, pakiet dla ksiegowosci, ksiegowosc',
    },
    {
      labelKey: 'SALES_TITLE',
      to: '/owner/settings',
      roles: ['owner'],
      words: 'ustawienia lokalu, parametry lokalu, parametry, sprzedaz, kanaly sprzedazy',
    },
    {
      labelKey: 'PAY_PAGE_TITLE',
      to: '/owner/payments',
      roles: ['owner'],
      words: 'platnosci i napiwki, ekran platnosci',
    },
    {
      labelKey: 'HW_TITLE',
      to: '/owner/hardware',
      roles: ['owner'],
      words: 'sprzet, sprzet lokalu, nasz sprzet',
    },
    {
      labelKey: 'HOURS_TITLE',
      to: '/owner/hours',
      roles: ['owner'],
      words: 'godziny, godziny otwarcia, kiedy otwarte',
    },
    {
      labelKey: 'STRUCTURE_TITLE',
      to: '/admin/structure',
      roles: ['owner'],
      words: 'struktura, struktura lokalu',
    },
    {
      labelKey: 'FLOOR_MAP_TITLE',
      to: '/admin/floor',
      roles: ['owner', 'manager'],
      words: 'plan sali, mapa stolikow, stoliki',
    },
    {
      labelKey: 'STAFF_TITLE',
      to: '/admin/staff',
      roles: ['owner'],
      words: 'zaloga, pracownicy, ludzie, zaproszenia',
    },
    {
      labelKey: 'QR_TITLE',
      to: '/owner/qr',
      roles: ['owner'],
      needs: ['tableQr'],
      words: 'kody qr, kody stolikow, qr, namiotki',
    },
    { labelKey: 'POSTER_TITLE', to: '/owner/poster', roles: ['owner'], words: 'plakat, plakat qr' },
    {
      labelKey: 'RES_SETTINGS_TITLE',
      to: '/owner/reservations',
      roles: ['owner'],
      words: 'zasady rezerwacji, ustawienia rezerwacji, polityka rezerwacji',
    },
    {
      labelKey: 'PROMOS_TITLE',
      to: '/owner/promotions',
      roles: ['owner'],
      words: 'promocje, rabaty, kupony, happy hours',
    },
    {
      labelKey: 'SETUP_NEXT_FISCAL',
      to: '/owner/fiscal-device',
      roles: ['owner'],
      words: 'urzadzenie fiskalne, drukarka fiskalna zamowienie, zamow drukarke, kasa fiskalna',
    },
    {
      labelKey: 'LOY_TITLE',
      to: '/owner/loyalty',
      roles: ['owner'],
      words: 'pieczatki, program lojalnosciowy, lojalnosc, karta stalego klienta',
    },
    {
      labelKey: 'OVERHEAD_TITLE',
      to: '/owner/costs',
      roles: ['owner'],
      words: 'koszty, koszty stale, czynsz',
    },
    {
      labelKey: 'DEV_TITLE',
      to: '/owner/hardware?tab=devices',
      roles: ['owner'],
      words: 'urzadzenia, e papier, epapier, tabliczki, terminal, tablety zalogi, blokada urzadzen',
    },
    {
      labelKey: 'KIOSK_LIST_TITLE',
      to: '/owner/kiosks',
      roles: ['owner'],
      needs: ['selfService'],
      words: 'kioski, tablety na scianie',
    },
    {
      labelKey: 'GI_TITLE',
      to: '/owner/guest-info',
      roles: ['owner'],
      words: 'informacje dla goscia, informacje dla gosci, informacje dla kelnera',
    },
  ],
  app: [
    {
      labelKey: 'SETTINGS_TITLE',
      to: '/settings',
      roles: venueRoles,
      words: 'ustawienia, moje ustawienia, ustawienia aplikacji, opcje, preferencje',
    },
    {
      labelKey: 'SIGNALS_TITLE',
      to: '/signals',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar', 'waiter'],
      words: 'sygnaly dzwiekowe, sygnaly, dzwieki',
    },
    {
      labelKey: 'ACCOUNT_TITLE',
      to: '/settings',
      roles: venueRoles,
      words: 'twoje konto, moje konto, konto',
    },
  ],
}

/** Every screen, in the order that decides between equally good answers to a search. */
export const navCatalogue: readonly NavEntry[] = navGroups.flatMap((group) =>
  screens[group].map((screen) => ({ ...screen, group, words: screen.words.split(', ') })),
)
