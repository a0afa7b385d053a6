/*
 * Builds a turn result from text for tests that need one without running the rules. The part
 * before the arrow becomes a Setup, whose state is copied into both before and NewState; the lines
 * after it add events or change pawns in NewState, so before keeps the board as it was. Fields are
 * found by name through the type descriptions, and an unknown event or field throws.
 */
#pragma once
// A turn as somebody tells it instead of the rules: a board, "->", then events ("Damage TargetPawnId=a Killed=true")
// and what became of pawns ("a dies", "N StatusEffects=DuelBonus:5").

#include <stdexcept>

#include "base/text.h"
#include "core/model/turn_result.h"
#include "core/setup.h"

struct ToldTurn {
  core::GameState before;
  core::TurnResult result;
  core::Notation notation;

  explicit ToldTurn(const std::string& text) {
    std::size_t arrow = text.find("->");
    Setup setup(text.substr(0, arrow));
    for (const std::string& failure : setup.run.Failures()) throw std::runtime_error(failure);
    before = result.NewState = setup.State();
    notation = setup.run.Notation();
    ++result.NewState.TurnNumber;
    // Text without an arrow is a board alone: a turn with no events.
    if (arrow == text.npos) return;
    for (std::string_view line : base::Split(std::string_view(text).substr(arrow + 2), "\n"))
      if (auto words = core::Words(line); !words.empty()) Read(words);
  }

 private:
  void Read(const std::vector<std::string_view>& words) {
    // Pawns go by single letters, so a longer first word must be an event.
    if (words[0].size() > 1) {
      auto event = core::TurnEvent::MakeTagged(std::string(words[0]) + "Event");
      if (!event) throw std::runtime_error("there are no events " + std::string(words[0]));
      event->Order = static_cast<int>(result.Events.size());
      Assign(event->DynamicType(), event.get(), words);
      result.Events.push_back(event);
      return;
    }
    core::Pawn& pawn = result.NewState.RequirePawn(notation.PawnOf(words[0][0]));
    if (words.at(1) == "dies") pawn.IsAlive = false;
    else Assign(base::typeOf<core::Pawn>, &pawn, words);
  }

  void Assign(const base::Type& type, void* record, const std::vector<std::string_view>& words) {
    for (std::string_view word : std::span(words).subspan(1)) {
      // A word without an equals sign loses its last letter here, so Killed is looked up as Kille
      // and refused.
      std::size_t equals = std::min(word.find('='), word.size() - 1);
      const base::Field* field = type.FindField(word.substr(0, equals));
      auto error = field ? notation.Read(word.substr(equals + 1), *field->type, field->In(record)) : "no such field";
      if (error) throw std::runtime_error(std::string(word) + ": " + *error);
    }
  }
};
