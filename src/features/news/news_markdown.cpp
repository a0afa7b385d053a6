/*
 * Turns the light markup of news texts into rich text tags, and counts bullets per section for
 * summaries. ToTmp splits the text into lines; Line settles what the start of a line means and
 * hands the rest to Inline. Inline runs one matcher after another over the line, each on the
 * result of the one before. A matcher looks at one position and returns a replacement or nothing,
 * in which case the letter is kept.
 */
#include "features/news/news_markdown.h"

#include <algorithm>
#include <optional>

#include "base/text.h"

namespace features {
namespace {

using Letters = std::u32string;
using View = std::u32string_view;
using base::Format;

// The position that a failed search returns; the matchers also use it for a search they did not
// start.
constexpr std::size_t none = View::npos;

// The end is the position after the matched text, where ReplaceAll goes on. It has to lie beyond
// the start, or that loop would stand still.
struct Match {
  std::size_t end;
  Letters tagged;
};

// From left to right; what was replaced is not looked at again.
template <class Matcher>
Letters ReplaceAll(View line, Matcher matchAt) {
  Letters result;
  for (std::size_t at = 0; at < line.size();) {
    std::optional<Match> match = matchAt(line, at);
    result += match ? View(match->tagged) : line.substr(at, 1);
    at = match ? match->end : at + 1;
  }
  return result;
}

Letters Between(View line, std::size_t from, std::size_t to) { return Letters(line.substr(from, to - from)); }

// The shortest span of at least one letter.
std::optional<Match> Span(View line, std::size_t at, View open, View close, View tag, View endTag) {
  // The search for the closing mark starts one letter late, which keeps a span from being empty:
  // four asterisks in a row stay as they are.
  std::size_t from = at + open.size(), to = line.substr(at).starts_with(open) ? line.find(close, from + 1) : none;
  if (to == none) return std::nullopt;
  return Match{to + close.size(), Letters(tag) + Between(line, from, to) + Letters(endTag)};
}

std::optional<Match> Bold(View line, std::size_t at) { return Span(line, at, U"**", U"**", U"<b>", U"</b>"); }
std::optional<Match> Strike(View line, std::size_t at) { return Span(line, at, U"~~", U"~~", U"<s>", U"</s>"); }

// Expects six hex digits: the first other character after the opening four must be at place 10,
// and must be the brace. A tail that is too short fails that search first, so place 10 is not read
// beyond its end. Places 3 to 9 then give the colour with its hash sign.
std::optional<Match> Tinted(View line, std::size_t at) {
  View open = line.substr(at, View(U"{c:#RRGGBB}").size());
  if (!open.starts_with(U"{c:#") || open.find_first_not_of(U"0123456789abcdefABCDEF", 4) != 10 || open[10] != '}')
    return std::nullopt;
  return Span(line, at, open, U"{/c}", U"<color=" + Between(open, 3, 10) + U">", U"</color>");
}

// Its asterisks touch the words inside and none outside, so 2*3*4 stays a product.
std::optional<Match> Italic(View line, std::size_t at) {
  auto touches = [line](std::size_t place) {
    if (place >= line.size()) return false;
    char32_t c = line[place];
    return c == '*' || c == '_' || base::IsLetter(c) || base::IsDigit(c) || base::IsCombiningMark(c);
  };
  if (line[at] != '*' || (at > 0 && touches(at - 1))) return std::nullopt;
  // A closing asterisk followed by a word is passed over for the next one, so *a*b* is one span
  // around a*b. The search starts two places on, which also means that the letter after the
  // opening one exists when it is tested.
  for (std::size_t to = line.find('*', at + 2); to != none && !base::IsSpace(line[at + 1]); to = line.find('*', to + 1))
    if (!base::IsSpace(line[to - 1]) && !touches(to + 1))
      return Match{to + 1, U"<i>" + Between(line, at + 1, to) + U"</i>"};
  return std::nullopt;
}

std::optional<Match> Link(View line, std::size_t at, const Letters& accent) {
  constexpr View middle = U"](https://";
  std::size_t labelEnd = line[at] == '[' ? line.find(']', at) : none;
  // Refuses an empty label, and an address that does not follow the label directly or has another
  // scheme.
  if (labelEnd == none || labelEnd == at + 1 || !line.substr(labelEnd).starts_with(middle)) return std::nullopt;
  std::size_t host = labelEnd + middle.size(), end = line.find(')', host);
  if (end == none || end == host) return std::nullopt;
  // Skips two characters, the brackets between label and address, and so keeps the scheme in the
  // address, which ends at the first closing bracket.
  Letters address = Between(line, labelEnd + 2, end), label = Between(line, at + 1, labelEnd);
  if (std::ranges::any_of(address, base::IsSpace)) return std::nullopt;
  return Match{end + 1, U"<link=\"" + address + U"\"><color=" + accent + U"><u>" + label + U"</u></color></link>"};
}

// Keeps the white space in front, which Trim would take off too. The result is a view into the
// text passed in.
std::string_view TrimEnd(std::string_view text) {
  std::string_view inner = base::Trim(text);
  return inner.empty() ? inner : text.substr(0, static_cast<std::size_t>(inner.data() - text.data()) + inner.size());
}

// The space is needed: without it a line that opens with bold text, or a rule of three dashes,
// would count as a bullet.
bool IsBullet(std::string_view line) { return line.starts_with("- ") || line.starts_with("* "); }

// A mark counts at the very start of the line, and the text behind it still goes through Inline. A
// line with no mark, an empty one included, falls through to the end.
std::string Line(std::string_view line, std::string_view accent) {
  auto from = [&](std::size_t at) { return NewsMarkdown::Inline(line.substr(at), accent); };
  auto heading = [&](int size, std::size_t at) {
    return Format("<size={0}%><b><color={1}>{2}</color></b></size>", size, accent, from(at));
  };
  auto item = [&](std::string_view mark, std::size_t at) {
    return Format("<indent=4%><color={0}><b>{1}</b></color>  {2}</indent>", accent, mark, from(at));
  };
  if (line == "---" || line == "***") return "<color=#ffffff33>────────────────────────</color>";
  if (line.starts_with("### ")) return heading(108, 4);
  if (line.starts_with("## ")) return heading(118, 3);
  if (line.starts_with("# ")) return heading(134, 2);
  if (line.starts_with("> ")) return "<indent=4%><i><color=#b9c3ea>" + from(2) + "</color></i></indent>";
  if (IsBullet(line)) return item("·", 2);
  // For 12. Text there are two digits, and the text starts at place 4. The count is held to the
  // length, so a line of digits alone gives an empty rest and stays plain. A number with a bracket
  // is shown with a point.
  std::size_t digits = std::min(line.find_first_not_of("0123456789"), line.size());
  if (std::string_view after = line.substr(digits, 2); digits > 0 && (after == ". " || after == ") "))
    return item(std::string(line.substr(0, digits)) + ".", digits + 2);
  return from(0);
}

}  // namespace

std::string NewsMarkdown::ToTmp(std::string_view raw, std::string_view accentHex) {
  std::string_view accent = accentHex.empty() ? "#ffe9b0" : accentHex;
  std::string rich;
  for (std::string_view line : base::Split(raw, "\n")) rich += Line(TrimEnd(line), accent) + "\n";
  // Copied into a string, as the view points into a local one. Blank lines at the end go with the
  // last line break.
  return std::string(TrimEnd(rich));
}

std::string NewsMarkdown::Inline(std::string_view line, std::string_view accent) {
  auto link = [color = base::Characters(accent)](View in, std::size_t at) { return Link(in, at, color); };
  // Works on whole characters rather than bytes, so that the test for neighbours in Italic sees an
  // accented letter as one.
  Letters letters = ReplaceAll(base::Characters(line), link);
  // Bold has to come before Italic, which would otherwise take the outer asterisks of a bold word
  // and leave the inner ones as text.
  for (auto matcher : {Bold, Italic, Strike, Tinted}) letters = ReplaceAll(letters, matcher);
  return base::FromCharacters(letters);
}

std::vector<NewsMarkdown::Section> NewsMarkdown::Sections(std::string_view raw) {
  // Starts with a section without a heading, so that bullets before the first heading have a place
  // to go; it is dropped at the end.
  std::vector<Section> sections(1);
  for (std::string_view untrimmed : base::Split(raw, "\n")) {
    std::string_view line = base::Trim(untrimmed);
    // Held to the length, since a line of hash signs alone has no other character to find. It
    // opens a section with an empty heading, which is dropped later with its bullets.
    std::size_t marks = std::min(line.find_first_not_of('#'), line.size());
    if (marks > 0) sections.push_back({std::string(base::Trim(line.substr(marks)))});
    else sections.back().bullets += IsBullet(line);
  }
  // For a bullet, the heading Maps, two bullets and the heading Notes, what remains is Maps with
  // 2.
  std::erase_if(sections, [](const Section& section) { return section.heading.empty() || !section.bullets; });
  return sections;
}

}  // namespace features
