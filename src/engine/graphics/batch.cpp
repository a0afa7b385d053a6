/*
 * Gathers meshes into few GL calls while keeping what overlaps in order. Between Begin and End,
 * Draw turns vertices into target pixels, appends them to one shared list and puts their indices
 * into a group of the same look; Flush uploads everything and draws group by group. Clips are
 * added after Begin, which forgets the earlier ones, and before the meshes that name them. Flush
 * may also run in the middle of a pass when clip slots run out, so the target is cleared only when
 * it is fresh. The GL buffers belong to one context and are made anew when its number changes.
 */
#include "engine/graphics/batch.h"

#include <GLES3/gl3.h>

#include <array>
#include <cstddef>

#include "engine/graphics/clips.h"
#include "engine/graphics/context.h"
#include "engine/graphics/counters.h"
#include "engine/graphics/drawn_size.h"
#include "engine/graphics/program.h"
#include "engine/graphics/render_texture.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/graphics/texture_memory.h"

namespace engine {
namespace {

// Positions are already in target pixels, so meshes with different transforms fit in one call.
// Weight and clip must stay side by side, because they are sent as one attribute of two floats.
struct Corner {  // a vertex as the graphics processor reads it
  Vec2 position, uv;
  Color color;
  Vec2 uv2, place;
  float weight, clip;
};

// Sharing just an edge is not meeting: 0 to 10 and 10 to 20 stay apart, so neighbouring tiles
// don't hold each other back.
bool Meet(const Rect& a, const Rect& b) { return a.x < b.Right() && b.x < a.Right() && a.y < b.Top() && b.y < a.Top(); }

Rect Around(const Rect& a, const Rect& b) {
  float x = std::min(a.x, b.x), y = std::min(a.y, b.y);
  return {x, y, std::max(a.Right(), b.Right()) - x, std::max(a.Top(), b.Top()) - y};
}

struct Look {
  const Texture* texture = nullptr;
  const Material* material = nullptr;
  const Properties* own = nullptr;
  ClipShapes shapes{};
  bool clipped = false;

  // Becomes the look of both meshes if one call can draw them.
  bool Admit(const Look& other) {
    // All tests come before the first change, so a look that refuses another stays as it was.
    if (texture != other.texture || material != other.material) return false;
    // Own values agree if they are the same object or both are there with equal values. One mesh
    // with them and one without never share a call.
    if (own != other.own && !(own && other.own && own->SameValues(*other.own))) return false;
    // An empty shape slot goes with anything: A in the first slot and B in the second join to hold
    // both, but A and C in the same slot need two calls.
    for (std::size_t i = 0; i < shapes.size(); ++i)
      if (shapes[i] && other.shapes[i] && shapes[i] != other.shapes[i]) return false;
    for (std::size_t i = 0; i < shapes.size(); ++i)
      if (!shapes[i]) shapes[i] = other.shapes[i];
    clipped |= other.clipped;
    return true;
  }
};

// What is drawn in one call: everything of one look that nothing of another look lies between.
struct Group {
  Look look;
  std::vector<std::uint32_t> indices;
  // These may claim more than was drawn but never less. Too much costs an extra call; too little
  // would let a mesh slip beneath something it should hide.
  std::vector<Rect> covered;

