/*
 * Keeps labels and drop-downs in the player's language. Both components apply their texts when
 * enabled and again at each change of language, with the authored French as the fallback.
 */
#include "ui/loc/localized_text.h"

#include <algorithm>

#include "engine/objects/object.h"
#include "engine/text/text.h"
#include "engine/ui/dropdown.h"
#include "ui/loc/loc.h"

namespace ui {

void LocalizedText::Resolve() {
  // Marked as done before anything is read. A second reading could take a translated text for the
  // French source.
  if (std::exchange(_isResolved, true)) return;
  _text = object().Get<engine::Text>();
  if (_text && sourceText.empty()) sourceText = _text->text;
}

void LocalizedText::Apply() {
  Resolve();
  if (!key.empty()) SetText(_text, Loc::TOr(key, sourceText, LocalizationManager::Arguments(_args)));
}

void LocalizedText::Enabled() {
  WhileEnabled(LocalizationManager::OnLanguageChanged, &LocalizedText::Apply);
  // The language may have changed while this was disabled and did not listen.
  Apply();
}

void LocalizedDropdownOptions::EnsureSlot(int index, std::string_view key, std::string_view sourceText) {
  auto slot = std::ranges::find(slots, index, &Slot::index);
  // An index has one slot: a known one gets the new key and text, a new one goes to the end.
  if (slot == slots.end()) slot = slots.insert(slot, Slot{.index = index});
  slot->key = key;
  slot->sourceText = sourceText;
}

void LocalizedDropdownOptions::Apply() {
  auto* dropdown = object().Get<engine::Dropdown>();
  if (!dropdown) return;
  for (const Slot& slot : slots)
    if (slot.index >= 0 && static_cast<std::size_t>(slot.index) < dropdown->options.size())
      dropdown->options[static_cast<std::size_t>(slot.index)] = Loc::TOr(slot.key, slot.sourceText);
}

void LocalizedDropdownOptions::Enabled() {
  WhileEnabled(LocalizationManager::OnLanguageChanged, &LocalizedDropdownOptions::Apply);
  Apply();
}

}  // namespace ui
