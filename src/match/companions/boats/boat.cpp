/*
 * Spawns a boat at an anchor, keeps it in its idle animation and, on the player's own boat, adds a
 * component that answers clicks. A hit that passes the cooldown and the busy check starts a random
 * animation and hands its index to a callback, which in online mode sends it as an emote id.
 * PlayRemoteReaction is the receiving end and plays such an index on the sender's boat. The
 * constructor also finds the king's seat that SeatKing fills, and BoatKingAnchors makes the seats
 * follow the skeleton while one is taken.
 */
#include "match/companions/boats/boat.h"

#include "base/random.h"
#include "content/catalogues.h"
#include "engine/graphics/box_collider.h"
#include "engine/graphics/camera.h"
#include "match/companions/setting.h"
#include "match/orchestration/game_manager.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using engine::Graphic, engine::Inactive, engine::SkeletonGraphic, ui::InputHelper;

void SendBoatReaction(std::string_view emoteId) {
  if (GameManager::Instance().IsOnlineMode()) companions::SendOnEmoteChannel(std::string(emoteId));
}

}  // namespace

void BoatKingAnchors::Late() {
  auto isTaken = [](Ref<Object> seat) { return seat && seat->ChildCount() > 0; };
  // An empty boat is left alone; one king in either seat is enough to start the rocking.
  if (!isTaken(kingParentLocal) && !isTaken(kingParentOpponent)) return;
  auto* boat = object().InParents<engine::SkeletonGraphic>();
  // Where no skeleton is found above or it has no such slot, the object keeps its last position.
  if (auto place = boat ? boat->PlaceOf(rocksWith) : std::nullopt) transform().SetPosition(place->position);
}

// --- clicks -----------------------------------------------------------------------------------------------------

void BoatClickInteraction::Configure(engine::SkeletonGraphic& skeleton, Reaction reaction) {
  _skeleton = skeleton;
  _reaction = std::move(reaction);
}

void BoatClickInteraction::Frame() {
  // Until Configure has run there is no skeleton, so a freshly added component ignores clicks. A
  // press on the UI never reaches the boat.
  if (!_skeleton || !InputHelper::PrimaryPressed() || InputHelper::IsPointerOverUI()) return;
  const engine::Camera* camera = engine::Camera::Main(world());
  if (!camera || !IsHit(camera->ScreenToWorld(InputHelper::PointerPosition()))) return;
  // A click refused here does not push the cooldown further back. Accepted at second 100 with a
  // cooldown of 10, the next one counts from second 110.
  if (engine::Time().time < _nextClickTime || IsBusy()) return;
  _nextClickTime = engine::Time().time + _reaction.cooldown;
  int index = PlayClickReaction();
  ui::SoundManager::Instance().PlaySound(_reaction.clickSound);
  if (_reaction.onPlayed) _reaction.onPlayed(index);
}

bool BoatClickInteraction::IsHit(Vec2 worldPoint) const {
  // A box collider on the object or below it replaces the skeleton's bounds altogether, so it can
  // make the clickable area smaller as well as larger.
  if (const auto* box = object().InChildren<engine::BoxCollider>()) return box->Contains(worldPoint);
  return _skeleton && _skeleton->WorldBounds().Contains(worldPoint);
}

// A reaction or an arrival is never cut short.
bool BoatClickInteraction::IsBusy() const {
  // Relies on Frame having tested _skeleton. The looping idle animation never counts as busy; any
  // other one does until it is complete.
  const engine::TrackEntry* playing = _skeleton->State() ? _skeleton->State()->Current() : nullptr;
  return playing && playing->Name() != _reaction.idleAnimation && !playing->IsComplete();
}

int BoatClickInteraction::PlayClickReaction() {
  // With no animations the sound and the callback still follow in Frame, and the callback gets -1.
  if (_reaction.clickAnimations.empty()) return -1;
  int index = base::SharedRandom().Below(static_cast<int>(_reaction.clickAnimations.size()));
  PlayOnce(_skeleton.Get(), _reaction.clickAnimations[static_cast<std::size_t>(index)], _reaction.idleAnimation);
  return index;
}

bool BoatClickInteraction::Has(engine::SkeletonGraphic* skeleton, std::string_view animation) {
  // The pose may not be there yet, and a name may be empty where a boat has no such animation;
  // both count as lacking.
  return skeleton && !animation.empty() && skeleton->Pose() && skeleton->Pose()->Data().FindAnimation(animation);
}

void BoatClickInteraction::PlayOnce(engine::SkeletonGraphic* skeleton, std::string_view animation,
                                    std::string_view idle) {
  constexpr float backToIdle = 0.2f;  // seconds
  if (!Has(skeleton, animation)) return;
  engine::Play(skeleton, animation, false);
  // The idle loop is queued behind the single run, so nobody has to watch for its end. Without an
  // idle animation nothing is queued.
  if (Has(skeleton, idle)) engine::Queue(skeleton, idle, true, 0, backToIdle);
}

// --- the boat ---------------------------------------------------------------------------------------------------

