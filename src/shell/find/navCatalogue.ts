/*
 * Holds the screens that people can search for, with the roles and venue features each one is
 * meant for and the names staff use. The table is written by hand in groups, with the names of a
 * screen in one string. When the module loads, the groups are joined into one flat list, and each
 * string is split into names as written and words as compared. Roles, needs and the onboarding
 * mark are only carried along here; nothing in this code filters by them. The order of groups and
 * rows is part of the data, because it settles ties in a search.
 */
import type { LabelKey } from '@/core/i18n/labels'
import { venueRoles, type VenueRole } from '@/core/session/roles'
import { normalizeSearchText } from './searchText'

/** What a venue must have for a screen to be of use there. */
export type NavNeed =
  'stock' | 'network' | 'buffet' | 'events' | 'tableQr' | 'selfService' | 'printer'

/** The groups in which a list of all screens shows them, in order. */
export const navGroups = ['stock', 'kitchen', 'day', 'settings', 'app'] as const

/**
 * The union of the literal names above, which `as const` keeps from widening to plain strings. A
 * new group needs two changes: its name in `navGroups` and a list under the same key in `screens`,
 * and the compiler complains while the second is missing. The place in `navGroups` decides where
 * its screens come in the catalogue; the order of the keys in `screens` has no effect.
 */
export type NavGroup = (typeof navGroups)[number]

/** A screen that people can ask for by typing or speaking. */
export interface NavEntry {
  /** Its title. */
  labelKey: LabelKey
  /**
   * A path, with a query where one page serves several entries. `findHitRoute` splits it at the
   * question mark, so '/market-intake?mode=rr' becomes the path '/market-intake' and the query
   * `mode` with the value 'rr'; anything after a second question mark would be lost. It is no
   * unique key: '/settings' stands both under SETTINGS_TITLE and under ACCOUNT_TITLE. The test
   * that looks for every page compares only the part before the question mark, so an entry with a
   * query is enough to cover its page.
   */
  to: string
  group: NavGroup
  /**
   * Each role is named outright and none includes another: '/recipes' lists owner, kitchen and
   * bar, so the manager isn't among them although the role stands in most rows beside the owner.
   * Rows for everybody use `venueRoles` and follow that list when it changes, while the written
   * lists have to be extended by hand. This is separate from the drawer, which keeps its own
   * lists, so a change here doesn't move anything there.
   */
  roles: readonly VenueRole[]
  /** All of them must be met. */
  needs?: readonly NavNeed[]
  /** What staff call it, as it is written. */
  names: readonly string[]
  /** The same as it is compared. */
  words: readonly string[]
  /** Gone once the venue is set up. */
  onboarding?: true
}

/**
 * A row as it is written by hand. The group is left out because the key of the table gives it, and
 * `names` because it is derived from the string. `words` has to be omitted before it is declared
 * again: joined with the array type of `NavEntry`, a string would fit neither. What else
 * `NavEntry` gains becomes part of a row by itself, and the compiler asks for it in each row
 * unless it is optional.
 */
type Screen = Omit<NavEntry, 'group' | 'names' | 'words'> & {
  /** Its names, separated by commas. */
  words: string
}

/**
 * Order matters where scores are equal. Typing "menu" as an owner fits a name of MENU_TITLE and
 * one of OPS_MENU alike, with one word, four exact letters and a phrase of one word; the sort in
 * `rank` is stable, so the row written first wins. A better score beats the order: for "paragon",
 * FISCAL_PANEL_TITLE has that very word as a name, while RECEIPT_INTAKE_TITLE, though in an
 * earlier group, has it only within longer names. Rows may share a name, as these do with "menu",
 * but a generic one makes them compete.
 */
