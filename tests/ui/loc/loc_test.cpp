#include <doctest/doctest.h>

#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/storage.h"
#include "engine/authored_files.h"
#include "engine/text/text.h"
#include "engine/ui/desk.h"
#include "engine/ui/dropdown.h"
#include "ui/game.h"
#include "ui/loc/localized_text.h"
#include "ui/loc/pawn_in_sentence.h"

using namespace ui;

namespace {

// Catalogues that exist as long as a test needs them, and a player who speaks French at first.
struct Catalogues : AuthoredFiles {
  explicit Catalogues(const std::map<std::string, std::string>& byCode) : AuthoredFiles(Named(byCode)) {
    LocalizationManager::SetLanguage(GameLanguage::French);
    LocalizationManager::Reload();
  }
  ~Catalogues() { LocalizationManager::SetLanguage(GameLanguage::French); }

  static std::map<std::string, std::string> Named(const std::map<std::string, std::string>& byCode) {
    std::map<std::string, std::string> files;
    for (const auto& [code, text] : byCode) files["Localization/" + code + ".json"] = text;
    return files;
  }
};

struct Variable {
  std::string name, before = std::getenv(name.c_str()) ? std::getenv(name.c_str()) : "";
  Variable(std::string variable, const char* value) : name(std::move(variable)) { setenv(name.c_str(), value, 1); }
  ~Variable() { setenv(name.c_str(), before.c_str(), 1); }
};

constexpr std::string_view nbsp = "\u00A0";
std::string Fixed(std::string text) { return base::Replace(text, "_", nbsp); }

}  // namespace