  bool Covers(const Rect& rect) const {
    return std::ranges::any_of(covered, [&](const Rect& mine) { return Meet(mine, rect); });
  }
  void Cover(const Rect& rect) {
    if (covered.size() == 48) {  // coarser from here on: neighbours were drawn one after the other
      // Merging in place works because entry i is written after the pairs before it were read: 0
      // and 1 go to 0, 2 and 3 go to 1. The 48 become 24, and the new one makes 25.
      for (std::size_t i = 0; i < 24; ++i) covered[i] = Around(covered[2 * i], covered[2 * i + 1]);
      covered.resize(24);
    }
    covered.push_back(rect);
  }
};

template <class T>
bool IsGone(const Ref<T>& reference) {
  // Tells a reference whose object is no longer there from one left empty. Draw skips a part with
  // the former, while LookOf finds a substitute for the latter.
  return reference.Id() != 0 && !reference;
}

constexpr std::size_t looksBack = 12;  // how many earlier groups a mesh may still join

}  // namespace

struct Batch::State {
  View view;
  Vec2 size;
  std::vector<Corner> corners;
  std::vector<std::uint32_t> indices;
  std::vector<Group> groups;  // kept for the next frame: only the first `groupCount` count
  std::size_t groupCount = 0;
  Clips clips;
  bool isFresh = false;  // nothing was drawn into the target yet
  unsigned context = 0;
  GLuint vertexBuffer = 0, indexBuffer = 0, layout = 0;

