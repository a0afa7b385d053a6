/*
 * Flattens the active canvases of a world into lists that drawing, picture loading and hit tests
 * all walk. Refresh rebuilds the lists when the tree or a canvas's ownOrder has changed, and
 * rereads orders and groups on every call, so each user calls it first. Entries name their outer
 * entry by index and come after it, which lets one forward pass hand values down. Draw walks the
 * items from back to front, FindHits from the end.
 */
#include "engine/ui/canvases.h"

#include <algorithm>
#include <limits>

#include "base/maths.h"
#include "engine/graphics/drawn_size.h"
#include "engine/graphics/painter.h"
#include "engine/graphics/screen.h"
#include "engine/graphics/texture_memory.h"
#include "engine/objects/world.h"
#include "engine/ui/clip.h"
#include "engine/ui/group.h"
#include "engine/ui/mesh_effects.h"

namespace engine {
namespace {

// Rectangles that don't meet give a negative width or height, which IsEmpty counts as empty.
Rect Common(const Rect& a, const Rect& b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::min(a.Right(), b.Right()) - x, std::min(a.Top(), b.Top()) - y};
}

bool IsEmpty(const Rect& rect) { return rect.width <= 0 || rect.height <= 0; }

bool IsOnOrBelow(const Object& object, const Object& root) {
  const Object* at = &object;
  while (at && at != &root) at = at->Parent();
  return at != nullptr;
}

// That of the canvas which it is drawn with. What lies in none lies below them all.
std::int32_t OrderOf(const Object& object) {
  auto* canvas = object.InParents<Canvas>(Inactive::Include);
  // Canvases without an order of their own defer to the next one outwards; a root's order counts
  // whatever its ownOrder says.
  while (canvas && !canvas->ownOrder && !canvas->IsRoot())
    canvas = canvas->object().Parent()->InParents<Canvas>(Inactive::Include);
  return canvas ? canvas->order : std::numeric_limits<std::int32_t>::min();
}

}  // namespace

bool LiesOver(const Object& upper, const Object& lower) {
  std::int32_t above = OrderOf(upper), below = OrderOf(lower);
  // With equal orders, what comes later in the hierarchy lies on top.
  return above != below ? above > below : Precedes(lower, upper);
}

Canvases::Canvases(World& world) : _world(world) {
  world.System<Painter>();  // the world lies below all canvases
  _screenChanged = ScreenChanged().Connect([this] { Fit(); });
  world.frame().At(
      Step::Layout, [this] { Fit(); }, -1);
  world.frame().At(
      Step::Draw, [this] { Draw(); }, 1);
}

void Canvases::Fit() {
  Refresh();
  for (const CanvasEntry& entry : _canvases)
    if (entry.canvas && !entry.outer) entry.canvas->Fit();
}

// --- what there is ---

void Canvases::Refresh() {
  bool isNew = _treeVersion != _world.TreeVersion();
  // A change of ownOrder is found by comparing with the copy made in Collect. The loop is skipped
  // once the tree has changed, because the stored canvas pointers may be stale by then.
  for (std::size_t i = 1; i < _canvases.size() && !isNew; ++i)
    isNew = _canvases[i].ownOrder != _canvases[i].canvas->ownOrder;
  if (isNew) {
    _treeVersion = _world.TreeVersion();
    // Each list keeps an entry 0 with default values, so an outer index of 0 ends a chain without
    // special cases.
    _canvases.assign(1, {});
    _clips.assign(1, {});
    _groups.assign(1, {});
    _shades.assign(1, {});
    _items.clear();
    for (Canvas* canvas : _world.All<Canvas>())
      if (canvas->IsRoot()) Collect(canvas->object(), {});
  }
  ReadCanvases();
  ReadGroups();
}

