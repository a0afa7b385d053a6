#include "features/puzzle_editor/states/state_card_view.h"

namespace features {

void PuzzleStateCardView::Show(int index, FiniteDurations& durations) {
  auto record = [this, index]() -> core::PuzzleStatusEffectData& {
    return session().GetSelectedPawn()->StatusEffects[static_cast<std::size_t>(index)];
  };
  const core::PuzzleStatusEffectData& state = record();

  WhenClicked(removeButton, *this, [this, index] { session().RemoveState(index); });
  if (!settings) return;
  int& lastFinite = durations[{session().Selection().isPlayer, session().GetSelectedPawn()->PawnId, state.Type}];
  bool isInfinite = state.RemainingTurns < 0;
  settings->Show({state.Type, state.Value, isInfinite ? std::max(1, lastFinite) : state.RemainingTurns, isInfinite});
  WhileAlive(settings->edited, [this, record, &lastFinite](const PuzzleStateSettingsView::Setting& setting) {
    record().Value = setting.value;
    record().RemainingTurns = setting.Turns();
    lastFinite = setting.duration;
    session().OnStatesEdited();
  });
}

}  // namespace features
