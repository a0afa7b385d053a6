/*
 * Finds figures, texts, controls and portraits that panels of the interface cover in part.
 * LintHidden takes a snapshot of the panels in their order of drawing, then asks it what share of
 * a thing's place they cover. A share is a fault between two limits: up to the lower one it is
 * tolerated, and from 0.9 on the thing counts as covered on purpose. The snapshot numbers the
 * objects once, so it must be made after the last change to the world and be asked just about
 * objects that were there then.
 */
#include <algorithm>
#include <map>

#include "app/quenvale.h"
#include "base/text.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/panel.h"
#include "engine/ui/pointers.h"
#include "engine/ui/selectable.h"
#include "match/board/parts/pawn_view.h"
#include "match/companions/boats/boat_manager.h"
#include "match/companions/mascots/mascot.h"
#include "match/hud/pawns/pastille.h"
#include "match/orchestration/game_manager.h"
#include "match/playback/duels/duel_animation_controller.h"
#include "ui/linters.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/screen_edges.h"

namespace app {
namespace {

using base::Rect, base::Vec2, engine::Graphic, engine::Object, engine::World;

bool IsIn(std::initializer_list<std::string_view> places, const Object& object) {
  // With a slash at the end, an object that bears the name itself is found like those below it.
  std::string path = object.Path() + "/";
  return std::ranges::any_of(places, [&](std::string_view place) { return path.find(place) != path.npos; });
}

// What players open over the board, to close it again.
bool IsOpened(const Object& panel) {
  return IsIn({"/InfoPawn/", "/TDShopPanel/", "/TurnHistoryPanel/", "/SpellPhaseOrderPanel/"}, panel);
}

// Gone with the pointer.
bool IsTooltip(const Object& panel) { return IsIn({"/ShowcaseCard/"}, panel); }

// Signs on the island, behind small windows; the outer cards of carousels; tabs of drawers; a line that soon passes;
// the room in which a clock rings.
bool MayBeHidden(const Object& shown) {
  return IsIn(
      {"/Map/", "/WardrobePanel/stage/", "/CosmeticCarousel/", "/ListToggle/", "/status/strip/", "/timerDisplay/"},
      shown);
}

float OpacityOf(Graphic& graphic) {
  auto* panel = engine::As<engine::Panel>(&graphic);
  // A panel with softness counts as see-through, whatever its colour. Otherwise the factors
  // multiply: a colour of 0.8 in an object of 0.5 gives 0.4, too little to cover a thing, but
  // enough for a page over the whole screen.
  bool isLight = panel && panel->softness > 0;
  return isLight ? 0 : graphic.color.a * ui::Opacity(graphic.object()) * (panel ? panel->body : 1);
}

// What is drawn over the world and can't be looked through, in the order in which it is drawn.
class Panels {
 public:
  explicit Panels(World& world) {
    // The numbers come first, since Add looks up that of each graphic.
    for (const Object* root : world.Roots()) Number(*root);
    for (Graphic* graphic : world.All<Graphic>())
      if (!graphic->IsInWorld() && graphic->IsOn() && graphic->isVisible && !engine::As<engine::Text>(graphic) &&
          !IsTooltip(graphic->object()))
        Add(*graphic);
  }

  // The share of a place that panels cover: all of them, or those that are drawn after an object and all below it. What
  // stands in the same family is meant to lie there.
  float Cover(const Rect& place, const Object* object = nullptr, const Object* family = nullptr) const {
    constexpr int points = 12;  // a side, from edge to edge
    // Without an object the turn is the lowest there is: all panels come after it, and any page at
    // all makes the share 0.
    Turn turn = object ? LastTurnIn(*object) : Turn();
    if (turn < _lastPage) return 0;  // whose page is closed has seen it whole
    int covered = 0;
    for (int i = 0; i < points * points; ++i) {
      // 144 points in steps of an eleventh of a side, both edges included. A single one is worth
      // 0.7 %.
      Vec2 part = Vec2{static_cast<float>(i % points), static_cast<float>(i / points)} / (points - 1);
      Vec2 point = Vec2{place.x, place.y} + part * place.Size();
      covered += std::ranges::any_of(_all, [&](const Panel& one) {
        // For an object just plates count, opened ones too. For a figure in the world pictures
        // count as well, but not what the player has opened over it. With a family, opened panels
        // and those inside it pass.
        return one.turn > turn && (object ? one.isPlate : !one.isOpened) && one.place.Contains(point) &&
               !(family && (one.isOpened || one.object->IsInside(*family)));
      });
    }
    return static_cast<float>(covered) / (points * points);
  }

