/*
 * Builds a playable puzzle from its drawing: signs on the board become tiles, positions and pawns,
 * and written plans become turns of actions. ReadBoard has to run before ReadPlans, because plans
 * are read against the game state of the finished board and name pawns by the letters recorded in
 * _standing. Problems go to the complain callback, and reading mostly goes on after one, so that a
 * single pass can report several.
 */
#include "content/puzzles/drawn_puzzle.h"

#include <cctype>

#include "base/text.h"
#include "content/puzzles/puzzle_match.h"
#include "core/scenario/notation.h"

namespace content {
namespace {

// The cast is needed because std::isalpha and std::isupper are undefined for negative values,
// which a plain char can hold outside ASCII.
bool IsLetter(char sign) { return std::isalpha(static_cast<unsigned char>(sign)); }
bool IsPlayers(char letter) { return std::isupper(static_cast<unsigned char>(letter)); }

class DrawingReader {
 public:
  DrawingReader(DrawnPuzzle& puzzle, const DrawnPuzzle::FindPawn& findPawn, const DrawnPuzzle::Complain& complain)
      : _puzzle(puzzle), _findPawn(findPawn), _complain(complain) {}

  void ReadBoard(const TileTheme* theme) {
    MapData& map = _puzzle.mapData.emplace();
    map.mapId = "puzzle_" + _puzzle.puzzleId.String();
    map.displayName = _puzzle.displayName;
    map.theme = theme;
    map.environment = MapEnvironment::Observatoire;
    map.team1KingPosition = map.team2KingPosition = core::Position::None;
    map.team1PawnPositions = map.team2PawnPositions = MapData::Positions(5, core::Position::None);
    map.width = static_cast<int>(_puzzle.board.at(0).size());
    map.height = static_cast<int>(_puzzle.board.size());
    map.tiles.clear();
    for (int y = 0; y < map.height; ++y) {
      const std::string& row = _puzzle.board[static_cast<std::size_t>(y)];
      // Tiles lie in one flat list, row after row, so a row of another length would shift all
      // tiles below it.
      if (static_cast<int>(row.size()) != map.width) return _complain("board", "the rows differ in length");
      for (int x = 0; x < map.width; ++x) ReadTile(map, {x, y}, row[static_cast<std::size_t>(x)]);
    }
    // Letters that are described but not drawn still make pawns, without a tile. AddPawn accepts
    // that only for pawns marked dead and complains about the others.
    for (const auto& [letter, text] : _puzzle.pawns)
      if (!_standing.contains(letter[0])) AddPawn(letter[0], core::Position::None);
  }

  void ReadPlans() {
    auto state = _puzzle.ToGameState();
    _notation = core::Notation();
    // Teaches the notation which pawn a letter means, so that "A moves 1,2" can be read.
    for (auto [letter, id] : _standing) _notation.Call(letter, id);
    // All turns of both plans are read against the starting state; none is played out in between.
    _puzzle.solution = ReadTurns(*state, _puzzle.plan, "plan");
    _puzzle.scriptedAIActions = ReadTurns(*state, _puzzle.enemyPlan, "enemyPlan");
  }

 private:
  void ReadTile(MapData& map, core::Position tile, char sign) {
    // An unknown sign gets a tile too, before the complaint, so the list keeps one tile for each
    // sign.
    map.tiles.push_back(TypeOf(sign));
    if (sign == '~') map.energySpawnPositions.push_back(tile);
    else if (sign == '*') map.team2KingPosition = tile;
    else if (IsLetter(sign)) AddPawn(sign, tile);
    else if (sign != '#' && sign != '.') _complain("board", "\"" + std::string(1, sign) + "\" is nothing on a board");
  }

  // As on maps, and * for where the opponent's pawns are sent home to.
  static core::TileType TypeOf(char sign) {
    using enum core::TileType;
    // Letters end up as Normal, so a pawn drawn on the board stands on plain ground.
    return sign == '#' ? Hole : sign == '~' ? Energy : sign == '*' ? KingStartRed : Normal;
  }

