// A frame in which nothing changes costs no memory.
#include <doctest/doctest.h>

#include "engine/graphics/graphics_setup.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/sprite_renderer.h"
#include "engine/heap_watch.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"

using namespace engine;

namespace {

// Keeps three kinds of work going in every frame: a step, a late step that switches on what is on
// already, and a sequence that waits again and again.
struct Clockwork : Component {
  void Started() override { Start(Run()); }
  // The same position each time, so the write must count as no change.
  void Frame() override { SetPosition(object(), {1, 2}); }
  void Late() override { SetActive(object(), true); }
  Sequence Run() {
    for (;;) co_await NextFrame();
  }
};

}  // namespace

TEST_CASE("an idle frame allocates nothing, even with steps and sequences running and much to draw") {
  SetAssetRoots({"build/assets"});
  RegisterGraphics();
  World world;
  world.System<Painter>();
  world.Create("camera").Add<Camera>();
  Texture white("white", Image(1, 1));
  Sprite square(&white);
  for (int i = 0; i < 100; ++i) {
    Object& cell = world.Create("row").AddChild("cell");
    cell.Add<Clockwork>();
    cell.Add<SpriteRenderer>().sprite = &square;
    cell.AddChild("label").Add<Text>().text = "<b>Un</b> texte " + std::to_string(i);
  }
  // The first frames may allocate, for instance while Started begins the sequences. The watch
  // notes its count when it is made, so only the ten frames after it are measured.
  for (int i = 0; i < 3; ++i) world.RunFrame(0.1);
  HeapWatch heap;
  for (int i = 0; i < 10; ++i) world.RunFrame(0.1);
  CHECK(heap.Allocations() == 0);
}