 private:
  // The canvas decides first, then the number: object 500 of canvas 0 is drawn before object 3 of
  // canvas 1. The default comes before both.
  struct Turn {
    int canvas = std::numeric_limits<int>::min(), object = 0;
    auto operator<=>(const Turn&) const = default;
  };
  struct Panel {
    Turn turn;
    Rect place;
    bool isPlate;  // not a picture with holes in it
    bool isOpened;
    const Object* object;
  };

  void Number(const Object& object) {
    // The right side is evaluated first, so the first root gets 0. A parent is numbered before its
    // children, and these in their order.
    _numbers[&object] = static_cast<int>(_numbers.size());
    for (const Object* child : object.Children()) Number(*child);
  }
  Turn TurnOf(const Object& object) const {
    engine::Canvas* canvas = engine::CanvasOf(const_cast<Object&>(object));
    return {canvas ? canvas->order : 0, _numbers.at(&object)};
  }
  Turn LastTurnIn(const Object& object) const {
    // The last child of the last child, down to the end, has the highest number of all below the
    // object.
    const Object* last = &object;
    while (!last->Children().empty()) last = last->Children().back();
    return {TurnOf(object).canvas, _numbers.at(last)};
  }

  void Add(Graphic& graphic) {
    // Below 0.3 nothing counts. From there on, a place beyond 85 % of the screen both ways is a
    // page, of which just the latest turn is kept; a smaller one covers if it is above 0.5. On a
    // screen of 2000 x 1000 a page is wider than 1700 and higher than 850.
    constexpr float dims = 0.3f, hides = 0.5f, wholeScreen = 0.85f;  // on phones the shade may end at the notch
    float opacity = OpacityOf(graphic);
    Rect place = ui::SeenPart(graphic.object(), graphic.WorldBounds());
    if (opacity < dims || place.width <= 0 || place.height <= 0) return;
    Vec2 screen = ui::ScreenSize() * wholeScreen;
    Turn turn = TurnOf(graphic.object());
    if (place.width > screen.x && place.height > screen.y) _lastPage = std::max(_lastPage, turn);
    else if (opacity > hides)
      _all.push_back(
          {turn, place, engine::As<engine::Panel>(&graphic) != nullptr, IsOpened(graphic.object()), &graphic.object()});
  }

