/*
 * Checks how much memory textures take while they are drawn, ignored, replaced and lost, with a
 * chequered picture whose reading can be held up. Wall.Draw makes one frame and returns the
 * screenshot; memory.Advance then stands for the time until the next one, and unused textures are
 * let go there. TextureMemory is one object for the whole program, so Wall measures against the
 * bytes found at its start and puts the budget back at the end. A test that sets isDiskBusy has to
 * release it through WaitForPictures.
 */
#include <doctest/doctest.h>

#include <unistd.h>

#include <atomic>
#include <filesystem>
#include <thread>

#include "base/files.h"
#include "base/worker.h"
#include "engine/graphics/batch.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/graphics/texture_memory.h"
#include "engine/graphics/window.h"
#include "engine/stage.h"

using namespace engine;

namespace {

constexpr int side = 256;

// Squares of 32 pixels.
std::optional<Image> Chequered(int halvings = 0) {
  Image image(side, side);
  for (int y = 0; y < side; ++y)
    for (int x = 0; x < side; ++x) {
      // Pixel 10,10 is in a dark square (0 + 0, even) and 40,10 in a bright one (1 + 0, odd); the
      // tests look at these two.
      std::fill_n(image.At(x, y), 3, static_cast<std::uint8_t>((x / 32 + y / 32) % 2 ? 255 : 40));
      image.At(x, y)[3] = 255;
    }
  return Shrunk(std::move(image), halvings);
}

struct Wall {
  std::unique_ptr<Window> window;
  Batch batch;
  // Declared before picture, whose reader waits on this flag and counts in reads: both exist for
  // as long as the picture does.
  std::atomic<bool> isDiskBusy = false;
  std::atomic<int> reads = 0;
  StreamedTexture picture{"picture", side, side,
                          [this](int halvings) { return isDiskBusy.wait(true), ++reads, Chequered(halvings); }, 2};
  TextureMemory& memory = TextureMemory::Get();
  std::size_t before = 0;

  Wall() {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    window = Window::Open("test", side, side);
    REQUIRE(window);
    memory.Advance(0);  // the test before had a window of its own
    before = memory.InUse();
  }
  ~Wall() { memory.budget = 256 * TextureMemory::mebibyte; }

  Image Draw(float width, Ref<Texture> texture) {
    Mesh mesh;
    mesh.Use(texture);
    mesh.AddQuad({0, 0, width, width}, {0, 0, 1, 1}, {});
    batch.Begin({.size = {side, side}, .background = Color{0, 0, 0, 1}});
    batch.Draw(mesh, {});
    batch.End();
    return window->Screenshot();
  }
  Image Draw(float width) { return Draw(width, &picture); }
  std::size_t Bytes() const { return memory.InUse() - before; }
  void Pass(double seconds) {
    // Many short frames instead of one long one: Pass(5) makes about fifty.
    for (constexpr double frame = 0.1; seconds > 0; seconds -= frame) memory.Advance(frame);
  }
  void WaitForPictures() {
    // The reader sleeps in wait(true) until the flag is false and it is notified; without both,
    // the loop below would not end.
    isDiskBusy = false;
    isDiskBusy.notify_all();
    do {
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      memory.Advance(0);
    } while (memory.IsFetching());
  }
};

constexpr std::size_t Square(std::size_t width) { return width * width * 4; }

}  // namespace

TEST_CASE("a texture takes no more memory than its size on the screen needs, and looks the same") {
  Wall wall;
  StreamedTexture whole("whole", side, side, &Chequered, 2);
  whole.Want(StreamedTexture::whole);
  for (float width : {20.f, 60.f, 64.f, 100.f, 128.f, 200.f, 256.f}) {
    CAPTURE(width);
    Image expected = wall.Draw(width, &whole);
    TextureMemory::Keeping exactly;
    CHECK(wall.Draw(width).pixels == expected.pixels);
  }
  StreamedTexture small("small", side, side, &Chequered, 2);
  std::size_t before = wall.memory.InUse();
  wall.Draw(30, &small);
  // A size of 32 would be enough for 30 pixels, but two halvings of 256 end at 64.
  CHECK(wall.memory.InUse() - before == Square(64));
}

