#pragma once
// The status effects of a pawn on the interface: icons on an arc around its round token.

#include "content/board/effect_icons.h"
#include "engine/assets/template.h"
#include "engine/text/text.h"
#include "engine/ui/picture.h"
#include "match/board/parts/effect_icon_tooltip_trigger.h"

namespace match {

// A place on the arc. It is turned around the token's middle, and its badge back again.
struct EffectSlotView : Component {
  Ref<EffectIconTooltipTrigger> badge;
  Ref<engine::Picture> icon;
  Ref<Object> turns, value;
  Ref<engine::Text> turnsText, valueText;
  Ref<engine::Text> hiddenCount;  // in place of an icon: how many more there are
  FIELDS(EffectSlotView, badge, icon, turns, value, turnsText, valueText, hiddenCount)
};

class EffectIconStrip : public Component {
 public:
  Ref<engine::Template> slot;           // an EffectSlotView
  Ref<engine::Picture> background;      // the arc behind the icons, filled from the top
  float anglePerSlot = 25;              // 0: side by side, as the strip's own layout puts them
  std::int32_t maxVisibleClosed = 3, maxVisibleOpen = 5;
  float backgroundPaddingAngle = 15;
  FIELDS(EffectIconStrip, slot, background, anglePerSlot, maxVisibleClosed, maxVisibleOpen, backgroundPaddingAngle)

  void Refresh(const Pawn* pawn);       // only what changed costs anything
  void RefreshFromEffects(const std::vector<StatusEffect>& effects);
  void SetExpanded(bool expanded);      // from the next refresh on
  void Clear();

  int MaxVisible() const { return _isExpanded ? maxVisibleOpen : maxVisibleClosed; }
  float ComputeArcAngle(int index, int total) const;

 private:
  using Groups = std::vector<content::GroupedEffect>;
  std::int32_t HashOf(const Groups& groups) const;
  void Draw(const Groups& groups);
  EffectSlotView* AddSlot(int index, int total, std::string_view name);
  void FitBackground(int total);

  std::vector<Ref<Object>> _slots;
  std::int32_t _lastEffectHash = 0;     // 0: draw anew
  bool _isExpanded = false;
};

}  // namespace match
