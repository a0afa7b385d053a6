/*
 * Compares the texts of all languages with French and with the places that ask for them. Run reads
 * the catalogues, joins the French of the content with fr.json into one table, and then holds
 * everything against that table: the French forms, the templates, the code and the other
 * languages. The order matters, since each check takes a key that is not in the table for unknown.
 * Faults gather in a set, so they come out sorted and without repeats.
 */
#include "ui/linters.h"

#include <map>
#include <set>

#include "base/files.h"
#include "base/json.h"
#include "base/text.h"
#include "engine/assets/asset.h"
#include "ui/loc/lint/text_keys.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using Texts = std::map<std::string, std::string>;

// "{0}" and "{1}", in whatever order.
std::set<std::string> ValuesOf(std::string_view text) {
  std::set<std::string> values;
  // Goes on while an opening brace has a closing one behind it. A lone "{" ends the search.
  for (std::size_t from; (from = text.find('{')) != text.npos && text.find('}', from) != text.npos;) {
    std::size_t end = text.find('}', from);
    // Keeps the opening brace and what follows, up to the colon or the closing brace: "{0:N0} sur
    // {1}" gives "{0" and "{1". Without a colon, or with one only behind the brace, the closing
    // brace is the nearer end. A value used twice counts once.
    values.emplace(text.substr(from, std::min(end, text.find(':', from)) - from));  // each language has its own digits
    text.remove_prefix(end + 1);
  }
  return values;
}

// "{0} tours" would say "1 tours". A total behind "sur" or "/" is never that small.
bool CountsSeveral(std::string_view text) {
  constexpr std::string_view things[] = {"cases",   "coffres", "diamants", "inscrits", "joueurs",
                                         "matches", "orbes",   "parties",  "tours"};
  for (std::string_view value : {"{0} ", "{1} "})
    for (std::string_view thing : things) {
      std::size_t at = text.find(std::string(value).append(thing));
      // "Encore {0} tours" counts several. In "{0} / {1} tours" the words before "{1}" end with "/
      // ", so it does not.
      if (at != text.npos && !text.substr(0, at).ends_with("/ ") && !text.substr(0, at).ends_with("sur ")) return true;
    }
  return false;
}

// A phone has no mouse. Texts about the mouse itself are for desktops.
bool AsksForMouse(std::string_view text) {
  std::string all = base::Lower(text);
  auto says = [&](const char* word) { return all.find(word) != all.npos; };
  // The space in "clic " keeps longer words out. One "clic droit" exempts the whole text.
  return (says("cliqu") || says("clic ") || says("survol")) && !says("clic droit");
}

// Made for a single Run: the tables and lines fill up as it goes and are never emptied.
class TextLinter {
 public:
  std::vector<std::string> Run() {
    for (GameLanguage language : LocalizationManager::AllLanguages)
      Read(std::string(GameLanguageExtensions::Code(language)));
    // The content goes in first, so that a key of fr.json which is there already shows up as a
    // duplicate below. Where content asks twice for one key, the first French stays.
    FindContentTexts([this](const TextUse& use) { _french.emplace(use.key, use.french); });
    const Texts& french = _catalogues["fr"];
    for (const auto& [key, text] : french)
      if (!_french.emplace(key, text).second) Complain("fr", key, "stands in assets/content already");
    // Waits for the whole table, because a text's ".one" or "_mobile" may come later in the
    // catalogue or from the content.
    for (const auto& [key, text] : french) CheckForms(key, text);
    auto check = [this](const TextUse& use) { Check(use); };
    FindTemplateTexts(check);
    FindCodeTexts(check);
    for (const auto& [code, catalogue] : _catalogues)
      if (code != "fr") Compare(code, catalogue);
    return {_lines.begin(), _lines.end()};
  }

 private:
  void Complain(const std::string& code, const std::string& key, const std::string& what) {
    _lines.insert("assets/Localization/" + code + ".json: \"" + key + "\" " + what);
  }

  void Read(const std::string& code) {
    std::string text = base::ReadFile(engine::FindAssetFile("Localization/" + code + ".json")).value_or("");
    if (auto error = base::ParseJson(text, _catalogues[code]))
      _lines.insert("assets/Localization/" + code + ".json: " + *error);
    std::string_view before;
    for (std::string_view line : base::Split(text, "\n")) {
      // Only lines indented by two spaces and opening with a quote are taken for entries. Braces
      // and blank lines don't disturb the order.
      if (!line.starts_with("  \"")) continue;
      // Whole lines are compared, byte by byte. However many are misplaced, the set keeps one
      // notice for the file.
      if (line < before)
        _lines.insert("assets/Localization/" + code + ".json is out of order: tools/texts < /dev/null sorts it");
      before = line;
    }
  }

  // French stands twice, so that code and templates can be read: both have to say the same.
  void Check(const TextUse& use) {
    auto known = _french.find(use.key);
    if (known == _french.end()) _lines.insert(use.place + ": \"" + use.key + "\" has no text in assets/Localization");
    else if (!use.french.empty() && use.french != known->second)
      _lines.insert(use.place + ": \"" + use.key + "\" is \"" + known->second + "\" in fr.json, not \"" + use.french +
                    "\"");
    if (!use.isFilled && _french.contains(use.key + ".one"))
      _lines.insert(use.place + ": \"" + use.key + "\" has a form for one thing, and is asked for without its count");
  }

  void CheckForms(const std::string& key, const std::string& text) {
    bool isGoal = key.starts_with("ach.") && key.ends_with(".desc");  // has a text of its own for the first one
    auto lacks = [&](const char* form) { return !_french.contains(key + form); };
    // Looks at the plain key only. The ".one" and ".other" texts are forms themselves and need no
    // further one.
    if (CountsSeveral(text) && !isGoal && !key.ends_with(".one") && !key.ends_with(".other") && lacks(".one"))
      Complain("fr", key, "counts, and wants a form for one thing, \"" + key + ".one\": " + text);
    if (AsksForMouse(text) && lacks("_mobile"))
      Complain("fr", key, "asks for a mouse, and wants other words for phones, \"" + key + "_mobile\": " + text);
  }

  void Compare(const std::string& code, const Texts& catalogue) {
    // First from French to the other language, for what is missing, empty or filled differently,
    // then back again for keys that French doesn't know.
    for (const auto& [key, french] : _french) {
      auto text = catalogue.find(key);
      if (text == catalogue.end() || text->second.empty()) Complain(code, key, "is missing: " + french);
      else if (ValuesOf(text->second) != ValuesOf(french))
        Complain(code, key, "has other values in {} than French: " + french);
    }
    for (const auto& [key, text] : catalogue) {
      if (!_french.contains(key)) Complain(code, key, "is unknown in French");
      // Finds a plain space only. A no-break space written into the file passes.
      if (text.find(" :") != text.npos)
        Complain(code, key, "has a space before the colon, as only French has: " + text);
    }
  }

  std::map<std::string, Texts> _catalogues;  // by code
  Texts _french;  // with that of the content
  std::set<std::string> _lines;
};

}  // namespace

std::vector<std::string> LintTexts() { return TextLinter().Run(); }

}  // namespace ui
