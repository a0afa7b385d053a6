#pragma once
// Decides what the two large pictures of the draft show: the choice in hand, what was just revealed, or the last pick.

#include "menu/draft/draft_screen_fx.h"
#include "menu/draft/draft_sides.h"

namespace menu {

struct DraftChoice {
  base::Name pawnId;  // pointed at in this phase
  bool isSubmitted = false;
};

class DraftShowcases {
 public:
  Ref<DraftScreenFx> fx;  // one of the two
  Ref<OlderDraftView> older;

  void Begin(const DraftSides& draft, bool isReadOnly);
  void Follow(const DraftSides& before, const DraftSides& after);
  void Show(const DraftSides& draft, const DraftChoice& choice);
  float RevealSecondsLeft() const;

 private:
  using Look = DraftScreenFx::Look;
  void Reveal(const DraftSides& draft, Look look);
  void ShowChoice(const DraftSides& draft, const DraftChoice& choice);
  void ShowLastPick(const DraftSides& draft, bool isRed);

  std::array<base::Name, 2> _lastValidated;  // blue, red
  std::optional<Look> _pendingReveal;
  double _revealUntil = 0;
  bool _isReadOnly = false;
};

}  // namespace menu
