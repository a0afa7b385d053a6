/*
 * Turns text with tags into plain letters, runs of equal looks and a list of links. The parser
 * walks the source once: whatever Take doesn't accept as a tag becomes a letter. An opening tag
 * changes a copy of the latest run, while a closing one rebuilds the run from the plain look and
 * the tags still open. Both hand the result to Start, which ties it to the next letter.
 */
#include "engine/text/rich_text.h"

#include <algorithm>

#include "base/text.h"

namespace engine {
namespace {

constexpr char32_t joiner = 0x2060;  // invisible, and no tag begins with it

struct Tag {
  std::string_view name, value, material;
};

// "75%" gives 75 Percent, "0.5em" 0.5 Em, and "20" or "20px" 20 Units. Nothing is returned when
// the rest is no number.
std::optional<Length> ParseLength(std::string_view text) {
  Length::Unit unit = Length::Units;
  if (text.ends_with('%')) unit = Length::Percent, text.remove_suffix(1);
  else if (text.ends_with("em")) unit = Length::Em, text.remove_suffix(2);
  else if (text.ends_with("px")) text.remove_suffix(2);
  auto value = base::ParseNumber<float>(text);
  return value ? std::optional(Length{*value, unit}) : std::nullopt;
}

template <Length Run::*length>
bool SetLength(Run& run, const Tag& tag, RichText&) {
  auto value = ParseLength(tag.value);
  if (value) run.*length = *value;
  return value.has_value();
}
template <bool Run::*flag>
bool SetFlag(Run& run, const Tag& tag, RichText&) {
  // Set even if the tag is then refused, as <b=1> is; Begin drops its copy of the run in that
  // case.
  run.*flag = true;
  return tag.value.empty();
}
bool SetColor(Run& run, const Tag& tag, RichText&) {
  auto value = base::ParseColor(tag.value);
  if (value) run.color = *value;
  run.hasColor |= value.has_value();
  return value.has_value();
}
bool SetMark(Run& run, const Tag& tag, RichText&) {
  auto value = base::ParseColor(tag.value);
  if (value) run.mark = *value;
  return value.has_value();
}
bool SetAlpha(Run& run, const Tag& tag, RichText&) {
  std::string_view digits = tag.value;
  if (digits.starts_with('#')) digits.remove_prefix(1);
  // "#80" is read as the colour 00000080, of which only the alpha is used. The length is checked
  // as well, since without digits the zeros alone could pass for a colour.
  auto value = base::ParseColor("000000" + std::string(digits));
  if (digits.size() != 2 || !value) return false;
  run.color.a = value->a;
  return true;
}
bool SetFont(Run& run, const Tag& tag, RichText&) {
  // Only fonts in memory are found; with any other name the tag stays visible as text.
  Ref<Font> font = Font::Find(tag.value);
  if (!font) return false;
  run.font = font;
  // A font without a material, or with an unknown one, also drops the material of an outer tag.
  run.material = tag.material.empty() ? nullptr : FindTextMaterial(tag.material);
  return true;
}
bool SetLink(Run& run, const Tag& tag, RichText& text) {
  // Equal ids share one entry. Close applies open tags again, which would otherwise add the same
  // link each time.
  if (auto known = std::ranges::find(text.links, tag.value); known != text.links.end()) {
    run.link = static_cast<int>(known - text.links.begin());
  } else {
    run.link = static_cast<int>(text.links.size());
    text.links.emplace_back(tag.value);
  }
  return true;
}

struct TagKind {
  std::string_view name;
  bool (*apply)(Run&, const Tag&, RichText&);  // false: it is no such tag after all
};
constexpr TagKind kinds[] = {
    {"b", SetFlag<&Run::bold>},
    {"i", SetFlag<&Run::italic>},
    {"u", SetFlag<&Run::underline>},
    {"s", SetFlag<&Run::strike>},
    {"color", SetColor},
    {"alpha", SetAlpha},
    {"mark", SetMark},
    {"size", SetLength<&Run::size>},
    {"voffset", SetLength<&Run::raise>},
    {"indent", SetLength<&Run::indent>},
    {"cspace", SetLength<&Run::characterSpacing>},
    {"mspace", SetLength<&Run::monospace>},
    {"font", SetFont},
    {"link", SetLink},
};

const TagKind* FindKind(std::string_view name) {
  auto found = std::ranges::find(kinds, name, &TagKind::name);
  return found == std::end(kinds) ? nullptr : found;
}

std::string_view Unquoted(std::string_view text) {
  return text.size() >= 2 && text.front() == '"' && text.back() == '"' ? text.substr(1, text.size() - 2) : text;
}

// What stands between "<" and ">".
Tag ReadTag(std::string_view inside) {
  Tag tag;
  std::size_t equals = inside.find('=');
  tag.name = inside.substr(0, equals);
  if (equals == inside.npos) return tag;
  std::string_view rest = inside.substr(equals + 1);
  constexpr std::string_view second = " material=";
  // font="Kanit-Bold" material="Gold" gives the name font, the value Kanit-Bold and the material
  // Gold. The material is cut off first, so that each part loses its own quotes.
  if (std::size_t at = rest.find(second); at != rest.npos) {
    tag.material = Unquoted(rest.substr(at + second.size()));
    rest = rest.substr(0, at);
  }
  tag.value = Unquoted(rest);
  return tag;
}

class Parser {
 public:
  Parser(RichText& text, const TextFormat& format) : _text(text) {
    _plain.font = format.font;
    _plain.bold = format.bold;
    _plain.italic = format.italic;
    _plain.underline = format.underline;
    _plain.strike = format.strike;
    // Begin and Start look at the last run, so there has to be one from the outset.
    _text.runs.push_back(_plain);
  }

