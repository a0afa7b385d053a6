/*
 * Dresses a plain button in gold by adding child pictures to it, retinting it and restyling its
 * label. Apply takes the button's scale from its height and passes it to the parts that have
 * lengths of their own. The child named Border also serves as the mark that a button is done, so a
 * second Apply changes nothing. FitLabel can be called again by itself, as it reads the current
 * layout.
 */
#include "ui/style/gold_button_style.h"

#include "engine/text/text.h"
#include "engine/ui/clip.h"
#include "engine/ui/layout_group.h"
#include "ui/motion/motion_effects.h"
#include "ui/style/rgb.h"

namespace ui {

using engine::Object, engine::Picture, engine::Ref;

// constinit sets these before any code runs, so static objects elsewhere can use them.
constinit const base::Color GoldButtonStyle::Navy = Rgb(0x16205C);
constinit const base::Color GoldButtonStyle::GoldLine = Rgb(0xF0CF7A);
constinit const base::Color GoldButtonStyle::GoldText = Rgb(0xF4D98C);

namespace {

// By which the button is larger than the one that lengths are given for.
float ScaleOf(const engine::Button& button) {
  float height = button.transform().Size().y;
  // A button without a real height counts as unscaled, which keeps its parts from shrinking to
  // nothing.
  return height > 1 ? height / GoldButtonStyle::RefHeight : 1;
}

engine::Text* LabelOf(const engine::Button& button) {
  return button.object().InChildren<engine::Text>(engine::Inactive::Include);
}

Picture& AddSurface(engine::Button& button, std::string_view name, Ref<engine::Sprite> sprite, base::Color color) {
  Picture& surface = GoldButtonStyle::NewImage(name, button.object(), sprite, color);
  surface.kind = engine::PictureKind::Sliced;
  GoldButtonStyle::Stretch(surface.transform());
  // Each surface goes to the head of the children. As Border is added before Fill, the order ends
  // as Fill, Border, then what was there before.
  surface.object().MoveFirst();
  return surface;
}

// A picture of its own, since a control tints its target with all that lies below it.
Picture& AddFill(engine::Button& button, Ref<engine::Sprite> sprite) {
  if (auto* plain = button.object().Get<engine::Graphic>()) plain->SetEnabled(false);
  button.object().GetOrAdd<engine::Clip>();
  Picture& fill = AddSurface(button, "Fill", sprite, GoldButtonStyle::Navy);
  // The button's own graphic is switched off above, so the fill has to catch the pointer in its
  // place.
  fill.isPointerTarget = true;
  return fill;
}

void Tint(engine::Button& button, Picture& fill) {
  auto lit = [](float r, float g, float b, float a = 1) {
    constexpr float strength = 1.4f;
    // Colours may pass 1, as highlighted red does with 1.25 * 1.4 = 1.75; only alpha is capped.
    return base::Color{r * strength, g * strength, b * strength, std::min(a * strength, 1.0f)};
  };
  button.normal = button.selected = lit(1, 1, 1);
  button.highlighted = lit(1.25f, 1.25f, 1.35f);
  button.pressed = lit(0.85f, 0.85f, 0.9f);
  button.disabled = lit(0.55f, 0.55f, 0.6f, 0.75f);
  button.target = fill;
}

void StyleLabel(engine::Text& label) {
  // Read before autoSize and maxSize are overwritten below. A size of 30 gives a range of 18 to
  // 30; for 15 the lower end is 10, not 9.
  float size = label.autoSize ? label.maxSize : label.size;
  label.color = GoldButtonStyle::GoldText;
  label.outlineWidth = 0;
  label.characterSpacing = 4;
  label.align = engine::Align::Center;
  label.wrap = false;
  label.autoSize = true;
  label.maxSize = size;
  label.minSize = std::max(10.0f, 0.6f * size);
}

void AddChevrons(engine::Button& button, Ref<engine::Sprite> sprite, float scale) {
  Object& object = button.object().AddChild("Chevrons");
  engine::Transform& place = object.transform();
  place.SetAnchors({1, 0.5f}, {1, 0.5f});
  place.SetPivot({1, 0.5f});
  place.SetAnchoredPosition({-22 * scale, 0});
  place.SetSizeDelta({70 * scale, 30 * scale});
  auto& row = object.Add<engine::Row>();
  row.spacing = 2 * scale;
  row.align = engine::Align::Center;
  auto& lights = object.Add<UiChevrons>();
  for (const char* name : {"Chevron1", "Chevron2", "Chevron3"}) {
    Picture& chevron = GoldButtonStyle::NewImage(name, object, sprite, GoldButtonStyle::GoldText);
    chevron.keepsAspect = true;
    // Three chevrons of 20 and two gaps of 2 take 64 of the row's 70, all times the scale.
    chevron.object().Add<engine::LayoutElement>().preferred = {20 * scale, 28 * scale};
    lights.chevrons.push_back(chevron);
  }
}

void AddShine(engine::Button& button, Ref<engine::Sprite> sprite, float scale) {
  Picture& shine = GoldButtonStyle::NewImage("Shine", button.object(), sprite, {1, 0.94f, 0.76f, 0.35f});
  engine::Transform& place = shine.transform();
  place.SetAnchors({0, 0}, {0, 1});
  // The anchors span the button's height, so the second number is added to it: the strip stands
  // out by 20 * scale at top and bottom, which its tilt needs to cover the edges.
  place.SetSizeDelta({100 * scale, 40 * scale});
  // Starts left of the button, where the Clip from AddFill cuts it off.
  place.SetAnchoredPosition({-200, 0});
  place.SetLocalAngle(-18);
  shine.object().Add<UiShine>();
}

}  // namespace

void GoldButtonStyle::Apply(Ref<engine::Button> button, const GoldButtonSkin& skin, bool chevrons) {
  // The button stays untouched if the skin lacks what it must have; chevron and shine sprites may
  // be missing.
  if (!button || !skin.IsValid() || IsApplied(button)) return;
  float scale = ScaleOf(*button);
  AddSurface(*button, "Border", skin.border, GoldLine);
  Tint(*button, AddFill(*button, skin.fill));
  if (engine::Text* label = LabelOf(*button)) StyleLabel(*label);
  if (chevrons && skin.chevron) AddChevrons(*button, skin.chevron, scale);
  if (skin.shine) AddShine(*button, skin.shine, scale);
  // Comes last, since it looks for the chevrons to leave them room.
  FitLabel(button);
}

bool GoldButtonStyle::IsApplied(Ref<engine::Button> button) { return button && button->object().Find("Border"); }

void GoldButtonStyle::FitLabel(Ref<engine::Button> button) {
  engine::Text* label = button ? LabelOf(*button) : nullptr;
  if (!label) return;
  float scale = ScaleOf(*button), left = 24 * scale, right = left;
  // At scale 1 this is 14 + 70 + 22 = 106: a gap, the row's width and its distance from the right
  // edge, whose position is negative.
  if (const Object* row = button->object().Find("Chevrons"))
    right = 14 * scale + row->transform().Size().x - row->transform().AnchoredPosition().x;
  label->transform().SetAnchors({0, 0}, {1, 1});
  label->transform().SetOffsets({left, 0}, {-right, 0});
}

Picture& GoldButtonStyle::NewImage(std::string_view name, Object& parent, Ref<engine::Sprite> sprite,
                                   base::Color color) {
  auto& image = parent.AddChild(name).Add<Picture>();
  image.sprite = sprite;
  image.color = color;
  // Decoration lets the pointer through; AddFill turns this on again for the fill.
  image.isPointerTarget = false;
  return image;
}

void GoldButtonStyle::Stretch(engine::Transform& rectangle) {
  rectangle.SetAnchors({0, 0}, {1, 1});
  rectangle.SetOffsets({}, {});
}

}  // namespace ui
