// Reads the demonstrations from their text.

#include "base/text.h"
#include "core/preview/spell_preview_scenarios.h"
#include "core/scenario/notation.h"

namespace core {
namespace {

using Words = std::vector<std::string_view>;

// Keeps the line number and the scenes read so far between calls: a title line opens a scene, and
// the lines after it add to the last one. A problem is noted in `_faults` and reading goes on, so
// one pass can report several.
class SceneReader {
 public:
  SceneReader(std::vector<SpellPreviewScenarios::Fault>& faults) : _faults(faults) {}

  std::vector<SpellPreviewScenario> Read(std::string_view text) {
    for (std::string_view line : base::Split(text, "\n")) {
      // Counts empty lines and remarks too, so that faults name the line as an editor shows it,
      // starting from 1.
      ++_line;
      Words words = core::Words(line);
      if (words.empty() || line.starts_with('#')) continue;
      // Text before the first title is skipped, which also guarantees ReadLine a last scene to add
      // to.
      if (!_scenes.empty() || words[0] == "===") ReadLine(line, words);
    }
    // Waits until all lines are read, since captions may come after any other line. Captions "He
    // jumps" and "He strikes" become "He jumps. He strikes".
    for (SpellPreviewScenario& scene : _scenes)
      if (scene.Shows.empty()) scene.Shows = base::WithoutAccents(base::Join(scene.Captions, ". "));
    // Moves the scenes out, so a reader serves for one text only.
    return std::move(_scenes);
  }

 private:
  void ReadLine(std::string_view line, const Words& words) {
    std::string_view rest = base::Trim(base::Trim(line).substr(words[0].size()));
    if (words[0] == "===") return ReadTitle(rest);
    SpellPreviewScenario& scene = _scenes.back();
    // Indentation is checked before the keywords, so a caption may begin with "turn" or "frame".
    // Below, a line that fits no keyword or has the wrong number of words for it ends up in
    // ReadUnits.
    if (line.starts_with(' ')) return ReadAboutTurn(scene, words[0] == ">" ? rest : base::Trim(line), words[0] == ">");
    if (words[0] == "turn") return ReadTurn(scene, rest);
    if (words[0] == "shows") scene.Shows = rest;
    else if (line == "move tiles") scene.ShowMoveTiles = true;
    else if (words[0] == "frame" && words.size() == 4) {
      scene.FrameCenter = Tile(words[1]);
      scene.FrameHalfX = base::ParseNumber<float>(words[2]).value_or(0);
      scene.FrameHalfY = base::ParseNumber<float>(words[3]).value_or(0);
    } else if (words[0] == "holes" && words.size() == 3) AddHoles(scene, Tile(words[1]), Tile(words[2]));
    else if (words[0] == "orb" && words.size() == 3)
      scene.Orbs.push_back({.Position = Tile(words[1]), .Amount = base::ParseNumber<int>(words[2]).value_or(0)});
    else if (words[0] == "marks")
      for (std::string_view tile : std::span(words).subspan(1)) scene.Marks.push_back({.Position = Tile(tile)});
    else if (words[0] == "home") AddHome(scene, std::span(words).subspan(1), 0);
    else if (line.starts_with("enemy home")) AddHome(scene, std::span(words).subspan(2), 1);
    else ReadUnits(scene, line);
  }

  void ReadTitle(std::string_view text) {
    // Without a ": " the find gives npos, which is cut to the text's length and recognised below
    // as a missing title. "Knight Charge far: Over the wall" gives the pawn Knight, the spell
    // Charge, the variant "far" and the title "Over the wall".
    std::size_t colon = std::min(text.find(": "), text.size());
    Words words = core::Words(text.substr(0, colon));
    if (words.size() < 2 || colon == text.size()) return Fail("wants a champion, a spell and a title");
    _scenes.push_back({.PawnId = words[0],
                       .SpellId = words[1],
                       .Variant = std::string(words.size() > 2 ? words[2] : ""),
                       .Title = std::string(text.substr(colon + 2))});
  }

  // Units are parted by ";" and the two teams by " vs ": those before it get team 0, those after
  // it team 1. The first bad unit ends the reading of the line.
  void ReadUnits(SpellPreviewScenario& scene, std::string_view line) {
    auto teams = base::Split(line, " vs ");
    for (std::size_t team = 0; team < teams.size(); ++team)
      for (std::string_view text : base::Split(teams[team], ";")) {
        Words words = core::Words(text);
        if (words.size() < 3 || team > 1) return Fail("is no unit");
        SpellPreviewUnit unit{.Key = std::string(words[0]),
                              .PawnId = words[1],
                              .Team = static_cast<int>(team),
                              .Position = Tile(words.back())};
        // Traits stand between the pawn and the tile. Of five words, the subspan takes two, the
        // third and the fourth.
        for (std::string_view word : std::span(words).subspan(2, words.size() - 3)) ReadTrait(unit, word);
        scene.Units.push_back(unit);
      }
  }
  // The order decides: "dead" first, then the names of the levels, and only what is neither is
  // read as a status effect.
  void ReadTrait(SpellPreviewUnit& unit, std::string_view word) {
    StatusEffect effect;
    if (word == "dead") unit.Dead = true;
    else if (auto level = base::ValueOf(base::typeOf<EvolutionLevel>, word))
      unit.Level = static_cast<EvolutionLevel>(*level);
    else if (auto error = _notation.Read(word, base::typeOf<StatusEffect>, &effect)) Fail(*error);
    else unit.Effects.push_back(effect);
  }

