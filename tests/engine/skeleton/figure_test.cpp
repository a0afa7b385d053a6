#include <doctest/doctest.h>

#include "engine/assets/asset.h"
#include "engine/graphics/atlas.h"
#include "engine/graphics/sprite.h"

using namespace engine;

TEST_CASE("sprites of an atlas have their place, size and pivot before a pixel is read") {
  ProvideAtlases("figures");
  Ref<Sprite> head = Load<Sprite>("figures/ClassicWakz/head");
  REQUIRE(head);
  CHECK(head->WorldRect().Contains({0, 0.8f}));
  CHECK(head->Uv().width > 0);
  CHECK(head->Uv().Top() <= 1);
  CHECK(head->texture->Pixels()->width == head->texture->Width());
}
