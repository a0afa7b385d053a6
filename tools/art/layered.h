#pragma once
// Borders and plates: drawings in which some groups move, and which the game therefore gets in layers.
//
//   <g move="spin" dur="8" around="0 -60" delay="1" alt="yes">     the moves are those of "ui/identity/layers.cpp"
//
// A group with a move inside hands on only its place and its delay, no colours or clips. What layers share, such as
// gradients, stands in <defs>.

#include "atlas.h"
#include "drawing.h"

namespace art {

struct LayeredOutput {
  std::string root, folder;
  float scale;
  Atlas& thumbs;  // lists show many, so these share a page; everything else has one for each drawing
};

// Drawn around the avatar's middle.
void BakeBorder(const Artist& artist, const std::string& kind, const LayeredOutput& to);
// Drawn from the block's upper left corner. What moves lies over the rest, and only on animated plates.
void BakePlate(const Artist& artist, const Artist& redArtist, const std::string& kind, const LayeredOutput& to);

}  // namespace art
