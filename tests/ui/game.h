/*
 * Base fixture for the interface tests. The constructor sets process-wide engine state to known
 * values and registers templates, the helpers move time and input on, and the destructor resets
 * the shared state so that one test does not colour the next.
 */
#pragma once
// A world with the game's own assets, on a screen of 1920 x 1080.

#include "content/services.h"
#include "engine/assets/template.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_asset.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "engine/ui/ui_setup.h"
#include "ui/loc/loc.h"
#include "ui/ui_setup.h"

struct Game {
  // Copied before the constructor body changes the roots, so a test may set roots of its own and
  // ~Game still restores the first ones.
  std::vector<std::string> rootsBefore = engine::AssetRoots();
  engine::World world;

  Game() {
    engine::SetAssetRoots({"assets", "build/assets"});
    engine::SetScreen({.size = {1920, 1080}});
    engine::Input() = {};
    engine::RegisterTemplates();
    engine::RegisterGraphics();
    engine::RegisterInterface();
    engine::RegisterSkeletons();
    engine::ProvideAtlases();
    ui::RegisterUi();
    ui::LocalizationManager::Reload();
  }
  ~Game() {
    engine::SetPhone(false);
    engine::SetScreen({});
    engine::Input() = {};
    engine::SetAssetRoots(rootsBefore);
  }
  engine::Object& AddCanvas() {
    engine::Object& canvas = world.Create("Canvas");
    canvas.Add<engine::Canvas>().Fit();
    return canvas;
  }
  void Run(double seconds = 0.05) {
    // Steps are whole frames of 0.05, so 0.12 runs three. The bound of 0.001 keeps a mere rounding
    // rest from adding a frame.
    for (; seconds > 0.001; seconds -= 0.05) world.RunFrame(0.05);
  }
  void Point(engine::DeviceEvent::Kind kind, base::Vec2 place, int pointer = engine::LeftButton) {
    // One call is one event and one frame; a click takes a Down and then an Up.
    engine::Input().Add({.kind = kind, .pointer = pointer, .position = place});
    Run();
  }
};
