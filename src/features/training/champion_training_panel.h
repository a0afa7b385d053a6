#pragma once
// Puzzles that teach each champion. It opens in the menu and over such a puzzle, and keeps its choice through scenes.

#include "features/training/champion_training_view.h"
#include "features/training/training_rewards.h"
#include "menu/shell/window.h"

namespace features {

class ChampionTrainingPanel : public menu::Window<ChampionTrainingPanel, ChampionTrainingView> {
 public:
  static constexpr std::string_view ObjectName = "ChampionTrainingPanel";
  static content::Layouts Look();  // none without entries
  static bool HasCatalog() { return IsAvailable(); }
  static bool Handles(const PuzzleListSO* list);
  static bool TryShowFromMenu() { return TryShow(); }

  void Show(const PuzzleListSO* focusList = nullptr, int focusIndex = -1);
  Object* TutorialRect(std::string_view part) const;  // "reward", "champions", "puzzles"; else the whole window

  const TrainingEntry& CurrentEntry() const { return Entries()[_entryIdx]; }
  TrainingList CurrentList() const { return {CurrentEntry().List(_tutoIdx)}; }
  int CurrentPuzzleIndex() const { return _puzzleIdx; }

  void Created() override;

 private:
  static std::span<const TrainingEntry> Entries() { return ChampionTutorialCatalogSO::Load()->entries; }

  void Built() override;
  bool TryFocus(const PuzzleListSO* list, int index);
  void ChooseSelection();
  void ChooseEntry(int index);
  void SelectEntry(int index);
  void SelectTab(int index);
  void SelectPuzzle(int index);
  void Solve();
  void GoToMainMenu();

  void RefreshAll();
  void RefreshPuzzles();
  void RefreshRewards();

  void Claim();
  void OnCampaignReceived(const net::PuzzleCampaignInfo& info);
  void OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim);

  int _entryIdx = 0, _tutoIdx = 0, _puzzleIdx = 0;
  bool _hasSelection = false;
  bool _autoPicked = false;  // nothing was clicked: a reward that turns up may draw the choice to itself
  TrainingRewards _rewards;
};

}  // namespace features