// Walks depth first. The place is passed by value, so what an object adds reaches its children but
// not its siblings.
void Canvases::Collect(Object& object, Place place) {
  if (!object.IsActive()) return;
  auto next = [](const auto& list) { return static_cast<std::uint32_t>(list.size()); };
  Canvas* canvas = nullptr;
  Clip* clip = nullptr;
  Group* group = nullptr;
  // A canvas is noted even when it is off, because that hides everything below it. A clip or group
  // that is off just has no effect.
  for (const auto& component : object.Components()) {
    if (auto* found = As<Canvas>(component.get())) canvas = found;
    if (!component->IsOn()) continue;
    if (auto* found = As<Clip>(component.get())) clip = found;
    else if (auto* found = As<Group>(component.get())) group = found;
  }
  if (canvas) {
    if (!canvas->IsOn()) return;
    bool isInside = place.canvas != 0;
    _canvases.push_back({canvas, place.canvas, canvas->ownOrder});
    place.canvas = next(_canvases) - 1;
    // Clip 0 is the whole screen.
    if (isInside && canvas->ownOrder) place.clip = 0;  // what rises above a window may reach beyond it
  }
  if (group) {
    _groups.push_back({group, place.group});
    place.group = next(_groups) - 1;
  }
  for (const auto& component : object.Components())
    if (component->IsOn())
      if (auto* graphic = As<Graphic>(component.get())) {
        // Shades chain through the graphics of one object too: a second graphic has the first as
        // its outer one.
        _shades.push_back({graphic, place.shade});
        place.shade = next(_shades) - 1;
        _items.push_back({place, graphic, 0, next(_items)});
        if (As<Outline>(graphic)) PutLastBelow(object);
      }
  // Added after the object's own graphics, so the clip cuts the children but not the graphics
  // beside it. The group above was added before them and does cover them.
  if (clip) {
    _clips.push_back({clip, place.clip});
    place.clip = next(_clips) - 1;
  }
  for (Object* child : object.Children()) Collect(*child, place);
}

// An outline lies below the graphics of its object.
void Canvases::PutLastBelow(const Object& object) {
  // Graphics A, B and then an outline become outline, A, B. Only the graphic pointers move; the
  // indices stay ascending, as the order check in ReadCanvases expects.
  for (std::size_t i = _items.size() - 1; i > 0 && &_items[i - 1].graphic->object() == &object; --i)
    std::swap(_items[i].graphic, _items[i - 1].graphic);
}

// Orders change while the tree stays.
void Canvases::ReadCanvases() {
  for (std::size_t i = 1; i < _canvases.size(); ++i) {
    CanvasEntry& entry = _canvases[i];
    // The outer entry comes earlier in the list, so its order is already settled, however deep the
    // nesting.
    entry.order = !entry.outer || entry.ownOrder ? entry.canvas->order : _canvases[entry.outer].order;
    entry.takesPointer = entry.canvas->takesPointer;
  }
  bool isSorted = true;
  for (std::size_t i = 0; i < _items.size(); ++i) {
    _items[i].order = _canvases[_items[i].canvas].order;
    // Sorting is needed only when an order has changed. Indices are unique, so canvases of equal
    // order keep the hierarchy's sequence even though the sort isn't stable.
    isSorted &= i == 0 || _items[i - 1].order < _items[i].order ||
                (_items[i - 1].order == _items[i].order && _items[i - 1].index < _items[i].index);
  }
  if (!isSorted) std::ranges::sort(_items, {}, [](const Item& item) { return std::pair(item.order, item.index); });
}

void Canvases::ReadGroups() {
  for (std::size_t i = 1; i < _groups.size(); ++i) {
    GroupEntry& entry = _groups[i];
    // A group that stands alone starts from entry 0 instead of its surroundings: alpha 0.5 inside
    // a group of 0.5 gives 0.25, but 0.5 when alone.
    const GroupEntry& outer = _groups[entry.group->isAlone ? 0 : entry.outer];
    entry.alpha = outer.alpha * base::Clamp01(entry.group->alpha);
    entry.blocksPointer = outer.blocksPointer && entry.group->blocksPointer;
  }
}

// Multiplies each graphic's shade into those below it. Only drawing needs this, so Refresh leaves
// it out.
void Canvases::ReadShades() {
  for (std::size_t i = 1; i < _shades.size(); ++i)
    _shades[i].shade = _shades[_shades[i].outer].shade * _shades[i].graphic->shade;
}

// --- drawing ---

