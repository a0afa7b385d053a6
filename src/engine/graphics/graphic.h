#pragma once
// What an object shows: the base of pictures, texts, skeletons and lines, in the world and on canvases.

#include "engine/graphics/material.h"
#include "engine/graphics/mesh.h"
#include "engine/objects/component.h"

namespace engine {

// A component that draws the graphics below it by itself, in hierarchy order: a canvas. Cameras leave those out.
struct GraphicHost {
 protected:
  ~GraphicHost() = default;
};

// A component beside a graphic that bends or replaces its finished mesh. It calls the graphic's `MarkMesh` whenever it
// would do so differently, also when it is switched. Clips keep the shape from before.
struct MeshModifier {
  virtual void Modify(Mesh& mesh, const Rect& rect) = 0;

 protected:
  ~MeshModifier() = default;
};

// A graphic fills its mesh with white vertices; its colour comes in when it is drawn, so fading costs nothing.
// Fields may be written at any time: before drawing, `HasChanged` tells whether the mesh still shows them.
//
//   struct Plate : Graphic {
//     Ref<Sprite> sprite;
//     FIELDS_AFTER(Graphic, Plate, sprite)
//
//    protected:
//     bool HasChanged() override { return std::exchange(_shown, sprite) != sprite; }
//     void Fill(Mesh& mesh) override {
//       if (!sprite) return;
//       mesh.Use(sprite->texture, material);
//       mesh.AddQuad(transform().Rect(), sprite->Uv(), {});
//     }
//    private:
//     Ref<Sprite> _shown;
//   };
class Graphic : public Component {
 public:
  Color color;
  Ref<Material> material;        // none: the plain one, or what the kind of graphic wants
  bool isVisible = true;         // off: enabled, but not drawn
  bool isPointerTarget = true;   // on canvases
  base::Name sortingLayer;       // in the world: layers first, then orders, then the newer on top
  std::int32_t sortingOrder = 0;
  FIELDS(Graphic, color, material, isVisible, isPointerTarget, sortingLayer, sortingOrder)

  Graphic();
  Properties own;                // values that stand before the material's, for this graphic alone
  Color shade;                   // on canvases, tints it and all below it: controls show their state so

  const Mesh& CurrentMesh();     // filled anew if need be
  std::uint32_t MeshNumber() const { return _meshNumber; }  // grows whenever it is filled
  void MarkMesh() { _isStale = true; }
  virtual Color Tint() const { return color; }
  Rect LocalBounds() { return CurrentMesh(), _bounds; }
  Rect WorldBounds();
  virtual bool IsHit(Vec2 point) const;  // on canvases, by a pointer at this place of its rectangle's space
  bool IsInWorld() const;        // not on a canvas
  bool IsSeen() const;           // it was in view when the world was last drawn
  std::uint64_t Serial() const { return _serial; }  // grows from one graphic to the next

 protected:
  virtual void Fill(Mesh& mesh) = 0;
  virtual bool HasChanged() { return false; }

 private:
  friend class Canvases;
  friend class Painter;
  void Refresh();

  Mesh _mesh;
  Rect _bounds;
  std::uint64_t _filledWith = 0;  // the material's id while it lived
  std::uint64_t _serial;
  std::int64_t _seenFrame = -1;
  std::uint32_t _meshNumber = 0;
  bool _isStale = true;
};

void SetColor(Ref<Graphic> graphic, Color color);
void SetTint(Ref<Graphic> graphic, Color color);   // keeps its alpha
void SetAlpha(Ref<Graphic> graphic, float alpha);
void SetOrder(Ref<Graphic> graphic, int order);

Rect BoundsOf(const Rect& rect, const Affine& place);
std::uint64_t NextSerial();

// The order of sorting layers, from back to front. Others count as the first.
void SetSortingLayers(std::vector<base::Name> layers);
int SortingLayerIndex(base::Name layer);

}  // namespace engine
