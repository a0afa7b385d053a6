#pragma once
// The latest news beside the map, under the player card. On phones they scroll, and end above the bottom bar.

#include "features/news/tiles/news_tile_view.h"
#include "ui/pips/notification_pip.h"

namespace features {

class NewsWidget : public Component {
 public:
  static constexpr std::string_view PrefabPath = "UI/NewsWidget", CollapsedPref = "Quenvale.NewsCollapsed";
  static constexpr float GapBelowProfile = 10;

  Ref<Object> cardsRoot, collapseIcon, allBadge;
  Ref<engine::LayoutElement> viewport;
  Ref<NewsTileView> heroTemplate, bandTemplate;
  Ref<Button> allButton, collapseButton;
  Ref<Text> allBadgeText;
  Ref<ui::NotificationPip> allPip;  // else the plain badge counts
  FIELDS(NewsWidget, cardsRoot, collapseIcon, (allBadge, MayMiss), viewport, (heroTemplate, MayMiss), bandTemplate,
         allButton, collapseButton, (allBadgeText, MayMiss), (allPip, MayMiss))

  void Created() override;
  void Enabled() override;
  void Late() override;
  void Destroyed() override;

 private:
  void Refresh();
  void ShowTiles();
  void ShowUnseen(int count);
  void ToggleCollapsed();
  void Poll();
  void Reposition();
  void FitList(float top);
  float RoomBelow(float top);

  std::vector<Ref<NewsTileView>> _cards;
  bool _collapsed = false;
  double _nextPoll = 0;
  float _expandedHeight = 0;
};

}  // namespace features
