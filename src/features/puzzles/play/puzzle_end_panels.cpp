#include "features/puzzles/play/puzzle_end_panels.h"

#include "match/end/screen/parts.h"
#include "ui/loc/loc.h"
#include "ui/sound/sound_manager.h"

namespace features {

void PuzzleEndPanels::Show(const PuzzleResult& result) {
  bool hasMedals = result.puzzle.HasMedals();
  SetActive(infoPuzzleMedal, hasMedals);
  SetActive(infoPuzzleNormalEnd, !hasMedals);
  hasMedals ? ShowMedalEnd(result) : ShowNormalEnd(result);
  bool isListDone = result.success && result.isInList && !result.hasNext;
  for (const Ref<Button>& button : backToListButtons) SetActive(button, isListDone);
}

void PuzzleEndPanels::Hide() {
  SetActive(infoPuzzleMedal, false);
  SetActive(infoPuzzleNormalEnd, false);
}

void PuzzleEndPanels::ShowMedalEnd(const PuzzleResult& result) {
  SetActive(medalSuccessObject, !HasStarResult() && result.success);
  SetActive(medalFailObject, !HasStarResult() && !result.success);
  SetActive(legacyMedalPanel, !HasStarResult());
  SetActive(medalRestartButton, true);
  if (!HasStarResult()) return;
  PlaceWings(true);
  PlayResultWings(result.success);
  resultStarsRoot->Show(result);
}

void PuzzleEndPanels::ShowNormalEnd(const PuzzleResult& result) {
  SetActive(normalSuccessObject, !normalResultSkeleton && result.success);
  SetActive(normalFailObject, !normalResultSkeleton && !result.success);
  SetActive(normalRestartButton, !result.success);
  SetActive(normalNextPuzzleButton, result.success && result.hasNext);
  if (!normalResultSkeleton) return;
  PlaceWings(false);
  PlayResultWings(result.success);
}

void PuzzleEndPanels::PlaceWings(bool inStarEnd) {
  Object& wings = normalResultSkeleton->object();
  if (!_wingsAuthored) _wingsAuthored = {wings.Parent(), match::PositionOf(wings), wings.transform().LocalScale().x};
  WingsPlace place =
      inStarEnd && infoPuzzleMedal ? WingsPlace{infoPuzzleMedal, starWingsPosition, starWingsScale} : *_wingsAuthored;
  wings.SetParent(place.parent.Get());
  wings.MoveFirst();
  SetPosition(wings, place.position);
  SetScale(wings, place.scale);
}

void PuzzleEndPanels::PlayResultWings(bool success) {
  ui::SoundManager::Sfx(&ui::Sounds::puzzleWings);
  SetActive(normalResultSkeleton, true);
  SetText(normalResultText, success ? ui::Loc::T("hud.puzzle.result_win") : ui::Loc::T("hud.puzzle.result_lose"));
  SetColor(normalResultText, success ? resultVictoryColor : resultDefeatColor);
  match::PlayCrest(normalResultSkeleton, success ? resultVictoryAnimation : resultDefeatAnimation);
}

}  // namespace features
