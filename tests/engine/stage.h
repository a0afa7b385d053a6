#pragma once
// A world on a small screen that lies in memory, to draw on and look at.

#include <memory>
#include <string>

#include "engine/graphics/camera.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/graphics/window.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"

struct Stage {
  std::unique_ptr<engine::Window> window;
  engine::World world;
  engine::Camera* camera;

  explicit Stage(engine::Vec2 size = {64, 64}, float pixelsPerUnit = 1);  // the lower left corner is the world's origin

  engine::Object& Put(std::string_view name, engine::Vec2 place, engine::Part parent = nullptr);
  // A plain white square around the place.
  engine::SpriteRenderer& Square(engine::Vec2 place, float side, engine::Color color, engine::Part parent = nullptr);
  engine::Image Draw();  // one frame
};

// A pixel as "255 0 128".
std::string At(const engine::Image& image, int x, int y);

// PICTURES=folder keeps what tests draw, to be looked at.
void Keep(const engine::Image& image, const std::string& name);
