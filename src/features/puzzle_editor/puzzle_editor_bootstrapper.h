#pragma once
// Opens the editor when the scene "Game" was loaded for it. Other matches never pay for its panels.

#include "features/common.h"

namespace features {

struct PuzzleEditorBootstrapper : Component {
  static constexpr int stepOrder = -50;  // before those who ask which kind of match this is

  std::string editorUI;  // the path of its template
  bool forceEditorOnPlay = false;
  FIELDS(PuzzleEditorBootstrapper, editorUI, forceEditorOnPlay)

  void Started() override;
};

}  // namespace features
