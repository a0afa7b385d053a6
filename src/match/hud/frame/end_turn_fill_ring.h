#pragma once
// The ring around the button that ends the turn: half full when one side is ready, full when both are.

#include "engine/ui/picture.h"
#include "match/common.h"

namespace match {

class EndTurnFillRing : public Component {
 public:
  Ref<engine::Picture> firstPart, fullPart;
  float fillSeconds = 0.5f;
  float emptySeconds = 0.5f;   // 0 or less: as long as it takes to fill
  float handoffFill = 0.75f;   // of the first part, before the other begins to fill
  float handoffEmpty = 0.25f;  // of the full part, before the first one moves
  bool firstPartFollowsAnyPlayer = true;  // also an opponent who is ready first
  FIELDS(EndTurnFillRing, firstPart, fullPart, fillSeconds, emptySeconds, handoffFill, handoffEmpty,
         firstPartFollowsAnyPlayer)

  void SetStage(int stage);  // 0 to 2
  void ResetImmediate();

  void Enabled() override { ResetImmediate(); }
  void Frame() override;

 private:
  int _stage = 0;
};

}  // namespace match