  void ReadTurn(SpellPreviewScenario& scene, std::string_view text) {
    // Turns, Captions and Outcomes grow together, so that one index fits all three. The caption
    // and the outcome start out empty and are filled by ReadAboutTurn.
    auto& turn = scene.Turns.emplace_back();
    scene.Captions.emplace_back();
    scene.Outcomes.push_back({"", _line});
    for (std::string_view part : base::Split(text, ";")) {
      Words words = core::Words(part);
      if (words.empty()) continue;
      SpellPreviewAction action{.Unit = std::string(words[0]), .Target = Tile(words.back())};
      // The last word is the target tile, so a verb needs at least three words and an object four.
      // "A moves" and a tile leave the object empty; "A casts Charge" and a tile make Charge the
      // spell.
      std::string_view verb = words.size() > 2 ? words[1] : "", object = words.size() > 3 ? words[2] : "";
      if (verb == "casts") action.Type = ActionType::CastSpell, action.SpellId = object;
      else if (verb == "revives") action.Type = ActionType::Resurrect, action.TargetUnit = object;
      else if (verb == "evolves") action.Type = ActionType::Evolve;
      else if (verb != "moves") Fail("\"" + std::string(base::Trim(part)) + "\" is nothing that a unit does");
      // Units have to be listed above the turns that use them.
      if (!scene.FindUnit(action.Unit)) Fail("there is no unit " + action.Unit);
      turn.push_back(action);
    }
  }

  // Always concerns the latest turn. A second caption or outcome replaces the first.
  void ReadAboutTurn(SpellPreviewScenario& scene, std::string_view text, bool isOutcome) {
    if (scene.Turns.empty()) return Fail("stands before the first turn");
    if (isOutcome) scene.Outcomes.back() = {std::string(text), _line};
    else scene.Captions.back() = text;
  }

  // Both corners are included: from (2,1) to (3,2) makes four holes. `from` must be the corner
  // with the smaller X and Y, otherwise nothing is added.
  static void AddHoles(SpellPreviewScenario& scene, Position from, Position to) {
    for (int y = from.Y; y <= to.Y; ++y)
      for (int x = from.X; x <= to.X; ++x) scene.Holes.push_back({x, y});
  }
  void AddHome(SpellPreviewScenario& scene, std::span<const std::string_view> tiles, int team) {
    // The first tile is the king's, and the others are numbered from 0: three tiles get the orders
    // 0, 0 and 1, the first of them with IsKingSpawn.
    for (int i = 0; i < static_cast<int>(tiles.size()); ++i)
      scene.Spawns.push_back({.Position = Tile(tiles[static_cast<std::size_t>(i)]),
                              .TeamIndex = team,
                              .IsKingSpawn = i == 0,
                              .SpawnOrder = std::max(0, i - 1)});
  }

  // An unreadable tile is noted as a fault, and the caller still gets a position to go on with.
  Position Tile(std::string_view text) {
    Position tile;
    if (auto error = _notation.Read(text, base::typeOf<Position>, &tile)) Fail(*error);
    return tile;
  }
  void Fail(const std::string& problem) { _faults.push_back({_line, problem}); }

  std::vector<SpellPreviewScenario> _scenes;
  std::vector<SpellPreviewScenarios::Fault>& _faults;
  const Notation _notation;
  int _line = 0;
};

}  // namespace

// Groups the scenes by pawn and spell, keeping groups and the scenes within them in the order of
// the text.
SpellPreviewScenarios::SpellPreviewScenarios(std::string_view text, std::vector<Fault>& faults) {
  for (SpellPreviewScenario& scene : SceneReader(faults).Read(text)) {
    auto ofSpell = std::ranges::find_if(_scenes, [&scene](const auto& scenes) {
      return scenes[0].PawnId == scene.PawnId && scenes[0].SpellId == scene.SpellId;
    });
    // The new group is empty only until the next line fills it. The search relies on that, as it
    // reads `scenes[0]` of every group.
    if (ofSpell == _scenes.end()) ofSpell = _scenes.emplace(ofSpell);
    ofSpell->push_back(std::move(scene));
  }
}

}  // namespace core
