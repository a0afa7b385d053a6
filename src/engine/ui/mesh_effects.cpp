/*
 * Alters or echoes the mesh of a graphic on the same object. The skew moves vertices sideways and
 * asks for a new mesh when its angle changes. The outline copies the mesh of the first other
 * graphic that is on, and compares identity, mesh number and distance to know when to copy again.
 */
#include "engine/ui/mesh_effects.h"

#include <cmath>
#include <numbers>

#include "engine/objects/object.h"

namespace engine {

void UiSkew::Mark() {
  if (auto* graphic = object().Get<Graphic>()) graphic->MarkMesh();
}

void UiSkew::Late() {
  if (std::exchange(_shown, angle) != angle) Mark();
}

void UiSkew::Modify(Mesh& mesh, const Rect& rect) {
  // Vertices move by their height above the middle: at 45 degrees one 10 above goes 10 to the
  // right, one 10 below goes 10 to the left.
  float lean = std::tan(angle * std::numbers::pi_v<float> / 180), middle = rect.Center().y;
  for (Vertex& vertex : mesh.vertices) vertex.position.x += lean * (vertex.position.y - middle);
  mesh.KeepPlaces();  // it is cut where it leans to
}

Outline::Outline() {
  color = {0, 0, 0, 0.5f};
  isPointerTarget = false;
}

Graphic* Outline::Source() const {
  for (const auto& component : object().Components())
    if (auto* graphic = As<Graphic>(component.get()); graphic && graphic != this && graphic->IsOn()) return graphic;
  return nullptr;
}

Color Outline::Tint() const {
  const Graphic* source = Source();
  return source ? color.WithAlpha(color.a * source->Tint().a) : Color{0, 0, 0, 0};
}

bool Outline::HasChanged() {
  Graphic* source = Source();
  if (!source) return false;
  // Called for its effect: the mesh number read next must belong to the source's present mesh.
  source->CurrentMesh();
  Shown now{source->TrackedId(), source->MeshNumber(), distance};
  return !(std::exchange(_shown, now) == now);
}

void Outline::Fill(Mesh& mesh) {
  Graphic* source = Source();
  if (!source) return;
  const Mesh& shape = source->CurrentMesh();
  // A distance of {1, -1} gives the offsets (1, -1), (1, 1), (-1, -1) and (-1, 1), one copy for
  // each diagonal.
  for (Vec2 side : {Vec2{1, 1}, {1, -1}, {-1, 1}, {-1, -1}}) {
    auto first = static_cast<std::uint32_t>(mesh.vertices.size());
    for (std::size_t i = 0; i < shape.vertices.size(); ++i) {
      Vertex vertex = shape.vertices[i];
      if (!shape.places.empty()) vertex.position = shape.places[i];  // the same modifiers come for this one
      vertex.position += distance * side;
      vertex.color = Color{}.WithAlpha(vertex.color.a);
      mesh.AddVertex(vertex);
    }
    for (const Mesh::Part& part : shape.parts) {
      mesh.Use(part.texture, part.material);
      for (std::uint32_t i = part.first; i < part.first + part.count; i += 3)
        mesh.AddTriangle(first + shape.indices[i], first + shape.indices[i + 1], first + shape.indices[i + 2]);
    }
  }
}

}  // namespace engine
