// What the board promises of a plan, against the turn that comes of it when nobody hinders it.
#include <doctest/doctest.h>

#include "content/catalogues.h"
#include "core/model/events_of.h"
#include "core/model/spell.h"
#include "core/model/turn_events.h"
#include "core/report/match_report_builder.h"
#include "core/rules/turn_resolver.h"
#include "core/scenario/notation.h"
#include "match/board/table.h"
#include "match/input/spell_area.h"
#include "match/orchestration/planning/own_plan.h"
#include "match/random_plans.h"

using namespace match;
using core::ActionType, core::GameAction, core::SpellCastEvent, core::DamageEvent, core::DisplacementEvent,
    core::TurnResult, core::TurnResolver;

namespace {

const content::SpellImpactIconSet& Icons() { return content::Get().indicators.spellImpactIcons; }

// Hidden means hidden from the player who plans: his own invisible pawns don't count, nor do the
// dead.
bool IsHidden(const Pawn& pawn, const RandomPlan& plan) {
  return pawn.IsAlive && pawn.HasEffect(StatusEffectType::Invisibility) &&
         plan.state.AreEnemies(pawn.PlayerId, plan.plan.PlayerId);
}
// Splits the random plans between two tests: the comparison with the played turn leaves these out,
// because marks keep silent about unseen enemies, and the test of that silence uses no others.
bool HidesSomebody(const RandomPlan& plan) {
  return std::ranges::any_of(plan.state.Pawns, [&plan](const Pawn& pawn) { return IsHidden(pawn, plan); });
}

// The forecast knows the whole plan, so a cast is drawn with the other orders taken into account,
// such as a swap that moves its caster. The caster must have the spell available, since the result
// of the search is used unchecked.
std::vector<AreaMark> MarksOf(const GameAction& cast, const RandomPlan& plan) {
  const Pawn& caster = plan.state.RequirePawn(cast.PawnId);
  core::Forecast forecast(plan.state, plan.plan.PlayerId, plan.plan.Actions);
  return SpellAreaMarks(
      AimedSpell::In(forecast, *caster.FindAvailableSpellById(cast.SpellId), caster, cast.TargetPosition), plan.state,
      nullptr);
}

// What enemies have cast before would still strike.
RandomPlan Undisturbed(RandomPlan plan) {
  // The plan came by value, so the caller's state keeps these spells. The player's own delayed
  // spells stay and strike as planned.
  std::erase_if(plan.state.PendingDelayedSpells, [&](const core::PendingDelayedSpell& pending) {
    return plan.state.AreEnemies(plan.state.RequirePawn(pending.CasterId).PlayerId, plan.plan.PlayerId);
  });
  return plan;
}

// Plays the plan and holds what was drawn against the events. _turn is the planned turn and _after
// an empty turn that follows it, in which delayed spells strike. Run sets _order to one order
// after the other, and the checks read it from there, so they need it set. For a cast, _marks and
// _affected are filled anew: what happens must lie under a mark, and what is marked must happen.
// Call Run once for each object, as _faults is not cleared.
class Comparison {
 public:
  explicit Comparison(RandomPlan random)
      : _random(std::move(random)), _turn(_random.Play()), _after(TurnResolver().Resolve(_turn.NewState, {})) {}

  // The faults, each as "what isn't as it was drawn".
  std::vector<std::string> Run() {
    for (const GameAction& order : _random.plan.Actions) {
      // Whoever died in a duel may have been unable to carry out his order, so its absence proves
      // nothing about the marks.
      if (HasFallenInDuel(order.PawnId)) continue;
      _order = &order;
      switch (order.Type) {
        case ActionType::Move: CheckMove(); break;
        case ActionType::CastSpell: CheckCast(); break;
        case ActionType::Resurrect: CheckRevival(); break;
        default: break;
      }
    }
    CheckTiles();
    return _faults;
  }

