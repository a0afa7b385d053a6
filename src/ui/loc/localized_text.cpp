#include "ui/loc/localized_text.h"

#include "engine/objects/object.h"
#include "engine/text/text.h"

namespace ui {

void LocalizedText::Resolve() {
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
  Apply();
}

}  // namespace ui
