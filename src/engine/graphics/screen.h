#pragma once
// What is drawn on: the window's measures, or those of a phone that a desktop pretends to be.

#include "base/event.h"
#include "engine/graphics/texture.h"

namespace engine {

struct Screen {
  Vec2 size{1280, 720};     // pixels
  Rect safeArea{0, 0, 1280, 720};  // free of notches, from the lower left corner
  float dotsPerInch = 96;
  float worldScale = 1;     // resolution of the world only, as a part of the screen's
  friend bool operator==(const Screen&, const Screen&) = default;
};

const Screen& CurrentScreen();
void SetScreen(const Screen& screen);
// Its size or shape: whatever was fitted to it is fitted again. All canvases have their new size by then.
//
//   WhileAlive(engine::ScreenChanged(), &Frame::Fit);
base::Event<>& ScreenChanged();

}  // namespace engine
