#pragma once
// How borders and plates are put together of pictures. The art tool writes these files. Here y points down.

#include <optional>
#include <string>
#include <vector>

#include "base/descriptor.h"

namespace content {

struct LayerStep {
  std::string op;  // "translate" and "scale" by x and y; "rotate" by a degrees clockwise, around cx and cy
  float x = 0, y = 0, a = 0, cx = 0, cy = 0;
  FIELDS(LayerStep, op, x, y, a, cx, cy)
};

struct LayerMotion {
  std::string type;
  float px = 0, py = 0;  // what it turns and grows around
  float dur = 1, delay = 0;
  bool alt = false;  // every other time backwards
  FIELDS(LayerMotion, type, px, py, dur, delay, alt)
};

struct LayerItem {
  std::string t;  // "img": a picture, from its upper left corner; anything else is a group
  std::string file;
  float x = 0, y = 0, w = 0, h = 0;
  std::vector<LayerStep> ops;
  std::optional<LayerMotion> anim;
  std::vector<LayerItem> children;
  FIELDS(LayerItem, t, file, x, y, w, h, ops, anim, children)
};

struct LayerFile {
  std::vector<LayerItem> tree;
  FIELDS(LayerFile, tree)
};

// Its tree holds what moves over the still picture.
struct PlateFile : LayerFile {
  std::string kind;
  int ppu = 1;                 // pixels of the picture for a unit of the block
  int width = 0, height = 0;   // of the picture
  int blockX = 0, blockY = 0;  // where the block's upper left corner lies in it
  bool animated = false;
  float loop = 0;
  int fps = 0, frames = 0;
  bool hasRed = false;  // a picture of its own for the red side
  bool shape = false;   // and one that tells where the shine shows
  FIELDS_AFTER(LayerFile, PlateFile, kind, ppu, width, height, blockX, blockY, animated, loop, fps, frames, hasRed,
               shape)
};

}  // namespace content