  bool HasLosses() const {  // a shadow that falls frees its tile
    return std::ranges::any_of(_turn.NewState.Pawns, [this](const Pawn& pawn) {
      // A pawn that is dead afterwards counts as a loss if it lived before or didn't exist yet, as
      // with one that was called and fell in the same turn. Those already dead at the start don't
      // count.
      const Pawn* before = Before().FindPawn(pawn.Id);
      return !pawn.IsAlive && (!before || before->IsAlive) && pawn.PlayerId == _random.plan.PlayerId;
    });
  }

 private:
  const GameState& Before() const { return _random.state; }
  const Pawn& Actor() const { return Before().RequirePawn(_order->PawnId); }
  void Tell(std::string_view fault) {
    // A cast is named by its spell, as in "swap isn't cast", other orders by their type, so that
    // equal faults from different plans read alike.
    std::string what = _order->SpellId ? _order->SpellId->String() : std::string(base::NameOf(_order->Type));
    _faults.push_back(what + " " + std::string(fault));
  }

  // An enemy who stands still can still win a duel.
  bool HasFallenInDuel(base::Name pawnId) const {
    for (const core::DuelEvent& duel : core::EventsOf<core::DuelEvent>(_turn.Events))
      for (const core::DuelParticipant& one : core::MatchReportBuilder::Participants(duel))
        if (one.PawnId == pawnId && one.Died) return true;
    return false;
  }

  // Two whom enemies have brought onto one tile may stay there.
  void CheckTiles() {
    for (const Pawn& pawn : _turn.NewState.GetPlayerPawns(_random.plan.PlayerId)) {
      const Pawn* before = Before().FindLivingPawn(pawn.Id);
      // A living pawn that stayed where it was is not blamed, but one that came to it is. If both
      // have come, the fault is told twice.
      if (before && before->Position == pawn.Position) continue;
      for (const Pawn& other : _turn.NewState.GetPawnsAt(pawn.Position))
        if (&other != &pawn && other.PlayerId == pawn.PlayerId) _faults.push_back("two end on one tile");
    }
  }

  void CheckMove() {
    const core::MoveEvent* move =
        Find<core::MoveEvent>(_turn, [this](const core::MoveEvent& event) { return event.PawnId == _order->PawnId; });
    // The pawn's first move event counts. No move at all and a move to another tile are the same
    // fault.
    if (!move || move->To != _order->TargetPosition) Tell("doesn't come");
  }

  void CheckRevival() {
    const core::ResurrectEvent* revival = Find<core::ResurrectEvent>(
        _turn, [this](const core::ResurrectEvent& event) { return event.RevivedPawnId == _order->TargetPawnId; });
    if (!revival && !_turn.NewState.RequirePawn(_order->PawnId).IsAlive) return;  // the own plan can kill the reviver
    if (!revival) Tell("doesn't come");
    else if (revival->SpawnPosition != GhostOf(*_order)) Tell("appears elsewhere");
  }

  // Only a reviver whom an exchange took out of reach leaves the tile to the rules.
  Position GhostOf(const GameAction& revival) const {
    // The ordered tile holds if the reviver ends the turn at most one step from it: from 2,2 he
    // can still revive on 2,3. Otherwise the plan is asked where the revived pawn comes.
    Position reviver = _turn.NewState.RequirePawn(revival.PawnId).Position, tile = revival.TargetPosition;
    if (revival.HasTargetPosition() && reviver.DistanceTo(tile) <= 1) return tile;
    return OwnPlan(Before(), _random.plan.PlayerId, _random.plan.Actions).ComesTo(revival);
  }

  // Caster and spell together identify the cast, as the same pawn can also be the source of other
  // effects.
  bool IsOrdered(const SpellCastEvent& cast) const {
    return cast.CasterId == _order->PawnId && cast.SpellId == _order->SpellId;
  }