TEST_CASE("a picture that is read smaller than it is looks like one that was made smaller") {
  std::string file = std::filesystem::temp_directory_path() / ("quenvale-shrunk-" + std::to_string(getpid()) + ".png");
  // Odd sides and sides of 1 are where halving has to round, and 7 halvings are more than any of
  // these has.
  struct {
    int width, height;
  } sizes[] = {{64, 32}, {63, 31}, {30, 45}, {1, 9}, {9, 1}, {1, 1}};
  for (auto [width, height] : sizes)
    for (int halvings : {0, 1, 2, 3, 7}) {
      CAPTURE(width);
      CAPTURE(height);
      CAPTURE(halvings);
      Image image(width, height);
      for (std::size_t i = 0; i < image.pixels.size(); ++i)
        image.pixels[i] = static_cast<std::uint8_t>(i * i / 7 + 31 * i);
      REQUIRE(WritePng(image, file));
      std::optional<Image> read = ReadShrunk(file, halvings);
      Image expected = Shrunk(image, halvings);
      REQUIRE(read);
      CHECK(read->width == expected.width);
      CHECK(read->height == expected.height);
      CHECK(read->pixels == expected.pixels);
    }
  // A file cut off after 60 bytes counts as unreadable, not as part of a picture.
  base::WriteFile(file, base::ReadFile(file)->substr(0, 60));
  CHECK_FALSE(ReadShrunk(file, 1));
  std::filesystem::remove(file);
}

TEST_CASE("a texture that grows is drawn at half its size until the rest has come") {
  Wall wall;
  wall.Draw(100);
  CHECK(wall.Bytes() == Square(128) + Square(64));
  wall.isDiskBusy = true;
  // Comes back at once although the disk is held up: the 128 that is there fills in, and no memory
  // is added yet.
  wall.Draw(200);
  CHECK(wall.Bytes() == Square(128) + Square(64));
  wall.WaitForPictures();
  CHECK(wall.Bytes() == Square(256) + Square(128) + Square(64));
}

TEST_CASE("what nobody draws gives its memory back when there is too much of it, and returns") {
  Wall wall;
  StreamedTexture other("other", side, side, &Chequered);
  Image expected = wall.Draw(256);
  wall.Pass(5);
  CHECK(wall.Bytes() > Square(256));  // there is room
  // Room for one full picture beyond what was there. The other one, drawn last, keeps it, and the
  // wall's own has to go, to be read again when it is drawn.
  wall.memory.budget = wall.before + Square(256);
  wall.Draw(256, &other);
  wall.memory.Advance(0);
  CHECK(wall.Bytes() == Square(256));
  CHECK(wall.Draw(256).pixels == expected.pixels);
}

TEST_CASE("however long a frame takes, what the one before has drawn is there") {
  Wall wall;
  // One byte, so everything is over the budget. A long frame alone drops nothing that was just
  // drawn; two seconds of frames without it do.
  wall.memory.budget = 1;
  wall.Draw(256);
  wall.memory.Advance(30);
  CHECK(wall.Bytes() > Square(256));
  wall.Pass(2);
  CHECK(wall.Bytes() == 0);
}

TEST_CASE("what is kept for a scene stays undrawn until the next one") {
  Wall wall;
  StreamedTexture other("other", side, side, &Chequered);
  wall.picture.KeepInScene();
  wall.Draw(256);
  wall.Draw(256, &other);
  wall.Pass(60);
  // Sixty seconds are enough for the other one to go even with room left; the kept one still holds
  // 262,144 + 65,536 + 16,384 bytes.
  CHECK(wall.Bytes() == Square(256) + Square(128) + Square(64));
  wall.memory.BeginScene();
  wall.memory.Advance(0);
  CHECK(wall.Bytes() == 0);
}

