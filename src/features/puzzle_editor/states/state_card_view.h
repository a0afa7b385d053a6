#pragma once
// One state of the selected pawn.

#include <map>

#include "features/puzzle_editor/editor_part.h"
#include "features/puzzle_editor/states/state_settings_view.h"

namespace features {

// How long states lasted before they were made endless: by team, champion and type.
using FiniteDurations = std::map<std::tuple<bool, std::string, core::StatusEffectType>, int>;

struct PuzzleStateCardView : EditorPart {
  Ref<PuzzleStateSettingsView> settings;
  Ref<Button> removeButton;
  FIELDS(PuzzleStateCardView, settings, removeButton)

  void Show(int index, FiniteDurations& durations);  // once; they must outlive the card
};

}  // namespace features
