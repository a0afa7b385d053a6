#pragma once
// All canvases of a world: what they show, from back to front, and what lies under a pointer.

#include <vector>

#include "engine/graphics/batch.h"
#include "engine/ui/canvas.h"

namespace engine {

struct Clip;
struct Group;

// Gets the pictures of all that will show on and below this part, which is transparent yet. Whoever opens a page waits
// for this before it fades in.
Sequence FetchPictures(Part part);

// Whether one of two objects lies over the other on the screen, as they are drawn.
bool LiesOver(const Object& upper, const Object& lower);

class Canvases {
 public:
  explicit Canvases(World& world);  // world.System<Canvases>() draws in every frame from then on
  ~Canvases() { _screenChanged.Disconnect(); }

  void Fit();   // to the screen
  void Draw();
  bool IsDrawn() const;  // else nobody looks
  bool FetchPictures(const Object& root);  // of all on and below it; true once they are there
  // Pointer targets at a point of the screen, topmost first. The list is reused.
  void FindHits(Vec2 pixel, std::vector<Graphic*>& hits);

 private:
  // Lists in which a thing comes after those that it lies in. Entry 0 is the screen itself.
  struct CanvasEntry {
    Canvas* canvas = nullptr;
    std::uint32_t outer = 0;
    bool ownOrder = true;
    std::int32_t order = 0;
    bool takesPointer = true;
  };
  struct ClipEntry {
    Clip* clip = nullptr;
    std::uint32_t outer = 0;
    ClipId id = 0;
    Rect pixels;  // that it may show
  };
  struct GroupEntry {
    Group* group = nullptr;
    std::uint32_t outer = 0;
    float alpha = 1;
    bool blocksPointer = true;
  };
  struct ShadeEntry {
    Graphic* graphic = nullptr;
    std::uint32_t outer = 0;
    Color shade;
  };
  struct Place {
    std::uint32_t canvas = 0, clip = 0, group = 0, shade = 0;
  };
  struct Item : Place {
    Graphic* graphic;
    std::int32_t order;  // of its canvas
    std::uint32_t index; // in the hierarchy
  };

  void Refresh();
  void Collect(Object& object, Place place);
  void PutLastBelow(const Object& object);
  void ReadCanvases();
  void ReadGroups();
  void ReadShades();
  void AddClips(Batch& batch);
  bool IsHit(const Item& item, Vec2 pixel) const;

  World& _world;
  base::Connection _screenChanged;
  std::vector<CanvasEntry> _canvases;
  std::vector<ClipEntry> _clips;
  std::vector<GroupEntry> _groups;
  std::vector<ShadeEntry> _shades;
  std::vector<Item> _items;  // back to front
  std::uint32_t _treeVersion = 0;
  std::int64_t _drawnFrame = -2;
};

}  // namespace engine