  void MakeBuffers();
  Look LookOf(const Mesh::Part& part, const DrawOptions& options) const;
  Rect Covered(std::span<const std::uint32_t> used, std::uint32_t first) const;
  Group& GroupFor(const Look& look, const Rect& covered);
  void PutCorners(const Mesh& mesh, const Affine& toPixels, Color tint, float clip);
  void WantTextures(const Look& look, std::span<const std::uint32_t> used, std::uint32_t first) const;
  std::optional<Color> Background(const Mesh& mesh, const Look& look, ClipId clip, std::uint32_t first) const;
  void BeginAnew(Color background);
  bool FetchTextures() const;
  bool MayGiveUp() const;
  void Flush();
  void BindTarget();
  void DrawGroups();
  void DrawGroup(const Look& look, std::size_t first, std::size_t count);
};

Batch::Batch() : _state(std::make_unique<State>()) {}

Batch::~Batch() {
  State& state = *_state;
  // Buffer names mean something only in the context that made them. In another one the same
  // numbers could belong to something else, so they are deleted only where they were made.
  if (state.context == 0 || state.context != ContextNumber()) return;
  glDeleteBuffers(1, &state.vertexBuffer);
  glDeleteBuffers(1, &state.indexBuffer);
  glDeleteVertexArrays(1, &state.layout);
}

void Batch::Begin(const View& view) {
  _state->view = view;
  _state->size = view.size;
  // Corners and groups need no clearing here, since the Flush in End has left them empty.
  _state->isFresh = true;
  _state->clips.Clear();
}

ClipId Batch::AddClip(const ClipArea& area, ClipId outer) {
  return _state->clips.Add(area, _state->view.toPixels, outer);
}

bool Batch::Draw(const Mesh& mesh, const Affine& place, const DrawOptions& options) {
  State& state = *_state;
  if (mesh.Empty() || options.tint.a <= 0) return false;
  // This must come before the next line, because Flush empties the corners and would leave `first`
  // pointing past them.
  if (!state.clips.HasRoomFor(options.clip)) state.Flush();
  auto first = static_cast<std::uint32_t>(state.corners.size());
  // Corners for the whole mesh go in before it is known whether any part shows, as the bounds are
  // measured on the moved positions.
  state.PutCorners(mesh, state.view.toPixels * place, options.tint, static_cast<float>(state.clips.Slot(options.clip)));
  bool isSeen = false;
  for (const Mesh::Part& part : mesh.parts) {
    if (part.count == 0 || IsGone(part.texture) || IsGone(part.material)) continue;
    std::span corners(mesh.indices.data() + part.first, part.count);
    Rect covered = state.Covered(corners, first);
    if (!Meet(covered, {0, 0, state.size.x, state.size.y})) continue;
    isSeen = true;
    Look look = state.LookOf(part, options);
    // The rectangle itself is never drawn: its colour becomes the clear colour, and what was
    // gathered before it is dropped.
    if (std::optional<Color> background = state.Background(mesh, look, options.clip, first)) {
      state.BeginAnew(*background);
      return true;
    }
    state.WantTextures(look, corners, first);
    Group& group = state.GroupFor(look, covered);
    for (std::uint32_t corner : corners) group.indices.push_back(first + corner);
  }
  // No group refers to the corners of an unseen mesh, so they can be taken back.
  if (!isSeen) state.corners.resize(first);
  return isSeen;
}

Look Batch::State::LookOf(const Mesh::Part& part, const DrawOptions& options) const {
  static const base::Name mainTexture = "_MainTex";
  Look look{.texture = part.texture.Get(), .material = (options.material ? options.material : part.material).Get()};
  if (!look.material) look.material = &Material::Plain();
  // The part's own texture wins, then the material's. If neither has one, it stays null and the
  // look is drawn without.
  if (!look.texture) look.texture = look.material->FindTexture(mainTexture).Get();
  // An empty set counts as none, so that such a mesh can still join those without own values.
  if (options.own && !options.own->Empty()) look.own = options.own;
  look.shapes = clips.ShapesOf(options.clip);
  look.clipped = options.clip != 0;
  return look;
}

Rect Batch::State::Covered(std::span<const std::uint32_t> used, std::uint32_t first) const {
  // The bounds start inside out, so the first vertex sets both ends. Draw has already skipped
  // parts without indices, for which they would stay that way.
  Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
  for (std::uint32_t index : used) {
    Vec2 at = corners[first + index].position;
    low = {std::min(low.x, at.x), std::min(low.y, at.y)};
    high = {std::max(high.x, at.x), std::max(high.y, at.y)};
  }
  return {low.x, low.y, high.x - low.x, high.y - low.y};
}

void Batch::State::WantTextures(const Look& look, std::span<const std::uint32_t> used, std::uint32_t first) const {
  for (const Texture* shape : look.shapes)
    if (auto* streamed = AsStreamed(shape)) streamed->Want(StreamedTexture::whole);
  const StreamedTexture* texture = AsStreamed(look.texture);
  // Once the whole texture is wanted, no triangle can ask for more, so measuring them is skipped.
  if (!texture || texture->IsWantedWhole()) return;
  DrawnSize drawn(*texture);
  auto corner = [&](std::size_t i) {
    return DrawnSize::Corner{corners[first + used[i]].position, corners[first + used[i]].uv};
  };
  for (std::size_t i = 0; i + 2 < used.size() && !drawn.IsWhole(); i += 3)
    drawn.Add(corner(i), corner(i + 1), corner(i + 2));
  texture->Want(drawn.Level());
}

// --- plain colours behind everything ---

// The colour of a plain rectangle that hides all that was drawn before it.
std::optional<Color> Batch::State::Background(const Mesh& mesh, const Look& look, ClipId clip,
                                              std::uint32_t first) const {
  if (look.texture || look.own || look.material != &Material::Plain() || mesh.vertices.size() != 4 ||
      mesh.indices.size() != 6)
    return std::nullopt;
  std::span drawn(&corners[first], 4);
  Color color = drawn[0].color;
  if (color.a < 1 || std::ranges::any_of(drawn, [&](const Corner& corner) { return corner.color != color; }))
    return std::nullopt;
  Vec2 a = drawn[0].position, c = drawn[2].position;
  // Vertices 0 and 2 are taken as opposite corners. With them at 0,0 and 800,600, the points 800,0
  // and 0,600 pass, while a slanted rectangle fails.
  auto isCorner = [&](Vec2 at) { return (at.x == a.x || at.x == c.x) && (at.y == a.y || at.y == c.y); };
  bool isStraight =
      isCorner(drawn[1].position) && isCorner(drawn[3].position) && drawn[1].position != drawn[3].position;
  bool coversAll = std::min(a.x, c.x) <= 0 && std::min(a.y, c.y) <= 0 && std::max(a.x, c.x) >= size.x &&
                   std::max(a.y, c.y) >= size.y;
  return isStraight && coversAll && clips.ShowsAll(clip, size) ? std::optional(color) : std::nullopt;
}

// True if all can be drawn.
bool Batch::State::FetchTextures() const {
  bool areThere = true;
  // The loop doesn't stop at the first texture that isn't there, so the others are fetched
  // meanwhile too.
  for (const Group& group : std::span(groups.data(), groupCount))
    if (auto* texture = AsStreamed(group.look.texture)) areThere &= texture->Fetch() || texture->IsLargeEnough();
  return areThere;
}

void Batch::State::BeginAnew(Color background) {
  FetchTextures();  // a cover is lifted some time
  groupCount = 0;
  corners.clear();
  // Only the slots are given back. Clip ids last until the pass ends, so later meshes may still
  // name them.
  clips.ClearSlots();
  view.background = background;
  // An earlier Flush may have used this up. Setting it again makes the next BindTarget clear with
  // the new colour.
  isFresh = true;
}

void Batch::End() {
  _state->Flush();
  if (_state->view.target) _state->view.target->Resolve();
}

void Batch::ForgetRoom() {
  // Assigning new vectors gives the memory back, which clear() would not. Call this between passes
  // only, since groupCount would otherwise count groups that are gone.
  _state->corners = std::vector<Corner>();
  _state->indices = std::vector<std::uint32_t>();
  _state->groups = std::vector<Group>();
}

void Batch::State::PutCorners(const Mesh& mesh, const Affine& toPixels, Color tint, float clip) {
  // Without one place for each vertex, the drawn position stands in for it.
  bool moved = mesh.places.size() == mesh.vertices.size();
  std::size_t first = corners.size();
  corners.resize(first + mesh.vertices.size());
  for (std::size_t i = 0; i < mesh.vertices.size(); ++i) {
    const Vertex& vertex = mesh.vertices[i];
    Vec2 position = toPixels.Apply(vertex.position);
    Vec2 place = moved ? toPixels.Apply(mesh.places[i]) : position;
    corners[first + i] = {position, vertex.uv, vertex.color * tint, vertex.uv2, place, vertex.weight, clip};
  }
}

// The latest group of the same look, unless something drawn after it lies under the new mesh.
Group& Batch::State::GroupFor(const Look& look, const Rect& covered) {
  // With 20 groups, those from 19 down to 8 are tried.
  std::size_t last = groupCount > looksBack ? groupCount - looksBack : 0;
  for (std::size_t i = groupCount; i-- > last;) {
    // Joining is tried before overlap is tested: new indices go to the end of the group, so the
    // mesh still lies above what the group already holds.
    if (groups[i].look.Admit(look)) {
      groups[i].Cover(covered);
      return groups[i];
    }
    if (groups[i].Covers(covered)) break;
  }
  // Groups left from earlier passes are used again, so their lists keep their room.
  if (groupCount == groups.size()) groups.emplace_back();
  Group& group = groups[groupCount++];
  group.look = look;
  group.indices.clear();
  group.covered.clear();
  group.Cover(covered);
  return group;
}

void Batch::State::MakeBuffers() {
  if (context == ContextNumber()) return;
  // Names from an earlier context are overwritten, not deleted, as they mean nothing in this one.
  context = ContextNumber();
  glGenVertexArrays(1, &layout);
  glBindVertexArray(layout);
  glGenBuffers(1, &vertexBuffer);
  glGenBuffers(1, &indexBuffer);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  // The vertex array remembers this binding, so DrawGroups binds the layout and not the index
  // buffer.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer);
  // The position in this list is the attribute's location in the shader, so the order matters. The
  // last entry reads weight and clip together.
  struct {
    GLint count;
    std::size_t offset;
  } attributes[] = {{2, offsetof(Corner, position)}, {2, offsetof(Corner, uv)},    {4, offsetof(Corner, color)},
                    {2, offsetof(Corner, uv2)},      {2, offsetof(Corner, place)}, {2, offsetof(Corner, weight)}};
  for (GLuint i = 0; i < std::size(attributes); ++i) {
    glEnableVertexAttribArray(i);
    glVertexAttribPointer(i, attributes[i].count, GL_FLOAT, GL_FALSE, sizeof(Corner),
                          reinterpret_cast<void*>(attributes[i].offset));
  }
}

void Batch::State::Flush() {
  if (ContextNumber() != 0) {
    // The target is bound even without groups, so that a pass with no meshes still clears its
    // background.
    BindTarget();
    if (groupCount > 0) DrawGroups();
  }
  Count().vertices += static_cast<int>(corners.size());
  groupCount = 0;
  corners.clear();
  clips.ClearSlots();
}

void Batch::State::BindTarget() {
  DrawingTime counted;  // a driver that draws on the processor does the pass before now
  if (view.target) view.target->Bind();
  else glBindFramebuffer(GL_FRAMEBUFFER, 0);
  glViewport(0, 0, static_cast<GLsizei>(size.x), static_cast<GLsizei>(size.y));
  // The exchange lets only the first Flush after a fresh start clear; a later one would otherwise
  // wipe what the pass has drawn.
  if (!std::exchange(isFresh, false) || !view.background) return;
  Color back = *view.background;
  // Colours are multiplied by alpha, as the blending in DrawGroups expects: red 1 at alpha 0.5 is
  // cleared to 0.5, 0, 0, 0.5.
  glClearColor(back.r * back.a, back.g * back.a, back.b * back.a, back.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Batch::State::DrawGroups() {
  std::span drawn(groups.data(), groupCount);
  TextureMemory& memory = TextureMemory::Get();
  // FetchTextures stands on the left so that it runs whatever the memory allows.
  bool areThere = FetchTextures() || memory.MayLeaveOut();  // all at once, before the first is waited for
  if ((!areThere || memory.IsFrameMissing()) && MayGiveUp()) return;
  indices.clear();
  // Indices are laid end to end in group order, so each group is one run of the shared buffer and
  // `first` walks from run to run.
  for (const Group& group : drawn) indices.insert(indices.end(), group.indices.begin(), group.indices.end());
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  MakeBuffers();
  clips.Upload();
  glBindVertexArray(layout);
  glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(corners.size() * sizeof corners[0]), corners.data(),
               GL_STREAM_DRAW);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof indices[0]), indices.data(),
               GL_STREAM_DRAW);
  std::size_t first = 0;
  for (const Group& group : drawn) {
    DrawGroup(group.look, first, group.indices.size());
    first += group.indices.size();
    if (memory.IsFrameMissing() && MayGiveUp()) return;
  }
}

