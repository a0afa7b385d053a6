#pragma once
// A champion: the shared rig with its own parts, colours and armour.

#include <filesystem>
#include <map>
#include <optional>
#include <string>

#include "drawing.h"
#include "engine/skeleton/rig/skeleton_data.h"
#include "engine/skeleton/rig/skeleton_file.h"

namespace art {

// Something that silver or gold adds. It lies over one of the rig's slots in each view, on any bone.
struct PieceFile {
  std::string on;     // bone, and where on it: "head 0 40"
  std::string over;   // slot, without its view; "under" a slot instead puts it behind
  std::string under;
  std::string view;   // "front" or "back" for a piece that only one of them shows
  FIELDS(PieceFile, on, over, under, view)
};

// Where it is at home, and what it does there: its large pictures.
struct HomeFile {
  std::string scene = "court";  // a drawing
  std::string pose = "SPECIAL";
  float at = 0.34f;             // of the animation
  FIELDS(HomeFile, scene, pose, at)
};

struct SkinFile {
  Palette::Colors colors;
  base::OrderedMap<std::string> parts;  // drawings that take the place of others
  float alpha = 1;                      // below 1 for a ghost
  std::optional<HomeFile> home;         // none: the figure's
  FIELDS(SkinFile, colors, parts, alpha, home)
};

struct FigureFile {
  std::string rig = "pawn";  // a file of "rigs"; only pawns stand on boards
  float size = 1;    // of everything
  float height = 1;  // of the rig: how long legs and body are
  float width = 1;   // how far arms and legs are apart
  float swing = 1;
  Palette::Colors colors;
  base::OrderedMap<std::string> bones;  // that stand elsewhere than in the rig
  base::OrderedMap<PieceFile> pieces;   // by drawing: the levels' and others
  base::OrderedMap<engine::SlotFile> slots;  // further ones, in front of the back view and behind the front view
  base::OrderedMap<SkinFile> skins;
  HomeFile home;
  FIELDS(FigureFile, rig, size, height, width, swing, colors, bones, pieces, slots, skins, home)
};

// One skin of a figure, painted.
struct Figure {
  std::string name;
  engine::SkeletonFile skeleton;                 // its pictures are named as in `pictures`
  std::map<std::string, Raster> pictures;        // y down
  std::shared_ptr<const engine::SkeletonData> data;
};

// The pictures as a skeleton wants to know them. The figure has to outlive it.
engine::SkeletonData::FindPicture PicturesOf(const Figure& figure);

struct FigureSource {
  std::filesystem::path assets;                  // the folder with the rig, the shared parts and all figures
  std::string id;
  FigureFile file;

  static FigureSource Read(const std::filesystem::path& assets, const std::string& id);
  Palette Colors(const std::string& skin) const;
  Figure Paint(const std::string& skin, float scale = 1) const;
  const HomeFile& HomeOf(const std::string& skin) const;
  Raster PaintScene(const std::string& skin, float scale) const;
};

}  // namespace art
