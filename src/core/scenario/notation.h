#pragma once
// States, plans and events as people write them: pawns by a letter, tiles as "3,0", fields as Key=Value.

#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "core/model/action.h"
#include "core/model/game_state.h"
#include "core/model/turn_events.h"

namespace core {

class Notation {
 public:
  Notation() = default;
  explicit Notation(const GameState& state) { Add(state); }

  // Letters for the pawns that have none yet: K and k for kings, capitals for the first player's.
  void Add(const GameState& state);

  void Call(char letter, base::Name pawnId) { _pawns[letter] = pawnId; }
  bool Knows(char letter) const { return _pawns.contains(letter); }
  base::Name PawnOf(char letter) const;
  char LetterOf(base::Name pawnId) const;  // '?' without one

  // A value: 3, true, Gold, A (a pawn's id), 3,0 (a tile), Freeze:0:2 (a record's fields in order), a;b;c (a list),
  // none (absent or empty), "with blanks". The error says what is wrong; none when it was read.
  std::optional<std::string> Read(std::string_view text, const base::Type& type, void* value) const;
  std::string Write(const base::Type& type, const void* value) const;

  // The fields of a record that differ from `plain`: "PawnId=A To=3,0".
  std::string WriteFields(const base::Type& type, const void* record, const void* plain) const;
  std::string Write(const TurnEvent& event) const;  // "Move PawnId=A To=3,0 ..."

  // Living pawns on their tiles, holes as #, energy tiles as ~, energy on the ground as its amount.
  std::vector<std::vector<std::string>> Board(const GameState& state) const;

  // "A moves 3,0", "A casts hook at b", "K revives c at 1,0", "K evolves c". Nothing when it is none of these.
  std::optional<GameAction> ReadAction(std::string_view line, const GameState& state) const;
  std::string Write(const GameAction& action) const;

 private:
  base::Json ToJson(std::string_view text, const base::Type& type) const;
  std::optional<Position> ReadTarget(std::string_view text, const GameState& state) const;
  std::map<char, base::Name> _pawns;
};

// The words of a line; a part in quotes keeps its blanks.
std::vector<std::string_view> Words(std::string_view line);

}  // namespace core
