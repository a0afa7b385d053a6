/*
 * Runs the draft through its ban and pick phases and then puts the chosen champions on the board.
 * Begin waits for the intro or takes up a phase that was running, OpenPhase starts one, and
 * ClosePhase gathers the choices when time is up or all have locked, then opens the next or calls
 * Complete. Everything but the timer stands in the duel's state, where a phase deadline of 0 means
 * that no phase is open.
 */
#include "server/match/draft.h"

#include "content/catalogues.h"
#include "net/wire/match_records.h"
#include "net/wire/message.h"
#include "server/data.h"
#include "server/match/line_up.h"
#include "server/players/users.h"

namespace server {
namespace {

using base::Name;

template <class List, class Id>
bool Has(const List& list, const Id& id) {
  return std::ranges::find(list, id) != list.end();
}

core::DraftState Shown(const core::DraftState& draft, const Clock& clock) {
  core::DraftState shown = draft.CloneForBroadcast();
  shown.PhaseDeadlineUtc = clock.Told(shown.PhaseDeadlineUtc);
  return shown;
}

}  // namespace

core::DraftState NewDraft(const Data& data, const std::vector<Seat>& seats, bool hasBans) {
  core::DraftState draft{.TotalBanPhases = hasBans ? 1 : 0};
  for (const content::PawnSO* champion : content::Get().pawns.Champions())
    if (!Has(data.shop.commonItems.hiddenChampions, champion->pawnId.Text()))
      draft.AvailablePawns.push_back(champion->pawnId);
  // In the order of the seats, which ClosePhase relies on. Bots are ready from the start, so
  // GetReady waits for people only.
  for (const Seat& seat : seats) draft.PlayerStates.push_back({.PlayerId = seat.userId, .Ready = seat.bot.has_value()});
  return draft;
}

void HideChoices(core::GameState& state, const Clock& clock, const UserId& viewer) {
  if (!state.Draft) return;
  core::DraftState shown = Shown(*state.Draft, clock);
  // The viewer's own entry is put back whole. It points into the state's draft, which may
  // therefore be replaced only afterwards.
  if (const core::PlayerDraftState* own = state.Draft->GetPlayerState(Name(viewer)))
    *std::ranges::find(shown.PlayerStates, own->PlayerId, &core::PlayerDraftState::PlayerId) = *own;
  state.Draft = std::move(shown);
}

core::PlayerDraftState& Draft::Of(const Seat& seat) {
  return *std::ranges::find(State().PlayerStates, Name(seat.userId), &core::PlayerDraftState::PlayerId);
}

// --- what players do --------------------------------------------------------------------------------

void Draft::GetReady(const Seat& seat) {
  if (!IsRunning() || State().PhaseDeadlineUtc > 0) return;
  Of(seat).Ready = true;
  if (std::ranges::all_of(State().PlayerStates, &core::PlayerDraftState::Ready)) OpenPhase();
}

bool Draft::IsOpenFor(const Seat& seat) { return IsRunning() && !Of(seat).Locked; }

void Draft::SoftSelect(const Seat& seat, Name pawnId) {
  if (!IsOpenFor(seat)) return;
  Of(seat).SoftSelection = pawnId;
  _surroundings.changed();
}

bool Draft::Lock(const Seat& seat, Name pawnId) {
  if (!IsOpenFor(seat)) return false;
  if (State().PhaseDeadlineUtc == 0) {  // too early: the opening of the phase lets the player choose again
    SoftSelect(seat, pawnId);
    return true;
  }
  Of(seat).Selection = pawnId;
  Of(seat).Locked = true;
  _surroundings.changed();
  // Bots are locked from the opening of the phase, so against a bot the player's own lock closes
  // it.
  if (!State().AllLocked()) return true;
  ClosePhase();
  return false;
}

// --- what may be chosen -----------------------------------------------------------------------------

// Who has too few champions left for a whole team may take any. Bots own them all.
std::vector<Name> Draft::Choices(const Seat& seat) {
  const core::DraftState& draft = State();
  std::vector<Name> open = draft.AvailablePawns;
  std::erase_if(open, [&](Name id) { return Has(draft.BannedPawns, id); });
  if (draft.IsPickPhase() && !seat.bot) {
    User user = _surroundings.users.Get(seat.userId);
    std::vector<Name> own = open;
    std::erase_if(own, [&](Name id) {
      return !Has(user.unlockedPawns, id.Text()) && !Has(_surroundings.data.shop.freeRotation, id.Text());
    });
    // Champions already picked still count here and are taken out below. With three pick phases
    // and three owned, the last phase compares three with three and leaves the one not yet picked;
    // if the picks went first, one against three would open all champions.
    if (std::ssize(own) >= draft.TotalPickPhases) open = std::move(own);
  }
  std::erase_if(open, [&](Name id) { return Has(Of(seat).Picks, id); });
  return open;
}

Name Draft::ChoiceOf(const Seat& seat, base::Random& random) {
  std::vector<Name> choices = Choices(seat);
  // Lock and SoftSelect take any id, so a wish is checked only here; one that isn't allowed gives
  // way to the next, and in the end to chance.
  for (const std::optional<Name>& wish : {Of(seat).Selection, Of(seat).SoftSelection})
    if (wish && Has(choices, *wish)) return *wish;
  return choices.empty() ? Name() : random.Pick(choices);
}

// --- from phase to phase ----------------------------------------------------------------------------

void Draft::Begin() {
  // A deadline is already there when a phase was under way; going through OpenPhase would undo the
  // players' locks.
  if (State().PhaseDeadlineUtc > 0) return StartPhaseClock();
  _timer = _surroundings.clock.In(_surroundings.data.rules.waits.draftIntro, [this] { OpenPhase(); });
  _surroundings.changed();
}

void Draft::OpenPhase() {
  for (const Seat& seat : _duel.seats) Of(seat).Locked = seat.bot.has_value();
  StartPhaseClock();
}

void Draft::StartPhaseClock() {
  Clock& clock = _surroundings.clock;
  std::int64_t length = std::int64_t{State().PhaseDurationSeconds} * 1000;
  State().PhaseDeadlineUtc = clock.Now() + length;
  // Rings later than the deadline that players are told, so a choice that arrives just after it
  // still counts.
  _timer = clock.In(length + _surroundings.data.rules.waits.lateChoices, [this] { ClosePhase(); });
  TellPhase();
  _surroundings.changed();
}

void Draft::ClosePhase() {
  // Seeded by duel and phase, so that chance repeats itself: a seed of 7 gives 217 in phase 0 and
  // 218 in phase 1.
  base::Random random(static_cast<std::uint64_t>(_duel.seed * 31 + State().CurrentPhase));
  std::vector<Name> chosen;  // all before any counts: both may ban the same champion
  for (const Seat& seat : _duel.seats) chosen.push_back(ChoiceOf(seat, random));

  for (std::size_t i = 0; i < chosen.size(); ++i) {
    core::PlayerDraftState& player = State().PlayerStates[i];
    player.Locked = false;
    player.Selection = player.SoftSelection = std::nullopt;
    if (State().IsBanPhase()) {
      player.Bans.push_back(chosen[i]);
      State().BannedPawns.push_back(chosen[i]);
    } else {
      player.Picks.push_back(chosen[i]);
      player.PickSkins.push_back(_surroundings.users.Get(_duel.seats[i].userId).SkinOf(chosen[i].Text()));
    }
  }
  // Counted up only after the loop, in which the kind of phase must stay the same for both
  // players.
  ++State().CurrentPhase;
  if (State().IsBanPhase() || State().IsPickPhase()) OpenPhase();
  else Complete();
}

void Draft::Complete() {
  // The last lock may have closed the phase before its time; the timer would then close a draft
  // that is complete.
  _timer.Stop();
  State().IsComplete = true;
  State().PhaseDeadlineUtc = 0;
  TellPhase();

  std::vector<Side> sides;
  for (const Seat& seat : _duel.seats) {
    Side& side = sides.emplace_back(seat.userId, _surroundings.users.Get(seat.userId));
    side.player.kingSkinId = seat.look.kingSkinId;
    for (Name pick : Of(seat).Picks) side.champions.push_back(pick.String());
  }
  _duel.state.Pawns = LineUp(_surroundings.data.rules, sides).Pawns;
  _duel.state.Phase = core::GamePhase::Preparation;
  // Taken once the pawns stand, since the summary replays the duel and reads its champions from
  // here.
  _duel.start = _duel.state;
  _surroundings.completed();
}

void Draft::TellPhase() {
  const Clock& clock = _surroundings.clock;
  _surroundings.tellAll(net::DraftPhaseResult{_duel.id, Shown(State(), clock), clock.Told(clock.Now())});
}

}  // namespace server
