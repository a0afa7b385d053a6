#pragma once
// For all that code writes: a screen is filled now, and again in every language chosen while it stands.
//
//   KeepTranslated(*card, [=] { card->Show(match, reward); });
//
// The next call for the same component takes the place of the one before.

#include "engine/objects/component.h"
#include "ui/loc/localization_manager.h"

namespace ui {

template <class Fill>
void KeepTranslated(engine::Component& view, Fill fill) {
  view.WhileAlive(LocalizationManager::OnLanguageChanged, fill, "language");
  fill();
}

}  // namespace ui
