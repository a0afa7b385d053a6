#include "ui/loc/lint/text_linter.h"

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

using Catalogue = std::map<std::string, std::string>;

// "{0}" and "{1}", in whatever order.
std::set<std::string> ValuesOf(std::string_view text) {
  std::set<std::string> values;
  for (std::size_t from; (from = text.find('{')) != text.npos && text.find('}', from) != text.npos;) {
    std::size_t end = text.find('}', from);
    values.emplace(text.substr(from, end - from + 1));
    text.remove_prefix(end + 1);
  }
  return values;
}

class TextLinter {
 public:
  std::vector<std::string> Run() {
    for (GameLanguage language : LocalizationManager::AllLanguages) Read(std::string(GameLanguageExtensions::Code(language)));
    FindContentTexts([this](const TextUse& use) { _french.emplace(use.key, use.french); });
    const Catalogue& french = _catalogues["fr"];
    for (const auto& [key, text] : french)
      if (!_french.emplace(key, text).second) Complain("fr", key, "stands in assets/content already");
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
    if (auto error = base::ParseJson(text, _catalogues[code])) _lines.insert("assets/Localization/" + code + ".json: " + *error);
    std::string_view before;
    for (std::string_view line : base::Split(text, "\n")) {
      if (!line.starts_with("  \"")) continue;
      if (line < before) _lines.insert("assets/Localization/" + code + ".json is out of order: tools/texts < /dev/null sorts it");
      before = line;
    }
  }

  // French stands twice, so that code and templates can be read: both have to say the same.
  void Check(const TextUse& use) {
    auto known = _french.find(use.key);
    if (known == _french.end()) _lines.insert(use.place + ": \"" + use.key + "\" has no text in assets/Localization");
    else if (!use.french.empty() && use.french != known->second)
      _lines.insert(use.place + ": \"" + use.key + "\" is \"" + known->second + "\" in fr.json, not \"" + use.french + "\"");
  }

  void Compare(const std::string& code, const Catalogue& catalogue) {
    for (const auto& [key, french] : _french) {
      auto text = catalogue.find(key);
      if (text == catalogue.end() || text->second.empty()) Complain(code, key, "is missing: " + french);
      else if (ValuesOf(text->second) != ValuesOf(french)) Complain(code, key, "has other values in {} than French: " + french);
    }
    for (const auto& [key, text] : catalogue)
      if (!_french.contains(key)) Complain(code, key, "is unknown in French");
  }

  std::map<std::string, Catalogue> _catalogues;  // by code
  Catalogue _french;                             // with that of the content
  std::set<std::string> _lines;
};

}  // namespace

std::vector<std::string> LintTexts() { return TextLinter().Run(); }

}  // namespace ui
