/*
 * Turns nested clip areas into records for a uniform buffer. `Add` works out a clip against those
 * around it and returns its index in `_areas`; `Slot` copies the finished record into `_slots`
 * once the clip is needed, and `Upload` sends the slots. Index 0 in both lists is a blank entry
 * that stands for no clip, so the walks outwards end there. Ask `HasRoomFor` before `Slot`, and
 * call `Upload` after the last `Slot`, or the buffer lacks the new records.
 */
#include "engine/graphics/clips.h"

#include <GLES3/gl3.h>

#include <algorithm>
#include <cmath>

#include "engine/graphics/context.h"
#include "engine/graphics/sprite.h"

namespace engine {
namespace {

constexpr std::size_t slotCount = 160;

// Rectangles that don't meet give a width or height of 0 rather than a negative one, and `Add`
// then leaves the clip showing nothing.
Rect Common(const Rect& a, const Rect& b) {
  float x = std::max(a.x, b.x), y = std::max(a.y, b.y);
  return {x, y, std::max(0.0f, std::min(a.Right(), b.Right()) - x), std::max(0.0f, std::min(a.Top(), b.Top()) - y)};
}

// The outer rectangle as the inner one sees it; none when they are turned against each other.
std::optional<Rect> Seen(const Rect& outer, const Affine& toInner) {
  constexpr float straight = 1e-4f;
  if (std::abs(toInner.b) > straight || std::abs(toInner.c) > straight) return std::nullopt;
  Vec2 a = toInner.Apply(outer.Min()), b = toInner.Apply({outer.Right(), outer.Top()});
  return Rect{std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

}  // namespace

// Ids handed out before this are void afterwards. The areas shrink first, so that `ClearSlots`
// only has the blank one left to reset.
void Clips::Clear() {
  _areas.resize(1);
  ClearSlots();
}

ClipId Clips::Add(const ClipArea& from, const Affine& toPixels, ClipId outer) {
  Area area{.place = toPixels * from.place, .rect = from.rect, .outer = outer};
  area.plain = from.softness == Edges{} && !from.shape;
  // A list inside a window needs one test, not two, as long as both stand straight.
  while (area.outer && area.plain && _areas[area.outer].plain) {
    // Inner inverse times outer place leads from the outer clip's space through pixels into the
    // inner one's. With equal places, an outer x range of 0 to 100 and an inner one of 50 to 150
    // leave 50 to 100, and the outer clip drops out of the chain.
    auto seen = Seen(_areas[area.outer].rect, area.place.Inverse() * _areas[area.outer].place);
    if (!seen) break;
    area.rect = Common(area.rect, *seen);
    area.outer = _areas[area.outer].outer;
  }
  area.shapes = _areas[area.outer].shapes;

  const Rect& r = area.rect;
  Record& record = area.record;
  // The axes are still zero here, so each pixel lands on (-1, -1), outside the unit square. Empty
  // rectangles and places that can't be inverted stay this way.
  record.rest = {-1, -1, 0, -1};  // shows nothing
  if (r.width > 0 && r.height > 0 && area.place.Determinant() != 0) {
    // Maps pixels to 0..1 across the rectangle. In its own space, x = 10 with a width of 20 gives
    // a scale of 0.05 and an offset of -0.5, so 10 becomes 0 and 30 becomes 1.
    Affine toArea = Affine{1 / r.width, 0, 0, 1 / r.height, -r.x / r.width, -r.y / r.height} * area.place.Inverse();
    record.axes = {toArea.a, toArea.b, toArea.c, toArea.d};
    record.rest = {toArea.tx, toArea.ty, 0, -1};
    record.soft = {from.softness.left / r.width, from.softness.bottom / r.height, from.softness.right / r.width,
                   from.softness.top / r.height};
    if (from.shape) AddShape(area, from);
  }
  _areas.push_back(area);
  return static_cast<ClipId>(_areas.size() - 1);
}

// Divides by the rectangle's sides, so `Add` calls it only once both are known to be positive.
// `area.shapes` must already hold the outer clip's pictures: the same texture shares its entry,
// another one takes the first free entry.
void Clips::AddShape(Area& area, const ClipArea& from) {
  const Sprite& shape = *from.shape;
  const Texture* texture = shape.texture.Get();
  auto unit = std::ranges::find_if(area.shapes, [&](const Texture* taken) { return !taken || taken == texture; });
  if (!texture || unit == area.shapes.end()) return;  // a third picture in one nest: only its rectangle counts
  *unit = texture;
  area.record.rest[3] = static_cast<float>(unit - area.shapes.begin());
  Rect uv = shape.UvOf({0, 0, shape.size.x, shape.size.y});
  area.record.uv = {uv.x, uv.y, uv.width, uv.height};
  const Edges& border = shape.border;
  float fit = from.sliceScale;  // borders that don't fit shrink together
  // With a scale of 1, borders of 30 and 30 on a rectangle 40 wide get a fit of 2/3, so each takes
  // 20, or half the width.
  if (border.Width() > 0) fit = std::min(fit, area.rect.width / border.Width());
  if (border.Height() > 0) fit = std::min(fit, area.rect.height / border.Height());
  Vec2 scale{fit / area.rect.width, fit / area.rect.height};
  area.record.border = {border.left * scale.x, border.bottom * scale.y, border.right * scale.x, border.top * scale.y};
  area.record.slice = {border.left / shape.size.x, border.bottom / shape.size.y, border.right / shape.size.x,
                       border.top / shape.size.y};
}

// Each clip outwards must contain the whole target. Shapes, soft edges and turned clips count as
// cutting, and the small inset keeps rounding at the rim from doing so.
bool Clips::ShowsAll(ClipId clip, Vec2 size) const {
  constexpr float almost = 0.01f;  // of a pixel
  for (; clip; clip = _areas[clip].outer) {
    const Area& area = _areas[clip];
    std::optional<Rect> seen =
        area.plain ? Seen({almost, almost, size.x - 2 * almost, size.y - 2 * almost}, area.place.Inverse())
                   : std::nullopt;
    if (!seen || !area.rect.Contains(seen->Min()) || !area.rect.Contains({seen->Right(), seen->Top()})) return false;
  }
  return true;
}

// Counts the clips of the chain that have no slot yet, since `Slot` places them all. The blank
// slot counts too: 158 slots in use and 2 wanted still fit, 159 and 2 don't.
bool Clips::HasRoomFor(ClipId clip) const {
  std::size_t wanted = 0;
  for (ClipId at = clip; at; at = _areas[at].outer) wanted += _areas[at].slot == 0;
  return _slots.size() + wanted <= slotCount;
}

int Clips::Slot(ClipId clip) {
  if (clip == 0) return 0;
  Area& area = _areas[clip];
  if (area.slot == 0) {
    // The outer clip goes first, because its slot number is part of this record and its push moves
    // the end of `_slots`. The reference to `area` holds meanwhile, as nothing here adds to
    // `_areas`.
    area.record.rest[2] = static_cast<float>(Slot(area.outer));
    area.slot = static_cast<int>(_slots.size());
    _slots.push_back(area.record);
  }
  return area.slot;
}

void Clips::ClearSlots() {
  _slots.resize(1);
  for (Area& area : _areas) area.slot = 0;
}

void Clips::Upload() {
  // A buffer name means nothing in another context, so a new number calls for a new buffer.
  if (_context != ContextNumber()) {
    _context = ContextNumber();
    glGenBuffers(1, &_buffer);
  }
  glBindBufferBase(GL_UNIFORM_BUFFER, 0, _buffer);
  if (_slots.size() == 1) return;
  glBufferData(GL_UNIFORM_BUFFER, slotCount * sizeof(Record), nullptr,
               GL_STREAM_DRAW);  // else it waits for the pass before
  glBufferSubData(GL_UNIFORM_BUFFER, 0, static_cast<GLsizeiptr>(_slots.size() * sizeof(Record)), _slots.data());
}

}  // namespace engine
