/*
 * Declares the page and the view that holds its parts. Callers use the static functions, which
 * make the page if needed, load the player and bring it to the front; Show and SelectTab work on a
 * page that already exists. One ShownPlayer is shared with the tabs, and its profile stays empty
 * until the server has answered.
 */
#pragma once
// Any player's profile, as a page of the main menu. It is made on first use and serves all players after that.
//
//   ProfilePage::Open(userId);
//   ProfilePage::OpenFrom(userId, {.label = …, .reopen = …, .hide = …});     from a window, to which back leads

#include "features/profile/history/profile_history.h"
#include "features/profile/overview/profile_overview.h"
#include "features/profile/profile_achievements.h"
#include "features/profile/profile_screen_so.h"
#include "features/profile/shown_player.h"
#include "features/social/friends/profile_entrance.h"
#include "menu/shell/navigation/menu_navigator.h"

namespace features {

// Sits on the root of the page's template, where EnsureInstance looks for it.
struct ProfilePageView : Component {
  Ref<Button> tabOverview, tabHistory, tabAchievements, seeHistoryButton, missingBackButton;
  Ref<ProfileOverview> overviewRoot;
  Ref<ProfileHistory> historyRoot;
  Ref<Object> achievementsRoot, tabs, missingBox;  // the last: of a player who does not exist
  Ref<ProfileKing> king;
  Ref<Text> loadingText, missingText;
  FIELDS(ProfilePageView, tabOverview, tabHistory, tabAchievements, seeHistoryButton, overviewRoot, historyRoot,
         achievementsRoot, tabs, king, loadingText, missingBox, missingText, missingBackButton)
};

class ProfilePage : public Component {
 public:
  static constexpr std::string_view PageName = "menu.page.profile";
  // The numbers also follow from the order of the buttons in Wire, so change both together.
  enum Tab { Overview, History, Achievements };

  static content::Layouts Look() {
    return content::Layouts::Of(&ProfileScreenSO::pagePrefab, &ProfileScreenSO::pagePrefabMobile);
  }
  // False where neither template is set; EnsureInstance then refuses, and opening fails without
  // touching the menu.
  static bool IsAvailable() { return static_cast<bool>(Look()); }
  static bool Open(const std::string& userId, int tab = Overview);
  static bool OpenSelf();
  // Gives null where Open would give false. The last argument goes unchanged into the surface's
  // PassThroughOnBack.
  static Ref<menu::ExternalSurface> OpenFrom(const std::string& userId, ProfileEntrance::WayBack wayBack,
                                             int tab = Overview, bool passThrough = false);
  static ProfilePage* Instance() { return _instance.Get(); }

  void Show(std::string userId);
  void SelectTab(int tab);
  const ShownPlayer& Player() const { return _player; }

  void Enabled() override;
  void Disabled() override;

 private:
  static ProfilePage* EnsureInstance();
  void Wire();
  void ComeBackToWindow(const std::string& shownBefore);
  void HandleProfile(const std::string& userId, const std::optional<net::PlayerProfileInfo>& info);
  void ShowMissing(bool isMissing);
  void FillOverview();
  void HandleNewName();
  void HandleNewLanguage();

  // Kept between openings; a new page is only spawned while this is empty.
  static inline Ref<ProfilePage> _instance;
  Ref<ProfilePageView> _view;
  Ref<ProfileAchievements> _achievements;
  ShownPlayer _player;
  // Remembered so that an arriving profile does not move the viewer off the tab chosen meanwhile.
  int _tab = Overview;
};

}  // namespace features