  void CheckCast() {
    const SpellCastEvent* cast =
        Find<SpellCastEvent>(_turn, [this](const SpellCastEvent& event) { return IsOrdered(event); });
    if (!cast) return Tell("isn't cast");
    const core::Spell& spell = *Actor().FindAvailableSpellById(_order->SpellId);
    // Such a spell must record where the dash began and end with the caster on the ordered tile.
    if (spell.CasterMovesToTarget && (!cast->DashFromPosition || cast->CasterPosition != _order->TargetPosition))
      Tell("stays where it was");
    _marks = MarksOf(*_order, _random);
    // The list belongs to a single cast. Tiles left from an earlier one would excuse marks that do
    // nothing.
    _affected.clear();
    // A delayed spell strikes one turn later, so its effects are sought in _after, starting from
    // the positions that _turn left behind. Other spells are followed from the positions before
    // the plan.
    if (spell.Delay > 0) Follow(_turn.NewState, _after);
    else Follow(Before(), _turn);
    if (spell.AllyTargetOnly && _affected.empty()) Tell("does nothing");
    // This has to come after Follow, which fills _affected.
    for (const AreaMark& mark : _marks) CheckPromise(mark, spell.Delay > 0 ? _after : _turn);
  }

  // Finds everybody whom the cast affects where he stands by then.
  void Follow(const GameState& before, const TurnResult& turn) {
    // Holds where everybody stands at the current event. If a pawn goes from 2,2 to 2,3 and is hit
    // afterwards, the mark must be on 2,3, so the events are read in their order and movements by
    // anybody are entered.
    std::map<std::string_view, Position> places;
    std::vector<base::Name> sources{_order->PawnId};  // the caster, and the creature that he calls
    // In the later turn the cast itself already lies behind, so there effects count from the first
    // event on.
    bool isCast = &turn == &_after;  // some effects come before the caster moves, and again with the cast
    for (const Pawn& pawn : before.Pawns) places[pawn.Id.Text()] = pawn.Position;
    // The caster's effects count if they come from the ordered spell, so his other spells are left
    // out. For a creature that this spell called, the spell id doesn't matter.
    auto isMine = [&](base::Name sourceId, base::Name spellId) {
      return std::ranges::count(sources, sourceId) && (sourceId != _order->PawnId || spellId == _order->SpellId);
    };
    for (const auto& event : turn.Events) {
      if (auto* move = event->As<core::MoveEvent>()) places[move->PawnId.Text()] = move->To;
      // The creature becomes a source here, so what it does later in the turn is credited to the
      // cast that moved it.
      if (auto* move = event->As<core::SummonMoveEvent>()) {
        places[move->SummonPawnId.Text()] = move->To;
        if (isMine(move->CasterId, move->SpellId)) sources.push_back(move->SummonPawnId);
      }
      if (auto* cast = event->As<SpellCastEvent>(); cast && cast->DashFromPosition)
        places[cast->CasterId.Text()] = cast->CasterPosition;
      if (auto* summon = event->As<core::SummonEvent>(); summon && isMine(summon->CasterId, summon->SpellId))
        sources.push_back(summon->SummonPawnId);
      // A killing blow needs the skull on its tile. For a blow that is survived the icon is left
      // empty, and any mark will do.
      if (auto* damage = event->As<DamageEvent>(); damage && isMine(damage->SourcePawnId, damage->SourceSpellId))
        Expect(places[damage->TargetPawnId.Text()], damage->Killed ? Icons().kill : content::SpriteId(),
               "kills without a skull");
      if (auto* cast = event->As<SpellCastEvent>()) isCast |= IsOrdered(*cast);
      if (auto* applied = event->As<core::StatusEffectAppliedEvent>();
          applied && isCast && applied->EffectType != StatusEffectType::Cancelled &&
          isMine(applied->SourcePawnId, applied->SourceSpellId))
        ExpectEffect(places[applied->TargetPawnId.Text()], applied->EffectType);
      // The mark belongs on the tile that each of the two leaves, with an arrow towards the other.
      // This is checked before the new places are entered below.
      if (auto* swap = event->As<core::SwapEvent>(); swap && isMine(swap->CasterId, swap->SpellId)) {
        Expect(swap->CasterFrom, Way(swap->CasterFrom, swap->CasterTo), "changes places other than drawn");
        Expect(swap->TargetFrom, Way(swap->TargetFrom, swap->TargetTo), "changes places other than drawn");
      }
      // Swaps by anybody change the places, including those that belong to another order of the
      // plan.
      if (auto* swap = event->As<core::SwapEvent>()) {
        places[swap->CasterId.Text()] = swap->CasterTo;
        places[swap->TargetPawnId.Text()] = swap->TargetTo;
      }
      // The arrow is expected where the push or pull began. The new place is entered afterwards,
      // so that later effects are sought there.
      if (auto* moved = event->As<DisplacementEvent>()) {
        if (isMine(moved->CasterId, moved->SpellId))
          Expect(moved->From, Way(moved->From, moved->To), "moves somebody elsewhere than drawn");
        places[moved->TargetPawnId.Text()] = moved->To;
      }
    }
  }

