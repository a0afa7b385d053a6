/*
 * Holds the catalogue of the player's language and the French one behind it, and answers questions
 * from them. Every question first makes sure that the language is resolved and the files are read.
 * With values, FormFor picks the key by their count, the text is looked up, and Fill puts the
 * values in. A change of language loads the catalogues before it raises the event, since listeners
 * ask for their texts right away.
 */
#include "ui/loc/localization_manager.h"

#include <memory>

#include "base/containers.h"
#include "base/culture.h"
#include "base/files.h"
#include "base/json.h"
#include "base/log.h"
#include "base/storage.h"
#include "engine/assets/asset.h"
#include "ui/loc/loc.h"

namespace ui {
namespace {

using Catalogue = base::OrderedMap<std::string>;

// In French both pointers share one catalogue. After the first load neither is null, though both
// may be empty.
struct {
  GameLanguage language = LocalizationManager::SourceLanguage;
  std::shared_ptr<const Catalogue> current, source;  // the same one in French
  bool isInitialized = false;
  int emptyRetries = 0;
} store;

std::string CodeInUse() { return std::string(GameLanguageExtensions::Code(store.language)); }

// Where a phone wants other words ("touch" for "click"), they stand under the same key with "_mobile".
void TakePhoneTexts(Catalogue& catalogue) {
  constexpr std::string_view ending = "_mobile";
  // Collected first, because writing to the catalogue may add keys while it is being walked.
  // "shop.buy_mobile" replaces the text of "shop.buy" and stays under its own key too.
  std::vector<std::pair<std::string, std::string>> own;
  for (const auto& [key, text] : catalogue)
    if (key.ends_with(ending)) own.emplace_back(key.substr(0, key.size() - ending.size()), text);
  for (auto& [key, text] : own) catalogue[key] = std::move(text);
}

// Never gives null: a file that is absent or broken becomes an empty catalogue, and that is what
// the retries look for.
std::shared_ptr<const Catalogue> Load(GameLanguage language) {
  std::string name = std::string(GameLanguageExtensions::Code(language)) + ".json";
  auto catalogue = std::make_shared<Catalogue>();
  auto text = base::ReadFile(engine::FindAssetFile("Localization/" + name));
  if (!text) return catalogue;
  if (auto error = base::ParseJson(*text, *catalogue)) {
    base::LogError("[Localization] JSON invalide dans " + name + " : " + *error);
    // A fresh one, so that nothing read before the error is used.
    return std::make_shared<Catalogue>();
  }
  if (engine::IsPhone()) TakePhoneTexts(*catalogue);
  // Done once here, so that T can hand out stored texts as they are. The phone texts are already
  // in place by now.
  for (auto& [key, value] : *catalogue) value = LocFormat::KeepPunctuation(std::move(value));
  return catalogue;
}

void LoadCatalogs() {
  // French is read once and kept through changes of language. Only an empty one is read again.
  if (!store.source || store.source->empty()) store.source = Load(LocalizationManager::SourceLanguage);
  store.current = store.language == LocalizationManager::SourceLanguage ? store.source : Load(store.language);
  if (store.current->empty())
    base::LogWarning(
        base::Format("[Localization] Catalogue '{0}' vide ou introuvable (Resources/Localization/{0}.json). "
                     "Repli sur le francais.",
                     CodeInUse()));
}

// An empty text counts as none, so the caller goes on to its next choice. The pointer leads into
// the catalogue and holds only until that is replaced.
const std::string* Find(const std::shared_ptr<const Catalogue>& catalogue, std::string_view key) {
  const std::string* text = catalogue->Find(key);
  return text && !text->empty() ? text : nullptr;
}

// The first number among the values. Refusals and prices have theirs written out already.
std::optional<int> CountAmong(LocalizationManager::Arguments args) {
  // A real number goes before a written one: of "12" and 3, the count is 3. Only without any real
  // number is the first value that reads as one taken.
  auto count = std::ranges::find_if(args, &base::Argument::IsNumber);
  if (count != args.end()) return std::atoi(count->Text().c_str());
  for (const base::Argument& value : args)
    if (auto written = base::ParseNumber<int>(value.Text())) return written;
  return std::nullopt;
}

// "reward.diamonds.one" where the count asks for it and there is such a text.
std::string FormFor(std::string_view key, LocalizationManager::Arguments args) {
  std::string one = std::string(key) + ".one";
  // Asks the player's language alone. If only French has the ".one" form, the plain key is used.
  if (!Find(store.current, one)) return std::string(key);
  std::optional<int> count = CountAmong(args);
  return count && base::CultureOf(CodeInUse()).IsSingular(*count) ? one : std::string(key);
}

std::optional<std::string> Fill(std::string_view text, LocalizationManager::Arguments args) {
  return base::TryFormat(text, args, base::CultureOf(CodeInUse()).marks);
}

}  // namespace

GameLanguage LocalizationManager::Language() {
  EnsureInitialized();
  return store.language;
}

void LocalizationManager::SetLanguage(GameLanguage language) {
  EnsureInitialized();
  // Choosing the same language again writes nothing, loads nothing and raises no event.
  if (language == store.language) return;
  store.language = language;
  base::StoredSettings().SetText(LanguageSetting, CodeInUse());
  base::StoredSettings().Flush();
  LoadCatalogs();
  OnLanguageChanged.Raise();
}

bool LocalizationManager::HasCatalog() { return store.current && !store.current->empty(); }

// Without French texts every question tries again for a while: the files may still be on their way.
void LocalizationManager::EnsureInitialized() {
  if (!store.isInitialized) {
    store.isInitialized = true;
    store.language = ResolveLanguage();
    LoadCatalogs();
  } else if ((!store.source || store.source->empty()) && store.emptyRetries < 20) {
    ++store.emptyRetries;
    LoadCatalogs();
  }
}

void LocalizationManager::Reload() {
  store.isInitialized = true;
  // Dropping the French makes LoadCatalogs read it again. Otherwise it would keep the old texts.
  store.source = nullptr;
  LoadCatalogs();
  OnLanguageChanged.Raise();
}

std::string LocalizationManager::T(std::string_view key) {
  if (key.empty()) return {};
  EnsureInitialized();
  if (const std::string* text = Find(store.current, key)) return *text;
  if (const std::string* text = Find(store.source, key)) return *text;
  return std::string(key);
}

std::string LocalizationManager::T(std::string_view key, Arguments args) {
  EnsureInitialized();
  std::string text = T(FormFor(key, args));
  if (args.empty()) return text;
  // The values may bring new spaces next to punctuation, so the filled text is gone through again.
  // If filling fails, the player sees the text with its placeholders.
  if (auto filled = Fill(text, args)) return LocFormat::KeepPunctuation(std::move(*filled));
  base::LogWarning(base::Format("[Localization] Placeholders invalides pour la cle '{0}' en {1}.", key, CodeInUse()));
  return text;
}

std::string LocalizationManager::TOr(std::string_view key, std::string_view fallback) {
  if (key.empty()) return std::string(fallback);
  EnsureInitialized();
  if (const std::string* text = Find(store.current, key)) return *text;
  // The caller's French goes before that of the catalogue. It did not pass through Load, so its
  // spaces are seen to here.
  if (!fallback.empty()) return LocFormat::KeepPunctuation(std::string(fallback));
  const std::string* text = Find(store.source, key);
  return text ? *text : "";
}

std::string LocalizationManager::TOr(std::string_view key, std::string_view fallback, Arguments args) {
  EnsureInitialized();
  std::string text = TOr(FormFor(key, args), fallback);
  // Unlike T, this keeps the unfilled text without a warning.
  return args.empty() ? text : Fill(text, args).value_or(text);
}

bool LocalizationManager::Has(std::string_view key) {
  EnsureInitialized();
  return store.current->Contains(key);
}

}  // namespace ui
