/*
 * Draws quads through a Batch into a texture of 64 x 64 pixels and compares single pixels and the
 * number of draw calls. Canvas opens the batch in its constructor, and End closes it and reads the
 * texture back, so a test that goes on drawing has to call Begin again. Calls are made and counted
 * when the batch ends, which is why Count may be reset after the quads were handed over. A point
 * of a rectangle and the pixel read by At have the same coordinates.
 */
#include "engine/graphics/batch.h"

#include <doctest/doctest.h>

#include "base/files.h"
#include "base/log.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/material_file.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/window.h"
#include "engine/stage.h"

using namespace engine;

namespace {

// A canvas of 64 x 64 pixels to draw on and look at.
struct Canvas {
  // Declared first and so destroyed last: the texture and the batch go while their context still
  // exists.
  std::unique_ptr<Window> window;
  std::unique_ptr<RenderTexture> target;
  Batch batch;

  Canvas() {
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    window = Window::Open("test", 64, 64);
    REQUIRE(window);
    target = std::make_unique<RenderTexture>("target", 64, 64);
    Begin();
  }
  void Begin() { batch.Begin({.target = target.get(), .size = {64, 64}, .background = Color{0, 0, 0, 1}}); }
  Image End() {
    batch.End();
    return *target->Pixels();
  }
  void Quad(Rect rect, Color color, DrawOptions options = {}, Ref<Texture> texture = {}, const Affine& place = {}) {
    Mesh mesh;
    mesh.Use(texture);
    mesh.AddQuad(rect, {0, 0, 1, 1}, color);
    batch.Draw(mesh, place, options);
  }
};

Image Pixels(int width, int height, std::uint32_t rgba) {
  Image image(width, height);
  // Bytes come from the top down: 0xFF0000FF gives 255, 0, 0, 255, which is opaque red.
  for (std::size_t i = 0; i < image.pixels.size(); ++i)
    image.pixels[i] = static_cast<std::uint8_t>(rgba >> (24 - i % 4 * 8));
  return image;
}

}  // namespace

TEST_CASE("later meshes cover earlier ones, whatever joins them into one call") {
  Canvas canvas;
  Texture white("white", Pixels(1, 1, 0xFFFFFFFF)), other("other", Pixels(1, 1, 0xFFFFFFFF));
  canvas.Quad({0, 0, 30, 30}, {1, 0, 0, 1}, {}, &white);
  canvas.Quad({10, 10, 30, 30}, {0, 1, 0, 1}, {}, &other);
  canvas.Quad({20, 20, 30, 30}, {0, 0, 1, 1}, {}, &white);  // over the green one: can't join the red one
  canvas.Quad({0, 40, 8, 8}, {1, 1, 0, 1}, {}, &other);     // lies free: joins the green one
  Count() = {};
  Image image = canvas.End();
  // Red, then green with yellow, then blue. The point 25,25 lies in the first three quads and
  // shows the last of them.
  CHECK(Count().draws == 3);
  CHECK(At(image, 5, 5) == "255 0 0");
  CHECK(At(image, 15, 15) == "0 255 0");
  CHECK(At(image, 25, 25) == "0 0 255");
  CHECK(At(image, 4, 44) == "255 255 0");
  CHECK(At(image, 60, 60) == "0 0 0");
}

TEST_CASE("colours are multiplied by their alpha once, and tints may brighten") {
  Canvas canvas;
  // Red 128 at alpha 128 gives 128 * 128 / 255 = 64, and 64 gives 32. The second quad multiplies
  // that by 1.5 and 0.5, which makes 48 and 24.
  Texture half("half", Pixels(1, 1, 0x80404080));
  canvas.Quad({0, 0, 32, 32}, {1, 1, 1, 1}, {}, &half);
  canvas.Quad({32, 0, 32, 32}, {1.5f, 1.5f, 1.5f, 1}, {.tint = {1, 1, 1, 0.5f}}, &half);
  Image image = canvas.End();
  CHECK(At(image, 8, 8) == "64 32 32");
  CHECK(At(image, 40, 8) == "48 24 24");
}

