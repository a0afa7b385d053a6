/*
 * Draws three whole pictures from atlases, fonts and materials and hands each to Keep, while the
 * checks look at a few pixels and the number of calls. The first and the last put components on a
 * Stage and let it draw them; the second feeds its own Batch in pixels and takes a screenshot of
 * the stage's window. ProvideAtlases comes before the first Load in each test, since the sprites
 * are looked up by path.
 */
#include <doctest/doctest.h>

#include "engine/graphics/atlas.h"
#include "engine/graphics/batch.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/line_renderer.h"
#include "engine/graphics/shapes.h"
#include "engine/stage.h"

using namespace engine;

namespace {

// Returns the label so that the caller can go on to change its font, material or outline.
Text& Write(Stage& stage, std::string_view text, Vec2 place, float size, Color color = {}) {
  Text& label = stage.Put("Text", place).Add<Text>();
  label.text = text;
  label.size = size;
  label.color = color;
  return label;
}

SpriteRenderer& Show(Stage& stage, std::string_view path, Vec2 place, float scale) {
  SpriteRenderer& picture = stage.Put("Sprite", place).Add<SpriteRenderer>();
  picture.sprite = Load<Sprite>(path);
  picture.transform().SetLocalScale(scale);
  return picture;
}

constexpr Color gold{0.94f, 0.81f, 0.48f, 1}, parchment{0.91f, 0.89f, 0.83f, 1};

}  // namespace

TEST_CASE("a page of sprites, lines and texts in six languages") {
  // At 100 pixels to a unit the page is 12.8 units wide and 7.2 high, with y going up.
  Stage stage({1280, 720}, 100);
  ProvideAtlases();
  stage.camera->background = {0.055f, 0.075f, 0.16f, 1};
  struct {
    const char* text;
    float size;
  } lines[] = {
      {"Français : « L’épée du roi dort — où est-elle ? »", 2.6f},
      {"English: the king’s sword sleeps… “where is it?”", 2.6f},
      {"Español: ¿Dónde está la espada del rey? ¡Señal!", 2.2f},
      {"Deutsch: Das Schwert des Königs schläft, größer süßer Ärger", 1.8f},
      {"Italiano: Perché la spada è più lunga così?", 1.4f},
      {"Português: A espada não está à mão; coração 1 234,50 €", 1.2f},
      {"★ ☆ ∞ → ← ▲ ▼ ✓ • ─ ● Żółć Привет Ω", 2.0f},
  };
  float y = 6.9f;
  for (auto& [text, size] : lines) {
    Write(stage, text, {0.3f, y}, size, parchment);
    // Larger text takes a larger step: 2.6 moves down by 0.41 units, 1.2 by 0.2.
    y -= size * 0.15f + 0.02f;
  }
  Write(stage, "Quenvale", {0.3f, 4.6f}, 9, gold).font = Load<Font>("fonts/Kanit-Bold");

  // Set by its address below, so it must live until the stage is drawn, like the other materials
  // here.
  Material neon("Text", "neon");
  neon.SetFeature("GLOW_ON", true);
  neon.Set("_GlowColor", Color{0.2f, 1, 0.6f, 0.85f});
  neon.Set("_GlowOuter", 0.85f);
  neon.Set("_GlowInner", 0.05f);
  neon.Set("_GlowPower", 0.75f);
  Write(stage, "Néon", {4.7f, 4.5f}, 7).material = &neon;
  Material shadow("Text", "shadow");
  shadow.SetFeature("UNDERLAY_ON", true);
  shadow.Set("_UnderlayColor", Color{0, 0, 0, 0.8f});
  shadow.Set("_UnderlayOffsetX", 0.5f);
  shadow.Set("_UnderlayOffsetY", -0.5f);
  shadow.Set("_UnderlaySoftness", 0.3f);
  Write(stage, "Ombre", {7, 4.5f}, 7, gold).material = &shadow;
  Text& outlined = Write(stage, "Wakz le Grand", {9.8f, 4.4f}, 5);
  outlined.outlineWidth = 0.22f;
  Write(stage,
        "<b>Gras</b> <i>italique</i> <u>souligné</u> <s>barré</s> <mark=#4da3ff55>marqué</mark> <size=60%>petit</size>"
        "<voffset=0.5em><size=60%>haut</size></voffset> <color=#6EE7A8>vert</color> <cspace=0.2em>large</cspace>",
        {0.3f, 3.45f}, 2.4f, parchment);

  float x = 1.2f;
  for (const char* path : {"portraits/roiApprenti_gold", "portraits/roiApprenti_silver", "cards/roiApprenti"}) {
    Show(stage, path, {x, 1.5f}, 0.9f);
    x += 2.1f;
  }
  SpriteRenderer& turned = Show(stage, "portraits/roiApprenti_bronze", {7.2f, 1.6f}, 0.8f);
  turned.transform().SetLocalAngle(20);
  turned.color = {1, 0.7f, 0.7f, 1};
  Material dissolve("Custom/CardDissolve", "dissolve");
  dissolve.Set("_DissolveAmount", 0.45f);
  Show(stage, "cards/roiApprenti", {8.9f, 1.5f}, 0.6f).material = &dissolve;
  Material silhouette("Silhouette", "silhouette");
  silhouette.Set("_Color", Color{0.3f, 0.6f, 1, 1});
  Show(stage, "portraits/roiApprenti_gold", {10.4f, 1.5f}, 0.7f).material = &silhouette;

  LineRenderer& arrow = stage.Put("Arrow", {}).Add<LineRenderer>();
  for (int i = 0; i <= 24; ++i) {
    float t = static_cast<float>(i) / 24;
    // A parabola from 9,2.6 to 12.4,2.6. The factor 4 makes t * (1 - t) reach 1 at the middle, so
    // the top is at 2.6 + 0.8 = 3.4.
    arrow.points.push_back({9 + 3.4f * t, 2.6f + 4 * 0.8f * t * (1 - t)});
  }
  arrow.SetWidth(0.4f, 0.08f);
  arrow.startColor = {1, 0.4f, 0.2f, 0.6f};
  arrow.endColor = {1, 0.4f, 0.2f, 0.42f};
  LineRenderer& zigzag = stage.Put("Zigzag", {}).Add<LineRenderer>();
  zigzag.points = {{11.3f, 0.5f}, {12.3f, 0.9f}, {11.4f, 1.3f}, {12.4f, 1.5f}, {12.4f, 2.3f}};
  zigzag.SetWidth(0.16f, 0.16f);
  zigzag.startColor = {0.4f, 0.9f, 1, 0.7f};
  zigzag.endColor = {0.7f, 0.5f, 1, 0.7f};

  Count() = {};
  Image image = stage.Draw();
  Keep(image, "page");
  // Twelve texts, six sprites and two lines have to share fewer than 30 calls.
  CHECK(Count().draws < 30);
}

