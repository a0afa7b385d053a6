/*
 * Drives the skeleton of a pawn object by animation names derived from its idle one. Has tests a
 * name against the skeleton before it is played, and what doesn't loop gets the idle queued behind
 * it. Invisibility isn't stored here: it is read from the name that plays now, so a change of
 * animation has to choose the matching variant. Running and Continue hand a state animation to
 * another figure by its suffix, which doesn't depend on the prefix of either figure.
 */
#include "match/board/pawns/pawn_figure.h"

#include "base/log.h"
#include "base/random.h"
#include "base/text.h"
#include "match/board/parts/pawn_view.h"

namespace match {
namespace {

using engine::SkeletonGraphic;

constexpr std::string_view idleEnd = "IDLE", invisible = "_INV";

std::string Invisible(std::string_view animation) { return std::string(animation).append(invisible); }

// "pawn_south_" of "pawn_south_IDLE"; empty for other names.
std::string_view PrefixOf(std::string_view idleName) {
  // Sizes are unsigned, so a shorter name would wrap around in the subtraction.
  if (idleName.size() < idleEnd.size()) return {};
  std::size_t length = idleName.size() - idleEnd.size();
  // The result points into idleName, which has to outlive it.
  return base::EqualAnyCase(idleName.substr(length), idleEnd) ? idleName.substr(0, length) : std::string_view();
}

}  // namespace

PawnFigure::PawnFigure(engine::Part pawnObject)
    : _object(pawnObject.Get()),
      _skeleton(pawnObject ? pawnObject->InChildren<SkeletonGraphic>(engine::Inactive::Include) : nullptr) {}

// --- names ------------------------------------------------------------------------------------------------------

std::string PawnFigure::IdleName() const {
  // The view's name wins if the skeleton has it, then the skeleton's own; a result that isn't
  // empty can therefore be played without another check.
  const PawnView* view = _skeleton ? _object->InChildren<PawnView>(engine::Inactive::Include) : nullptr;
  if (!view) return {};
  if (Has(view->idleAnimationName)) return view->idleAnimationName;
  return Has(_skeleton->animation) ? _skeleton->animation : std::string();  // the one that it began with
}

std::string PawnFigure::StateAnimName(std::string_view idleName, PawnStateAnim state) {
  std::string_view prefix = PrefixOf(idleName);
  return prefix.empty() ? std::string() : std::string(prefix) + base::Upper(base::NameOf(state));
}

bool PawnFigure::IsInvisibleAnim(std::string_view animation) {
  // Covers both forms: pawn_south_WALK_INV ends in the marker, while idle_Inv_ with a facing
  // behind it has it in the middle, in any case of letters.
  return animation.ends_with(invisible) || base::Lower(animation).find("_inv_") != std::string::npos;
}

std::string_view PawnFigure::Playing() const { return _skeleton ? _skeleton->Animation() : std::string_view(); }

bool PawnFigure::Has(std::string_view animation) const {
  engine::Skeleton* pose = _skeleton && !animation.empty() ? _skeleton->Pose() : nullptr;
  return pose && pose->Data().FindAnimation(animation);
}

// --- playing ----------------------------------------------------------------------------------------------------

void PawnFigure::PlayThenIdle(std::string_view animation, bool loop, float timeScale, std::string_view idle) {
  // Callers check the name with Has first, as the entry is used unchecked.
  auto entry = engine::Play(_skeleton, animation, loop, minMix);
  entry->timeScale = timeScale > 0 ? timeScale : 1;
  if (!loop && !idle.empty()) engine::Queue(_skeleton, idle, true, 0, minMix);
}

bool PawnFigure::PlayState(PawnStateAnim state, bool loop, float timeScale) {
  std::string idle = IdleName(), name = StateAnimName(idle, state);
  if (IsInvisibleAnim(Playing())) {
    // An invisible pawn without an invisible idle refuses, since it would have no invisible idle
    // to return to afterwards.
    if (name.empty() || !Has(Invisible(idle))) return false;
    idle = Invisible(idle);
    name = Invisible(name);
  }
  if (!Has(name)) return false;
  PlayThenIdle(name, loop, timeScale, idle);
  return true;
}

bool PawnFigure::IsInState(PawnStateAnim state) const {
  std::string name = StateAnimName(IdleName(), state);
  // Without the test for empty, a figure with no known name that plays nothing would count as
  // being in the state.
  return !name.empty() && (Playing() == name || Playing() == Invisible(name));
}

bool PawnFigure::PlayOnce(std::string_view animation) {
  if (!Has(animation)) return false;
  PlayThenIdle(animation, false, 1, IdleName());
  return true;
}

void PawnFigure::ReturnToIdle() {
  std::string idle = IdleName();
  if (idle.empty()) return;
  if (IsInvisibleAnim(Playing()) && Has(Invisible(idle))) idle = Invisible(idle);
  engine::Play(_skeleton, idle, true, minMix);
}

void PawnFigure::ShowIdle(FacingDirection facing) {
  std::string idle = IdleName();
  if (idle.empty()) idle = "idle_" + std::string(base::NameOf(facing));
  if (Has(idle)) engine::Play(_skeleton, idle, true);
}

void PawnFigure::ShowInvisibleIdle(FacingDirection facing) {
  // Also guarantees the object that the warning below takes its name from.
  if (!_skeleton || !_skeleton->Pose()) return;
  std::string idle = IdleName(), fallback = "idle_Inv_" + std::string(base::NameOf(facing));
  std::string name = !idle.empty() && Has(Invisible(idle)) ? Invisible(idle) : fallback;
  if (Has(name)) engine::Play(_skeleton, name, true);
  else
    base::LogWarning("[SetPawnInvisibleAnimation] no invisible idle on " + std::string(_object->Name()) + " (tried '" +
                     Invisible(idle) + "' and '" + fallback + "')");
}

void PawnFigure::BeginAnywhere() {
  engine::AnimationState* state = _skeleton ? _skeleton->State() : nullptr;
  if (engine::TrackEntry* playing = state ? state->Current() : nullptr)
    playing->time = base::SharedRandom().Between(0, playing->animation->duration);
}

// --- carried over to another figure -----------------------------------------------------------------------------

std::optional<RunningStateAnim> PawnFigure::Running() const {
  // Kept in a variable because prefix is a view into it.
  std::string idle = IdleName();
  std::string_view prefix = PrefixOf(idle), playing = Playing();
  if (prefix.empty() || !playing.starts_with(prefix)) return std::nullopt;
  std::string_view suffix = playing.substr(prefix.size());
  // Idle isn't a state to carry over, in either variant.
  if (suffix == idleEnd || suffix == Invisible(idleEnd)) return std::nullopt;
  const engine::TrackEntry& entry = *_skeleton->State()->Current();
  return RunningStateAnim{std::string(suffix), entry.time, entry.timeScale, entry.loops};
}

void PawnFigure::Continue(const RunningStateAnim& running) {
  // WALK from pawn_south_WALK becomes pawn_north_WALK on a figure whose idle is pawn_north_IDLE.
  std::string idle = IdleName(), name = std::string(PrefixOf(idle)) + running.Suffix;
  if (PrefixOf(idle).empty() || !Has(name)) return;
  // No mix: the pose picks up at the carried time instead of blending in from what the new figure
  // played.
  auto entry = engine::Play(_skeleton, name, running.Loop, 0);
  entry->time = running.TrackTime;
  entry->timeScale = running.TimeScale;
  if (running.Loop) return;
  if (running.Suffix.ends_with(invisible) && Has(Invisible(idle))) idle = Invisible(idle);
  engine::Queue(_skeleton, idle, true, 0, minMix);
}

// --- wings ------------------------------------------------------------------------------------------------------

void PawnFigure::ShowWings(int crystals) {
  constexpr int wingCount = 11;
  engine::Skeleton* pose = _skeleton ? _skeleton->Pose() : nullptr;
  if (!pose) return;
  // One wing more than crystals, up to 11: none for 0, two for 1, eleven for 10 and above.
  int shown = crystals < 1 ? 0 : std::min(crystals + 1, wingCount);
  for (int i = 1; i <= wingCount; ++i) {
    int slot = pose->Data().FindSlot("WING_" + std::to_string(i));
    if (slot < 0) continue;
    // A slot without an attachment draws nothing; FirstOf brings the wing back from the skin.
    pose->Slots()[static_cast<std::size_t>(slot)].attachment = i <= shown ? pose->GetSkin().FirstOf(slot) : nullptr;
  }
}

}  // namespace match