  void Parse(std::string_view source, bool rich) {
    std::size_t at = 0;
    while (at < source.size())
      if (!rich || source[at] != '<' || !Take(source, at)) AddLetter(base::ReadCharacter(source, at));
  }

 private:
  // The tag's views point into the source, which must therefore outlive the parsing.
  struct Open {
    const TagKind* kind;
    Tag tag;
  };

  void AddLetter(char32_t letter) {
    // Dropped before they are counted, so the runs' indices fit the letters that are kept.
    if (letter == '\r' || letter == joiner) return;
    _text.letters.push_back(letter == 0x2028 ? U'\n' : letter);
  }

  // Moves behind the tag that begins here, if one does.
  bool Take(std::string_view source, std::size_t& at) {
    // In "a < b <b>c" the first "<" reaches to the ">" and encloses no known tag. It becomes a
    // letter, and reading goes on right behind it, so <b> is still found.
    std::size_t end = source.find('>', at);
    if (end == source.npos) return false;
    std::string_view inside = source.substr(at + 1, end - at - 1);
    if (inside == "noparse") {
      constexpr std::string_view close = "</noparse>";
      // Without a closing form everything up to the end of the text is taken literally.
      std::size_t last = std::min(source.find(close, end), source.size());
      for (std::size_t i = end + 1; i < last;) AddLetter(base::ReadCharacter(source, i));
      at = std::min(last + close.size(), source.size());
      return true;
    }
    bool taken = inside.starts_with('/') ? Close(inside.substr(1)) : Begin(ReadTag(inside));
    if (taken) at = end + 1;
    return taken;
  }

  bool Begin(const Tag& tag) {
    const TagKind* kind = FindKind(tag.name);
    Run run = _text.runs.back();
    if (!kind || !kind->apply(run, tag, _text)) return false;
    _open.push_back({kind, tag});
    Start(run);
    return true;
  }

  // Ends the innermost tag of that name; tags may overlap.
  bool Close(std::string_view name) {
    const TagKind* kind = FindKind(name);
    if (!kind) return name == "noparse";
    auto innermost = std::ranges::find(_open.rbegin(), _open.rend(), kind, &Open::kind);
    // A closing tag with nothing to close is swallowed and not shown.
    if (innermost == _open.rend()) return true;
    // The base of a reverse iterator lies one element further on, hence the step to hit the tag
    // itself.
    _open.erase(std::next(innermost).base());
    Run run = _plain;
    // The run doesn't remember what a tag replaced, so the remaining ones are applied anew, in the
    // order they were opened. In "<b><i>x</b>y" the y is left with italic alone.
    for (const Open& open : _open) open.kind->apply(run, open.tag, _text);
    Start(run);
    return true;
  }

  void Start(Run run) {
    run.first = _text.letters.size();
    // A run that got no letters is replaced: "<b><i>x" yields one run, not three. Each run thus
    // begins behind the one before it, though the last may be empty.
    if (_text.runs.back().first == run.first) _text.runs.back() = run;
    else _text.runs.push_back(run);
  }

  RichText& _text;
  Run _plain;
  std::vector<Open> _open;
};

bool HasMarks(std::string_view text) {  // U+0300 to U+036F
  // In UTF-8 these bytes only begin a character, so no other letter contains them. CD also begins
  // U+0370 to U+037F; those merely cause a needless Compose.
  return std::ranges::any_of(text, [](char byte) { return byte == '\xCC' || byte == '\xCD'; });
}

}  // namespace

std::string EscapeRich(std::string_view text) {
  std::string safe;
  for (char byte : text) {
    safe += byte;
    // "<b>" gets a joiner before the b and matches no tag. AddLetter drops the joiner again, so
    // the reader sees "<b>".
    if (byte == '<') base::AppendCharacter(safe, joiner);
  }
  return safe;
}

void RichText::Parse(std::string_view text, const TextFormat& format) {
  letters.clear();
  runs.clear();
  links.clear();
  Parser parser(*this, format);
  // The composed text is a temporary that lives until Parse returns; links are copied out of it,
  // and the open tags aren't read afterwards.
  if (HasMarks(text)) parser.Parse(base::Compose(text), format.rich);
  else parser.Parse(text, format.rich);
}

}  // namespace engine