TEST_CASE("a turned clip inside a clip cuts by both") {
  Canvas canvas;
  ClipId outer = canvas.batch.AddClip({.rect = {8, 8, 24, 48}});
  // An eighth of a turn stands the square on its corner, reaching 22.6 pixels from 32,32 along
  // each axis. The point 36,32 lies within that but beyond the outer clip, which ends at x 32.
  ClipId diamond =
      canvas.batch.AddClip({.place = Affine::From({32, 32}, 0.785398f, {1, 1}), .rect = {-16, -16, 32, 32}}, outer);
  canvas.Quad({0, 0, 64, 64}, {1, 1, 1, 1}, {.clip = diamond});
  Image image = canvas.End();
  CHECK(At(image, 28, 32) == "255 255 255");
  CHECK(At(image, 36, 32) == "0 0 0");  // in the diamond, right of the outer clip
  CHECK(At(image, 12, 12) == "0 0 0");  // in the outer clip, beside the diamond
}

TEST_CASE("clips know soft edges, shapes, and where a bent mesh stood") {
  Canvas canvas;
  Image ring = Pixels(2, 1, 0xFFFFFFFF);
  // Only the left half of the shape lets anything through. Nearest keeps the edge between the two
  // pixels hard when they are stretched over 32.
  ring.At(1, 0)[3] = 0;
  Texture shapeTexture("shape", ring, {.filter = Filter::Nearest});
  Sprite shape(&shapeTexture);
  ClipId soft = canvas.batch.AddClip({.rect = {0, 0, 32, 16}, .softness = {.left = 16}});
  ClipId left = canvas.batch.AddClip({.rect = {0, 16, 32, 16}, .shape = &shape});
  canvas.Quad({0, 0, 64, 16}, {1, 1, 1, 1}, {.clip = soft});
  canvas.Quad({0, 16, 64, 16}, {1, 1, 1, 1}, {.clip = left});
  Mesh moved;
  moved.AddQuad({0, 0, 64, 16}, {0, 0, 1, 1}, {1, 1, 1, 1});
  // Clips are compared with the places kept here, not with the moved ones: pixel 24,48 was at y 8,
  // inside the clip's 0 to 16.
  moved.KeepPlaces();
  for (Vertex& vertex : moved.vertices) vertex.position.y += 40;
  canvas.batch.Draw(moved, {}, {.clip = canvas.batch.AddClip({.rect = {0, 0, 32, 16}})});
  Image image = canvas.End();
  // The centre of pixel 7 is 7.5 of 16 pixels into the soft edge: 255 * 7.5 / 16 = 119.5, so 120.
  CHECK(At(image, 7, 8) == "120 120 120");
  CHECK(At(image, 24, 8) == "255 255 255");
  CHECK(At(image, 40, 8) == "0 0 0");
  CHECK(At(image, 8, 24) == "255 255 255");
  CHECK(At(image, 24, 24) == "0 0 0");
  CHECK(At(image, 24, 48) == "255 255 255");  // its clip moved along
  CHECK(At(image, 40, 48) == "0 0 0");
}

TEST_CASE("more clips than the shaders see at once") {
  Canvas canvas;
  for (int i = 0; i < 400; ++i) {
    // Clip 399 starts at 57,57 and is 2 wide, so pixel 59 is cut away although the quad is 4 wide.
    auto x = static_cast<float>(i % 20) * 3, y = static_cast<float>(i / 20) * 3;
    canvas.Quad({x, y, 4, 4}, {1, 1, 1, 1},
                {.clip = canvas.batch.AddClip({.rect = {x, y, 2, 2}, .softness = {0.01f}})});
  }
  Image image = canvas.End();
  CHECK(At(image, 57, 57) == "255 255 255");
  CHECK(At(image, 59, 57) == "0 0 0");
  CHECK(At(image, 0, 0) == "255 255 255");
}