TEST_CASE("under a cover nothing waits for pictures, but they come") {
  Wall wall;
  {
    TextureMemory::Cover cover;
    wall.isDiskBusy = true;
    // Would be white at this place. If Draw waited here, the test would hang, as the disk is
    // released only on the next line.
    CHECK(At(wall.Draw(256), 40, 10) == "0 0 0");
    wall.WaitForPictures();
  }
  CHECK(At(wall.Draw(256), 40, 10) == "255 255 255");
  CHECK(wall.reads == 1);
}

TEST_CASE("a frame that lacks a picture isn't shown, and nothing waits for it") {
  Wall wall;
  auto draws = [&] {
    TextureMemory::Patience patience;
    wall.Draw(256);
    return !wall.memory.IsFrameMissing();
  };
  wall.isDiskBusy = true;
  CHECK_FALSE(draws());
  wall.memory.Advance(0.1);
  CHECK_FALSE(draws());
  wall.WaitForPictures();
  while (!draws()) wall.memory.Advance(0.1);  // shaders are compiled one by one
  CHECK(At(wall.Draw(256), 40, 10) == "255 255 255");
  CHECK(wall.reads == 1);
}

TEST_CASE("a picture that was on its way when the drawing context was lost comes again") {
  Wall wall;
  Image expected = wall.Draw(256);
  StreamedTexture other("other", side, side, &Chequered);
  // Starts the reading and says that nothing is there yet. The job then ends before the context is
  // lost, but its picture hasn't been drawn.
  CHECK_FALSE(other.Fetch());
  base::WaitForJobs(10);
  wall.window->RenewContext();
  CHECK(wall.Draw(256, &other).pixels == expected.pixels);
}

TEST_CASE("a film writes into the texture that is there") {
  Wall wall;
  Texture film("film", *Chequered());
  wall.Draw(256, &film);
  unsigned handle = film.Handle();
  Image red = *Chequered();
  for (std::size_t i = 0; i < red.pixels.size(); i += 4) red.pixels[i] = 255, red.pixels[i + 1] = red.pixels[i + 2] = 0;
  film.Replace(red);
  CHECK(At(wall.Draw(256, &film), 10, 10) == "255 0 0");
  CHECK(film.Handle() == handle);
  film.Replace(Image(2, 2));
  CHECK(At(wall.Draw(256, &film), 10, 10) == "0 0 0");
}

TEST_CASE("a plain rectangle over everything takes the place of what was drawn before") {
  Wall wall;
  auto draw = [&](Rect cover, Color color, bool isClipped) {
    Mesh below, above, plain;
    below.AddQuad({0, 0, 100, 100}, {0, 0, 1, 1}, {1, 0, 0, 1});
    above.Use(&wall.picture);
    above.AddQuad({200, 200, 20, 20}, {0, 0, 0.1f, 0.1f}, {});
    plain.AddQuad(cover, {0, 0, 1, 1}, {});
    wall.batch.Begin({.size = {side, side}, .background = Color{0, 0, 0, 1}});
    wall.batch.Draw(below, {});
    ClipId clip =
        isClipped ? wall.batch.AddClip({.rect = {0, 0, 50, 50}}) : wall.batch.AddClip({.rect = {0, 0, side, side}});
    wall.batch.Draw(plain, {}, {.tint = color, .clip = clip});
    wall.batch.Draw(above, {});
    Count() = {};
    wall.batch.End();
    return wall.window->Screenshot();
  };
  constexpr Rect all{-1, -1, side + 2, side + 2};
  constexpr Color sea{0.4f, 0.6f, 0.8f, 1};
  Image covered = draw(all, sea, false);
  CHECK(Count().draws == 1);
  CHECK(At(covered, 50, 50) == "102 153 204");
  CHECK(At(covered, 210, 210) == "40 40 40");
  // One column short: it ends at x 255, so what lies below still has to be drawn.
  draw({-1, -1, side, side + 2}, sea, false);
  CHECK(Count().draws > 1);
  // Half of 102, 153, 204 over half of red: 51 + 127.5 gives 178.
  CHECK(At(draw(all, sea.WithAlpha(0.5f), false), 50, 50) == "178 76 102");
  CHECK(At(draw(all, sea, true), 70, 70) == "255 0 0");
}