// What is drawn for others to draw is wanted at once.
bool Batch::State::MayGiveUp() const { return !view.target && TextureMemory::Get().GiveUpFrame(); }

void Batch::State::DrawGroup(const Look& look, std::size_t first, std::size_t count) {
  // A float loses fractions of a second as time grows, so it starts over each hour: 7205 becomes
  // 5.
  PassValues pass{.size = size, .time = static_cast<float>(std::fmod(view.time, 3600))};
  Vec2 textureSize = look.texture ? look.texture->Size() : Vec2{1, 1};
  Compiled compiled = UseProgram(*look.material, look.own, look.clipped, textureSize, pass);
  // Without a program the group is left out. One compiled just now may end the frame here, but if
  // the frame can't be given up, drawing goes on.
  if (compiled == Compiled::Missing || (compiled == Compiled::Now && MayGiveUp())) return;
  if (!BindTexture(mainUnit, look.texture)) return;
  for (int i = 0; i < static_cast<int>(look.shapes.size()); ++i)
    if (look.shapes[i]) BindTexture(shapeUnit + i, look.shapes[i]);
  DrawingTime counted;
  // The offset is in bytes: a run that starts at index 6 begins at byte 24.
  glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count), GL_UNSIGNED_INT,
                 reinterpret_cast<void*>(first * sizeof indices[0]));
  ++Count().draws;
  if (compiled == Compiled::ByDrawing) MayGiveUp();  // that was enough for a frame
}

}  // namespace engine
