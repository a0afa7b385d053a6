/*
 * Plays recorded or made-up turns on a rendered board, advancing the world in fixed frames, and
 * puts into words how the board differs from a wanted game state. Show loads a recorded turn,
 * while Play(events) wraps events around the current state. Either way the started sequence is
 * kept in playing, which RunToEnd waits for, so Play has to come first.
 */
#include "match/playback/theatre.h"

#include <set>

#include "base/text.h"
#include "engine/assets/template.h"
#include "engine/skeleton/skeleton_graphic.h"
#include "engine/sound/audio_source.h"
#include "match/board/board_grid.h"
#include "match/board/contents/energy_orbs.h"
#include "match/board/parts/orb_controller.h"
#include "ui/sound/sound_manager.h"

using namespace engine;

constexpr float frameSeconds = 0.05f;

// Countdowns show as a bomb over the pawn.
static std::string EffectsOf(const core::Pawn& pawn) {
  using enum core::StatusEffectType;
  // The set sorts the names and drops duplicates, so neither order nor repeated effects count as a
  // difference. Shield is left out because its amount is added from the pawn below.
  std::set<std::string_view> types;
  for (const core::StatusEffect& effect : pawn.StatusEffects)
    if (effect.Type != Shield && effect.Type != KamikazeCountdown && effect.Type != BoomCountdown)
      types.insert(base::NameOf(effect.Type));
  return base::Join(types, " ") + " shield " + std::to_string(pawn.Shield);
}

Theatre::Theatre() {
  player = Spawn<match::AnimationPlayer>("match/playback", &world.Create("Playback"));
  REQUIRE(player);
  player->boardRenderer = board;
}

void Theatre::Show(const match::RecordedTurn& shown) {
  turn = shown;
  turn.Resolve();
  state = turn.State;
  board->RenderBoard(state, true);
}

void Theatre::Play(core::TurnEvents events) {
  // The state is copied, so later changes to it don't reach the turn. It also serves as the
  // result: made-up events are shown without changing the outcome.
  turn = {state, {}, core::TurnResult{.NewState = state, .Events = std::move(events)}};
  Play();
}

SequenceHandle Theatre::Play(float skipUntilWall) {
  return playing = player->Start(player->PlayEvents(turn.Result->Events, skipUntilWall));
}

float Theatre::RunToEnd() {
  float seconds = 0;
  // Gives up after 300 seconds of world time, so a sequence that never ends can't hang a test. If
  // nothing is playing, the result is 0.
  while (playing.IsRunning() && seconds < 300) {
    world.RunFrame(frameSeconds);
    seconds += frameSeconds;
  }
  return seconds;
}

// An empty string means that nothing differs.
std::string Theatre::DifferencesFrom(const core::GameState& wanted) const {
  std::string all = OrbDifferencesFrom(wanted);
  auto complain = [&](base::Name pawn, std::string what) { all += pawn.String() + " " + what + "; "; };
  for (const core::Pawn& pawn : wanted.Pawns) {
    const match::BoardPawn* shown = board->pawns().Find(pawn.Id);
    Object* object = shown ? shown->object.Get() : nullptr;
    if (pawn.IsAlive && pawn.Position.IsNone()) continue;  // hidden: it may still fade where it was seen
    if (!pawn.IsAlive) {
      if (object) complain(pawn.Id, "still stands at " + shown->data.Position.ToString());
      continue;
    }
    if (!object) {
      complain(pawn.Id, "is missing");
      continue;
    }
    core::Position tile = board->grid().WorldToGrid(object->transform().Position());
    // Compares both where the pawn is drawn and where the board has it noted, as one can be right
    // while the other is stale.
    if (tile != pawn.Position || shown->data.Position != pawn.Position)
      complain(pawn.Id, "stands at " + tile.ToString() + ", noted at " + shown->data.Position.ToString() + ", not at " +
                            pawn.Position.ToString());
    if (shown->data.Level != pawn.Level) complain(pawn.Id, "has another level");
    if (EffectsOf(shown->data) != EffectsOf(pawn))
      complain(pawn.Id, "shows " + EffectsOf(shown->data) + ", not " + EffectsOf(pawn));
    if (!object->IsActive()) complain(pawn.Id, "is hidden");
    auto* skeleton = object->InChildren<SkeletonGraphic>();
    if (skeleton && skeleton->color != Color{}) complain(pawn.Id, "is tinted or faded");
  }
  return all;
}

std::string Theatre::OrbDifferencesFrom(const core::GameState& wanted) const {
  std::map<std::string, int> shown, lying;
  for (int x = 0; x < wanted.Width(); ++x)
    for (int y = 0; y < wanted.Height(); ++y)
      if (auto* orb = board->orbs().GetOrbControllerAt({x, y}); orb && !orb->IsCollecting())
        shown[core::Position{x, y}.ToString()] = orb->BaseAmount();
  for (const core::EnergyPickup& orb : wanted.EnergyPickups) {
    std::string tile = orb.Position.ToString();
    // An orb from a death may be missing, but if one is shown its amount has to match: 2 wanted
    // and 3 shown is a difference.
    if (!orb.IsFromDeath || shown.contains(tile)) lying[tile] = orb.Amount;  // the next board brings what the dead left
  }
  auto write = [](const auto& orbs) {
    return base::Join(orbs, " ", [](const auto& orb) { return orb.first + ":" + std::to_string(orb.second); });
  };
  return shown == lying ? "" : "energy shows " + write(shown) + ", not " + write(lying) + "; ";
}

std::string Theatre::Loops() {
  Run(0.2f);  // what ends fades
  std::string all;
  for (auto* source : ui::SoundManager::Instance().object().AllInChildren<AudioSource>())
    if (source->loops && source->clip) all += std::string(source->clip->Path()) + " ";
  return all;
}

std::size_t Theatre::ObjectCount() const {
  std::size_t count = 0;
  // A lambda can't name itself, so it gets itself as an argument to go down through the children.
  auto walk = [&](auto& self, Object& object) -> void {
    ++count;
    for (Object* child : object.Children()) self(self, *child);
  };
  for (Object* root : world.Roots()) walk(walk, *root);
  return count;
}