Boat::Boat(Name boatId, Object* anchor, int sortingOrder, bool isLocal)
    : _asset(content::Get().boats.GetById(boatId)), _sortingOrder(sortingOrder), _isLocal(isLocal) {
  // Each early return leaves the later fields empty, and the other methods test for that. A boat
  // without a skeleton can still seat a king, because the seat is looked up first.
  _object = companions::SpawnFor(isLocal, _asset, anchor);
  if (!_object) return;
  if (const auto* seats = _object->InChildren<BoatKingAnchors>(Inactive::Include))
    _kingParent = isLocal ? seats->kingParentLocal : seats->kingParentOpponent;
  _skeleton = _object->InChildren<SkeletonGraphic>(Inactive::Include);
  if (!_skeleton) return;
  _skeleton->sortingOrder = sortingOrder;
  engine::Play(_skeleton, _asset->IdleAnimation(isLocal), true, 0);
  // Opponents' boats and those of a watched match get no click component; they move only through
  // PlayArrive and PlayRemoteReaction.
  if (isLocal && !companions::IsWatching()) AnswerClicks();
}

const std::vector<std::string>& Boat::ClickAnimations() const {
  // The player's boat uses the north set and an opponent's the south set; invertDirection swaps
  // the two.
  return _isLocal == _asset->invertDirection ? _asset->clickAnimationsSouth : _asset->clickAnimationsNorth;
}

void Boat::AnswerClicks() const {
  BoatClickInteraction::Reaction reaction{.idleAnimation = _asset->IdleAnimation(_isLocal),
                                          .cooldown = SpecialCooldown};
  if (_asset->hasActionOnClick) reaction.clickSound = _asset->clickSound;
  // A special animation takes precedence over the click animations, but the sound still depends on
  // hasActionOnClick alone.
  if (std::string special = _asset->SpecialAnimation(_isLocal); BoatClickInteraction::Has(_skeleton.Get(), special)) {
    reaction.clickAnimations = {special};
    reaction.onPlayed = [](int) { SendBoatReaction(BoatSpecialEmoteId); };
  } else if (_asset->hasActionOnClick) {
    reaction.clickAnimations = ClickAnimations();
    reaction.onPlayed = [](int index) {
      // Index 2 goes out as the prefix followed by 2. The -1 for no animation is not sent, since
      // it would equal Special.
      if (index >= 0) SendBoatReaction(std::string(BoatClickEmotePrefix) + std::to_string(index));
    };
  } else {
    return;
  }
  _object->Add<BoatClickInteraction>().Configure(*_skeleton, std::move(reaction));
}

// The king's second child is its shadow.
Object* Boat::SeatKing(Ref<engine::Template> king) const {
  Object* seated = _kingParent && king ? engine::Spawn(king, _kingParent) : nullptr;
  if (!seated) return nullptr;
  seated->transform().SetLocalPosition({});
  seated->transform().SetLocalScale(1);
  // One above the boat, so the king is drawn over it while the shadow shares the boat's own order.
  engine::SetOrder(seated->InChildren<SkeletonGraphic>(Inactive::Include), _sortingOrder + 1);
  if (const Object* shadow = seated->Child(1))
    engine::SetOrder(shadow->InChildren<Graphic>(Inactive::Include), _sortingOrder);
  return seated;
}

void Boat::ShiftSortingTo(int order) {
  if (!_object) return;
  // Shifts by the difference instead of setting one order, which keeps the layers apart: from 50
  // to 70 the boat's 50 becomes 70 and its king's 51 becomes 71.
  int shift = order - std::exchange(_sortingOrder, order);
  for (Graphic* graphic : _object->AllInChildren<Graphic>(Inactive::Include)) graphic->sortingOrder += shift;
}

void Boat::PlayOnce(std::string_view animation) const {
  BoatClickInteraction::PlayOnce(_skeleton.Get(), animation, _asset->IdleAnimation(_isLocal));
}

void Boat::PlayArrive() const {
  // Guards _asset too: it is null in a default Boat, and PlayOnce reads it without a test.
  if (!_skeleton) return;
  std::string arrive = _asset->ArriveAnimation(_isLocal);
  // Boats without an arrival animation show their special one; if that is lacking as well,
  // PlayOnce does nothing.
  PlayOnce(BoatClickInteraction::Has(_skeleton.Get(), arrive) ? arrive : _asset->SpecialAnimation(_isLocal));
}

void Boat::PlayRemoteReaction(int clickIndex) const {
  if (!_skeleton) return;
  const std::vector<std::string>& clicks = ClickAnimations();
  // Special has to be tested first: as an unsigned index, -1 would become huge and end up at the
  // last click animation. The same clamp catches an index that is too high, so 5 among three
  // animations plays number 2.
  if (clickIndex == Special) PlayOnce(_asset->SpecialAnimation(_isLocal));
  else if (!clicks.empty()) PlayOnce(clicks[std::min(static_cast<std::size_t>(clickIndex), clicks.size() - 1)]);
  else return;
  if (_asset->hasActionOnClick) ui::SoundManager::Instance().PlaySound(_asset->clickSound);
}

}  // namespace match
