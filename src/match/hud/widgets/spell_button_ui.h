#pragma once
// The parts of one spell's button, for screens that show several.

#include "engine/ui/button.h"
#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

struct SpellButtonUI {
  Ref<engine::Button> button;
  Ref<engine::Picture> auraImage, spellIconImage;
  Ref<Object> linkActivated, linkInactive, borderActive, borderInactive;
  FIELDS(SpellButtonUI, button, auraImage, spellIconImage, linkActivated, linkInactive, borderActive, borderInactive)
};

}  // namespace match
