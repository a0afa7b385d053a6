/*
 * Spawns a template under a canvas measured in pixels, then plays input into it frame by frame.
 * Each input helper queues its events and runs the world, so its effects can be checked right
 * after the call. Screen, input and asset roots are shared by the process, so two desks should not
 * live at once.
 */
#pragma once
// An interface from a template on a small screen, with a mouse and a keyboard.

#include "engine/authored_files.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/screen.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/devices.h"
#include "engine/ui/ui_setup.h"

struct Desk : AuthoredFiles {
  engine::World world;
  engine::Object* root = nullptr;  // the canvas, as large as the screen

  // Types, asset roots and screen must be in place before Spawn, which reads the template and
  // needs its components. The closing frame lets the layout settle.
  explicit Desk(const std::string& tree, engine::Vec2 size = {200, 100})
      : AuthoredFiles({{"ui/a.xml", "<canvas scaling='pixels'>" + tree + "</canvas>"}}) {
    engine::SetAssetRoots({folder, "build/assets"});
    engine::RegisterGraphics();
    engine::RegisterInterface();
    engine::SetScreen({.size = size});
    engine::Input() = {};
    root = engine::Spawn("ui/a");
    Run();
  }
  // Leaves neither a screen size nor pending input to the next test.
  ~Desk() {
    engine::SetScreen({});
    engine::Input() = {};
  }

  // Finds inactive parts too, such as a closed list. A T must exist, as the result is dereferenced
  // unchecked.
  template <class T>
  T& Get() {
    return *root->InChildren<T>(engine::Inactive::Include);
  }
  // Twenty frames make one second.
  void Run(int frames = 1) {
    while (frames-- > 0) world.RunFrame(0.05);
  }
  void Mouse(engine::DeviceEvent::Kind kind, engine::Vec2 position) {
    engine::Input().Add({.kind = kind, .position = position});
    Run();
  }
  void Move(engine::Vec2 position) { Mouse(engine::DeviceEvent::Move, position); }
  void Press(engine::Vec2 position) { Mouse(engine::DeviceEvent::Down, position); }
  void Release(engine::Vec2 position) { Mouse(engine::DeviceEvent::Up, position); }
  void Click(engine::Vec2 position) {
    Press(position);
    Release(position);
  }
  void Wheel(engine::Vec2 position, engine::Vec2 wheel) {
    engine::Input().Add({.kind = engine::DeviceEvent::Scroll, .position = position, .wheel = wheel});
    Run();
  }
  // Down and up arrive within the same frame.
  void Hit(engine::Key key) {
    engine::Input().Add({.kind = engine::DeviceEvent::KeyDown, .key = key});
    engine::Input().Add({.kind = engine::DeviceEvent::KeyUp, .key = key});
    Run();
  }
  void Type(const std::string& text) {
    engine::Input().Add({.kind = engine::DeviceEvent::Typed, .text = text});
    Run();
  }
};
