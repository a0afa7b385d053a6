/*
 * Builds one button per language from a template and marks the one in use. The constructor makes
 * the buttons in the order of AllLanguages, and Fill relies on that order to match them by index.
 * A click goes to OnLanguagePicked, which changes the language in LocalizationManager.
 */
#include "ui/settings/settings_tabs.h"

#include "ui/loc/localization_manager.h"
#include "ui/sound/ui_sfx.h"

namespace ui {
namespace {

void OnLanguagePicked(GameLanguage language) {
  // Picking the language in use again makes no sound and sets nothing.
  if (language == LocalizationManager::Language()) return;
  UiSfx::Replace(&Sounds::settingsChoice);
  LocalizationManager::SetLanguage(language);
}

}  // namespace

LanguageTab::LanguageTab(SettingsPanelView& view) {
  if (!view.languageGrid || !view.languageTemplate) return;
  for (GameLanguage language : LocalizationManager::AllLanguages) {
    std::string code(GameLanguageExtensions::Code(language));
    auto& item = *Clone(view.languageTemplate, view.languageGrid, "Lang_" + code)->Get<SettingsToggleItem>();
    auto flag = std::ranges::find(view.flags, code, &SettingsLanguageFlag::code);
    // A language without a flag in the view hides its icon and shows its name alone.
    SetSprite(item.icon, flag == view.flags.end() ? nullptr : flag->flag);
    SetActive(item.icon, flag != view.flags.end());
    SetText(item.label, GameLanguageExtensions::NativeName(language));
    WhenClicked(item.button, view, [language] { OnLanguagePicked(language); });
    SetActive(item, true);
    _items.emplace_back(item);
  }
}

void LanguageTab::Fill() {
  for (std::size_t i = 0; i < _items.size(); ++i)
    if (_items[i]) _items[i]->SetSelected(LocalizationManager::AllLanguages[i] == LocalizationManager::Language());
}

}  // namespace ui
