/*
 * Turns a state and plans into the text that ScenarioRun reads. Each part is compared with what
 * the reader would assume by itself, and only the differences are written, so the plain records
 * built here have to mirror the reader's defaults. Names and order come before the board, because
 * the reader makes a pawn at the first mention of its letter; pawns with their spells and then the
 * actions follow.
 */
#include "base/text.h"
#include "core/model/spell.h"
#include "core/scenario/scenario.h"

namespace core {
namespace {

class Writer {
 public:
  Writer(const GameState& state) : _state(state), _notation(state) {}

  std::string Write(std::string_view title, std::span<const PlayerActions> plans) {
    _text = "=== " + std::string(title) + "\n";
    WriteHead();
    for (const auto& row : _notation.Board(_state)) _text += "| " + base::Join(row, " ") + " |\n";
    WriteStateFields();
    for (const Pawn& pawn : _state.Pawns) WritePawn(pawn);
    for (const PlayerActions& plan : plans)
      for (const GameAction& action : plan.Actions) _text += _notation.Write(action) + "\n";
    return _text;
  }

 private:
  // A head without differing fields is left out altogether.
  void Line(std::string_view head, const std::string& fields) {
    if (!fields.empty()) _text += std::string(head) + " " + fields + "\n";
  }

  void WriteHead() {
    std::string players, order, boardOrder;
    for (const Player& player : _state.Players) players += " " + player.Id.String();
    if (players != " p1 p2") _text += "players" + players + "\n";
    for (const Pawn& pawn : _state.Pawns) {
      char letter = _notation.LetterOf(pawn.Id);
      // Compares the order of the pawns in the state with the order in which the board would make
      // them. Pawns K, b, A on a board that reads A, K, b need "order KbA"; a pawn missing from
      // the board forces the line too.
      order += letter;
      if (pawn.Id != PawnOfLetter(letter, _state).Id)
        _text += std::string(1, letter) + " is " + pawn.Id.String() + "\n";
    }
    for (const auto& row : _notation.Board(_state))
      for (const std::string& cell : row)
        for (char sign : cell)
          if (_notation.Knows(sign)) boardOrder += sign;
    if (order != boardOrder) _text += "order " + order + "\n";
  }

  void WriteStateFields() {
    // Copied parts count as equal and so stay out of the "state" line.
    GameState plain;  // with everything that has a place of its own in the text
    plain.BoardWidth = _state.BoardWidth;
    plain.BoardHeight = _state.BoardHeight;
    plain.Players = _state.Players;
    plain.Pawns = _state.Pawns;
    plain.Map = _state.Map;
    plain.Draft = _state.Draft;
    Line("state", _notation.WriteFields(base::typeOf<GameState>, &_state, &plain));
    if (!_state.Map) {
      _text += "state Map=none\n";
    } else {
      MapDefinition plainMap(_state.Map->Width, _state.Map->Height);
      plainMap.Tiles = _state.Map->Tiles;
      // Goes row by row, as the reader adds a spawn location for each "~"; the list is written
      // only if its contents or order differ from that.
      for (Position tile; tile.Y < plainMap.Height; ++tile.Y)
        for (tile.X = 0; tile.X < plainMap.Width; ++tile.X)
          if (plainMap.GetTile(tile) == TileType::Energy) plainMap.EnergySpawnLocations.push_back(tile);
      Line("map", _notation.WriteFields(base::typeOf<MapDefinition>, &*_state.Map, &plainMap));
    }
    for (std::size_t i = 0; i < _state.Players.size(); ++i) {
      const Player& player = _state.Players[i];
      // The same defaults as in PlayerCalled: the name is the id, the slot the place in the list.
      Player plainPlayer{.Id = player.Id, .Name = player.Id, .SlotIndex = static_cast<int>(i)};
      Line(player.Id.Text(), _notation.WriteFields(base::typeOf<Player>, &player, &plainPlayer));
    }
  }

  void WritePawn(const Pawn& pawn) {
    char letter = _notation.LetterOf(pawn.Id);
    Pawn plain = PawnOfLetter(letter, _state);
    plain.Id = pawn.Id;
    // The board already tells that this pawn lives and where. For any other pawn these fields are
    // compared with the defaults.
    if (pawn.IsAlive && _state.IsInBounds(pawn.Position)) {
      plain.IsAlive = true;
      plain.Position = pawn.Position;
    }
    plain.Spells = pawn.Spells;
    std::string fields = _notation.WriteFields(base::typeOf<Pawn>, &pawn, &plain);
    // Spells need their pawn's line above them, so it is written even without fields.
    if (fields.empty() && pawn.Spells.empty()) return;
    _text += std::string(1, letter) + (fields.empty() ? "" : " " + fields) + "\n";
    for (const Spell& spell : pawn.Spells) {
      Spell plainSpell{.Id = spell.Id, .Name = spell.Id.String()};
      std::string spellFields = _notation.WriteFields(base::typeOf<Spell>, &spell, &plainSpell);
      // The leading blanks are what makes the reader take the line for a spell.
      _text += "  " + spell.Id.String() + (spellFields.empty() ? "" : " " + spellFields) + "\n";
    }
  }

  // Just a reference: the state must outlive the writer.
  const GameState& _state;
  Notation _notation;
  std::string _text;
};

}  // namespace

std::string WriteScenario(std::string_view title, const GameState& state, std::span<const PlayerActions> plans) {
  GameState complete = state;  // letters stand for pawns of two players at least
  while (complete.Players.size() < 2)
    complete.Players.push_back({.Id = "p" + std::to_string(complete.Players.size() + 1)});
  return Writer(complete).Write(title, plans);
}

}  // namespace core
