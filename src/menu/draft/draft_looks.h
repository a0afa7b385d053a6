#pragma once
// How a champion comes into a side's showcase, and into a slot.

#include "menu/draft/draft_screen_view.h"

namespace menu::looks {

void Settle(const DraftSideView& side);
void ResetFx(const DraftSideView& side);

Sequence Swap(DraftSideView side, bool isRed);
Sequence LockIn(DraftSideView side);  // has no end
Sequence BanReveal(DraftSideView side);  // leaves the side faded out
Sequence PickReveal(DraftSideView side, bool isRed);
Sequence Stamp(Ref<Object> slot);

}  // namespace menu::looks
