#pragma once
// Puzzles that teach each champion. It opens in the menu and over such a puzzle, and keeps its choice through scenes.

#include "features/training/training_rewards.h"

namespace features {

class ChampionTrainingView;

class ChampionTrainingPanel : public Component {
 public:
  static ChampionTrainingPanel& Instance();
  static bool HasCatalog();
  static bool Handles(const PuzzleListSO* list);
  static bool TryShowFromMenu();
  static bool IsOpenNow() { return _instance && _instance->IsOpen(); }

  void Show(const PuzzleListSO* focusList, int focusIndex);
  void Hide();
  bool IsOpen() const;
  Object* TutorialRect(std::string_view part) const;  // "reward", "champions", "puzzles"; else the whole window

  const TrainingEntry& CurrentEntry() const { return Entries()[_entryIdx]; }
  TrainingList CurrentList() const { return {CurrentEntry().List(_tutoIdx)}; }
  int CurrentPuzzleIndex() const { return _puzzleIdx; }

  void Created() override;

 private:
  static std::span<const TrainingEntry> Entries() { return ChampionTutorialCatalogSO::Load()->entries; }

  bool Build();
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

  void Subscribe();
  void Claim();
  void OnCampaignReceived(const net::PuzzleCampaignInfo& info);
  void OnMilestoneClaimed(const net::PuzzleMilestoneClaimed& claim);

  static inline Ref<ChampionTrainingPanel> _instance;
  int _entryIdx = 0, _tutoIdx = 0, _puzzleIdx = 0;
  bool _hasSelection = false;
  bool _autoPicked = false;  // no tile was clicked: a reward that turns up may draw the choice to itself
  Ref<ChampionTrainingView> _view;
  TrainingRewards _rewards;
};

}  // namespace features
