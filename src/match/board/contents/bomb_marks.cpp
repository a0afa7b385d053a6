/*
 * Keeps one object per marked tile, shared by the pawns that left a mark there, and plays the
 * animation that tells whose marks they are. ShowBombMark and RemoveBombMark add and drop owners,
 * and RenderBombMarks does both to match a state. When owners, forcing or highlighting change,
 * Refresh chooses the animation from the owners' sides and Play starts it, with a substitute if
 * the skeleton lacks it.
 */
#include "match/board/contents/bomb_marks.h"

#include <algorithm>

#include "base/log.h"
#include "base/text.h"
#include "content/catalogues.h"
#include "content/device/art.h"
#include "engine/assets/template.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "match/board/pawns/pawn_maker.h"

namespace match {
namespace {

using engine::Inactive, engine::SkeletonGraphic;

constexpr std::string_view blue = "blue", red = "red", both = "duo colo", lit = "surbrillance", plain = "base marque";
constexpr std::string_view litInOlderSkeletons = "subrillance";
constexpr int belowPawn = -5;  // in order

// Of the first spell in the catalogue that leaves marks.
Ref<engine::Template> BombMarkPrefab() {
  for (const content::PawnSO* champion : content::Get().pawns.allPawns)
    for (const content::SpellSO& spell : champion->spells)
      if (spell.bombMarkPrefab) return content::Load(spell.bombMarkPrefab);
  return nullptr;
}

void SetBombMarkAlpha(Ref<Object> mark, float alpha) {
  // The mark may be destroyed while a fade still runs; the remaining steps then do nothing.
  if (!mark) return;
  for (auto* skeleton : mark->AllInChildren<SkeletonGraphic>(Inactive::Include)) engine::SetAlpha(skeleton, alpha);
}

Sequence FadeBombMark(Ref<Object> mark, float from, float to, float seconds) {
  co_await engine::Tween(seconds, [=](float t) { SetBombMarkAlpha(mark, from + (to - from) * t); });
  if (to == 0) engine::Destroy(mark);
}

}  // namespace

// The result points into _marks, so it is good only until a mark is added or erased.
const BombMarks::Mark* BombMarks::Find(Position tile) const {
  auto mark = std::ranges::find(_marks, tile, &Mark::tile);
  return mark == _marks.end() ? nullptr : &*mark;
}

void BombMarks::RenderBombMarks(const GameState& state) {
  // Adding comes before pruning, so a tile whose mark passes from one owner to another keeps its
  // object. If the tile had owners A and B and the state lists only B, the pass below drops A and
  // refreshes the colour.
  for (const core::BombMark& mark : state.BombMarks) ShowBombMark(mark.OwnerPawnId, mark.Position, 0);
  std::erase_if(_marks, [&](Mark& mark) {
    std::erase_if(mark.owners, [&](Name owner) {
      return std::ranges::none_of(state.BombMarks, [&](const core::BombMark& left) {
        return left.OwnerPawnId == owner && left.Position == mark.tile;
      });
    });
    if (mark.owners.empty()) engine::Destroy(mark.object);
    else Refresh(mark);
    return mark.owners.empty();
  });
}

Object* BombMarks::ShowBombMark(Name ownerPawnId, Position tile, float fadeInSeconds) {
  // Forgets entries whose object is gone, or the tile would be taken for marked and get no new
  // object.
  std::erase_if(_marks, [](const Mark& mark) { return !mark.object; });
  if (Mark* mark = Find(tile)) {
    if (std::ranges::find(mark->owners, ownerPawnId) == mark->owners.end()) mark->owners.push_back(ownerPawnId);
    Refresh(*mark);
    return mark->object.Get();
  }
  Ref<engine::Template> prefab = BombMarkPrefab();
  Object* object = prefab ? engine::Spawn(prefab) : nullptr;
  // Nothing is recorded without an object, so a later call for the tile tries again.
  if (!object) return nullptr;
  object->transform().SetPosition(_grid.GridToWorld(tile));
  SetRenderersOrder(object, _grid.GetPawnSortingOrder(tile) + belowPawn);
  Refresh(_marks.emplace_back(Mark{tile, *object, {ownerPawnId}}));
  if (fadeInSeconds > 0) {
    SetBombMarkAlpha(*object, 0);
    _board.Start(FadeBombMark(*object, 0, 1, fadeInSeconds));
  }
  return object;
}

void BombMarks::RemoveBombMark(Name ownerPawnId, Position tile, float fadeOutSeconds) {
  Mark* mark = Find(tile);
  if (!mark) return;
  std::erase(mark->owners, ownerPawnId);
  // The object stays while another owner is left, and only its colour may change.
  if (!mark->owners.empty()) return Refresh(*mark);
  if (fadeOutSeconds > 0) _board.Start(FadeBombMark(mark->object, 1, 0, fadeOutSeconds));
  else engine::Destroy(mark->object);
  // The entry goes at once, even if its object is still fading out, so a new mark on the tile gets
  // an object of its own. The index comes from the pointer, so nothing may be added to or erased
  // from _marks between Find and here.
  _marks.erase(_marks.begin() + (mark - _marks.data()));
}

void BombMarks::ClearBombMarks() {
  for (const Mark& mark : std::exchange(_marks, {})) engine::Destroy(mark.object);
}

bool BombMarks::HasBombMark(Name ownerPawnId, Position tile) const {
  const Mark* mark = Find(tile);
  return mark && mark->object && std::ranges::find(mark->owners, ownerPawnId) != mark->owners.end();
}

bool BombMarks::HasLocalBombMarkAt(Position tile) const {
  const Mark* mark = Find(tile);
  return mark && std::ranges::any_of(mark->owners, [this](Name owner) { return IsMine(owner); });
}

// --- colours ----------------------------------------------------------------------------------------------------

// Allies count as the other side. Who only watches sits on one side, too.
bool BombMarks::IsOnViewersSide(Name ownerPawnId) const {
  Name owner = core::OwnerOf(ownerPawnId);
  // A set perspective overrides both the local player and the seats.
  if (BombMarkPerspectivePlayerId) return owner == BombMarkPerspectivePlayerId;
  const MatchInfo& match = _sides.match();
  const GameState* state = match.CurrentState();
  if (!state) return true;
  if (state->GetPlayer(match.LocalPlayerId())) return owner == match.LocalPlayerId();
  const core::Player* player = state->GetPlayer(owner);
  // The local player has no seat in this state, so the owner in slot 0 is taken as the viewer's
  // side, and so is an owner the state doesn't know.
  return !player || player->SlotIndex == 0;
}

// Narrower than IsOnViewersSide, which always picks a side for colouring: without a set
// perspective, a live spectator or a missing local player has no marks of their own, so
// highlighting lights nothing for them.
bool BombMarks::IsMine(Name ownerPawnId) const {
  const MatchInfo& match = _sides.match();
  bool hasViewer = BombMarkPerspectivePlayerId || (match.LocalPlayerId() && !match.IsLiveSpectator());
  return hasViewer && IsOnViewersSide(ownerPawnId);
}

void BombMarks::SetBombMarkForced(Position tile, bool forced) {
  Mark* mark = Find(tile);
  if (!mark) return;
  mark->isForced = forced;
  Refresh(*mark);
}

void BombMarks::SetBombMarkHighlight(bool on) {
  if (std::exchange(_isHighlighted, on) == on) return;
  // Each direction is logged only the first time; the flags are never reset.
  if (!std::exchange(on ? _hasToldOn : _hasToldOff, true))
    base::LogInfo(
        base::Format("[BombMark] Surbrillance de mes marques : {0} ({1} case(s))", on ? "ON" : "OFF", _marks.size()));
  for (Mark& mark : _marks) Refresh(mark);
}

// Forcing beats all else. Otherwise the colour depends on how many owners are on the viewer's
// side: of two owners, 0 gives red, 1 gives both, 2 gives blue. Highlighting replaces only the
// blue, so a shared tile keeps its two colours.
void BombMarks::Refresh(Mark& mark) {
  if (!mark.object || mark.owners.empty()) return;
  bool hasMine = std::ranges::any_of(mark.owners, [this](Name owner) { return IsMine(owner); });
  auto here = std::ranges::count_if(mark.owners, [this](Name owner) { return IsOnViewersSide(owner); });
  if (mark.isForced) Play(mark, lit);
  else if (here == 0) Play(mark, red);
  else if (here < static_cast<std::ptrdiff_t>(mark.owners.size())) Play(mark, both);
  else Play(mark, _isHighlighted && hasMine ? lit : blue);
}

void BombMarks::Play(Mark& mark, std::string_view animation) {
  auto* skeleton = mark.object->InChildren<SkeletonGraphic>(Inactive::Include);
  // Returns before the wanted name is stored if the skeleton has no pose yet, so the next Refresh
  // tries again.
  if (mark.animation == animation || !skeleton || !skeleton->Pose()) return;
  // Stores the name as asked for, before any substitute is chosen, so asking again for a missing
  // animation returns early. Only a view is kept, so callers must pass names that outlive the
  // mark, as the constants above do.
  mark.animation = animation;
  auto has = [skeleton](std::string_view name) { return skeleton->Pose()->Data().FindAnimation(name) != nullptr; };
  if (animation == lit && !has(lit) && has(litInOlderSkeletons)) animation = litInOlderSkeletons;
  if (!has(animation)) {
    if (std::ranges::find(_missing, animation) == _missing.end()) {
      _missing.push_back(animation);
      base::LogWarning("[BombMark] Animation '" + std::string(animation) + "' is not in the mark's skeleton: '" +
                       std::string(plain) + "' is used instead");
    }
    animation = plain;
  }
  // If even the plain animation is missing, nothing is started. One that already plays isn't
  // restarted.
  if (has(animation) && skeleton->Animation() != animation) engine::Play(skeleton, animation, true);
}

}  // namespace match
