/*
 * Turns a tree of layer items into nodes ready for drawing, and adds them to a mesh as they stand
 * at a given time. Read loads sprites, folds a group's steps into one transform and looks up its
 * move. Add walks the nodes, gets the place in the loop from ProgressOf, lets the move make a pose
 * of it, and passes transform and opacity down to the children. The items count y downwards and
 * the mesh upwards, so heights change sign on the way.
 */
#include "ui/identity/layers.h"

#include <numbers>

#include "engine/graphics/shapes.h"

namespace ui {
namespace {

using base::Affine, base::Vec2;
constexpr float pi = std::numbers::pi_v<float>;

// Goes from 0 to 1 and back within one loop, so a move built on it repeats without a jump. Ease
// ends at 1 and needs a motion with `alt` to come back smoothly.
float Wave(float p) { return 0.5f - std::cos(2 * pi * p) / 2; }
float Ease(float p) { return 0.5f - std::cos(pi * p) / 2; }
float Out(float p) { return 1 - (1 - p) * (1 - p); }
// Full at 0.15, then fading evenly: at 0.575 it is 1 - 0.425 / 0.85 = 0.5.
float InAndOut(float p) { return p < 0.15f ? p / 0.15f : 1 - (p - 0.15f) / 0.85f; }

// Straight lines between values at their times.
float Keys(float p, std::span<const Vec2> keys) {
  // Takes the first stretch that ends at or after p, so keys must be sorted by time. For `heart`
  // at 0.06 that is halfway from 0.35 to 0.9, which gives 0.625.
  for (std::size_t j = 1; j < keys.size(); ++j) {
    Vec2 from = keys[j - 1], to = keys[j];
    if (p <= to.x) return base::Lerp(from.y, to.y, (p - from.x) / std::max(0.0001f, to.x - from.x));
  }
  return keys.back().y;
}
constexpr Vec2 heart[] = {{0, 0.35f}, {0.12f, 0.9f}, {0.24f, 0.4f}, {0.36f, 0.75f}, {1, 0.35f}};
constexpr Vec2 blink[] = {{0, 1}, {0.9f, 1}, {0.94f, 0.08f}, {1, 1}};
constexpr Vec2 flash[] = {{0, 0}, {0.04f, 1}, {0.06f, 0.6f}, {0.07f, 0.25f}, {0.1f, 1}, {0.14f, 0}, {1, 0}};
constexpr Vec2 flicker[] = {{0, 1},        {0.38f, 1},    {0.4f, 0.35f}, {0.42f, 1},
                            {0.66f, 0.8f}, {0.68f, 0.3f}, {0.7f, 1},     {1, 1}};

using Pose = LayerPose;
// Each move gets a progress from 0 to 1. Those that end elsewhere than they began hide the jump: a
// full turn looks like none, while "rip", "rise" and "fall" have faded to 0 by then. A negative
// drop lifts.
constexpr std::pair<std::string_view, LayerMove> moves[] = {
    {"spin", [](float p) { return Pose{.turn = 360 * p}; }},
    {"ospin", [](float p) { return Pose{.turn = 360 * p}; }},
    {"spin-r", [](float p) { return Pose{.turn = -360 * p}; }},
    {"sway", [](float p) { return Pose{.turn = -5 * std::cos(2 * pi * p)}; }},
    {"horn-l", [](float p) { return Pose{.turn = -10 * Wave(p)}; }},
    {"horn-r", [](float p) { return Pose{.turn = 10 * Wave(p)}; }},
    {"pen",
     [](float p) {
       return Pose{.turn = 3 * Wave(p), .scale = {1 - 0.14f * Wave(p), 1}};
     }},
    {"grow",
     [](float p) {
       return Pose{.scale = Vec2{1, 1} * (1 + 0.24f * Wave(p))};
     }},
    {"flick",
     [](float p) {
       return Pose{.scale = {1 + 0.08f * Ease(p), 1 - 0.06f * Ease(p)}};
     }},
    {"bob", [](float p) { return Pose{.drop = -3 * Wave(p)}; }},
    {"pulse", [](float p) { return Pose{.alpha = 1 - 0.5f * Wave(p)}; }},
    {"twk", [](float p) { return Pose{.alpha = 0.15f + 0.85f * Wave(p)}; }},
    {"rip",
     [](float p) {
       return Pose{.scale = Vec2{1, 1} * (1 + 0.32f * Out(p)), .alpha = 0.85f * (1 - Out(p))};
     }},
    {"rise", [](float p) { return Pose{.drop = -38 * Out(p), .alpha = InAndOut(p)}; }},
    {"fall", [](float p) { return Pose{.turn = 220 * p, .drop = 54 * p - 8, .alpha = InAndOut(p)}; }},
    {"heart", [](float p) { return Pose{.alpha = Keys(p, heart)}; }},
    {"blink",
     [](float p) {
       return Pose{.scale = {1, Keys(p, blink)}};
     }},
    {"flash", [](float p) { return Pose{.alpha = Keys(p, flash)}; }},
    {"flk", [](float p) { return Pose{.alpha = Keys(p, flicker)}; }},
};

Affine PlaceOf(const content::LayerStep& step) {
  if (step.op == "translate") return Placed({step.x, -step.y});
  if (step.op == "scale") return Placed({}, 0, {step.x, step.y});
  // Brings the centre of the turn to the origin, turns, and takes it back.
  if (step.op == "rotate") return Placed({step.cx, -step.cy}, step.a) * Placed({-step.cx, step.cy});
  return {};
}

}  // namespace

Affine Placed(Vec2 at, float clockwise, Vec2 scale) { return Affine::From(at, -clockwise * pi / 180, scale); }

void AddPlacedSprite(engine::Mesh& mesh, const engine::Sprite& sprite, const base::Rect& rect, const Affine& place,
                     base::Color color, float sliceScale) {
  // The mesh may already hold other pictures, so only the vertices added from here on are moved. A
  // sliced sprite is laid out upright first and then turned as a whole.
  std::size_t first = mesh.vertices.size();
  mesh.Use(sprite.texture);
  if (sprite.HasBorder()) engine::AddSliced(mesh, sprite, rect, sliceScale, color);
  else engine::AddSprite(mesh, sprite, rect, color);
  for (engine::Vertex& vertex : std::span(mesh.vertices).subspan(first)) vertex.position = place.Apply(vertex.position);
}

LayerMove FindLayerMove(std::string_view type) {
  for (auto [name, move] : moves)
    if (name == type) return move;
  return nullptr;
}

float ProgressOf(const content::LayerMotion& motion, double time) {
  double cycles = (time - motion.delay) / std::max(motion.dur, 0.05f), whole = std::floor(cycles);
  auto progress = static_cast<float>(cycles - whole);
  return motion.alt && std::fmod(whole, 2) != 0 ? 1 - progress : progress;
}

Layers::Layers(const std::vector<content::LayerItem>& tree, const std::string& spriteFolder) {
  _nodes = Read(tree, spriteFolder);
}

std::vector<Layers::Node> Layers::Read(const std::vector<content::LayerItem>& items, const std::string& spriteFolder) {
  std::vector<Node> nodes;
  for (const content::LayerItem& item : items) {
    Node& node = nodes.emplace_back();
    if (item.t == "img") {
      node.sprite = engine::Load<engine::Sprite>(spriteFolder + "/" + item.file);
      // An item's y is its top edge, while the rect starts at the bottom: y 10 and height 20 span
      // -30 to -10.
      node.rect = {item.x, -item.y - item.h, item.w, item.h};
      continue;
    }
    // Each step multiplies on the right, so it acts inside those before it, and the last one is
    // applied to points first.
    for (const content::LayerStep& step : item.ops) node.steps = node.steps * PlaceOf(step);
    if (item.anim) {
      node.motion = *item.anim;
      node.move = FindLayerMove(item.anim->type);
      // Set by a known move at any depth of the tree, as the recursion shares this member.
      _moves |= node.move != nullptr;
    }
    node.children = Read(item.children, spriteFolder);
  }
  return nodes;
}

void Layers::Add(engine::Mesh& mesh, const std::vector<Node>& nodes, const Affine& place, float alpha, double time) {
  for (const Node& node : nodes) {
    if (node.sprite) AddPlacedSprite(mesh, *node.sprite, node.rect, place, base::Color{}.WithAlpha(alpha));
    if (node.children.empty()) continue;
    Pose pose = node.move ? node.move(ProgressOf(node.motion, time)) : Pose{};
    Vec2 pivot{node.motion.px, -node.motion.py};
    // Turns and scales around the motion's pivot; the drop is subtracted because y points up here.
    Affine moved = Placed(pivot - Vec2{0, pose.drop}, pose.turn, pose.scale) * Placed(-pivot);
    // The move happens within the group's steps, and opacities multiply: 0.5 inside 0.5 shows as
    // 0.25.
    Add(mesh, node.children, place * node.steps * moved, alpha * pose.alpha, time);
  }
}

}  // namespace ui