TEST_CASE("5,000 sprites of one texture take one call") {
  Canvas canvas;
  Texture atlas("atlas", Pixels(4, 4, 0xFFFFFFFF));
  Count() = {};
  for (int i = 0; i < 5000; ++i)
    canvas.Quad({static_cast<float>(i % 60), static_cast<float>(i / 100), 4, 4}, {1, 1, 1, 1}, {}, &atlas);
  canvas.End();
  CHECK(Count().draws == 1);
}

TEST_CASE("after a lost context everything is there again") {
  Canvas canvas;
  Texture red("red", Pixels(2, 2, 0xFF0000FF));
  canvas.Quad({0, 0, 64, 64}, {1, 1, 1, 1}, {.clip = canvas.batch.AddClip({.rect = {0, 0, 64, 64}})}, &red);
  CHECK(At(canvas.End(), 32, 32) == "255 0 0");
  // The test doesn't make the texture or the target again: they have to find their way into the
  // new context by themselves.
  canvas.window->RenewContext();
  canvas.Begin();
  canvas.Quad({0, 0, 32, 64}, {1, 1, 1, 1}, {.clip = canvas.batch.AddClip({.rect = {0, 0, 64, 64}})}, &red);
  Image image = canvas.End();
  CHECK(At(image, 16, 32) == "255 0 0");
  CHECK(At(image, 48, 32) == "0 0 0");
}

TEST_CASE("every shader compiles, with each of its features, clipped or not") {
  Canvas canvas;
  base::LogCapture log;
  for (const Shader& shader : AllShaders())
    for (unsigned features = 0; features < 1u << shader.features.size(); ++features) {
      Material material(shader.name, "probe");
      // Bit i stands for feature i: with two features the numbers run from 0 to 3, and 2 turns on
      // the second alone.
      for (std::size_t i = 0; i < shader.features.size(); ++i)
        material.SetFeature(shader.features[i], features >> i & 1);
      Count() = {};
      canvas.Quad({0, 0, 64, 64}, {1, 1, 1, 1}, {.material = &material});
      canvas.Quad({0, 0, 64, 64}, {1, 1, 1, 1},
                  {.clip = canvas.batch.AddClip({.rect = {0, 0, 9, 9}}), .material = &material});
      canvas.End();
      CHECK_MESSAGE(Count().draws > 0, shader.name.String());
      canvas.Begin();
    }
  CHECK(log.Text() == "");
}

TEST_CASE("a material of an unknown shader draws nothing and ends nothing") {
  Canvas canvas;
  base::LogCapture log;
  Material material("No/Such", "odd");
  canvas.Quad({0, 0, 64, 64}, {1, 1, 1, 1}, {.material = &material});
  CHECK(At(canvas.End(), 32, 32) == "0 0 0");
  CHECK(log.Has("No/Such"));
}

TEST_CASE("a material comes from a file; what is wrong in it is named and left out") {
  std::string file = "build/odd.material";
  base::WriteFile(file, R"({"shader": "Text",
    "features": ["GLOW_ON", "NOISE"],
    "_GlowColor": "#FF8000", "_GlowOuter": 0.5,
    "_Glow": 1})");
  base::LogCapture log;
  auto material = ReadMaterial(file);
  base::RemoveFile(file);
  REQUIRE(material);
  CHECK(material->Name() == "odd");
  CHECK(material->HasFeature("GLOW_ON"));
  CHECK(material->GetColor("_GlowColor") == Color{1, 128 / 255.0f, 0, 1});
  CHECK(material->Float("_GlowPower") == 0.75f);
  CHECK(log.Has("odd.material:2"));
  CHECK(log.Has("odd.material:4"));
  CHECK_FALSE(ReadMaterial("build/no.material"));
}
