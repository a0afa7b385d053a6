#pragma once
// A skeleton as it is written by hand. Lengths are pixels of the drawings, angles degrees, y points up.
//
//   {"bones": {"root": "", "arm": "root 12 80"},
//    "slots": {"arm": {"on": "arm", "picture": "orb/arm"}},
//    "animations": {"wave": {"length": 0.6,
//      "bones": {"arm": "turn 0:0 .2:-20 out .4:70 .6:0 ; scale 0:1 .4:1.1,0.9 .6:1"},
//      "slots": {"arm": "alpha 0:0 .1:1"},
//      "events": "swish:.2"}}}

#include <optional>
#include <string>
#include <vector>

#include "base/containers.h"
#include "base/descriptor.h"

namespace engine {

struct SlotFile {
  std::string on;                                // its bone
  std::string picture;                           // the attachment named like the slot
  base::OrderedMap<std::string> pictures;        // further attachments by name
  std::optional<std::string> shows;              // at first; the first attachment unless given, none when empty
  std::string color = "#FFFFFF";
  FIELDS(SlotFile, on, picture, pictures, shows, color)
};

// Bone tracks: turn, x, y, at (x,y), scale (one number or x,y). Turns and places count from the set-up pose,
// scales multiply it. Slot tracks: alpha, color, fade (times the set-up colour), show (attachment names, "-" for none).
// Several tracks are parted by ";". A slot may be written "front/*" for all whose names begin so.
struct AnimationFile {
  std::string from;  // an earlier animation that goes on below this one
  std::vector<std::string> layers;  // laid over it
  float length = 0;  // the last key's time unless given
  base::OrderedMap<std::string> bones;
  base::OrderedMap<std::string> slots;
  std::string events;  // "name:time", names may hold spaces, parted by ";"
  FIELDS(AnimationFile, from, layers, length, bones, slots, events)
};

// One of the forms in which every animation exists: its longer name and what is laid over it.
struct VariantFile {
  std::string prefix, suffix;
  std::vector<std::string> layers;
  FIELDS(VariantFile, prefix, suffix, layers)
};

struct SkeletonFile {
  float mix = 0;  // seconds from one animation to the next where nobody says otherwise
  float swing = 1;  // how far turns go
  base::OrderedMap<std::string> bones;  // "parent x y [turn N] [scale N]", parents first, "-" for none
  base::OrderedMap<SlotFile> slots;  // from back to front
  base::OrderedMap<base::OrderedMap<base::OrderedMap<std::string>>> skins;  // skin, slot, attachment: picture
  base::OrderedMap<AnimationFile> animations;
  base::OrderedMap<AnimationFile> layers;
  std::vector<std::vector<VariantFile>> variants;  // each group multiplies: four facings, then visible or not
  FIELDS(SkeletonFile, mix, swing, bones, slots, skins, animations, layers, variants)
};

}  // namespace engine
