// A frame in which nothing changes costs no memory.
#include <doctest/doctest.h>

#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>

#include "engine/objects/world.h"

using namespace engine;

namespace {

int allocations = 0;

struct Clockwork : Component {
  void Started() override { Start(Run()); }
  void Frame() override { SetPosition(object(), {1, 2}); }
  void Late() override { SetActive(object(), true); }
  Sequence Run() {
    for (;;) co_await NextFrame();
  }
};

}  // namespace

TEST_CASE("an idle frame allocates nothing, even with steps and sequences running") {
  World world;
  for (int i = 0; i < 100; ++i) world.Create("row").AddChild("cell").Add<Clockwork>();
  for (int i = 0; i < 3; ++i) world.RunFrame(0.1);
  static const int hooks = __sanitizer_install_malloc_and_free_hooks(
      [](const volatile void*, std::size_t) { ++allocations; }, [](const volatile void*) {});
  REQUIRE(hooks > 0);
  allocations = 0;
  for (int i = 0; i < 10; ++i) world.RunFrame(0.1);
  CHECK(allocations == 0);
}
#endif
