#pragma once
// Opens the editor when the scene "Game" was loaded for it. Other matches never pay for its panels.

#include "features/common.h"
#include "match/orchestration/match_bootstrapper.h"

namespace features {

class PuzzleEditorBootstrapper : public match::MatchBootstrapper {
 public:
  std::string editorUI;  // the path of its template
  bool forceEditorOnPlay = false;
  FIELDS(PuzzleEditorBootstrapper, editorUI, forceEditorOnPlay)

  match::GameMode Mode() const override { return match::GameMode::PuzzleEdit; }
  void Created() override;
  void Begin() override;
};

}  // namespace features
