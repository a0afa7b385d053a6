/*
 * Turns a voice slot into a one-turn board scene and the second at which the champion speaks in
 * it. For chooses by the slot's key: spells use their own demonstration from the content, the
 * other occasions are put together here from units and actions. In the scenes built here the
 * champion is unit "C", and actions refer to units by such names.
 */
#include "features/voices/voice_preview_scenarios.h"

#include "content/catalogues.h"

namespace features {
namespace {

using content::VoiceSlots, core::ActionType, core::Position, core::SpellPreviewScenario;
using enum core::EvolutionLevel;
using Scene = VoicePreviewScenarios::Scene;

// Three neighbouring squares in one column. The outer two are where units start that act on the
// middle one, which is also the centre of the picture.
constexpr Position middle{7, 7}, before{7, 6}, behind{7, 8};
constexpr float castAt = 0.3f, auraAt = 0.8f, killAt = 2;

SpellPreviewScenario OneTurn(std::vector<core::SpellPreviewUnit> units,
                             std::vector<core::SpellPreviewAction> turn = {}) {
  return {.PawnId = "voice",
          .SpellId = "voice",
          .Units = std::move(units),
          .Turns = {std::move(turn)},
          .FrameCenter = middle,
          .FrameHalfX = 3,
          .FrameHalfY = 2.5f};
}

SpellPreviewScenario Alone(base::Name champion, std::vector<core::SpellPreviewAction> turn = {}) {
  return OneTurn({{"C", champion, 0, Bronze, middle}}, std::move(turn));
}

SpellPreviewScenario Revival(base::Name champion) {
  return OneTurn({{"K", "king", 0, Bronze, before}, {"C", champion, 0, Bronze, middle, true}},
                 {{.Unit = "K", .Type = ActionType::Resurrect, .Target = middle, .TargetUnit = "C"}});
}

SpellPreviewScenario Regicide(base::Name champion) {
  return OneTurn({{"C", champion, 0, Gold, before}, {"K", "king", 1, Bronze, middle}},
                 {{.Unit = "C", .Target = middle}});
}

SpellPreviewScenario Duel(base::Name champion, bool wins) {
  // Keeps a champion from fighting its own double: sakor meets wakz, everyone else meets sakor.
  base::Name enemy = champion.Text() == "sakor" ? "wakz" : "sakor";
  // Both units aim at the middle square in the same turn. Winning and losing differ only in who is
  // Gold and who is Bronze.
  return OneTurn({{"C", champion, 0, wins ? Gold : Bronze, before}, {"E1", enemy, 1, wins ? Bronze : Gold, behind}},
                 {{.Unit = "C", .Target = middle}, {.Unit = "E1", .Target = middle}});
}

std::optional<Scene> OfSpell(base::Name champion, const content::SpellSO& spell, bool kills) {
  const SpellPreviewScenario* shown = content::Get().demonstrations.Get(champion, spell.Id);
  // A spell without a demonstration still gets a scene, with the champion alone on the board. The
  // line comes at 0.8 s for a passive spell and at 0.3 s for any other.
  if (!kills) return Scene{shown ? *shown : Alone(champion), spell.IsPassive ? auraAt : castAt};
  // A kill can't be shown by a champion alone, so here a missing demonstration means no scene.
  if (!shown) return std::nullopt;
  // Two lines in one round: the spell's own at 0.3 s, then the one for the kill at 2 s.
  return Scene{*shown, killAt, VoiceSlots::SpellKey(spell.Id), castAt};
}

}  // namespace

std::optional<Scene> VoicePreviewScenarios::For(const content::PawnSO* champion, const content::VoiceSlot* slot) {
  if (!champion || !slot || !slot->InGame()) return std::nullopt;
  base::Name id = champion->pawnId;
  if (slot->Key == VoiceSlots::Select) return Scene{Alone(id), 0.5f};
  if (slot->Key == VoiceSlots::Revive) return Scene{Revival(id), 1.3f};
  if (slot->Key == VoiceSlots::Regicide) return Scene{Regicide(id), 1.6f};
  if (slot->Key == VoiceSlots::DuelWin) return Scene{Duel(id, true), 1.8f};
  if (slot->Key == VoiceSlots::Death) return Scene{Duel(id, false), 1.8f};
  if (slot->Key == VoiceSlots::Evolve) return Scene{Alone(id, {{.Unit = "C", .Type = ActionType::Evolve}}), 1.1f};
  // Reached by slots that belong to a spell, for its cast or its kill. A slot without one has no
  // scene.
  return slot->Spell ? OfSpell(id, *slot->Spell, slot->Key == VoiceSlots::Kill) : std::nullopt;
}

}  // namespace features
