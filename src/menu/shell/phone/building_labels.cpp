/*
 * Clones the hover panel's name plate for each building under the map and gives every clone a spot
 * clear of the bars and of the other names. Place first collects the taken rectangles, then goes
 * through the labels in order; each one that finds a spot becomes an obstacle for those after it,
 * so earlier buildings choose first. Rectangles and spots are all in the space of _root, which
 * covers the map. Build has to come first, since it makes that root and the labels.
 */
#include "menu/shell/phone/building_labels.h"

#include <algorithm>
#include <numbers>

#include "base/maths.h"
#include "engine/ui/canvas.h"
#include "engine/ui/fitter.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/scroll_view.h"
#include "menu/shell/map/panel_info_zone_dispatcher.h"
#include "ui/loc/localized_text.h"
#include "ui/phone/mobile_hit_targets.h"

namespace menu {

constexpr std::string_view AvoidPaths[] = {"BottomBar", "TopbarParentSafeScreen/Topbar", "MapPlayCluster",
                                           "ProfilePartMap", "ProfilePartMap/Plate"};

static Rect BoxAround(Vec2 centre, Vec2 size) { return {centre.x - size.x / 2, centre.y - size.y / 2, size.x, size.y}; }

// --- room ---

bool LabelRoom::Blocked(Vec2 centre, Vec2 size) const {
  Rect box = BoxAround(centre, size);
  // The whole box has to lie inside the area. Touching edges are allowed here and below: a box
  // that ends at 100 fits beside one that begins there.
  if (box.x < area.x || box.Right() > area.Right() || box.y < area.y || box.Top() > area.Top()) return true;
  return std::ranges::any_of(avoid, [&](const Rect& other) {
    return box.x < other.Right() && other.x < box.Right() && box.y < other.Top() && other.y < box.Top();
  });
}

std::optional<Vec2> LabelRoom::TryFreeSpot(Vec2 from, Vec2 size) const {
  constexpr float pi = std::numbers::pi_v<float>;
  constexpr float step = 10;
  // Up to 36 steps straight up keep the name in line with its building before any sideways place
  // is tried.
  for (float up = step; up <= 360; up += step)
    if (Vec2 spot = from + Vec2{0, up}; !Blocked(spot, size)) return spot;
  for (float radius = step; radius <= 480; radius += step) {
    // Rings up to a radius of 360 have 24 points; the widest, at 480, has 32, about 94 units
    // apart.
    int points = std::max(24, base::Round(radius / 15));
    for (int k = 0; k < points; ++k) {
      // k = 0, 1, 2, 3, 4 gives 0, -1, 1, -2, 2, so the search starts at the top of the ring and
      // goes down both sides in turn. With 24 points these are 90, 75, 105, 60 and 120 degrees,
      // and the highest free point wins.
      int fromTop = (k + 1) / 2 * (k % 2 == 0 ? 1 : -1);
      float angle = pi / 2 + 2 * pi * static_cast<float>(fromTop) / static_cast<float>(points);
      if (Vec2 spot = from + Vec2{std::cos(angle), std::sin(angle)} * radius; !Blocked(spot, size)) return spot;
    }
  }
  return std::nullopt;
}

// --- making them ---

namespace {

// A name is tapped like its building, also where another one stands behind it; the island is dragged through it.
struct BuildingSign : Component, engine::ClickHandler, engine::DragHandler {
  Ref<BuildingHoverGlow> building;
  Ref<engine::ScrollView> island;

