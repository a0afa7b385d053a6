#pragma once
// A pawn in a column: its round portrait with level, numbers and effects. In tower defence it stands for all enemies of
// one kind. It may be told each frame what to show; only a change costs anything.

#include "engine/ui/canvas.h"
#include "engine/ui/group.h"
#include "match/board/parts/effect_icon_strip.h"
#include "match/hud/pawns/pawn_stats.h"

namespace match {

class Pastille : public Component {
 public:
  static constexpr bool needsRectangle = true;
  Ref<engine::Picture> icon;
  Ref<Object> deathIcon, level;
  Ref<Object> plate;  // stretches as the portrait slides, so its numbers never come under a resting pointer
  PawnStats stats;
  Ref<EffectIconStrip> effects;
  // Of a kind of enemies.
  Ref<Object> countBadge;
  Ref<engine::Text> countText;
  Ref<engine::Group> infoMore;  // comes into sight as the pastille slides out
  Ref<engine::Picture> spellIcon;
  Ref<Object> loot;
  Ref<engine::Text> lootText;
  static std::span<const base::Field> DescribedFields();

  void Show(const Pawn& pawn, bool isExpanded);
  // `pointedAt` shows its own numbers and effects in the place of those of its kind.
  void ShowGroup(const Pawn& representative, int count, bool isExpanded, const Pawn* pointedAt);
  Name PawnId() const { return _pawn.Id; }

  void Slide(bool isOut, float offset, float speed);  // one frame's way
  bool Contains(Vec2 pixel) const { return IsOn() && ContainsPixel(object(), pixel); }
  bool ShowsMore() const { return IsActive(infoMore) && infoMore->alpha > 0.9f; }

  void Created() override;
  void Enabled() override;

 private:
  bool Take(const Pawn& pawn, int count, bool isExpanded, const Pawn* pointedAt);  // whether it is something new
  void ShowFace(const Pawn& pawn);
  void ShowCondition(const Pawn& pawn);
  void ShowKind(const Pawn& representative);
  void ShowSpellAndLoot(const Pawn& representative);

  Pawn _pawn, _pointedAt;  // as they are shown
  int _count = 0;
  bool _isExpanded = false;
  float _baseX = 0, _plateWidth = 0;
};

}  // namespace match