TEST_CASE("kings have an article in a sentence, champions only what their place asks for") {
  Catalogues files({{"fr", R"({"pawn.any.subject": "{0}", "pawn.any.object": "{0}", "pawn.king.subject": "le roi"})"},
                    {"es", R"({"pawn.any.subject": "{0}", "pawn.any.object": "a {0}", "pawn.king.subject": "el rey",
                               "pawn.king.object": "al rey"})"}});
  CHECK(PawnInSentence("king", "Roi").first == "Le roi");
  LocalizationManager::SetLanguage(GameLanguage::Spanish);
  PawnInSentence king("king", "Rey"), wakz("wakz", "Wakz");
  CHECK((king.first == "El rey" && king.subject == "el rey" && king.object == "al rey"));
  CHECK((wakz.first == "Wakz" && wakz.subject == "Wakz" && wakz.object == "a Wakz"));
}

TEST_CASE("a missing text comes from the caller, from French, or is the key itself") {
  Catalogues files(
      {{"fr", R"({"both": "un", "french": "deux", "hole": "trou"})"}, {"en", R"({"both": "one", "hole": ""})"}});
  LocalizationManager::SetLanguage(GameLanguage::English);
  CHECK(Loc::T("") == "");
  CHECK(Loc::T("both") == "one");
  CHECK(Loc::T("french") == "deux");
  CHECK(Loc::T("hole") == "trou");
  CHECK(Loc::T("nowhere") == "nowhere");
  CHECK(Loc::TOr("both", "autre") == "one");
  CHECK(Loc::TOr("french", "autre") == "autre");
  CHECK(Loc::TOr("french", "") == "deux");
  CHECK(Loc::TOr("hole", "autre") == "autre");
  CHECK(Loc::TOr("nowhere", "") == "");
  CHECK(Loc::TOr("", "Quoi ?") == "Quoi ?");
  CHECK(Loc::Has("hole"));
  CHECK(!Loc::Has("french"));
}

TEST_CASE("French spaces before high marks and inside quotes never break") {
  const std::pair<const char*, const char*> cases[] = {
      {"Confirmer ?", "Confirmer_?"},         {"Aucun résultat pour « {0} »", "Aucun résultat pour «_{0}_»"},
      {"Vraiment  ?", "Vraiment _?"},         {"Fin : oui ; non !", "Fin_: oui_; non_!"},
      {"Musique coupée ", "Musique coupée "}, {"", ""},
  };
  for (auto [text, fixed] : cases) CHECK(LocFormat::KeepPunctuation(text) == Fixed(fixed));

  Catalogues files({{"fr", R"({"a": "Prêt ?", "b": "{0} !", "c": "Coût{0}"})"}});
  CHECK(Loc::T("a") == Fixed("Prêt_?"));
  CHECK(Loc::T("c", " : 3") == Fixed("Coût_: 3"));
  CHECK(Loc::TOr("none", "Le tournoi {0} commence !") == Fixed("Le tournoi {0} commence_!"));
  CHECK(Loc::TOr("none", "Coût{0}", " : 3") == "Coût : 3");  // not after filling in
}

TEST_CASE("values go into texts; what doesn't fit leaves the text as it is") {
  Catalogues files({{"fr", R"({"good": "{0} sur {1}", "bad": "{1}", "braces": "{{0}}"})"}});
  CHECK(Loc::T("good", 3, "dix") == "3 sur dix");
  CHECK(Loc::T("braces") == "{{0}}");
  CHECK(Loc::T("braces", 1) == "{0}");
  base::LogCapture log;
  CHECK(Loc::TOr("bad", "", 1) == "{1}");
  CHECK(log.Text() == "");
  CHECK(Loc::T("bad", 1) == "{1}");
  CHECK(log.Has("[Localization] Placeholders invalides pour la cle 'bad' en fr."));
}

TEST_CASE("counts and ranks read as each language wants them") {
  Catalogues files(
      {{"fr",
        R"({"won": "{0}, {1} coups", "won.one": "{0}, {1} coup", "turn.one": "{0} tour","turn.other": "{0} tours", "king": "roi", "king.f": "reine"})"},
       {"en", R"({"turn.one": "{0} turn", "turn.other": "{0} turns", "king": "king"})"}});
  auto turns = [](int count) { return LocFormat::Plural(count, "turn"); };
  CHECK(turns(0) + turns(1) + turns(2) == "0 tour1 tour2 tours");
  CHECK(LocFormat::Plural(2, "nothing") == "nothing.other");
  CHECK(Loc::T("won", "Ann", 1) + Loc::T("won", "Ann", 12) == "Ann, 1 coupAnn, 12 coups");
  CHECK(Loc::TOr("won", "", "1", 0) == "1, 0 coup");
  CHECK(Loc::T("won", "Ann", "1") + Loc::T("won", "Ann", "1 200") == "Ann, 1 coupAnn, 1 200 coups");  // written out
  CHECK(LocFormat::Gendered("king", true) == "king.f");
  CHECK(LocFormat::Gendered("king", false) == "king");

  LocalizationManager::SetLanguage(GameLanguage::English);
  CHECK(turns(0) + turns(1) + turns(2) == "0 turns1 turn2 turns");
  CHECK(LocFormat::Gendered("king", true) == "king");

  const std::pair<GameLanguage, const char*> ranks[] = {
      {GameLanguage::French, "1er 2e 3e 21e"},     {GameLanguage::English, "1st 2nd 3rd 21st"},
      {GameLanguage::Spanish, "1.º 2.º 3.º 21.º"}, {GameLanguage::German, "1. 2. 3. 21."},
      {GameLanguage::Italian, "1º 2º 3º 21º"},     {GameLanguage::Portuguese, "1º 2º 3º 21º"}};
  for (auto [language, expected] : ranks) {
    LocalizationManager::SetLanguage(language);
    CHECK(base::Join(std::array{1, 2, 3, 21}, " ", &LocFormat::Ordinal) == expected);
    CHECK(LocFormat::Ordinal(0) == "");
  }
}

TEST_CASE("every text that has a form for one thing takes it, whether its count comes as a number or written out") {
  Game game;
  for (GameLanguage language : LocalizationManager::AllLanguages) {
    LocalizationManager::SetLanguage(language);
    std::string file = "assets/Localization/" + std::string(GameLanguageExtensions::Code(language)) + ".json";
    std::map<std::string, std::string> texts;
    REQUIRE(!base::ParseJson(base::ReadFile(file).value_or(""), texts));
    for (const auto& [key, text] : texts) {
      if (!key.ends_with(".one")) continue;
      std::string whole = key.substr(0, key.rfind('.')), forOne = Loc::T(key, 1, 1, 1);
      CHECK(Loc::T(whole, 1, 1, 1) == forOne);
      CHECK(Loc::T(whole, "1", "1", "1") == forOne);
    }
  }
  LocalizationManager::SetLanguage(GameLanguage::French);
}

TEST_CASE("phones take the words that stand beside those for a mouse") {
  std::map<std::string, std::string> files{{"fr", R"({"hint": "Clique", "hint_mobile": "Touche"})"}};
  CHECK((Catalogues(files), Loc::T("hint")) == "Clique");
  engine::SetPhone(true);
  Catalogues onPhone(files);
  engine::SetPhone(false);
  CHECK(Loc::TOr("hint", "Clique") == "Touche");
}

TEST_CASE("a change of language is told once and kept") {
  Catalogues files({{"fr", R"({"a": "un"})"}, {"de", R"({"a": "eins"})"}});
  int told = 0;
  auto connection = LocalizationManager::OnLanguageChanged.Connect([&] { ++told; });
  LocalizationManager::SetLanguage(GameLanguage::French);
  CHECK(told == 0);
  LocalizationManager::SetLanguage(GameLanguage::German);
  CHECK(told == 1);
  CHECK(Loc::T("a") == "eins");
  CHECK(base::StoredSettings().Text("Quenvale.Language") == "de");
  connection.Disconnect();
}

TEST_CASE("the language comes from the choice, the launcher, the device") {
  Variable system("LANG", "de_DE.UTF-8"), others("LANGUAGE", "");
  std::string launcher = base::DataFolder() + "/settings.json";
  auto resolved = [&](const char* chosen, const char* launched) {
    base::StoredSettings().SetText("Quenvale.Language", chosen);
    base::WriteFile(launcher, launched);
    return ResolveLanguage();
  };
  CHECK(resolved("it", R"({"Language": "es"})") == GameLanguage::Italian);
  CHECK(resolved("IT", R"({"Language": "es", "Volume": 3})") == GameLanguage::Spanish);
  CHECK(resolved("", R"({"language": "pt"})") == GameLanguage::Portuguese);
  CHECK(resolved("", R"({"Language": )") == GameLanguage::German);
  base::RemoveFile(launcher);
  CHECK(ResolveLanguage() == GameLanguage::German);
  Variable estonian("LANG", "et_EE.UTF-8");
  CHECK(ResolveLanguage() == GameLanguage::English);
}

TEST_CASE("broken and missing catalogues are told and fall back to French") {
  Catalogues files({{"fr", R"({"a": "un"})"}, {"en", R"({"a": ["one"]})"}});
  base::LogCapture log;
  LocalizationManager::SetLanguage(GameLanguage::English);
  CHECK(log.Has("[Localization] JSON invalide dans en.json : "));
  CHECK(log.Has(
      "[Localization] Catalogue 'en' vide ou introuvable (Resources/Localization/en.json). Repli sur le francais."));
  CHECK(Loc::T("a") == "un");
  CHECK(!LocalizationManager::HasCatalog());
}

TEST_CASE("French texts that come late are found, for a while") {
  Catalogues files({});
  CHECK(Loc::T("a") == "a");
  base::WriteFile(files.folder + "/Localization/fr.json", R"({"a": "un"})");
  CHECK(Loc::T("a") == "un");
  base::RemoveFile(files.folder + "/Localization/fr.json");
  LocalizationManager::Reload();
  for (int i = 0; i < 20; ++i) CHECK(Loc::T("a") == "a");
  base::WriteFile(files.folder + "/Localization/fr.json", R"({"a": "un"})");
  CHECK(Loc::T("a") == "a");
  LocalizationManager::Reload();
  CHECK(Loc::T("a") == "un");
}

TEST_CASE("authored texts follow the language") {
  engine::Register<LocalizedText, LocalizedDropdownOptions>();
  Desk desk(
      "<text key='title'>BOUTIQUE</text><text localizedText='yes'>Wakz</text>"
      "<dropdown name='Speed' options='a|b|c'/>");
  base::WriteFile(desk.folder + "/Localization/fr.json", R"({"title": "BOUTIQUE"})");
  base::WriteFile(desk.folder + "/Localization/en.json", R"({"title": "SHOP", "slow": "Slow", "count": "{0} of {1}"})");
  auto texts = desk.root->AllInChildren<engine::Text>();
  auto& title = *texts[0]->object().Get<LocalizedText>();
  auto& dropdown = desk.Get<engine::Dropdown>();
  auto& choices = dropdown.object().Add<LocalizedDropdownOptions>();
  choices.EnsureSlot(1, "fast", "Rapide");
  choices.EnsureSlot(0, "slow", "Lent");
  choices.EnsureSlot(7, "far", "Loin");
  choices.Apply();
  CHECK(dropdown.options == std::vector<std::string>{"Lent", "Rapide", "c"});

  LocalizationManager::SetLanguage(GameLanguage::English);
  CHECK(texts[0]->text == "SHOP");
  CHECK(texts[1]->text == "Wakz");
  CHECK(dropdown.options == std::vector<std::string>{"Slow", "Rapide", "c"});

  title.SetKey("count", 2);
  CHECK(texts[0]->text == "{0} of {1}");
  title.SetArgs(2, 5);
  CHECK(texts[0]->text == "2 of 5");
  title.SetKey("missing");
  CHECK(texts[0]->text == "BOUTIQUE");

  title.SetEnabled(false);
  title.key = "title";
  LocalizationManager::SetLanguage(GameLanguage::French);
  CHECK(texts[0]->text == "BOUTIQUE");
  LocalizationManager::SetLanguage(GameLanguage::English);
  CHECK(texts[0]->text == "BOUTIQUE");
  title.SetEnabled(true);
  CHECK(texts[0]->text == "SHOP");
  LocalizationManager::SetLanguage(GameLanguage::French);
}
