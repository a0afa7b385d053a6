// The game's own widgets, made from its templates and theme.
#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/stage.h"
#include "engine/ui/button.h"
#include "engine/ui/devices.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/input_field.h"
#include "engine/ui/ui_setup.h"

using namespace engine;

TEST_CASE("the gallery shows every widget without a fault") {
  Stage stage({1280, 720});
  SetAssetRoots({"assets", "build/assets"});
  RegisterTemplates();
  RegisterInterface();
  RegisterSkeletons();
  ProvideAtlases();
  // Capturing starts just before the spawn, so that whatever is logged while the templates are
  // read fails the test.
  base::LogCapture log;
  Object* gallery = Spawn("bench/controls");
  CHECK(log.Text() == "");
  REQUIRE(gallery);
  // Aims at the middle of a part by taking its rectangle's centre to world coordinates. The event
  // waits until the next frame.
  auto point = [&](DeviceEvent::Kind kind, Part part) {
    Input().Add({.kind = kind, .position = part->transform().ToWorld().Apply(part->transform().Rect().Center())});
  };
  gallery->InChildren<InputField>()->Focus();
  stage.Draw();
  Keep(stage.Draw(), "gallery");
  point(DeviceEvent::Down, gallery->InChildren<Button>());
  stage.Draw();
  // The button is released over the drop-down and thus not clicked there. The down and up that
  // follow are the click that opens the list.
  point(DeviceEvent::Up, gallery->InChildren<Dropdown>());
  point(DeviceEvent::Down, gallery->InChildren<Dropdown>());
  point(DeviceEvent::Up, gallery->InChildren<Dropdown>());
  stage.Draw();
  stage.Draw();
  Keep(stage.Draw(), "gallery_open");
  CHECK(gallery->InChildren<Dropdown>()->IsOpen());
  // The input is shared and must not carry the pointer into later tests.
  Input() = {};
}