  // The icon follows from the difference of the tiles: from 3,1 to 1,1 it is the arrow for (-2,
  // 0).
  static content::SpriteId Way(Position from, Position to) {
    return Icons().Arrow({static_cast<float>(to.X - from.X), static_cast<float>(to.Y - from.Y)});
  }

  // The tile is noted as affected even if its mark is missing or wrong, so that CheckPromise
  // doesn't report it again as a mark without effect. An empty icon accepts any mark.
  void Expect(Position tile, content::SpriteId icon, std::string_view fault) {
    _affected.push_back(tile);
    auto mark = std::ranges::find(_marks, tile, &AreaMark::tile);
    if (mark == _marks.end() || (icon && mark->look.sprite != icon)) Tell(fault);
  }

  void ExpectEffect(Position tile, StatusEffectType effect) {
    Expect(tile, {}, "does something outside its marks");
    auto mark = std::ranges::find(_marks, tile, &AreaMark::tile);
    // A tile without a mark passes as drawn here because Expect has just reported it. What remains
    // is a tile that is marked with the empty icon although the effect has one of its own.
    bool isDrawn = mark == _marks.end() || mark->look.sprite != Icons().empty;
    bool hasIcon =
        effect != StatusEffectType::Shield && Icons().StateIcon(effect);  // a coloured tile stands for shields
    if (!isDrawn && hasIcon) Tell("brings an effect that isn't drawn");
  }

  // Something happens to whoever is seen below an icon.
  void CheckPromise(const AreaMark& mark, const TurnResult& effects) {
    // These icons promise nothing to whoever stands on the tile, so they can't be broken.
    const content::SpriteId silent[] = {Icons().empty, Icons().jumpE, Icons().jumpW, Icons().summon};
    if (std::ranges::count(silent, mark.look.sprite) || std::ranges::count(_affected, mark.tile) ||
        !IsAnybodySeenOn(mark.tile))
      return;
    // Whoever died on that tile may have fallen before the effect reached him, so the mark isn't
    // held to be false.
    bool hasFallen = std::ranges::any_of(effects.NewState.Pawns,
                                         [&](const Pawn& pawn) { return !pawn.IsAlive && pawn.Position == mark.tile; });
    if (!hasFallen) Tell("marks somebody to whom it does nothing");
  }

  bool IsAnybodySeenOn(Position tile) const {
    // Pawns count where the plan will bring them, not where they stand now. The player's own
    // creatures are left out, those of the enemy count.
    for (const Pawn& pawn : Before().LivingPawns())
      if ((!pawn.IsSummon || pawn.PlayerId != _random.plan.PlayerId) &&
          core::ActionValidator::PlannedPosition(pawn, _random.plan.Actions) == tile)
        return true;
    return false;
  }

  template <class Event, class Test>
  static const Event* Find(const TurnResult& turn, Test test) {
    // Gives the first event of this type that passes the test, or null. The pointer leads into the
    // turn's own events and is good as long as the turn is kept.
    for (const auto& event : turn.Events)
      if (const Event* found = event->template As<Event>(); found && test(*found)) return found;
    return nullptr;
  }

