/*
 * Encodes a ten-picture film in memory, writes it to a file and plays it through a component in a
 * world, comparing the target texture with the picture due. The encoder's refusals and the
 * parser's handling of shortened files are checked on the same film.
 */
#include <doctest/doctest.h>

#include "base/files.h"
#include "engine/graphics/video_player.h"
#include "engine/objects/world.h"

using namespace engine;

// Ten pictures in a second, whose lower half grows redder.
static std::string ReddeningFilm() {
  VideoEncoder encoder(64, 32, 10);
  for (int frame = 0; frame < 10; ++frame) {
    Image picture(64, 32);
    for (int y = 0; y < 16; ++y)
      for (int x = 0; x < 64; ++x) *picture.At(x, y) = static_cast<std::uint8_t>(25 * frame);
    REQUIRE(encoder.Add(picture));
  }
  CHECK(!encoder.Add(Image(8, 8)));
  return encoder.Result().File();
}

TEST_CASE("a film shows the picture of its moment, the right way up, and begins again at its end") {
  constexpr char file[] = "build/tests/reddening.ivf";
  REQUIRE(base::WriteFile(file, ReddeningFilm()));
  VideoClip clip(file);
  World world;
  Texture screen("screen", Image(1, 1));
  auto& player = world.Create("Player").Add<VideoPlayer>();
  player.clip = &clip;
  player.target = &screen;
  REQUIRE(player.Play());
  // Frames of 0.21 s at ten pictures a second: 0.42 s is picture 4, and 1.05 s wraps round to
  // picture 0.
  for (int frame : {2, 4, 6, 8, 0, 2}) {
    world.RunFrame(0.21);
    CHECK(player.FrameNumber() == frame);
    CHECK(std::abs(*screen.Pixels()->At(30, 4) - 25 * frame) < 12);
    // Row 28 lies in the black half, so an upside-down picture would fail here.
    CHECK(*screen.Pixels()->At(30, 28) < 12);
  }
}

TEST_CASE("a file that was cut off is no film") {
  std::string file = ReddeningFilm();
  for (std::size_t length : {std::size_t{0}, std::size_t{32}, std::size_t{40}, file.size() - 1})
    CHECK(!Film::Parse(file.substr(0, length)));
}
