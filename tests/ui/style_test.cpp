/*
 * Applies styling components to texts, buttons and pictures and reads back the materials, colours
 * and sizes they leave behind. Styled supplies a game with a canvas, and its Add makes a sized
 * element with one component on it. NeonText and UIOpacityMask put a material of their own on
 * their targets while enabled, so the cases switch them off and on to see what remains. The order
 * of assigning a material and switching is therefore part of each check.
 */
#include <doctest/doctest.h>

#include "base/log.h"
#include "ui/game.h"
#include "ui/motion/motion_effects.h"
#include "ui/style/gold_button_style.h"
#include "ui/style/neon_text.h"
#include "ui/style/ui_opacity_mask.h"
#include "ui/style/ui_text_size.h"

using namespace ui;
using base::Vec2;
using doctest::Approx;
using engine::Material, engine::Object, engine::Text;

namespace {

struct Styled : Game {
  Object& canvas = AddCanvas();
  template <class T>
  T& Add(Vec2 size = {400, 84}) {
    Object& object = canvas.AddChild("Element");
    // Sized before the component is added, which then finds the final size from the start.
    object.transform().SetSizeDelta(size);
    return object.Add<T>();
  }
};

}  // namespace

TEST_CASE("a glowing text has a material of its own while it glows") {
  Styled screen;
  Text& text = screen.Add<Text>();
  text.text = "GEL";
  auto& neon = text.object().Add<NeonText>();
  REQUIRE(text.material);
  CHECK(text.material->Name().ends_with(" (NeonText)"));
  CHECK(text.material->HasFeature("GLOW_ON"));
  CHECK_FALSE(text.material->HasFeature("UNDERLAY_ON"));
  neon.SetIntensity(1.4f);
  // An intensity of 1.4 is cut to 1 in the material.
  CHECK(text.material->Float("_GlowOuter") == 1);
  neon.SetColors({1, 0.9f, 0.9f, 1}, {1, 0, 0, 0.8f});
  neon.underlay = true;
  // The underlay flag is a plain field, so Apply has to carry it into the material.
  neon.Apply();
  CHECK(text.color == base::Color{1, 0.9f, 0.9f, 1});
  // The glow colour's alpha of 0.8 times 0.85 gives 0.68, although the intensity is still 1.4.
  CHECK(text.material->GetColor("_UnderlayColor").a == Approx(0.68));

  neon.SetIntensity(0.85f);
  neon.pulse = true;
  // Start at the opposite ends, so that the first frame replaces both.
  float least = 1, most = 0;
  for (int i = 0; i < 40; ++i) {
    screen.Run();
    least = std::min(least, text.material->Float("_GlowOuter"));
    most = std::max(most, text.material->Float("_GlowOuter"));
  }
  // The pulse dips to three quarters of the intensity, 0.75 * 0.85 = 0.6375, and rises no higher
  // than the intensity itself.
  CHECK(least == Approx(0.6375).epsilon(0.01));
  CHECK(most == Approx(0.85).epsilon(0.01));

  neon.SetEnabled(false);
  CHECK_FALSE(text.material);
  neon.SetEnabled(true);
  Material other("Text", "Other");
  // A material set from outside replaces the glowing one, and switching the glow off must leave it
  // alone.
  text.material = &other;
  neon.SetEnabled(false);
  CHECK(text.material == &other);
  neon.SetEnabled(true);  // never copies what somebody made at run time
  CHECK(text.material->Name().find("Other") == std::string::npos);
  neon.SetEnabled(false);
}

TEST_CASE("a button turns golden once, in its own size") {
  Styled screen;
  auto& button = screen.Add<engine::Button>({200, 42});
  Text& label = button.object().AddChild("Label").Add<Text>();
  label.size = 36;
  auto sprite = [](const char* name) { return engine::Load<engine::Sprite>(std::string("gold_button/") + name); };
  GoldButtonSkin skin{sprite("fill"), sprite("border"), sprite("chevron"), sprite("shine")};
  // A skin without sprites changes nothing, so the button doesn't count as styled and can still
  // take the real skin.
  GoldButtonStyle::Apply(button, {});
  CHECK_FALSE(GoldButtonStyle::IsApplied(button));
  GoldButtonStyle::Apply(button, skin);
  std::size_t children = button.object().ChildCount();
  GoldButtonStyle::Apply(button, skin);
  CHECK(button.object().ChildCount() == children);

  Object* chevrons = button.object().Find("Chevrons");
  REQUIRE(chevrons);
  CHECK(chevrons->transform().Size().x == 35);
  CHECK(chevrons->transform().AnchoredPosition().x == -11);
  CHECK(chevrons->Get<UiChevrons>()->chevrons.size() == 3);
  CHECK(label.transform().OffsetMin().x == 12);
  CHECK(label.transform().OffsetMax().x == -53);
  CHECK(label.autoSize);
  // The label may shrink to 0.6 of its size, 0.6 * 36 = 21.6, but doesn't grow beyond 36.
  CHECK(label.minSize == Approx(21.6));
  CHECK(label.maxSize == 36);
}

TEST_CASE("a mask covers the pictures below it, where it lies on the screen") {
  Styled screen;
  Object& area = screen.canvas.AddChild("Mask");
  // The left half of the canvas, which the material receives as shares of the screen: 0.5 wide and
  // 1 high.
  area.transform().SetAnchors({0, 0}, {0.5f, 1});
  area.transform().SetOffsets({}, {});
  auto& picture = area.AddChild("Picture").Add<engine::Picture>();
  Text& text = area.AddChild("Text").Add<Text>();
  // Set before the mask exists, so that switching the mask off has something to give back.
  Material own("Sprite", "Own");
  picture.material = &own;
  auto& mask = area.Add<UIOpacityMask>();
  REQUIRE(picture.material);
  CHECK(picture.material->ShaderName() == "UI/OpacityMaskChild");
  CHECK_FALSE(text.material);
  CHECK(picture.material->Get("_MaskRect") == Material::Value{0, 0, 0.5f, 1});
  area.transform().SetAnchors({0, 0}, {0, 1});
  screen.Run();
  // An area without width gets 0.0001 here instead of zero.
  CHECK(picture.material->Get("_MaskRect")[2] == 0.0001f);
  auto& later = area.AddChild("Later").Add<engine::Picture>();
  // Refresh takes in a picture added after the mask, and it shares the one material with the
  // first.
  mask.Refresh();
  CHECK(later.material == picture.material.Get());
  mask.SetEnabled(false);
  CHECK(picture.material == &own);
  CHECK_FALSE(later.material);
}

TEST_CASE("a text that sizes itself takes a size as its largest") {
  Styled screen;
  Text& text = screen.Add<Text>();
  UiTextSize::Set(text, 20);
  CHECK(text.size == 20);
  text.autoSize = true;
  text.minSize = 24;
  text.maxSize = 40;
  UiTextSize::Set(text, 20);
  // The new largest size of 20 lies below the smallest of 24, so the smallest is pulled down with
  // it.
  CHECK(text.minSize == 20);
  CHECK(text.maxSize == 20);
}
