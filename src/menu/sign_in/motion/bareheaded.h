#pragma once
// Takes the hat off the figure beside it, so that another can be put there.

#include "engine/objects/object.h"
#include "engine/skeleton/skeleton_graphic.h"

namespace menu {

struct Bareheaded : engine::Component {
  void Created() override {
    auto* figure = object().Get<engine::SkeletonGraphic>();
    if (!figure || !figure->Pose()) return;
    if (engine::Slot* hat = figure->Pose()->FindSlot("front/hat")) hat->attachment = {};
  }
};

}  // namespace menu
