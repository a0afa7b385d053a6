/*
 * Shows a pawn's grouped status effects on ready-made arrangements of icon slots. Refresh turns
 * the pawn into _groups, sorted by priority, and Arrange picks the arrangement for their number,
 * fills its icons and adds badges for turns, values and what has no slot. Frame opens or closes
 * the cluster by the pointer and arranges the same groups again. The slots are reused, so an
 * animation notes in _atRest how one looked, and Refresh puts that back. Initialize comes first,
 * since the rest works on the arrangements it gathers.
 */
#include "match/board/parts/pawn_effect_display.h"

#include <algorithm>

#include "content/device/art.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "match/board/parts/effect_icon_tooltip_trigger.h"
#include "match/board/parts/status_effect_grouper.h"
#include "ui/pointer/input_helper.h"

namespace match {
namespace {

using engine::Graphic, engine::Inactive, engine::SpriteRenderer, ui::InputHelper;

struct Named {
  std::string_view name;
  int slots;
};
// ArrangementFor gives an index into this table, and _arrangements has the same order and length.
constexpr Named arrangements[] = {{"Etat-1", 1}, {"Etat-2", 2}, {"Etat-2+", 2}, {"Etat-3_Open", 3}, {"Etat-4_Open", 4}};

// Three closed groups give 2, which is two icons and "+1"; opened they give 3, with an icon for
// each. Six open groups give 4, four icons and "+2".
int ArrangementFor(std::size_t groups, bool isOpen) {  // -1: none
  if (groups < 3) return static_cast<int>(groups) - 1;
  if (!isOpen) return 2;
  return groups == 3 ? 3 : 4;
}

constexpr int overPawn = 150, overPawnWhileDucked = 50;  // in order
constexpr int overIcon = 1;                              // over the background, as the next
constexpr Color badgeColor{0.15f, 0.15f, 0.3f, 0.9f}, overflowColor{0.1f, 0.1f, 0.25f, 0.85f};
constexpr Vec2 turnsPlace{-0.6f, 0.6f}, valuePlace{0.6f, -0.6f};

bool Covers(const base::Rect& box, Vec2 point) {  // edges included
  return point.x >= box.x && point.x <= box.Right() && point.y >= box.y && point.y <= box.Top();
}

}  // namespace

void PawnEffectDisplay::Initialize(const content::EffectIconDatabase& icons, Object& layout, const BadgeLook& look) {
  _icons = &icons;
  _look = look;
  _layout = layout;
  // Hang moves the layout later, so its usual place has to be read here.
  _below = layout.transform().LocalPosition();
  Gather(layout);
  HideAll();
}

void PawnEffectDisplay::Gather(Object& layout) {
  for (std::size_t i = 0; i < _arrangements.size(); ++i) {
    Object* object = layout.Find(arrangements[i].name);
    if (!object) continue;
    _arrangements[i] = {*object, object->Get<SpriteRenderer>(), {}};
    for (int slot = 1; slot <= arrangements[i].slots; ++slot) {
      Object* icon = object->Find("Etat" + std::to_string(slot) + "/duel");
      // A missing icon keeps its place as null, so that slot i goes on matching group i.
      _arrangements[i].icons.push_back(icon ? icon->Get<SpriteRenderer>() : nullptr);
    }
  }
}

// --- what is shown ----------------------------------------------------------------------------------------------

void PawnEffectDisplay::Refresh(const Pawn* pawn) {
  // Both animations stop before Restore, or their next step would scale and fade the slot again.
  // The cluster closes too; with three groups or more, a pointer still over it opens it again in
  // Frame.
  _shieldAnimation.Stop();
  _expiry.Stop();
  Restore();
  _isOpen = false;
  _groups.clear();
  if (pawn && _icons)
    _groups =
        _icons->SortGroupedByPriority(StatusEffectGrouper::Group(StatusEffectGrouper::BuildDisplayEffects(*pawn)));
  Arrange();
}

void PawnEffectDisplay::HideAll() {
  for (const auto& badge : std::exchange(_badges, {})) engine::Destroy(badge);
  for (const Arrangement& arrangement : _arrangements) engine::SetActive(arrangement.object, false);
  _shown = nullptr;
}

void PawnEffectDisplay::Arrange() {
  HideAll();
  int index = ArrangementFor(_groups.size(), _isOpen);
  if (index < 0 || !_arrangements[static_cast<std::size_t>(index)].object) return;
  _shown = &_arrangements[static_cast<std::size_t>(index)];
  engine::SetActive(_shown->object, true);
  for (std::size_t i = 0; i < _shown->icons.size() && i < _groups.size(); ++i)
    if (_shown->icons[i]) FillSlot(*_shown->icons[i], _groups[i]);
  if (_groups.size() > _shown->icons.size()) AddOverflowBadge(*_shown);
  // The place beside the head depends on the width of the background just chosen.
  if (_isBesideHead) Hang();
}

void PawnEffectDisplay::FillSlot(SpriteRenderer& icon, const content::GroupedEffect& group) {
  const content::EffectIconEntry* entry = _icons->GetEntry(group.Type);
  if (!entry || !entry->icon) return;
  icon.sprite = content::Load(entry->icon);
  icon.color = entry->tintColor;
  if (auto* tooltip = icon.object().Get<EffectIconTooltipTrigger>()) tooltip->Tell(group);
  // The turns stand at the upper left, if some remain and the entry shows them, the value at the
  // lower right, if it has a text.
  if (int turns = group.DisplayRemainingTurns(); turns > 0 && entry->showDuration)
    AddBadge(icon.object(), _look.hourglass, badgeColor, turnsPlace, std::to_string(turns));
  if (std::string value = StatusEffectGrouper::BadgeText(group, *entry); !value.empty())
    AddBadge(icon.object(), _look.circle, badgeColor, valuePlace, value);
}

// In place of the slots that are missing.
void PawnEffectDisplay::AddOverflowBadge(const Arrangement& arrangement) {
  constexpr Vec2 behindLast{1.2f, 0}, withoutLast{2, -0.2f};
  // Gather adds an element for a missing icon too, so back() has one to give, though it may be
  // null.
  const auto& last = arrangement.icons.back();
  // The slot's position is relative to the arrangement, which becomes the badge's parent too, so
  // the offset can simply be added.
  Vec2 place = last ? last->object().Parent()->transform().LocalPosition().Flat() + behindLast : withoutLast;
  AddBadge(*arrangement.object, _look.overflowCircle, overflowColor, place,
           "+" + std::to_string(_groups.size() - arrangement.icons.size()));
}

void PawnEffectDisplay::AddBadge(Object& parent, Ref<engine::Sprite> sprite, Color color, Vec2 place,
                                 std::string_view text) {
  if (!sprite) return;
  Object& badge = parent.AddChild("Badge");
  badge.transform().SetLocalPosition(place);
  badge.transform().SetLocalScale(_look.scale);
  SpriteRenderer& back = badge.Add<SpriteRenderer>();
  back.sprite = sprite;
  back.color = color;
  // The icons lie at _order + 1, so the badge covers its icon, and the text at + 3 covers the
  // badge.
  back.sortingOrder = _order + 2;
  Object& words = badge.AddChild("Text");
  words.transform().SetLocalScale(_look.textScale);
  engine::Text& label = words.Add<engine::Text>();
  label.text = text;
  label.font = _look.font;
  label.size = _look.fontSize;
  label.align = engine::Align::Center;
  label.wrap = false;
  label.sortingOrder = _order + 3;
  _badges.push_back(badge);
}

void PawnEffectDisplay::Frame() {
  // Once a finger is gone the cluster stays as it is, so one opened by a touch remains open until
  // the next touch is judged. The frame of the release still counts.
  bool isPointedAt = InputHelper::HasPointer() || InputHelper::TouchReleasedThisFrame();
  if (!isPointedAt || !_shown || _groups.size() < 3 || !_shown->background) return;
  const engine::Camera* camera = engine::Camera::Main(world());
  if (!camera) return;
  bool isOver = Covers(_shown->background->WorldBounds(), camera->ScreenToWorld(InputHelper::PointerPosition()));
  if (std::exchange(_isOpen, isOver) != isOver) Arrange();
}

void PawnEffectDisplay::SetVisible(bool visible) {
  for (const Arrangement& arrangement : _arrangements)
    if (arrangement.object)
      for (Graphic* graphic : arrangement.object->AllInChildren<Graphic>(Inactive::Include))
        graphic->isVisible = visible;
}

void PawnEffectDisplay::HangBesideHead(bool isBesideHead) {
  if (std::exchange(_isBesideHead, isBesideHead) != isBesideHead) Hang();
}

void PawnEffectDisplay::Hang() {
  constexpr Vec2 besideHead{1.4f, 3.4f};
  if (!_isBesideHead) return _layout->transform().SetLocalPosition(_below);
  Ref<SpriteRenderer> background = _shown ? _shown->background : nullptr;
  // A background 2 wide at a scale of 0.5 counts as 1, so the layout goes to x = 1.4 + 0.5 = 1.9.
  // With nothing shown it stays at 1.4.
  float width = background ? background->LocalBounds().width * _shown->object->transform().LocalScale().x : 0;
  _layout->transform().SetLocalPosition(besideHead + Vec2{width / 2, 0});
}

bool PawnEffectDisplay::Contains(const Graphic& graphic) const {
  // Climbs from the graphic to the root, so icons, badges and texts below an arrangement count
  // too.
  for (const Object* part = &graphic.object(); part; part = part->Parent())
    if (std::ranges::any_of(_arrangements, [part](const Arrangement& one) { return one.object.Get() == part; }))
      return true;
  return false;
}

// --- order ------------------------------------------------------------------------------------------------------

void PawnEffectDisplay::SetSortingOrder(int pawnOrder) {
  _pawnOrder = pawnOrder;
  ApplyOrder();
}

void PawnEffectDisplay::ApplyOrder() {
  // For a pawn at 2850 this gives 3000, or 2900 while ducked.
  int order = _pawnOrder + (_ducks > 0 ? overPawnWhileDucked : overPawn);
  int change = order - std::exchange(_order, order);
  for (const Arrangement& arrangement : _arrangements) {
    engine::SetOrder(arrangement.background, order);
    for (const auto& icon : arrangement.icons) engine::SetOrder(icon, order + overIcon);
  }
  // A badge has two layers, so both are moved by the difference, -100 in that example, which keeps
  // the text in front.
  for (const auto& badge : _badges)
    if (badge)
      for (Graphic* graphic : badge->AllInChildren<Graphic>(Inactive::Include)) graphic->sortingOrder += change;
}

void PawnEffectDisplay::DuckForAnimation(float seconds) {
  if (seconds > 0 && IsOn()) Start(Duck(seconds));
}

Sequence PawnEffectDisplay::Duck(float seconds) {
  // Counts instead of setting a flag: of two ducks that overlap, the first to end leaves the count
  // at 1, and the badges stay low until the other ends as well.
  struct Ducked {  // also ends when the pawn is hidden meanwhile
    PawnEffectDisplay& badges;
    explicit Ducked(PawnEffectDisplay& ducked) : badges(ducked) { ++badges._ducks, badges.ApplyOrder(); }
    ~Ducked() { --badges._ducks, badges.ApplyOrder(); }
  } ducked(*this);
  co_await engine::Seconds(seconds);
}

// --- animations of one badge ------------------------------------------------------------------------------------

Object* PawnEffectDisplay::SlotOf(StatusEffectType type) const {
  // A type that isn't found gets the index _groups.size() and so null. The same goes for one
  // behind the "+": the third group of a closed cluster has index 2, but there are just 2 icons.
  auto index =
      static_cast<std::size_t>(std::ranges::find(_groups, type, &content::GroupedEffect::Type) - _groups.begin());
  bool isShown = _shown && index < _groups.size() && index < _shown->icons.size() && _shown->icons[index];
  return isShown ? _shown->icons[index]->object().Parent() : nullptr;
}

void PawnEffectDisplay::Remember(Object& slot) {
  // The first note stays: a second animation may start while the slot is swollen, and that is not
  // its rest.
  if (std::ranges::find(_atRest, Ref<Object>(slot), &AtRest::slot) != _atRest.end()) return;
  AtRest& rest = _atRest.emplace_back(AtRest{slot, slot.transform().LocalScale(), {}});
  for (Graphic* graphic : slot.AllInChildren<Graphic>(Inactive::Include))
    rest.colors.push_back({graphic, graphic->color});
}

void PawnEffectDisplay::Restore() {
  for (const AtRest& rest : std::exchange(_atRest, {})) {
    if (!rest.slot) continue;
    rest.slot->transform().SetLocalScale(rest.scale);
    for (auto [graphic, color] : rest.colors) engine::SetColor(graphic, color);
  }
}

void PawnEffectDisplay::RefreshWithExpire(const Pawn& after, StatusEffectType expired) {
  Object* slot = SlotOf(expired);
  if (!slot) return Refresh(&after);
  // Copied, as Leave shows it when the animation is over, and the caller's pawn may have changed
  // by then.
  _after = after;
  // 0.12 s of swelling and 0.25 s of shrinking make up ExpireAnimationDuration, 0.37 s, so these
  // change together.
  _expiry.Restart(*this, Leave(*slot, {1.3f, 0.12f, 0.2f}));
}

void PawnEffectDisplay::AnimateShieldBreak(const Pawn& after) {
  Object* slot = SlotOf(StatusEffectType::Shield);
  if (!slot) return Refresh(&after);
  _after = after;
  _shieldAnimation.Restart(*this, Leave(*slot, {1.5f, 0.1f, 0.3f}));
}

void PawnEffectDisplay::AnimateShieldPulse() {
  if (Object* slot = SlotOf(StatusEffectType::Shield)) _shieldAnimation.Restart(*this, Pulse(*slot));
}

Sequence PawnEffectDisplay::Leave(Ref<Object> slot, Leaving how) {
  Remember(*slot);
  // A copy, since _atRest can grow when the other animation remembers its slot, which would leave
  // a reference dangling.
  const AtRest rest = *std::ranges::find(_atRest, slot, &AtRest::slot);
  auto scaleTo = [&](float factor) {
    if (slot) slot->transform().SetLocalScale(rest.scale * factor);
  };
  co_await engine::Tween(how.swellSeconds, [&](float t) { scaleTo(1 + (how.swollen - 1) * t); });
  co_await engine::Tween(shrinkSeconds, [&](float t) {
    // From 1.3 to 0.2, halfway is 0.75, with half the alpha.
    scaleTo(how.swollen + (how.shrunk - how.swollen) * t);
    for (auto [graphic, color] : rest.colors) engine::SetAlpha(graphic, color.a * (1 - t));
  });
  // Puts scale and colors back first, then arranges the effects that _after still has.
  Refresh(&_after);
}

Sequence PawnEffectDisplay::Pulse(Ref<Object> slot) {
  constexpr float swollen = 0.4f, seconds = 0.12f;
  Remember(*slot);
  Vec3 rest = std::ranges::find(_atRest, slot, &AtRest::slot)->scale;
  auto scaleTo = [&](float more) {
    if (slot) slot->transform().SetLocalScale(rest * (1 + more));
  };
  // Up to 1.4 times the resting size and back in 0.24 s. It ends where it began, so no refresh has
  // to follow.
  co_await engine::Tween(seconds, [&](float t) { scaleTo(swollen * t); });
  co_await engine::Tween(seconds, [&](float t) { scaleTo(swollen * (1 - t)); });
}

}  // namespace match
