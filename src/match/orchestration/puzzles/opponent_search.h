#pragma once
// Lets the opponent of a puzzle think on another thread. The player may call a long search off.

#include "base/worker.h"
#include "content/puzzles/puzzle_opponent.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "match/common.h"

namespace match {

// Comes up when the opponent of a puzzle thinks for long, and lets the player call it off.
struct PuzzleAISearchOverlay : Component {
  static constexpr bool needsRectangle = true;
  Ref<Object> panelRoot;
  Ref<engine::Text> mainText, slowText;
  Ref<engine::Button> cancelButton;
  float showAfterSeconds = 5;  // real time
  std::string mainMessage = "L'IA semble prendre beaucoup de temps.";
  std::string slowMessage;  // a second line
  FIELDS(PuzzleAISearchOverlay, panelRoot, mainText, slowText, cancelButton, showAfterSeconds, mainMessage, slowMessage)

  static PuzzleAISearchOverlay* GetOrFind();
  void Show(std::function<void()> onCancel);
  void Hide();

  void Created() override;
  void Destroyed() override;

 private:
  void OnCancelClicked();
  Sequence ShowAfterDelay();

  static inline Ref<PuzzleAISearchOverlay> _instance;
  std::function<void()> _onCancel;
  engine::SequenceHandle _showing;
};

class OpponentSearch {
 public:
  void Begin(const content::PuzzleSO& puzzle, const GameState& start);  // a puzzle
  void SeeTurn(const GameState& after) { _thinking->opponent.SeeTurn(after); }

  // Afterwards `plan` holds the answer; none when the search was called off or failed.
  Sequence FindPlan(const GameState* state, core::PlayerActions playerPlan, int turn);
  std::optional<core::PlayerActions> plan;
  void Cancel();

  // Around every search: the clock of a sprint stands still.
  std::function<void()> onSearchBegins, onSearchEnds;

 private:
  // What the other thread reads. A search that was called off may outlive its puzzle.
  struct Thinking {
    const content::PuzzleSO puzzle;
    content::PuzzleOpponent opponent;
    Thinking(const content::PuzzleSO& played, const GameState& start) : puzzle(played), opponent(puzzle, start) {}
  };
  Sequence AwaitSearch(std::string name);

  std::shared_ptr<Thinking> _thinking;
  base::Job<core::PlayerActions> _search;
  bool _isCalledOff = false;  // also when it ended at the same time
};

}  // namespace match
