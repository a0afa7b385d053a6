/*
 * Holds one constant record per language and turns dates and ranks into text with it. A date is
 * written by walking a pattern run by run, where a run is one letter repeated. Days and months may
 * also get a language's small additions, which depend on what follows them in the pattern. Lookups
 * return references into the constant table, so they stay valid for the whole run of the program.
 */
#include "base/culture.h"

#include <algorithm>

#include "base/date.h"

namespace base {
namespace {

// English must stay first, because CultureOf falls back to the first entry. Months are indexed by
// month - 1 and days by weekday from Sunday. Entries that name no `percent` take the default with
// a no-break space.
constexpr Culture cultures[] = {
    {.code = "en",
     .marks = {.decimal = ".", .group = ","},
     .shortDate = "dd/MM/yyyy",
     .shortTime = "h:mm tt",
     .months = {"January", "February", "March", "April", "May", "June", "July", "August", "September", "October",
                "November", "December"},
     .shortMonths = {"Jan", "Feb", "Mar", "Apr", "May", "Jun", "Jul", "Aug", "Sep", "Oct", "Nov", "Dec"},
     .shortDays = {"Sun", "Mon", "Tue", "Wed", "Thu", "Fri", "Sat"},
     .percent = "%"},
    {.code = "fr",
     .marks = {.decimal = ",", .group = "\u202F"},
     .shortDate = "dd/MM/yyyy",
     .shortTime = "HH:mm",
     .months = {"janvier", "février", "mars", "avril", "mai", "juin", "juillet", "août", "septembre", "octobre",
                "novembre", "décembre"},
     .shortMonths = {"janv.", "févr.", "mars", "avr.", "mai", "juin", "juil.", "août", "sept.", "oct.", "nov.", "déc."},
     .shortDays = {"dim.", "lun.", "mar.", "mer.", "jeu.", "ven.", "sam."}},
    {.code = "es",
     .marks = {.decimal = ",", .group = "."},
     .shortDate = "d/M/yyyy",
     .shortTime = "H:mm",
     .months = {"enero", "febrero", "marzo", "abril", "mayo", "junio", "julio", "agosto", "septiembre", "octubre",
                "noviembre", "diciembre"},
     .shortMonths = {"ene", "feb", "mar", "abr", "may", "jun", "jul", "ago", "sept", "oct", "nov", "dic"},
     .shortDays = {"dom", "lun", "mar", "mié", "jue", "vie", "sáb"}},
    {.code = "de",
     .marks = {.decimal = ",", .group = "."},
     .shortDate = "dd.MM.yyyy",
     .shortTime = "HH:mm",
     .months = {"Januar", "Februar", "März", "April", "Mai", "Juni", "Juli", "August", "September", "Oktober",
                "November", "Dezember"},
     .shortMonths = {"Jan.", "Feb.", "März", "Apr.", "Mai", "Juni", "Juli", "Aug.", "Sept.", "Okt.", "Nov.", "Dez."},
     .shortDays = {"So", "Mo", "Di", "Mi", "Do", "Fr", "Sa"}},
    {.code = "it",
     .marks = {.decimal = ",", .group = "."},
     .shortDate = "dd/MM/yyyy",
     .shortTime = "HH:mm",
     .months = {"gennaio", "febbraio", "marzo", "aprile", "maggio", "giugno", "luglio", "agosto", "settembre",
                "ottobre", "novembre", "dicembre"},
     .shortMonths = {"gen", "feb", "mar", "apr", "mag", "giu", "lug", "ago", "set", "ott", "nov", "dic"},
     .shortDays = {"dom", "lun", "mar", "mer", "gio", "ven", "sab"},
     .percent = "%"},
    {.code = "pt",
     .marks = {.decimal = ",", .group = "."},
     .shortDate = "dd/MM/yyyy",
     .shortTime = "HH:mm",
     .months = {"janeiro", "fevereiro", "março", "abril", "maio", "junho", "julho", "agosto", "setembro", "outubro",
                "novembro", "dezembro"},
     .shortMonths = {"jan.", "fev.", "mar.", "abr.", "mai.", "jun.", "jul.", "ago.", "set.", "out.", "nov.", "dez."},
     .shortDays = {"dom.", "seg.", "ter.", "qua.", "qui.", "sex.", "sáb."},
     .percent = "%"},
};

// Any run longer than one letter gives the two-digit form, so "mmm" writes the same as "mm".
std::string Padded(int value, std::size_t digits) { return FormatNumber(value, digits > 1 ? "00" : "0"); }

std::string_view EnglishSuffix(int rank) {
  // The teens go first, since their last digit would mislead: 112 leaves 12 and gets "th", while
  // 22 gets "nd".
  if (rank % 100 >= 11 && rank % 100 <= 13) return "th";
  switch (rank % 10) {
    case 1: return "st";
    case 2: return "nd";
    case 3: return "rd";
    default: return "th";
  }
}

// "4. Juni", "1er juin", "4 de junio de 2024", "1º de junho".
std::string AfterDay(std::string_view code, int day, std::string_view rest) {
  // Only a day followed by a space and a month's name gets an ending; "dd/MM/yyyy" stays purely
  // numeric.
  if (!rest.starts_with(" MMM")) return "";
  // German puts its dot after every day. French and Portuguese mark only the first, and the other
  // languages add nothing.
  std::string ending = code == "de" ? "." : day > 1 ? "" : code == "fr" ? "er" : code == "pt" ? "º" : "";
  // The "de" needs the full month name. In Spanish "d MMMM yyyy" gives "4 de junio de 2024", but
  // "d MMM" gives "4 jun".
  bool hasOf = (code == "es" || code == "pt") && rest.starts_with(" MMMM");
  return hasOf ? ending + " de" : ending;
}

// Asked only after a full month name, and adds "de" only when a space and the year come next.
std::string_view AfterMonth(std::string_view code, std::string_view rest) {
  return (code == "es" || code == "pt") && rest.starts_with(" y") ? " de" : "";
}

}  // namespace

// The match is exact, so "FR" or "fr-CA" gets English too.
const Culture& CultureOf(std::string_view code) {
  auto found = std::ranges::find(cultures, code, &Culture::code);
  return found == std::end(cultures) ? cultures[0] : *found;
}

std::string Culture::Text(const Date& date, std::string_view pattern) const {
  // The month must be 1 to 12, as it indexes the name arrays unchecked.
  auto month = static_cast<std::size_t>(date.month - 1);
  std::string text;
  while (!pattern.empty()) {
    char c = pattern[0];
    // When the run reaches the end of the pattern, the search returns npos, and the minimum turns
    // that into the remaining length.
    std::size_t count = std::min(pattern.find_first_not_of(c), pattern.size());
    switch (c) {
      case 'd':
        // Three or more letters give the short day name; there is no long form.
        if (count > 2) text += shortDays[static_cast<std::size_t>(date.Weekday())];
        else text.append(Padded(date.day, count)).append(AfterDay(code, date.day, pattern.substr(count)));
        break;
      case 'M':
        // The rest of the pattern after this run decides whether a joining word follows.
        if (count > 3) text.append(months[month]).append(AfterMonth(code, pattern.substr(count)));
        else text += count > 2 ? std::string(shortMonths[month]) : Padded(date.month, count);
        break;
      // The year is written in full whatever the run's length, so "yy" also gives 2024.
      case 'y': text += FormatNumber(date.year, "0"); break;
      case 'H': text += Padded(date.hour, count); break;
      // Maps 0 to 12, 12 to 12 and 13 to 1, as a twelve-hour clock has no zero.
      case 'h': text += Padded((date.hour + 11) % 12 + 1, count); break;
      case 'm': text += Padded(date.minute, count); break;
      case 's': text += Padded(date.second, count); break;
      case 't': text += date.hour < 12 ? "AM" : "PM"; break;
      // There is no quoting: a word in a pattern has its d, M, y, H, h, m, s and t replaced as
      // well.
      default: text += pattern.substr(0, count);
    }
    pattern.remove_prefix(count);
  }
  return text;
}

std::string Culture::Ordinal(int rank) const {
  if (rank < 1) return {};
  std::string number = std::to_string(rank);
  if (code == "en") return number.append(EnglishSuffix(rank));
  if (code == "fr") return number + (rank == 1 ? "er" : "e");
  if (code == "de") return number + ".";
  // Spanish writes "3.º"; Italian and Portuguese write "3º".
  return number + (code == "es" ? ".º" : "º");
}

// French treats 0 as singular, the other languages only 1.
bool Culture::IsSingular(int count) const { return code == "fr" ? count < 2 : count == 1; }

}  // namespace base