void Canvases::AddClips(Batch& batch) {
  _clips[0].pixels = {0, 0, CurrentScreen().size.x, CurrentScreen().size.y};
  for (std::size_t i = 1; i < _clips.size(); ++i) {
    ClipEntry& entry = _clips[i];
    const ClipEntry& outer = _clips[entry.outer];
    ClipArea area = entry.clip->Area();
    // These are upright bounds in pixels, good enough to skip what can't show. The batch gets the
    // exact area, which may be turned.
    entry.pixels = Common(outer.pixels, BoundsOf(area.rect, area.place));
    entry.id = batch.AddClip(area, outer.id);
  }
}

// Accepts the previous frame as well, since callers may ask before this frame's Draw has run. The
// initial -2 makes it false in frame 0.
bool Canvases::IsDrawn() const { return _drawnFrame >= _world.clock().frame - 1; }

void Canvases::Draw() {
  _drawnFrame = _world.clock().frame;
  Refresh();
  if (_items.empty()) return;
  ReadShades();
  Batch& batch = _world.System<Painter>().batch();
  batch.Begin({.size = CurrentScreen().size, .time = _world.clock().realTime});
  AddClips(batch);
  for (const Item& item : _items) {
    Graphic& graphic = *item.graphic;
    Color tint = graphic.Tint() * _shades[item.shade].shade;
    tint.a *= _groups[item.group].alpha;
    const ClipEntry& clip = _clips[item.clip];
    if (!graphic.isVisible || tint.a <= 0 || IsEmpty(clip.pixels)) continue;
    Affine place = graphic.transform().ToWorld().Flat();
    // A graphic that is flat or wholly outside its clip's bounds is skipped, and its seen frame
    // stays as it was.
    if (place.Determinant() == 0 || IsEmpty(Common(clip.pixels, BoundsOf(graphic.LocalBounds(), place)))) continue;
    batch.Draw(graphic._mesh, place, {.tint = tint, .clip = clip.id, .own = &graphic.own});
    graphic._seenFrame = _world.clock().frame;
  }
  batch.End();
}

// Ignores tint and group alpha, because the part is still transparent while its pictures load. The
// batch is begun only so that AddClips can work out the clip bounds.
bool Canvases::FetchPictures(const Object& root) {
  Refresh();
  Batch& batch = _world.System<Painter>().batch();
  batch.Begin({.size = CurrentScreen().size});
  AddClips(batch);
  bool areThere = true;
  for (const Item& item : _items) {
    if (!item.graphic->isVisible || IsEmpty(_clips[item.clip].pixels) || !IsOnOrBelow(item.graphic->object(), root))
      continue;
    Affine place = item.graphic->transform().ToWorld().Flat();
    bool isSeen = !IsEmpty(Common(_clips[item.clip].pixels, BoundsOf(item.graphic->LocalBounds(), place)));
    // No early exit at the first missing picture: each visible graphic is asked in the same pass,
    // so they can load side by side.
    if (isSeen) areThere &= FetchTextures(item.graphic->CurrentMesh(), place);
  }
  return areThere;
}

Sequence FetchPictures(Part part) {
  if (!part || !part->world().System<Canvases>().IsDrawn()) co_return;
  TextureMemory::Cover unseen;
  co_await AfterDraw();  // laid out by then
  // The part is tested anew at each check, so the wait also ends when the part is destroyed.
  co_await Until([part] { return !part || part->world().System<Canvases>().FetchPictures(*part.Get()); });
}

// --- pointers ---

void Canvases::FindHits(Vec2 pixel, std::vector<Graphic*>& hits) {
  hits.clear();
  Refresh();
  // Items are sorted from back to front, so walking backwards yields the topmost hit first.
  for (std::size_t i = _items.size(); i-- > 0;)
    if (IsHit(_items[i], pixel)) hits.push_back(_items[i].graphic);
}

bool Canvases::IsHit(const Item& item, Vec2 pixel) const {
  const Graphic& graphic = *item.graphic;
  if (!graphic.isPointerTarget || !_canvases[item.canvas].takesPointer || !_groups[item.group].blocksPointer)
    return false;
  auto point = ScreenToLocal(graphic.object(), pixel);
  if (!point || !graphic.IsHit(*point)) return false;
  // Here the pixel is tested against each clip outwards, not against the rough bounds. Entry 0 has
  // no clip object, so the loop must stop before it.
  for (std::uint32_t clip = item.clip; clip; clip = _clips[clip].outer)
    if (!_clips[clip].clip->Contains(pixel)) return false;
  return true;
}

}  // namespace engine
