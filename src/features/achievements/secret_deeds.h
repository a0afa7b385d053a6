#pragma once
// Secrets that only this side can see. All of them are found by insisting.

#include "engine/skeleton/skeleton_graphic.h"
#include "engine/ui/pointer_event.h"
#include "features/common.h"

namespace features {

// A mascot or a boat on show was clicked once more.
void NoteExhibitClicks(const engine::SkeletonGraphic& exhibit, int clicks);

// On a secret that is not found yet.
struct SecretPeephole : Component, engine::ClickHandler {
  void PointerClick(engine::PointerEvent&) override;

 private:
  int _clicks = 0;
};

}  // namespace features