  void AddPawn(char letter, core::Position tile) {
    // The first word says who the pawn is and the others are traits: "narkuss Silver" looks up
    // narkuss and then sets the level to Silver.
    auto words = core::Words(DescriptionOf(letter));
    PuzzlePawnEntry entry{.pawnSO = words.empty() ? nullptr : _findPawn(words[0]), .position = tile};
    if (!entry.pawnSO) return _complain("pawns", "nobody knows who \"" + std::string(1, letter) + "\" is");
    for (std::string_view word : std::span(words).subspan(1)) ReadTrait(entry, word);
    if (tile.IsNone() && !entry.startsDead)
      _complain("board", "\"" + std::string(1, letter) + "\" lives, but is not there");
    auto& side = IsPlayers(letter) ? _puzzle.playerPawns : _puzzle.enemyPawns;
    // The number is the size of the side before this pawn joins it, so the first player pawn, a
    // narkuss, becomes player1_narkuss_0 and the next one ends in _1. A letter drawn twice makes
    // two pawns, and plans then mean the later one.
    _standing[letter] = (IsPlayers(letter) ? "player1_" : "player2_") + entry.pawnSO->pawnId.String() + "_" +
                        std::to_string(side.size());
    side.push_back(entry);
  }
  std::string_view DescriptionOf(char letter) const {
    // Kings need no entry under pawns, but may have one, for example to start with an effect.
    auto written = _puzzle.pawns.find(std::string(1, letter));
    if (written != _puzzle.pawns.end()) return written->second;
    return letter == 'K' || letter == 'k' ? "king" : "";
  }
  void ReadTrait(PuzzlePawnEntry& entry, std::string_view word) {
    core::PuzzleStatusEffectData effect;
    // The effect reader comes last because it supplies the complaint for a word that is neither
    // "dead" nor a level.
    if (word == "dead") entry.startsDead = true;
    else if (auto level = base::ValueOf(base::typeOf<core::EvolutionLevel>, word))
      entry.level = static_cast<core::EvolutionLevel>(*level);
    else if (auto problem = _notation.Read(word, base::typeOf<core::PuzzleStatusEffectData>, &effect))
      _complain("pawns", *problem);
    else entry.statusEffects.push_back(effect);
  }

  std::vector<PuzzleSolutionTurn> ReadTurns(const core::GameState& state, const std::vector<std::string>& texts,
                                            const std::string& field) {
    std::vector<PuzzleSolutionTurn> turns;
    for (const std::string& text : texts) {
      core::PlayerActions plan;
      for (std::string_view part : base::Split(text, ";")) {
        auto action = _notation.ReadAction(part, state);
        if (action) plan.Actions.push_back(*action);
        else if (!base::Trim(part).empty()) _complain(field, "\"" + std::string(base::Trim(part)) + "\" is no action");
      }
      // A text without actions still adds a turn, which keeps the later ones at their index. In
      // the enemy plan such a turn is left to the opponent's search.
      turns.push_back(PuzzleMatch::ToSolution(plan));
    }
    return turns;
  }

  // The first three members are references, so a reader must not outlive the call of Read that
  // made it.
  DrawnPuzzle& _puzzle;
  const DrawnPuzzle::FindPawn& _findPawn;
  const DrawnPuzzle::Complain& _complain;
  core::Notation _notation;
  std::map<char, base::Name> _standing;  // the pawn of each letter
};

}  // namespace

void DrawnPuzzle::Read(const FindPawn& findPawn, const TileTheme* theme, const Complain& complain) {
  // ReadBoard takes the width from the first row, so there has to be one.
  if (board.empty()) return complain("puzzleId", "the puzzle has no board");
  DrawingReader reader(*this, findPawn, complain);
  reader.ReadBoard(theme);
  reader.ReadPlans();
}

}  // namespace content