TEST_CASE("clips turn, nest, fade and follow a picture's shape") {
  Stage stage({640, 360}, 100);
  ProvideAtlases();
  Batch batch;
  // No target is given, so the batch draws into the window, where Screenshot finds it.
  batch.Begin({.size = {640, 360}, .background = Color{0.055f, 0.075f, 0.16f, 1}});
  Ref<Sprite> card = Load<Sprite>("cards/roiApprenti"), portrait = Load<Sprite>("portraits/roiApprenti_gold");
  REQUIRE(card);
  auto draw = [&](Ref<Sprite> sprite, Rect rect, ClipId clip) {
    Mesh mesh;
    mesh.Use(sprite->texture);
    AddSprite(mesh, *sprite, rect);
    batch.Draw(mesh, {}, {.clip = clip});
  };
  auto write = [&](std::string_view text, Rect box, float size, ClipId clip) {
    TextLayout layout;
    Mesh mesh;
    // Build places the letters in the box; Fill turns them into quads and needs it to have run.
    layout.Build(text, {.size = size}, box);
    layout.Fill(mesh, {.color = parchment});
    batch.Draw(mesh, {}, {.clip = clip});
  };
  ClipId turned = batch.AddClip({.place = Affine::From({110, 180}, 0.3f, {1, 1}), .rect = {-80, -140, 160, 280}});
  draw(card, {0, 20, 230, 322}, turned);
  // Being inside turned, this one cuts with both frames, which lean in opposite directions.
  ClipId inner = batch.AddClip({.place = Affine::From({110, 120}, -0.4f, {1, 1}), .rect = {-90, -30, 180, 60}}, turned);
  write("Une longue phrase coupée deux fois par des cadres tournés", {10, 60, 210, 100}, 24, inner);
  // Each side fades over a width of its own, from 10 pixels to 60.
  draw(card, {230, 40, 200, 280},
       batch.AddClip({.rect = {240, 50, 180, 260}, .softness = {.left = 40, .bottom = 60, .right = 40, .top = 10}}));
  draw(card, {450, 160, 180, 252}, batch.AddClip({.rect = {460, 180, 160, 160}, .shape = portrait}));

  Image round(48, 48);
  for (int y = 0; y < 48; ++y)
    for (int x = 0; x < 48; ++x) {
      // How far the pixel lies outside a core reaching 8 from the centre. The alpha falls from 1
      // to 0 around a distance of 16: at 0,0 both are 15.5, the distance is 21.9 and the pixel is
      // clear; at 0,23 only dx counts and it is opaque.
      float dx = std::max(std::abs(static_cast<float>(x) - 23.5f) - 8, 0.0f),
            dy = std::max(std::abs(static_cast<float>(y) - 23.5f) - 8, 0.0f);
      round.At(x, y)[3] = static_cast<std::uint8_t>(std::clamp(16.5f - std::hypot(dx, dy), 0.0f, 1.0f) * 255);
    }
  Texture roundTexture("round", round);
  // The borders of 20 pixels hold the curves, which take up 16, so the corners stay round when the
  // middle is stretched to 180 x 110.
  Sprite rounded(&roundTexture, {0.5f, 0.5f}, 100, {20, 20, 20, 20});
  draw(card, {440, -100, 200, 280}, batch.AddClip({.rect = {450, 20, 180, 110}, .shape = &rounded}));
  batch.End();
  Image image = stage.window->Screenshot();
  Keep(image, "clips");
  // Two pixels in from the corner the curve leaves the background: 0.16 * 255 = 41, for instance.
  // At 540,24 the edge is straight and the card shows.
  CHECK(At(image, 452, 22) == "14 19 41");
  CHECK(At(image, 540, 24) != "14 19 41");
}