  void PointerClick(engine::PointerEvent& event) override {
    if (!building) return;
    building->PointerClick(event);
    if (!building->isUnderConstruction) return;
    building->PointerEnter(event);  // its panel says so, and hides this name, which then wouldn't hear the finger leave
    building->PointerExit(event);
  }
  void PrepareDrag(engine::PointerEvent& event) override {
    if (island) island->PrepareDrag(event);
  }
  void BeginDrag(engine::PointerEvent& event) override {
    if (island) island->BeginDrag(event);
  }
  void Drag(engine::PointerEvent& event) override {
    if (island) island->Drag(event);
  }
  void EndDrag(engine::PointerEvent& event) override {
    if (island) island->EndDrag(event);
  }
};

}  // namespace

void BuildingLabels::Build() {
  Object *map = _canvas.Find("Map"), *namePanel = _canvas.Find("Map/PanelInfoZoneTop/NamePanel");
  // The panel lies below the map, so finding it also proves that map is not null.
  if (!namePanel) return;
  _root = map->AddChild("MobileBuildingLabels");
  _root->transform().SetAnchors({0, 0}, {1, 1});
  _root->transform().SetOffsets({}, {});
  const Object* island = map->Find("Scroll View");
  // Right after the island the names are drawn over it, but under what follows it in the map.
  _root->SetSiblingIndex(island ? island->SiblingIndex() + 1 : 0);
  for (BuildingHoverGlow* building : map->AllInChildren<BuildingHoverGlow>(engine::Inactive::Include))
    _labels.push_back(MakeLabel(*building, *namePanel));
}

// It takes its size from the name, which so never has to shrink.
BuildingLabels::Label BuildingLabels::MakeLabel(BuildingHoverGlow& building, Object& namePanel) const {
  Object& label = *Clone(namePanel, _root, "Label_" + building.displayName);
  // The clone must not keep the panel's own localized text, as Place writes the building's name
  // into it.
  for (auto* localized : label.AllInChildren<ui::LocalizedText>(engine::Inactive::Include)) engine::Remove(localized);
  label.SetActive(true);
  engine::SetActive(label.Find("Plate"), true);
  SetPointerTargets(label, true);
  auto& sign = label.Add<BuildingSign>();
  sign.building = building;
  if (Object* island = _canvas.Find("Map/Scroll View")) sign.island = island->Get<engine::ScrollView>();
  label.transform().SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  label.transform().SetPivot({0.5f, 0.5f});
  SetScale(label, _canvas.cfg.buildingLabelScale);
  label.GetOrAdd<engine::Row>().padding = {22, 10, 22, 16};
  label.GetOrAdd<engine::Fitter>();
  return {building, label, label.InChildren<Text>(engine::Inactive::Include)};
}

// --- placing them ---

void BuildingLabels::Place(Ref<Object> news) {
  if (!IsActive(_root)) return;
  MeasureRoom(news);
  const auto* panels = PanelInfoZoneDispatcher::Instance();
  // The building whose panel is open shows its name there, so its label is hidden further down.
  const BuildingHoverGlow* open = panels && panels->CurrentPanel() ? panels->CurrentTarget() : nullptr;
  for (const auto& [building, label, text] : _labels) {
    if (!building || !label) continue;
    if (text && text->text != building->LocalizedDisplayName()) {
      text->text = building->LocalizedDisplayName();
      // The layout is rebuilt with the label switched on, because the plate's new size is read
      // right below. Whether the label stays on is decided after that.
      label->SetActive(true);
      engine::RebuildLayout(label);
    }
    const engine::Transform& plate = label->Find("Plate")->transform();
    float scale = label->transform().LocalScale().x;
    // The plate is measured in the label's units; the scale turns them into those of the root, in
    // which the room is kept.
    Vec2 size = plate.Size() * scale;
    std::optional<Vec2> centre = building->IsOn() ? FindPlace(*building, size) : std::nullopt;
    label->SetActive(centre && building.Get() != open);  // its place stays its own
    if (!centre) continue;
    // The plate has to land on the spot, not the label's own origin, so its scaled offset is taken
    // off: a plate 5 to the right at scale 0.8 moves the label 4 to the left. The root's centre
    // goes off too, since labels are anchored to the middle.
    SetPosition(label, *centre - plate.LocalPosition().Flat() * scale - _root->transform().Rect().Center());
    _room.avoid.push_back(BoxAround(*centre, size));
  }
}

void BuildingLabels::MeasureRoom(Ref<Object> news) {
  ui::RootSpace space(*_root);
  _room.area = _canvas.Insets().Inside(space.Bounds());
  _room.avoid.clear();
  auto avoid = [&](Object* element) {
    // Elements scaled to zero are out of sight and take no room.
    if (auto box = space.RectOf(element); box && !IsZeroScaled(*element)) _room.avoid.push_back(*box);
  };
  for (std::string_view path : AvoidPaths) {
    Object* element = _canvas.Find(path);
    avoid(element);
    if (!element) continue;
    for (auto* control : element->AllInChildren<engine::Selectable>())  // they take taps beyond what is drawn
      avoid(control->object().Find(ui::MobileHitTargets::ChildName));
  }
  avoid(news.Get());
}

std::optional<Vec2> BuildingLabels::FindPlace(const BuildingHoverGlow& building, Vec2 size) const {
  // The offset is added below and subtracted above, so a positive height brings the name closer to
  // its building on either side.
  Vec2 offset = _canvas.cfg.buildingLabelOffset, below = LabelPos(building, PanelSide::Bottom) + offset;
  for (Vec2 centre : {below, LabelPos(building, PanelSide::Top) - offset})
    if (!_room.Blocked(centre, size)) return centre;
  std::optional<Vec2> spot = _room.TryFreeSpot(below, size);
  ui::RootSpace space(*_root);  // further away than its building is large, a name would seem to be that of another one
  std::optional<Rect> house = space.RectOf(building.object());
  // For a house of 200 by 150 a spot more than 200 from the place below is given up, and the name
  // stays hidden until a later call finds a nearer one. If the house can't be measured, the spot
  // is kept.
  return spot && house && (*spot - below).Length() > std::max(house->width, house->height) ? std::nullopt : spot;
}

Vec2 BuildingLabels::LabelPos(const BuildingHoverGlow& building, PanelSide side) const {
  Object* anchor = building.GetPanelAnchor(side);
  // Without an anchor on that side the building's own origin serves.
  return engine::LocalToLocal(anchor ? anchor : &building.object(), {}, _root);
}

}  // namespace menu
