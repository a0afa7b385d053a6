/*
 * Pairs a view, which holds references to the widgets of the template, with a panel that holds the
 * state and logic. The static entry points check that the campaign can be shown before they open
 * anything. The end screen shares the panel's record through Record and RequestCampaign.
 */
#pragma once
// The window of the kill-the-king campaign. It outlives scenes, and with it the server's record of the tiers.

#include "features/puzzles/campaign/kill_the_king_screen_so.h"
#include "features/puzzles/campaign/ktk_panes.h"
#include "features/puzzles/campaign/ktk_sky_path.h"
#include "match/end/lasting_window.h"
#include "ui/escape/escape_router.h"

namespace features {

struct KillTheKingView : Component, ui::Closable {
  Ref<Text> titleText, starTotalText, menuButtonText, currentButtonText;
  Ref<Button> menuButton, currentButton;
  Ref<KtkSkyPath> sky;
  Ref<KtkLevelPane> pane;
  Ref<KtkTrackView> trackRoot;
  FIELDS(KillTheKingView, titleText, starTotalText, menuButtonText, currentButtonText, menuButton, currentButton, sky,
         pane, trackRoot)

  void CloseOnEscape() override;
};

class KillTheKingPanel : public match::LastingWindow<KillTheKingPanel, KillTheKingView> {
 public:
  static constexpr std::string_view ObjectName = "KillTheKingPanel";

  static content::Layouts Look() {
    return content::Layouts::Of(&KillTheKingScreenSO::panelPrefab, &KillTheKingScreenSO::panelPrefabMobile);
  }
  static const PuzzleListSO* Levels();  // none without a campaign that can be shown
  // Compares addresses, so another list with the same levels is not the campaign. The null test
  // matters: without it a null list would match when Levels() is null too.
  static bool Handles(const PuzzleListSO* list) { return list && list == Levels(); }
  static bool TryShowFromMenu();
  static bool TryShowLevel(const PuzzleListSO& list, int index);  // if it is the campaign's
  static void Hide() { SetActive(OpenView(), false); }

  void RequestCampaign();
  const CampaignRecord& Record() const { return _record; }
  void Select(int index);
  int Selected() const { return _selected; }

  void Created() override;

 private:
  void Show(int index);
  void Built(KillTheKingView& view) override;
  void RefreshAll();
  void RefreshTrack();
  void WarnIfOrderDiffers();
  void GoToCurrentLevel();
  void Solve();
  void GoToMainMenu();

  // Kept in the panel and not in the view, so it can be requested and read with no window open.
  CampaignRecord _record;
  // Counts from 0; Select clamps it to the list whenever it changes.
  int _selected = 0;
};

}  // namespace features
