/*
 * Shows the latest news beside the map, or a folded header, and keeps itself placed under the
 * profile card. Refresh is the one way to the screen: a change in NewsClient, a change of language
 * and the fold button all lead to it, and it builds the tiles anew from the client's list. Late
 * runs beside this at every frame, asking for news when the time has come and placing the widget.
 * The fold state steers both paths and is kept in the stored settings.
 */
#include "features/news/news_widget.h"

#include "base/storage.h"
#include "engine/objects/world.h"
#include "engine/ui/canvas.h"
#include "features/news/news_destinations.h"
#include "features/news/news_window.h"
#include "menu/shell/card/profile_plate_clearance.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "menu/shell/phone/mobile_menu_chrome.h"
#include "net/network_manager.h"
#include "ui/connection/server_questions.h"
#include "ui/loc/loc.h"

namespace features {

void NewsWidget::Created() {
  _collapsed = base::StoredSettings().Int(CollapsedPref) == 1;
  WhenClicked(allButton, *this, [] { NewsWindow::Show(); });
  WhenClicked(collapseButton, *this, &NewsWidget::ToggleCollapsed);
  menu::PanelInfoZoneDispatcher::RegisterAvoidZone(object());
  menu::MobileMenuChrome::News = object();
}

void NewsWidget::Enabled() {
  WhileEnabled(NewsClient::Changed, &NewsWidget::Refresh);
  WhileEnabled(ui::LocalizationManager::OnLanguageChanged, &NewsWidget::Refresh);
  ui::AskServer(*this, [] { NewsClient::Request(false); });
  Refresh();
}

void NewsWidget::Destroyed() { menu::PanelInfoZoneDispatcher::UnregisterAvoidZone(object()); }

void NewsWidget::Late() {
  if (engine::Time().realTime >= _nextPoll) Poll();
  Reposition();
}

void NewsWidget::Poll() {
  // Polls are 60 apart when connected and 2 when not, so news come soon after a connection is
  // made. As _nextPoll starts at 0, the first frame already polls.
  _nextPoll = engine::Time().realTime + (net::NetworkManager::Instance().IsConnected() ? 60 : 2);
  NewsClient::Request(false);
}

void NewsWidget::Refresh() {
  bool hasNews = !NewsClient::Items().empty();
  Group& group = GroupOf(object());
  // With no news the widget turns invisible and lets clicks through, but stays active: its
  // handlers are bound to being enabled, and they are what brings it back.
  group.alpha = hasNews;
  group.isInteractable = group.blocksPointer = hasNews;

  SetAngle(collapseIcon, _collapsed ? 180 : 0);
  SetActive(viewport, !_collapsed);
  ShowTiles();
  ShowUnseen(NewsClient::UnseenCount());
  RebuildLayout(object());
}

void NewsWidget::ShowTiles() {
  // Comes before the test for folding, so that a folded widget keeps no old tiles.
  DestroyAll(_cards);
  if (_collapsed) return;
  const auto& items = NewsClient::Items();
  for (std::size_t i = 0; i < std::min(items.size(), NewsClient::CompactCount); ++i) {
    // Only the first item gets the large template, and only where one is set.
    NewsTileView* tile =
        ShowCopy(i == 0 && heroTemplate ? heroTemplate : bandTemplate, cardsRoot, "News_" + items[i].id);
    if (!tile) continue;
    tile->Bind(items[i], &NewsDestinations::Activate);
    SetActive(tile->newDot, false);
    _cards.emplace_back(tile);
  }
}

void NewsWidget::ShowUnseen(int count) {
  if (allPip) allPip->SetCount(count);
  // The plain badge stands in for a missing pip, so the two never show together.
  SetActive(allBadge, !allPip && count > 0);
  SetText(allBadgeText, count > 9 ? "9+" : std::to_string(count));
}

void NewsWidget::ToggleCollapsed() {
  _collapsed = !_collapsed;
  base::StoredSettings().SetInt(CollapsedPref, _collapsed);
  Refresh();
}

// Places count from the middle of the menu.
void NewsWidget::Reposition() {
  menu::ProfilePlateClearance* card = menu::ProfilePlateClearance::Instance();
  if (!card || !object().Parent()) return;
  const engine::Transform& menu = object().Parent()->transform();
  Vec2 corner = menu.FromWorld(card->PlateBottom().value_or(card->transform().Corners()[0])).Flat();
  Vec2 place = corner - menu.Rect().Center() - Vec2{0, GapBelowProfile};

  // The height is taken while unfolded and kept while folded; otherwise folding would change the
  // limit below and make the widget jump.
  if (!_collapsed || _expandedHeight <= 0) _expandedHeight = transform().Size().y;
  // Off phones the top may not rise above half the unfolded height, so a widget 400 high sits at
  // 200 at most and then reaches from 200 to -200 around the middle.
  if (!engine::IsPhone()) place.y = std::min(place.y, _expandedHeight / 2);
  FitList(place.y);
  SetPosition(object(), place);
}

// At every frame: when the widget comes back from behind a page, it is refreshed before its list can be measured.
void NewsWidget::FitList(float top) {
  if (!viewport || !cardsRoot || _collapsed) return;
  float height = cardsRoot->transform().Size().y;
  // On phones a list 500 high gets 320 if that is the room, and 60 if only 40 is left; elsewhere
  // it gets its full height.
  viewport->preferred.y = engine::IsPhone() ? std::max(60.0f, std::min(height, RoomBelow(top))) : height;
}

// For the list, in the widget's own units.
float NewsWidget::RoomBelow(float top) {
  const engine::Transform& menu = object().Parent()->transform();
  Object* bar = object().Parent()->Find("BottomBar");
  // A bar scaled down to almost nothing counts as absent, and the floor is then 40 above the
  // menu's lower edge.
  bool hasBar = IsActive(bar) && bar->transform().LocalScale().x > 0.01f;
  float floor = hasBar ? menu.FromWorld(bar->transform().Corners()[1]).y : menu.Rect().y + 40;
  float room = menu.Rect().Center().y + top - floor - menu::MobileMenuChromeSO::Load().newsGapAboveBottomBar;
  float header = transform().Size().y - viewport->transform().Size().y;
  // Room is in the menu's units until it is divided by the widget's scale; the header is already
  // in the widget's own, so it comes off afterwards. Room of 680 at scale 0.8 makes 850, and a
  // header of 50 leaves 800. The lower bound avoids dividing by zero.
  return room / std::max(transform().LocalScale().y, 0.01f) - header;
}

}  // namespace features