TEST_CASE("materials light, mask and dim sprites") {
  Stage stage({640, 240}, 100);
  ProvideAtlases();
  stage.camera->background = {0.2f, 0.25f, 0.35f, 1};
  Material glow("UI/SpriteGlow", "glow"), selected("UI/SpriteGlow", "selected");
  for (Material* material : {&glow, &selected}) {
    material->Set("_UseGradient", 1.0f);
    material->Set("_GlowWidth", 0.08f);
    material->Set("_GradientContrast", 1.5f);
  }
  glow.Set("_GlowColor1", Color{0.3f, 0.8f, 1, 1});
  glow.Set("_GlowColor2", Color{0.1f, 0.5f, 1, 1});
  glow.Set("_GlowIntensity", 1.5f);
  selected.Set("_GlowColor1", Color{1, 0.75f, 0.2f, 1});
  selected.Set("_GlowColor2", Color{1, 0.4f, 0, 1});
  selected.Set("_GlowIntensity", 2.0f);
  Show(stage, "figures/ClassicWakz/head", {1, 1.2f}, 1).material = &glow;
  Show(stage, "portraits/roiApprenti_gold", {2.8f, 1.2f}, 0.8f).material = &selected;
  Material ring("RingGlow", "ring");
  SpriteRenderer& bright = Show(stage, "portraits/roiApprenti_gold", {4.4f, 1.2f}, 0.7f);
  bright.material = &ring;
  // Goes into the renderer's own values and leaves the shared ring material as it is.
  bright.own.Set("_Intensity", 1.5f);
  Image fade(2, 1);
  // Only the right pixel gets alpha, so the mask rises from left to right.
  fade.At(1, 0)[3] = 255;
  Texture fadeTexture("fade", fade);
  Material mask("UI/OpacityMaskChild", "mask");
  mask.Set("_MaskTex", &fadeTexture);
  mask.Set("_MaskRect", Rect{0.8f, 0, 0.2f, 1});
  Show(stage, "cards/roiApprenti", {5.7f, 1.2f}, 0.4f).material = &mask;
  Image image = stage.Draw();
  Keep(image, "materials");
  CHECK(At(image, 635, 120) != At(image, 505, 120));
}
