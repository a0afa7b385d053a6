#pragma once
// The fonts, pictures and materials of name styles. All names of one style share them, so their colours move in step.

#include "content/cosmetics/name_style.h"
#include "engine/graphics/sprite.h"
#include "engine/text/font.h"

namespace ui {

enum class NsPart { Body, Cap, Alt };
ENUM(NsPart, Body, Cap, Alt)

struct NameStyleAssets {
  static constexpr float VertexSweepBase = 0.82f;  // how bright letters are beside a light that vertices carry

  static engine::Ref<engine::Font> GetFont(std::string_view file);
  static engine::Ref<engine::Sprite> GetSprite(std::string_view name);
  static base::Vec2 SpriteEm(engine::Ref<engine::Sprite> sprite);

  // Scales leave no room for the light in their texture.
  static bool IsVertexSweep(const content::NameStyleDef& style);
  static engine::Material& GetMaterial(const content::NameStyleDef& style, NsPart part, bool animated);
  static std::string RegisterTag(const engine::Font& font, engine::Material& material);  // the opening tag for both

  static void Tick(double time);  // moves the colours of all animated materials; once a frame is enough
};

}  // namespace ui