  RandomPlan _random;
  std::vector<std::string> _faults;
  // Members are built in the order of their declaration: _turn is played from _random and _after
  // is resolved from _turn, so these three must keep their order.
  TurnResult _turn, _after;
  const GameAction* _order = nullptr;
  std::vector<AreaMark> _marks;
  std::vector<Position> _affected;
};

}  // namespace

TEST_CASE("what is marked of a plan happens, and what happens was marked") {
  Findings findings;
  ForEachRandomPlan(3000, [&](const RandomPlan& plan) {
    if (HidesSomebody(plan)) return;
    for (const std::string& fault : Comparison(Undisturbed(plan)).Run()) findings.Add(fault, plan);
    // The opposite question: a refused plan is played all the same. If it shows no fault and costs
    // the player nobody, the refusal was too strict. With a loss it may have worked just because
    // somebody fell and freed a tile.
    for (const core::PlayerActions& refused : plan.refused) {
      RandomPlan tried{plan.state, refused, {}};
      Comparison comparison(Undisturbed(tried));
      if (comparison.Run().empty() && !comparison.HasLosses()) findings.Add("refused, and would have worked", tried);
    }
  });
}

namespace {

struct Drawn : Table {
  Drawn() { state.Map = content::Get().FindMap("Map_1v1")->ToMapDefinition(); }

  // The last cast of the plan, on the upper left of the board: x for a skull, o for another icon.
  std::string Marks(std::string_view orders) {
    RandomPlan plan{state, {"player1", {}}, {}};
    // Orders are parted by a semicolon and a space. Each must be readable, since the result is
    // used unchecked, and the last one must be a cast.
    for (std::string_view order : base::Split(orders, "; "))
      plan.plan.Actions.push_back(*core::Notation(state).ReadAction(order, state));
    std::vector<AreaMark> marks = MarksOf(plan.plan.Actions.back(), plan);
    std::string picture;
    // Each row begins with a line break, the first one too, so the expected pictures can start on
    // the line below their opening bracket. Tiles beyond column 5 or row 3 aren't drawn.
    for (int y = 0; y < 4; ++y) {
      for (int x = 0; x < 6; ++x) {
        auto mark = std::ranges::find(marks, Position{x, y}, &AreaMark::tile);
        bool isSilent = mark == marks.end() || mark->look.sprite == Icons().empty;
        picture += (x ? " " : "\n") + std::string(isSilent ? "." : mark->look.sprite == Icons().kill ? "x" : "o");
      }
    }
    return picture;
  }
};

}  // namespace

TEST_CASE("an explosion is drawn where its caster will stand") {
  Drawn table;
  table.Place("shark", {1, 1});
  table.Place("gobgg", {5, 3}).SetStartingLevel(EvolutionLevel::Gold);
  // The swap brings the caster of the explosion from 5,3 to 1,1. The picture therefore shows the
  // nine tiles around 1,1 and the two at a distance of two, 3,1 and 1,3, although the order itself
  // names 5,3.
  CHECK(table.Marks("S casts swap 5,3; G casts boom 5,3") == R"(
x x x . . .
x x x x . .
x x x . . .
. x . . . .)");
}

TEST_CASE("bombs explode around their marks, not around their owner") {
  Drawn table;
  table.Place("huz", {5, 3}).SetStartingLevel(EvolutionLevel::Gold);
  table.Place("king", {1, 2});
  // Each bomb strikes its own tile and the four beside it, and both share 2,1. The owner at 5,3 is
  // far from either. The tile 1,2 would belong to the first bomb, but the king stands there.
  table.state.BombMarks = {{"player1_huz_0", {1, 1}}, {"player1_huz_0", {3, 1}}};
  CHECK(table.Marks("H casts huz_detonate 5,3") == R"(
. x . x . .
x x x x x .
. . . x . .
. . . . . .)");  // the own king is spared
}

