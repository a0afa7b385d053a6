/*
 * Draws black shapes over the picture so that a window looks like a phone's screen. Add makes one
 * object that outlives scene changes, with a canvas that counts in pixels and lets the pointer
 * through to what lies below. Created builds the panels, and Resized places them anew from the
 * size of the rectangle, so no position is kept between sizes.
 */
#include "engine/app/phone_frame.h"

#include <algorithm>

#include "engine/objects/world.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

constexpr Color black{0, 0, 0, 1};

Panel& AddPanel(Part parent, std::string_view name, Color color) {
  Panel& panel = parent->AddChild(name).Add<Panel>();
  panel.color = color;
  panel.isPointerTarget = false;
  return panel;
}

void Place(Ref<Panel> panel, Vec2 middle, Vec2 size, float radius) {
  SetPosition(panel, middle);
  SetSize(panel, size);
  panel->radius = radius;
}

}  // namespace

void PhoneFrame::Add(World& world) {
  Object& object = world.Create("Phone");
  object.SurviveScenes();
  Canvas& canvas = object.Add<Canvas>();
  canvas.order = 1'000'000;
  canvas.takesPointer = false;
  canvas.scaling = Scaling::Pixels;
  object.Add<PhoneFrame>();
}

void PhoneFrame::Created() {
  _corners = AddPanel(object(), "Corners", black);
  _corners->body = 0;
  _notch = AddPanel(object(), "Notch", black);
  _bar = AddPanel(object(), "Bar", Color{}.WithAlpha(0.8f));
}

void PhoneFrame::Resized() {
  constexpr float length = 844, corner = 40, rim = 60;  // in points of a phone that long
  constexpr Vec2 notch{30, 160}, bar{150, 5};
  Vec2 size = transform().Size();
  // The longer side counts, so turning the phone changes nothing: 2340 x 1080 gives 2340 / 844,
  // about 2.8 pixels for a point.
  float point = std::max(size.x, size.y) / length;
  // The panel reaches beyond the screen by the rim on each side, which is as wide as its border.
  // What shows is the inner curve, with a radius of 100 - 60 = 40 points.
  Place(_corners, {}, size + Vec2{rim, rim} * (2 * point), (corner + rim) * point);
  _corners->border = rim * point;
  _corners->borderColor = black;
  bool isUpright = size.y > size.x;
  Vec2 side = isUpright ? Vec2{0, size.y / 2} : Vec2{-size.x / 2, 0};
  Vec2 thick = isUpright ? Vec2{notch.y, notch.x * 2} : Vec2{notch.x * 2, notch.y};  // half of it lies beyond the edge
  Place(_notch, side, thick * point, 18 * point);
  Place(_bar, {0, -size.y / 2 + 9 * point}, bar * point, bar.y * point);
}

}  // namespace engine