const screens: Record<NavGroup, Screen[]> = {
  stock: [
    {
      labelKey: 'PRODUCTS_TITLE',
      to: '/products',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'magazyn, stany magazynowe, stany, produkty, towar, kartoteka towarów',
    },
    {
      labelKey: 'NAV_SHOPPING',
      to: '/shopping',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock'],
      words: 'lista zakupów, zakupy, co kupić, zakupówka',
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
        'dokumenty zakupu, dokument zakupu, przyjęcie towaru, dostawa, dowód wewnętrzny, targ, bazar',
    },
    {
      labelKey: 'KSEF_QR_TITLE',
      to: '/market-intake?mode=invoice',
      roles: ['owner', 'manager', 'supply', 'kitchen'],
      words: 'faktury zakupowe, faktura zakupowa, wczytaj fakturę, faktura od dostawcy',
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
      words: 'wz, dokument wz, zdjęcie wz, dostawa z wz',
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
        'zamówienie do dostawcy, zamówienia do dostawców, zamów u dostawcy, zamówienia zakupowe',
    },
    {
      labelKey: 'GO_TITLE',
      to: '/owner/group-order',
      roles: ['owner'],
      needs: ['stock', 'network'],
      words:
        'zamówienie zbiorcze, zamówienia zbiorcze, wspólne zamówienie, zamówienie dla wszystkich lokali',
    },
    {
      labelKey: 'SUPPLIER_TITLE',
      to: '/owner/suppliers',
      roles: ['owner', 'manager', 'supply'],
      words: 'dostawcy, lista dostawców, dostawca',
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
      words: 'miejsca przechowywania, lodówki, zamrażarki, gdzie leży',
    },
    {
      labelKey: 'TRANSFER_TITLE',
      to: '/stock-transfers',
      roles: ['owner', 'manager', 'supply'],
      needs: ['stock', 'network'],
      words:
        'przekazania, przekazanie towaru, przekazania między lokalami, przesunięcia między lokalami, towar do drugiego lokalu',
    },
    {
      labelKey: 'WRITEOFF_TITLE',
      to: '/writeoffs',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar', 'waiter'],
      words: 'straty, protokół strat, wyrzucone, zniszczone',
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
      words: 'składniki, kartoteka składników, surowce',
    },
    {
      labelKey: 'IBULK_TITLE',
      to: '/owner/ingredient-bulk',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar'],
      words:
        'alergeny składników, składniki zbiorczo, edycja zbiorcza składników, plansza składników',
    },
    {
      labelKey: 'SEMI_FINISHED_PLURAL',
      to: '/recipes?tab=semi',
      roles: ['owner', 'kitchen', 'bar'],
      words: 'półprodukty, półprodukt, własne półprodukty',
    },
    {
      labelKey: 'NAV_AVAILABILITY',
      to: '/availability',
      roles: ['owner', 'manager', 'supply', 'kitchen', 'bar'],
      needs: ['stock'],
      words: 'dostępność, ile porcji, czego brakuje',
    },
    {
      labelKey: 'MBULK_TITLE',
      to: '/owner/menu-bulk',
      roles: ['owner'],
      words:
        'ustawienia zbiorcze karty, edycja zbiorcza karty, karta zbiorczo, uzupełnij kartę, ustawienia zbiorcze',
    },
    {
      labelKey: 'PREP_TITLE',
      to: '/prep',
      roles: ['owner', 'manager', 'kitchen', 'bar'],
      words: 'plan przygotowań, przygotowania, garnki',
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
        'korekta menu, korekty menu, korekta karty, menu, dostępność dań, wyłącz danie, ceny dań',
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
      words: 'imprezy, impreza, wesela, wesele, imprezy okolicznościowe, przyjęcia',
    },
    {
      labelKey: 'NAV_BUFFET',
      to: '/buffet',
      roles: ['owner', 'manager', 'kitchen', 'bar', 'supply'],
      needs: ['buffet'],
      words: 'bufet, szwedzki stół, stół szwedzki',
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
      words: 'pulpit, tablica, zamówienia',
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
      words: 'historia, historia zamówień',
    },
    {
      labelKey: 'FISCAL_PANEL_TITLE',
      to: '/receipts',
      roles: ['owner', 'manager', 'bar', 'waiter'],
      words: 'paragony, paragon, e-paragony',
    },
    {
      labelKey: 'ORDER_LOOKUP_TITLE',
      to: '/manager/orders',
      roles: ['owner', 'manager'],
      words:
        'szukaj zamówienia, znajdź zamówienie, stare zamówienie, co zamawiał, zamówienie z wczoraj, numer paragonu',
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
      words: 'dziennik, dziennik dnia, co się działo',
    },
    {
      labelKey: 'STATS_LIVE_TITLE',
      to: '/live',
      roles: ['owner', 'manager'],
      words: 'na żywo, live, co teraz',
    },
    {
      labelKey: 'STATS_TITLE',
      to: '/stats',
      roles: ['owner', 'manager'],
      words: 'statystyki, raporty, wyniki, wyniki sprzedaży, statystyki sprzedaży',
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
      words: 'dzień pracy, obecności, lista obecności, kto odbił kartę',
    },
    {
      labelKey: 'WD_SHEET_TITLE',
      to: '/workday/month',
      roles: ['owner', 'manager'],
      words:
        'karta czasu pracy, karta pracy, ewidencja czasu pracy, godziny za miesiąc, rozliczenie godzin',
    },
    {
      labelKey: 'RESERVATIONS_TITLE',
      to: '/admin/reservations',
      roles: venueRoles,
      words: 'rezerwacje, kalendarz rezerwacji, kto zarezerwował, książka rezerwacji',
    },
    {
      labelKey: 'ROSTER_TITLE',
      to: '/manager/roster',
      roles: ['owner', 'manager'],
      words:
        'obsada, zmiana, kto dziś pracuje, gdzie jest tablet, gdzie jest telefon, zgubiony tablet, skradziony tablet, zgubiony telefon, gdzie jest urządzenie',
    },
    {
      labelKey: 'SCHED_TITLE',
      to: '/schedule',
      roles: ['owner', 'manager'],
      words: 'grafik, grafik pracy, harmonogram, harmonogram pracy, ułóż grafik, plan zmian',
    },
    {
      labelKey: 'ME_TITLE',
      to: '/me',
      roles: venueRoles,
      words: 'mój grafik, moje zmiany, kiedy pracuję, oddaj zmianę',
    },
    {
      labelKey: 'OPS_TITLE',
      to: '/manager',
      roles: ['owner', 'manager'],
      words: 'panel menadżera, menadżer, panel managera, manager, menedżer',
    },
  ],
  settings: [
    {
      labelKey: 'START_BAR_LIST',
      to: '/owner/start',
      roles: ['owner'],
      words: 'lista startowa, co jeszcze zostało, co dalej, co zostało, lista wdrożenia, wdrożenie',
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
      words: 'zarządzanie lokalem, panel właściciela, panel lokalu',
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
        'eksport danych, eksport, pobierz dane, dane do księgowości, pakiet dla księgowości, księgowość',
    },
    {
      labelKey: 'SALES_TITLE',
      to: '/owner/settings',
      roles: ['owner'],
      words: 'ustawienia lokalu, parametry lokalu, parametry, sprzedaż, kanały sprzedaży',
    },
    {
      labelKey: 'PAY_PAGE_TITLE',
      to: '/owner/payments',
      roles: ['owner'],
      words: 'płatności i napiwki, ekran płatności',
    },
    {
      labelKey: 'HW_TITLE',
      to: '/owner/hardware',
      roles: ['owner'],
      words: 'sprzęt, sprzęt lokalu, nasz sprzęt',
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
      words: 'plan sali, mapa stolików, stoliki',
    },
    {
      labelKey: 'STAFF_TITLE',
      to: '/admin/staff',
      roles: ['owner'],
      words: 'załoga, pracownicy, ludzie, zaproszenia',
    },
    {
      labelKey: 'QR_TITLE',
      to: '/owner/qr',
      roles: ['owner'],
      needs: ['tableQr'],
      words: 'kody qr, kody stolików, qr, namiotki',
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
      words: 'urządzenie fiskalne, drukarka fiskalna zamówienie, zamów drukarkę, kasa fiskalna',
    },
    {
      labelKey: 'LOY_TITLE',
      to: '/owner/loyalty',
      roles: ['owner'],
      words: 'pieczątki, program lojalnościowy, lojalność, karta stałego klienta',
    },
    {
      labelKey: 'OVERHEAD_TITLE',
      to: '/owner/costs',
      roles: ['owner'],
      words: 'koszty, koszty stałe, czynsz',
    },
    {
      labelKey: 'DEV_TITLE',
      to: '/owner/hardware?tab=devices',
      roles: ['owner'],
      words: 'urządzenia, e-papier, epapier, tabliczki, terminal, tablety załogi, blokada urządzeń',
    },
    {
      labelKey: 'KIOSK_LIST_TITLE',
      to: '/owner/kiosks',
      roles: ['owner'],
      needs: ['selfService'],
      words: 'kioski, tablety na ścianie',
    },
    {
      labelKey: 'GI_TITLE',
      to: '/owner/guest-info',
      roles: ['owner'],
      words: 'informacje dla gościa, informacje dla gości, informacje dla kelnera',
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
      words: 'sygnały dźwiękowe, sygnały, dźwięki',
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
  screens[group].map((screen) => {
    // The separator is a comma and one space, exactly. 'plakat, plakat qr' gives the two names
    // "plakat" and "plakat qr", the second staying one phrase of two words. A comma without the
    // space would leave two names stuck together as one, and a second space would stay at the
    // front of the next name, since nothing is trimmed here. A name can't contain a comma followed
    // by a space itself.
    const names = screen.words.split(', ')
    // The spread has to come first: the row's `words` is still the whole string, and the array
    // after it must replace it. Both arrays keep the same order, so a name and its compared form
    // share an index. Typed and spoken text goes through the same `normalizeSearchText`, which is
    // what lets the two sides match; `bestScore` splits these phrases at spaces and marks a fit on
    // one of them as explicit. This runs once, when the module loads, not for each search. `map`
    // also hands over the index, so a second parameter of that function would receive it.
    return { ...screen, group, names, words: names.map(normalizeSearchText) }
  }),
)
