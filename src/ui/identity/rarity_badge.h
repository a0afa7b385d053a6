#pragma once
// A pill that says how rare something is: <rarity-badge id="badge" size="small"/>, or attached by code.

#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "ui/identity/rarity_screen.h"

namespace ui {

enum class BadgeSize { Small, Medium, Large };
ENUM(BadgeSize, Small, Medium, Large)

class RarityBadge : public engine::Component {
 public:
  static constexpr bool needsRectangle = true;
  static constexpr base::Color LegendaryFrame{1, 0.75f, 0.38f, 1};

  engine::Ref<engine::Graphic> glow, frame, body, gloss, glint;
  engine::Ref<engine::Object> conic, shine;
  engine::Ref<engine::Picture> icon;
  engine::Ref<engine::Text> label;
  std::vector<engine::Ref<engine::Graphic>> sparkles;
  CosmeticRarity rarity = CosmeticRarity::Common;
  BadgeSize size = BadgeSize::Medium;
  FIELDS(RarityBadge, glow, frame, body, gloss, glint, conic, shine, icon, label, sparkles, rarity, size)

  // Without a text it says the rarity's name.
  void Set(CosmeticRarity newRarity, std::string_view text = {}, std::optional<BadgeSize> newSize = {});
  static std::string WordsFor(std::string_view typeLabel, CosmeticRarity rarity);  // "EPIC BOAT"; none without a type
  static engine::Ref<RarityBadge> Create(engine::Part parent, CosmeticRarity rarity, BadgeSize size,
                                         std::string_view text = {});
  // Both use the badge that they made before, and hide it where there is no rarity.
  static engine::Ref<RarityBadge> AttachBelow(engine::Part anchorText, std::optional<CosmeticRarity> rarity,
                                              BadgeSize size, std::string_view text = {});
  static engine::Ref<RarityBadge> AttachCorner(engine::Part parent, std::optional<CosmeticRarity> rarity,
                                               BadgeSize size, base::Vec2 offset);
  static void Align(engine::Ref<RarityBadge> badge, engine::Part row, engine::Align anchor);  // by its column

  void Enabled() override;
  void Frame() override;

 private:
  void ShowLayers();
  void ShowSize();
  void MoveGlint();
  void MoveShine();
  void MoveLegend();

  float _time = 0;  // badges side by side begin at different ones
};

}  // namespace ui
