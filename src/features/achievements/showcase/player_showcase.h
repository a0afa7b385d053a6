#pragma once
// A player's title and pinned achievements, wherever the player's name stands.

#include "features/achievements/achievement_tooltip.h"
#include "match/intro/going_to_game_panel.h"

namespace features {

// The tooltip of a pin: its one level, as reached.
struct PlayerShowcaseHover : AchievementTooltipTrigger {
  static void Attach(Object& card, const net::PlayerShowcasePin& pin);
  static net::AchievementEntry Entry(const net::PlayerShowcasePin& pin);
};

struct PlayerShowcasePinView : Component {
  Ref<Object> pop, starsContainer;
  Ref<Graphic> flash;
  Ref<Picture> icon, starTemplate;
  Ref<Text> nameText;
  FIELDS(PlayerShowcasePinView, pop, starsContainer, flash, icon, starTemplate, (nameText, MayMiss))

  void Fill(const net::PlayerShowcasePin& pin);
  void PopIn(float seconds);  // since its turn came
};

struct PlayerShowcaseView : Component {
  Ref<Group> group;
  Ref<Object> titleBadge, pinsContainer;
  Ref<Text> titleText;
  Ref<PlayerShowcasePinView> pinTemplate;
  FIELDS(PlayerShowcaseView, group, titleBadge, pinsContainer, titleText, pinTemplate)
};

class PlayerShowcase : public match::ShowcasePresenter {
 public:
  static constexpr std::string_view LargePrefabPath = "UI/PlayerShowcase";
  static constexpr std::string_view CompactPrefabPath = "UI/PlayerShowcaseCompact";

  static ShowcasePresenter* Create(Object& parent, bool compact);
  void Bind(const std::string& userId, bool animateIn) override;
  const std::string& UserId() const { return _userId; }

  void Enabled() override;

 private:
  void ShowOrRequest();
  void Show(const net::PlayerDisplayInfo& info);
  void Fill(const net::PlayerDisplayInfo& info);
  Sequence Intro();
  void DrawIntro(float seconds);

  Ref<PlayerShowcaseView> _view;
  std::string _userId;
  bool _animate = false, _shown = false;
  std::vector<Ref<PlayerShowcasePinView>> _pins;
};

struct AchievementSlotView : Component {
  Ref<Picture> icon;
  Ref<Text> nameText, tierText;
  FIELDS(AchievementSlotView, icon, nameText, tierText)

  void Fill(const net::AchievementEntry* entry);  // none until the achievements have arrived
};

// The pinned achievements of a profile, on its overview and on its tab.
struct AchievementShelf : Component {
  Ref<Object> showcaseContainer, showcaseEmptyText;
  Ref<AchievementSlotView> showcaseSlotTemplate;
  FIELDS(AchievementShelf, showcaseContainer, showcaseEmptyText, showcaseSlotTemplate)

  void FillShowcase(const std::vector<std::string>& ids, std::span<const net::AchievementEntry> known);
};

}  // namespace features