TEST_CASE("no skull stays on an enemy who is sent home before") {
  Drawn table;
  table.Place("wakz", {2, 1}).SetStartingLevel(EvolutionLevel::Silver);
  table.Place("huz", {4, 1});
  table.Place("shark", {3, 1}, "player2");
  // Of the cross around 3,1 the tiles 2,1 and 4,1 stay free, because the player's own pawns stand
  // on them.
  CHECK(table.Marks("H casts huz_bomb 3,1") == R"(
. . . x . .
. . . x . .
. . . x . .
. . . . . .)");
  // The first cast removes the enemy from 3,1 before the bomb is laid, so the skull there goes
  // while those above and below stay.
  CHECK(table.Marks("W casts sound 2,1; H casts huz_bomb 3,1") == R"(
. . . x . .
. . . . . .
. . . x . .
. . . . . .)");
}

TEST_CASE("marks don't tell where an invisible enemy is") {
  Findings findings;
  int count = 0;
  ForEachRandomPlan(2000, [&](const RandomPlan& plan) {
    if (!HidesSomebody(plan)) return;
    ++count;
    RandomPlan other = plan;
    // Moves each hidden enemy onto the tile of the planner's king and leaves the rest alone. If
    // the marks of a cast differ between the two states, they depend on where the hidden one
    // stands.
    for (Pawn& pawn : other.state.Pawns)
      if (IsHidden(pawn, plan)) pawn.Position = plan.state.RequirePawn(plan.plan.PlayerId.String() + "_king").Position;
    // Colour is compared as well, as a different shade would give him away as much as another
    // icon. The order of the marks must match too.
    auto isSame = [](const AreaMark& a, const AreaMark& b) {
      return a.tile == b.tile && a.look.sprite == b.look.sprite && a.look.color == b.look.color;
    };
    for (const GameAction& order : plan.plan.Actions)
      if (order.Type == ActionType::CastSpell &&
          !std::ranges::equal(MarksOf(order, plan), MarksOf(order, other), isSame))
        findings.Add(order.SpellId->String() + " betrays him", plan);
  });
  // Few random plans contain a hidden enemy, and without enough of them the test would pass
  // without having compared anything.
  CHECK(count > 20);
}

TEST_CASE("who sees the board turned sees creatures and revived allies where the server brings them") {
  Findings findings;
  ForEachRandomPlan(1500, [&](const RandomPlan& plan) {
    PositionMirror mirror{.RotationSteps = 2, .BoardWidth = plan.state.Width(), .BoardHeight = plan.state.Height()};
    RandomPlan turned = plan;
    // State and orders are both brought into the view of the turned board, in opposite directions
    // of the same mirror. The plan for this view also receives the mirror, while the one for the
    // server works on the untouched data.
    mirror.MirrorGameStateInPlace(turned.state);
    mirror.UnmirrorActionsInPlace(turned.plan);
    OwnPlan onServer(plan.state, plan.plan.PlayerId, plan.plan.Actions);
    OwnPlan seen(turned.state, plan.plan.PlayerId, turned.plan.Actions, mirror);
    // The server's tile is mirrored before the comparison, since the two plans count their tiles
    // from different corners.
    auto isSame = [&](const OwnPlan::Step& there, const OwnPlan::Step& here) {
      return there.pawn->Id == here.pawn->Id && mirror.Apply(there.to) == here.to;
    };
    if (!std::ranges::equal(onServer.SummonSteps(), seen.SummonSteps(), isSame))
      findings.Add("a creature comes elsewhere", plan);
    // One index serves both lists, because the turned orders are a copy in the same sequence.
    for (std::size_t i = 0; i < plan.plan.Actions.size(); ++i)
      if (plan.plan.Actions[i].Type == ActionType::Resurrect &&
          mirror.Apply(onServer.ComesTo(plan.plan.Actions[i])) != seen.ComesTo(turned.plan.Actions[i]))
        findings.Add("somebody is revived elsewhere", plan);
  });
}
