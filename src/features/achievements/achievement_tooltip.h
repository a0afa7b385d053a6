#pragma once
// The one floating panel that explains an achievement, level by level.

#include "engine/ui/pointer_event.h"
#include "features/achievements/achievement_parts.h"
#include "ui/escape/escape_router.h"
#include "ui/widgets/lasting.h"

namespace features {

struct AchievementTierRowView : AchievementMarkView {
  Ref<Text> stateText, rareText;
  FIELDS_AFTER(AchievementMarkView, AchievementTierRowView, stateText, rareText)

  void Fill(const net::AchievementEntry& entry, int index);
};

struct AchievementTooltipView : Component {
  Ref<Group> group;
  Ref<Picture> icon;
  Ref<Text> nameText, descText, tiersLabel, footerText;
  Ref<Object> tiersContainer, footerDivider;
  Ref<AchievementTierRowView> tierRowTemplate;
  float width = 540;
  FIELDS(AchievementTooltipView, group, icon, nameText, descText, tiersLabel, footerText, tiersContainer, footerDivider,
         tierRowTemplate, width)

  void Fill(const net::AchievementEntry& entry);
};

class AchievementTooltip : public ui::Lasting<AchievementTooltip>, public engine::ClickHandler, public ui::Closable {
 public:
  static constexpr std::string_view ObjectName = "AchievementTooltip";
  static constexpr std::string_view PrefabPath = "UI/AchievementTooltip";
  static constexpr float Gap = 16, ScreenMargin = 8;

  // Beside its owner, and never longer than he is there. A sticky one stays until the next press anywhere.
  static void Show(const net::AchievementEntry& entry, Component& owner, bool sticky);
  static void Hide(const Component& owner);  // unless it is sticky, or another's
  static void HideAll();

  bool CanCloseOnEscape() const override { return _sticky; }
  void CloseOnEscape() override { HideNow(); }
  engine::Part EscapeWindow() const override { return _view; }
  void PointerClick(engine::PointerEvent&) override {}  // a second tap isn't meant for what the first has uncovered

  void Frame() override;

 private:
  bool EnsureView();
  void Place(Object& target);
  void HideNow();

  Ref<AchievementTooltipView> _view;
  Ref<Component> _owner;
  bool _sticky = false, _wasSticky = false;
  std::int64_t _shownFrame = 0;
};

// Opens the tooltip under the mouse, and by a finger's tap.
struct AchievementTooltipTrigger : Component, engine::HoverHandler, engine::ClickHandler {
  std::optional<net::AchievementEntry> entry;
  bool isSilent = false;

  void PointerEnter(engine::PointerEvent& event) override;
  void PointerExit(engine::PointerEvent&) override { AchievementTooltip::Hide(*this); }
  void PointerClick(engine::PointerEvent& event) override;
  void Disabled() override { AchievementTooltip::Hide(*this); }
};

}  // namespace features
