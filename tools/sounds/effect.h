#pragma once
// Recipes of short sounds.
//
//   orbCollect  loud -22 room 0.8       how loud, in LUFS; how long its room rings
//     bell E6 B6 every 0.07 room 0.3    an instrument, its notes, and what differs from its usual tone
//     hiss 4000>8000 length 0.1         hertz do as well; ">" slides

#include "band.h"
#include "mix.h"

namespace sounds {

Stereo RenderEffect(const Block& recipe, const Band& band);  // at its final loudness

}  // namespace sounds
