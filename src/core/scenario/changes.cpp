/*
 * Compares two states and puts the differences into one line of text, or "nothing" if there are
 * none. The order is fixed: pawns as they stand in the later state, then the energy of the
 * players, then pickups and bomb marks. Pawns are looked up from the later state, so one that
 * exists only in the earlier state is not mentioned.
 */
#include "core/scenario/changes.h"

#include "base/text.h"

namespace core {
namespace {

std::string TileText(Position tile) { return std::to_string(tile.X) + "," + std::to_string(tile.Y); }
// to_string writes the minus itself, so just zero and positive numbers need a sign added.
std::string Signed(int number) { return (number < 0 ? "" : "+") + std::to_string(number); }

class Changes {
 public:
  std::vector<std::string> found;

  // Sets the name that Add puts before every change of this pawn, so it must come first. A dead
  // pawn is reported once, in the turn of its death, and its other values are then left out. A
  // pawn that is both new and dead gives "appears" and "dies".
  void AddPawn(const Pawn* before, const Pawn& after, const std::string& name) {
    _name = name;
    if (!before) Add("appears at " + TileText(after.Position));
    if (!after.IsAlive) {
      if (!before || before->IsAlive) Add("dies");
      return;
    }
    if (!before) return;
    // A revived pawn gets "returns" even on its old tile. Its numbers and effects are then
    // compared with those it had when dead.
    if (!before->IsAlive) Add("returns at " + TileText(after.Position));
    else if (before->Position != after.Position) Add("to " + TileText(after.Position));
    if (before->Level != after.Level) Add(std::string(base::NameOf(after.Level)));
    AddNumber("duel", before->DuelScore, after.DuelScore);
    AddNumber("mobility", before->MobilityBonus, after.MobilityBonus);
    AddNumber("shield", before->Shield, after.Shield);
    AddEffects(before->StatusEffects, after.StatusEffects);
  }

 private:
  void Add(const std::string& change) { found.push_back(_name + " " + change); }
  void AddNumber(const std::string& what, int before, int after) {
    if (before != after) Add(what + " " + Signed(after - before));
  }
  void AddEffects(const StatusEffects& before, const StatusEffects& after) {
    // Effects are compared by type, with their values added up, and the text shows the new sum
    // instead of the difference. A second DuelBonus of 1 gives "+DuelBonus 2", and losing it again
    // gives "+DuelBonus 1". A change of duration alone is not reported.
    for (const base::EnumValue& type : base::typeOf<StatusEffectType>.values()) {
      auto [had, sumBefore] = Sum(before, type.value);
      auto [has, sumAfter] = Sum(after, type.value);
      std::string name(type.name);
      if (had && !has) Add("-" + name);
      else if (has && (!had || sumBefore != sumAfter))
        Add("+" + name + (sumAfter ? " " + std::to_string(sumAfter) : ""));
    }
  }
  // The flag tells an effect whose values add up to 0 from one that is not there.
  static std::pair<bool, int> Sum(const StatusEffects& effects, int type) {
    std::pair<bool, int> sum{};
    for (const StatusEffect& effect : effects)
      if (static_cast<int>(effect.Type) == type) sum = {true, sum.second + effect.Value};
    return sum;
  }
  std::string _name;
};

// Lists what is gone, then what is new. A changed item counts as both: a pickup at 3,3 that grows
// from 1 to 2 gives "no more energy 1 at 3,3" and "energy 2 at 3,3". A further copy of an item
// that was there already goes unreported.
template <class T, class Describe>
void AddNew(std::vector<std::string>& found, const std::vector<T>& before, const std::vector<T>& after,
            Describe describe) {
  auto has = [](const std::vector<T>& items, const T& item) {
    return std::ranges::any_of(items, [&](const T& other) { return base::Same(other, item); });
  };
  for (const T& item : before)
    if (!has(after, item)) found.push_back("no more " + describe(item));
  for (const T& item : after)
    if (!has(before, item)) found.push_back(describe(item));
}

}  // namespace

std::string DescribeChanges(const GameState& before, const GameState& after, const PawnNames& nameOf) {
  Changes changes;
  for (const Pawn& pawn : after.Pawns) changes.AddPawn(before.FindPawn(pawn.Id), pawn, nameOf(pawn));
  std::vector<std::string>& found = changes.found;
  // The gain is also the condition, so a player whose energy is unchanged adds no text; from 9 to
  // 12 it reads "energy +3".
  for (const Player& player : after.Players)
    if (int gain = player.Energy - before.RequirePlayer(player.Id).Energy)
      found.push_back(player.Id.String() + " energy " + Signed(gain));
  AddNew(found, before.EnergyPickups, after.EnergyPickups, [](const EnergyPickup& energy) {
    return "energy " + std::to_string(energy.Amount) + " at " + TileText(energy.Position);
  });
  AddNew(found, before.BombMarks, after.BombMarks,
         [](const BombMark& mark) { return "mark at " + TileText(mark.Position); });
  return found.empty() ? "nothing" : base::Join(found, ", ");
}

}  // namespace core
