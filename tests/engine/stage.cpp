/*
 * Sets up a world that tests can draw and look at without a display. The constructor opens the
 * window first, then sets screen, asset roots and graphics before the painter and camera that need
 * them. Tests fill the world with Put or Square, and Draw runs one frame before it reads the
 * window back.
 */
#include "engine/stage.h"

#include <doctest/doctest.h>

#include "engine/graphics/atlas.h"
#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/painter.h"

using namespace engine;

Stage::Stage(Vec2 size, float pixelsPerUnit) {
  // SDL reads this variable when its video starts, so it has to be set before the window opens.
  setenv("SDL_VIDEODRIVER", "offscreen", 1);
  window = Window::Open("test", static_cast<int>(size.x), static_cast<int>(size.y));
  REQUIRE(window);
  SetScreen({.size = window->Size(), .safeArea = {0, 0, size.x, size.y}});
  SetAssetRoots({"build/assets"});
  RegisterGraphics();
  world.System<Painter>();
  camera = &world.Create("Camera").Add<Camera>();
  // Half the visible height in world units: 64 pixels at 1 per unit give 32.
  camera->size = size.y / pixelsPerUnit / 2;
  camera->transform().SetPosition({size / (2 * pixelsPerUnit), -10});
}

Object& Stage::Put(std::string_view name, Vec2 place, Part parent) {
  Object& object = world.Create(name, parent);
  object.transform().SetPosition(place);
  return object;
}

SpriteRenderer& Stage::Square(Vec2 place, float side, Color color, Part parent) {
  // Made once, shared by every stage and never freed, so sprites of later stages can still point
  // to it.
  static Texture& white = *new Texture("white", [] {
    Image image(1, 1);
    image.pixels.assign(4, 255);
    return image;
  }());
  static Sprite& square = *new Sprite(&white, {0.5f, 0.5f}, 1);
  SpriteRenderer& renderer = Put("Square", place, parent).Add<SpriteRenderer>();
  renderer.sprite = &square;
  renderer.color = color;
  renderer.transform().SetLocalScale(side);
  return renderer;
}

Image Stage::Draw() {
  world.RunFrame(1.0 / 60);
  return window->Screenshot();
}

std::string At(const Image& image, int x, int y) {
  const std::uint8_t* pixel = image.At(x, y);
  return std::to_string(pixel[0]) + " " + std::to_string(pixel[1]) + " " + std::to_string(pixel[2]);
}

void Keep(const Image& image, const std::string& name) {
  if (const char* folder = std::getenv("PICTURES")) WritePng(image, std::string(folder) + "/" + name + ".png");
}
