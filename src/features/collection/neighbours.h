#pragma once
// What the collection needs of the screens around it. Each may be missing.

#include "content/pawns/pawn_so.h"
#include "engine/assets/template.h"
#include "features/common.h"

namespace features {

// Found in the world, also while it is inactive.
struct ThroneRoomReturn {
  virtual void ReturnFromCollection() = 0;

 protected:
  ~ThroneRoomReturn() = default;
};

// The button behind the champion's name that leads to its voice lines.
struct VoiceEntrance {
  static inline std::function<Ref<engine::Template>()> Template;  // whose root carries one

  virtual void Refresh(const content::PawnSO* champion, bool owned) = 0;
  virtual void PlaceAfter(Ref<Text> nameText) = 0;

 protected:
  ~VoiceEntrance() = default;
};

}  // namespace features
