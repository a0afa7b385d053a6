#pragma once
// Opens the editor when the scene "Game" was loaded for it. Other matches never pay for its panels.

#include "features/common.h"

namespace features {

class PuzzleEditorBootstrapper : public Component {
 public:
  static constexpr int stepOrder = -50;  // before those who ask which kind of match this is

  std::string editorUI;  // the path of its template
  bool forceEditorOnPlay = false;
  FIELDS(PuzzleEditorBootstrapper, editorUI, forceEditorOnPlay)

  void Started() override;
  void Destroyed() override;

 private:
  bool _hasOpened = false;
};

}  // namespace features
