/*
 * Decides which seats hold the crowd and which hold real spectators, and has `_creatures` build
 * them. The seed shuffles the seats, those of spectators are struck out, and the first
 * `_crowdCount` of the rest get the crowd. Each change of count, seed or occupants ends in
 * `RefreshDecor`, which removes whoever is no longer chosen and fills the gaps. `_decor` and
 * `_seated` hold the results by seat index.
 */
#include "match/crowds/stands/stand_seating.h"

#include <numeric>

#include "match/crowds/variety.h"

namespace match {
namespace {

// Their order is part of what a seed means.
constexpr std::string_view CreatureTypes[] = {"crabiow",  "diablow",  "gardiow", "ghostiow",
                                              "sharkiow", "trolliow", "ridoz"};

// The label hangs under the seat and not under the root, so it is destroyed on its own. The entry
// is const here, hence the copy of the handle to stop the emote.
template <class Leaves>
void Dismiss(StandSeating::BySeat& creatures, Leaves leaves) {
  std::erase_if(creatures, [&](const auto& seated) {
    if (!leaves(seated.first)) return false;
    engine::SequenceHandle(seated.second.Emote).Stop();
    Destroy(seated.second.Root);
    Destroy(seated.second.Label);
    return true;
  });
}

SpawnedRidoz* At(StandSeating::BySeat& creatures, int seatIndex) {
  auto found = creatures.find(seatIndex);
  return found == creatures.end() ? nullptr : &found->second;
}

}  // namespace

const std::vector<StandSlot>& StandSeating::Slots() {
  // Read once; children added or renamed later don't change the seats.
  if (!_slots) _slots = BuildSlots(_stand.object());
  return *_slots;
}

const StandSlot* StandSeating::SlotAt(int seatIndex) {
  return seatIndex >= 0 && seatIndex < SeatCount() ? &Slots()[seatIndex] : nullptr;
}

SpawnedRidoz* StandSeating::SpectatorAt(int seatIndex) { return At(_seated, seatIndex); }

SpawnedRidoz* StandSeating::AnybodyAt(int seatIndex) {
  return At(_decor.contains(seatIndex) ? _decor : _seated, seatIndex);
}

// --- the crowd --------------------------------------------------------------------------------------------------

void StandSeating::ApplyCrowdFill(int seatsToFill, std::int32_t seed) {
  // Who stayed from another seed would make this crowd differ from one device to the next.
  if (std::exchange(_crowdSeed, static_cast<std::uint32_t>(seed)) != static_cast<std::uint32_t>(seed))
    Dismiss(_decor, [](int) { return true; });
  // Set before `RefreshDecor`, which does nothing without it. If the skeleton data is still
  // lacking, count and seed wait here for a later refresh.
  _crowdConfigured = true;
  _crowdCount = std::clamp(seatsToFill, 0, SeatCount());
  RefreshDecor();
}

void StandSeating::RefreshDecor() {
  if (!_crowdConfigured || !_look.skeletonDataAsset) return;
  std::vector<int> chosen = ChosenSeats();
  // Those still chosen stay as they are, so their animation isn't restarted.
  Dismiss(_decor, [&](int seat) { return std::ranges::find(chosen, seat) == chosen.end(); });
  std::vector<PlacedSpectator> placed;
  // The creatures that stay are listed first, so that the choice for new neighbours takes them
  // into account.
  for (const auto& [seat, ridoz] : _decor) placed.push_back({Slots()[seat].Place(), std::string(ridoz.Creature)});
  for (int seat : chosen) {
    if (_decor.contains(seat)) continue;
    const StandSlot& slot = Slots()[seat];
    // Each seat has its own generator, so draws for one don't shift those for another. With seed
    // 5, seat 2 starts from 5 ^ 794 = 799.
    base::Random random(_crowdSeed ^ static_cast<std::uint32_t>(seat * 397));
    std::string_view creature = PickSpectatorType(CreatureTypes, slot.Place(), placed, _look.diversityRadius, random);
    placed.push_back({slot.Place(), std::string(creature)});
    _decor[seat] = _creatures.Spawn(seat, slot, creature);
  }
}

std::vector<int> StandSeating::ChosenSeats() {
  std::vector<int> seats(Slots().size());
  std::iota(seats.begin(), seats.end(), 0);
  base::Random(_crowdSeed).Shuffle(seats);
  // Struck out after the shuffle, so that the order of the others doesn't change. If it is 3, 0,
  // 2, 1 and two are wanted, a spectator on 0 turns the choice from 3 and 0 into 3 and 2.
  std::erase_if(seats, [this](int seat) { return _seated.contains(seat); });
  seats.resize(std::min<std::size_t>(seats.size(), _crowdCount));
  return seats;
}

// --- real spectators --------------------------------------------------------------------------------------------

void StandSeating::SetSeatOccupants(std::span<const ArenaSeatOccupant> occupants) {
  if (!_look.skeletonDataAsset) return;
  std::map<int, const ArenaSeatOccupant*> wanted;
  // Occupants of seats that don't exist are ignored; of two for the same seat, the later one
  // counts.
  for (const ArenaSeatOccupant& occupant : occupants)
    if (SlotAt(occupant.SeatIndex)) wanted[occupant.SeatIndex] = &occupant;
  Dismiss(_seated, [&](int seat) { return !wanted.contains(seat); });
  for (auto [seat, occupant] : wanted)
    if (!_seated.contains(seat))
      _seated[seat] = _creatures.SpawnSeated(Slots()[seat], CreatureForSeat(seat), *occupant);
  // Must follow the spawning: `CreatureForSeat` reads the crowd's creature, which this then
  // removes from the seat.
  RefreshDecor();
}

// A spectator becomes the creature that sat there.
std::string_view StandSeating::CreatureForSeat(int seatIndex) const {
  if (auto sitting = _decor.find(seatIndex); sitting != _decor.end()) return sitting->second.Creature;
  // For a seat without a crowd creature, the same seat and seed always give the same type; the
  // unsigned product may wrap around.
  std::uint32_t hash = (static_cast<std::uint32_t>(seatIndex) ^ _crowdSeed ^ 2166136261u) * 16777619u;
  return CreatureTypes[hash % std::size(CreatureTypes)];
}

}  // namespace match
