#pragma once

#include "base/culture.h"
#include "ui/loc/localization_manager.h"

namespace ui {

// How the player's language writes numbers and dates.
inline const base::Culture& CultureInUse() {
  return base::CultureOf(GameLanguageExtensions::Code(LocalizationManager::Language()));
}

}  // namespace ui