  std::map<const Object*, int> _numbers;
  std::vector<Panel> _all;
  Turn _lastPage;
};

struct Figure {
  std::string_view name;
  engine::Part object;
  float mayLose = 0.35f;  // of what is drawn
};

template <class Component>
void AddAll(World& world, std::string_view name, float mayLose, std::vector<Figure>& figures) {
  for (Component* one : world.All<Component>()) figures.push_back({name, &one->object(), mayLose});
}

std::vector<Figure> FiguresIn(World& world) {
  std::vector<Figure> figures;
  AddAll<match::PawnView>(world, "a pawn", 0.5f, figures);
  // With 0, a single covered point is a fault.
  AddAll<match::DuelAnimationController>(world, "the cards of a duel", 0, figures);
  if (match::GameManager::Instance().IsLiveSpectator()) return figures;  // both plans lie over boats and mascots
  AddAll<match::Mascot>(world, "a mascot", 0.35f, figures);
  if (auto* boats = world.Find<match::BoatManager>()) {
    figures.push_back({"the player's boat", boats->localBoatAnchor.Get()});
    for (int i = 0; i < boats->OpponentBoatCount(); ++i)
      figures.push_back({"an opponent's boat", boats->GetOpponentAnchor(i)});
  }
  if (const Object* night = world.FindObject("Night"))
    for (auto* figure : night->AllInChildren<engine::SkeletonGraphic>())
      figures.push_back({"a figure beside the sign-in", &figure->object()});
  return figures;
}

// Not all of it lies behind a window and its shade.
bool TakesTaps(const engine::Selectable& control, const Rect& place) {
  // Nine points, at 10, 50 and 90 % of both sides. One that reaches the control, or something
  // inside it, is enough.
  constexpr float shares[] = {0.1f, 0.5f, 0.9f};
  auto takesTap = [&](float x, float y) {
    const Object* found =
        control.world().System<engine::Pointers>().Find({place.x + x * place.width, place.y + y * place.height});
    return found && found->IsInside(control.object());
  };
  return control.CanInteract() && std::ranges::any_of(shares, [&](float x) {
           return std::ranges::any_of(shares, [&](float y) { return takesTap(x, y); });
         });
}

}  // namespace

std::vector<std::string> LintHidden(World& world) {
  // Of the 144 points 28 (19.4 %) are still let pass for a text and 29 are too many. From 130
  // (90.3 %) on the thing counts as covered whole, and is no fault.
  constexpr float badge = 0.2f, whole = 0.9f;  // the player has opened what covers all of it
  std::vector<std::string> faults;
  engine::Camera* camera = engine::Camera::Main(world);
  if (!camera) return faults;
  Panels panels(world);
  for (const Figure& figure : FiguresIn(world)) {
    auto* drawn = engine::IsActive(figure.object) ? figure.object->InChildren<engine::SkeletonGraphic>() : nullptr;
    if (!drawn || !drawn->isVisible || drawn->color.a < 0.5f) continue;
    float covered = panels.Cover(ui::OnScreen(*drawn, *camera));
    if (covered > figure.mayLose && covered < whole)
      faults.push_back(
          ui::FaultAt(*figure.object.Get(), base::Format("panels cover {0:0} % of {1}", 100 * covered, figure.name)));
  }
  for (engine::Text* text : world.All<engine::Text>()) {
    if (text->IsInWorld() || !text->isVisible || text->text.empty() || text->color.a < 0.5f) continue;
    if (MayBeHidden(text->object()) || !ui::IsSeen(text->object(), text->WorldBounds())) continue;
    float covered = panels.Cover(ui::SeenPart(text->object(), text->WorldBounds()), &text->object());
    if (covered > badge && covered < whole)
      faults.push_back(
          ui::FaultAt(text->object(), base::Format("panels cover {0:0} % of \"{1}\"", 100 * covered, text->text)));
  }
  // One covered row of points at an edge is 12 of 144, or 8.3 %, and passes; two are 16.7 % and
  // don't.
  constexpr float rim = 0.12f;
  auto lookAt = [&](const Object& object, const Rect& place, std::string_view what) {
    if (MayBeHidden(object) || !ui::IsSeen(object, place)) return;
    // The parent is the family, so what stands beside the thing under the same parent may lie over
    // it.
    float covered = panels.Cover(ui::SeenPart(object, place), &object, object.Parent());
    if (covered > rim && covered < whole)
      faults.push_back(ui::FaultAt(object, base::Format("panels cover {0:0} % of {1}", 100 * covered, what)));
  };
  for (engine::Selectable* control : world.All<engine::Selectable>())
    if (Rect place = ui::OnScreen(control->object()); engine::CanvasOf(*control) && TakesTaps(*control, place))
      lookAt(control->object(), place, "a control");
  for (match::Pastille* portrait : world.All<match::Pastille>()) {
    // The place is the icon's, but the object is the whole portrait, so that the portrait's own
    // parts don't count as covering it.
    if (portrait->icon) lookAt(portrait->object(), ui::OnScreen(portrait->icon->object()), "a portrait");
    for (auto* effect : portrait->object().AllInChildren<match::EffectIconTooltipTrigger>())
      lookAt(portrait->object(), ui::OnScreen(effect->object()), "a portrait's effect");
  }
  for (engine::SkeletonGraphic* figure : world.All<engine::SkeletonGraphic>())
    if (!figure->IsInWorld() && figure->isVisible && figure->color.a > 0.5f)
      lookAt(figure->object(), figure->WorldBounds(), "a figure");
  return faults;
}

}  // namespace app
