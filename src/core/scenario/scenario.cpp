/*
 * Reads scenario texts and plays them against the real rules. Building a ScenarioRun does the
 * whole job: its lines are taken in order, first filling _state and _plans, then, once a "->" line
 * has resolved a turn, comparing _state and _events with what the text expects. A line such as "A
 * Key=Value" is setup before the first turn and a check after it, which _turns decides. Fail
 * gathers problems under the current _line and reading goes on, so one run can report several.
 */
#include "core/scenario/scenario.h"

#include <cctype>

#include "base/json.h"
#include "base/text.h"
#include "core/model/spell.h"
#include "core/rules/action_validator.h"
#include "core/rules/turn_resolver.h"

namespace core {
namespace {

bool IsLetter(std::string_view word) { return word.size() == 1 && std::isalpha(static_cast<unsigned char>(word[0])); }

std::string Draw(const std::vector<std::vector<std::string>>& rows) {
  std::string text;
  for (const auto& row : rows) text += "\n     | " + base::Join(row, " ") + " |";
  return text;
}

// Who stands on a tile in which order says nothing.
std::vector<std::vector<std::string>> Sorted(std::vector<std::vector<std::string>> rows) {
  // The signs of a cell are sorted on both sides of the comparison: "bA" becomes "Ab" and equals
  // it. The order of cells and rows still counts.
  for (auto& row : rows)
    for (std::string& cell : row) std::ranges::sort(cell);
  return rows;
}

// A lone capital is a pawn, so an event needs a longer name; a word with "=" is a stray assignment
// and not an event.
bool IsEvent(std::string_view name) {
  return std::isupper(static_cast<unsigned char>(name[0])) && name.size() > 1 && name.find('=') == name.npos;
}

}  // namespace

// Numbers count blank and comment lines too, so a failure points at the line in the whole text.
// Lines are stored untrimmed because a leading blank marks a spell. Whatever stands above the
// first "===" belongs to no scenario and is dropped.
std::vector<Scenario> ReadScenarios(std::string_view text) {
  std::vector<Scenario> scenarios;
  int number = 0;
  for (std::string_view line : base::Split(text, "\n")) {
    ++number;
    if (line.starts_with("===")) scenarios.push_back({std::string(base::Trim(line.substr(3))), number, {}});
    else if (!scenarios.empty() && !line.starts_with('#') && !base::Trim(line).empty())
      scenarios.back().lines.push_back({number, std::string(line)});
  }
  return scenarios;
}

ScenarioRun::ScenarioRun(const Scenario& scenario) {
  // The map starts without rows; ReadBoardRow lets it grow by one with each row it reads.
  _state.Map = MapDefinition(0, 0);
  _state.Players = {{.Id = "p1", .Name = "p1"}, {.Id = "p2", .Name = "p2", .SlotIndex = 1}};
  for (const auto& [number, text] : scenario.lines) {
    // Set before the line is read, since Fail puts this number in front of its message.
    _line = number;
    ReadLine(text);
  }
  // A wanted board is compared when the next other line arrives; one that ends the scenario has no
  // such line and is compared here.
  CheckBoard();
}

// The order of the tests matters. Board rows go first and skip CheckBoard, as the board is still
// growing; any other line means that it is complete. Plans are tried before checks and setup,
// because "A moves 3,0" starts with a pawn's letter just as "A Key=Value" does.
void ScenarioRun::ReadLine(const std::string& line) {
  auto words = Words(line);
  // Both bars are cut off: "| A . 3 |" gives the cells A, . and 3.
  if (words[0] == "|") return ReadBoardRow({words.begin() + 1, words.end() - 1});
  CheckBoard();
  // A bare "->" plays one turn, "-> 3" plays three.
  if (words[0] == "->") return Resolve(words.size() > 1 ? std::atoi(std::string(words[1]).c_str()) : 1);
  if (std::isspace(static_cast<unsigned char>(line[0]))) return ReadSpell(words);
  if (ReadPlan(line)) return;
  _turns ? CheckLine(words) : ReadSetup(words);
}

// --- what stands before a turn ------------------------------------------------------------------------------

void ScenarioRun::ReadBoardRow(const std::vector<std::string_view>& cells) {
  // After a turn a row is an expectation: it is kept until CheckBoard, and _boardLine ends up at
  // the last row.
  if (_turns) {
    _wantedBoard.emplace_back(cells.begin(), cells.end());
    _boardLine = _line;
    return;
  }
  MapDefinition& map = _state.Map.Edit();
  if (map.Height && map.Width != static_cast<int>(cells.size())) return Fail("the rows of the board differ in length");
  map.Width = _state.BoardWidth = static_cast<int>(cells.size());
  // The row is counted and its tiles are added before PlaceOn, which sets tiles in it. With a
  // width of 4, the third row takes Tiles from 8 to 12 and is filled at y = 2.
  _state.BoardHeight = ++map.Height;
  map.Tiles.resize(map.Tiles.size() + cells.size(), TileType::Normal);
  for (int x = 0; x < map.Width; ++x) PlaceOn({x, map.Height - 1}, cells[static_cast<std::size_t>(x)]);
}

// A cell may hold several signs, each handled by itself: "A~" is a pawn on an energy tile, "12"
// two pickups of 1 and 2. Signs not named here, such as ".", leave plain ground.
void ScenarioRun::PlaceOn(Position tile, std::string_view cell) {
  for (char sign : cell) {
    if (sign == '#') _state.Map.Edit().SetTile(tile, TileType::Hole);
    if (sign == '~') _state.Map.Edit().SetTile(tile, TileType::Energy);
    if (sign == '~') _state.Map.Edit().EnergySpawnLocations.push_back(tile);
    if (std::isdigit(static_cast<unsigned char>(sign))) _state.EnergyPickups.push_back({tile, sign - '0'});
    if (std::isalpha(static_cast<unsigned char>(sign))) {
      Pawn& pawn = PawnCalled(sign);
      pawn.Position = tile;
      pawn.IsAlive = true;
    }
  }
}

// Needs two players, as at() throws otherwise. With p1 and p2, B becomes "p1_b" and k becomes
// "p2_king". The writer compares pawns with this same result to decide what to write, so a changed
// default alters both reading and writing.
Pawn PawnOfLetter(char letter, const GameState& state) {
  bool isFirst = std::isupper(static_cast<unsigned char>(letter)), isKing = letter == 'K' || letter == 'k';
  base::Name player = state.Players.at(isFirst ? 0 : 1).Id;
  std::string name = isKing ? "king" : std::string(1, static_cast<char>(std::tolower(letter)));
  return {.Id = player.String() + "_" + name,
          .Name = std::string(1, letter),
          .PlayerId = player,
          .Class = isKing ? PawnClass::King : PawnClass::Assassin,
          .IsKing = isKing,
          .IsAlive = false};  // until it stands on the board
}

// Makes the pawn at the first mention of its letter, so first mentions set the order of
// _state.Pawns.
Pawn& ScenarioRun::PawnCalled(char letter) {
  if (Pawn* pawn = _state.FindPawn(_notation.PawnOf(letter))) return *pawn;
  Pawn& pawn = _state.Pawns.emplace_back(PawnOfLetter(letter, _state));
  // An earlier "X is boss" has tied the letter to an id without making a pawn; the new pawn has to
  // take that id, or the letter would not find it.
  if (_notation.Knows(letter)) pawn.Id = _notation.PawnOf(letter);
  _notation.Call(letter, pawn.Id);
  return pawn;
}

// A new player's slot is the number of players before it: the third one gets slot 2.
Player& ScenarioRun::PlayerCalled(base::Name playerId) {
  if (Player* player = _state.GetPlayer(playerId)) return *player;
  return _state.Players.emplace_back(
      Player{.Id = playerId, .Name = playerId, .SlotIndex = static_cast<int>(_state.Players.size())});
}

void ScenarioRun::ReadSetup(const std::vector<std::string_view>& words) {
  std::span rest = std::span(words).subspan(1);
  if (words[0] == "players") {
    // The default p1 and p2 give way to the listed players. This line belongs above the pawns,
    // whose ids and owners are taken from the players present when they are made.
    _state.Players.clear();
    for (std::string_view id : rest) PlayerCalled(id);
    while (_state.Players.size() < 2) PlayerCalled("p" + std::to_string(_state.Players.size() + 1));
    return;
  }
  if (words[0] == "order") {
    // Makes the pawns in the order of the letters. It has an effect only above the board, since
    // pawns that exist already keep their place.
    for (char letter : words.back()) PawnCalled(letter);
    return;
  }
  if (words[0] == "state") return Assign(base::typeOf<GameState>, &_state, rest);
  if (words[0] == "map") return Assign(base::typeOf<MapDefinition>, &_state.Map.Edit(), rest);
  // Any other word longer than a letter is taken as a player's id, and an unknown one joins as a
  // new player.
  if (!IsLetter(words[0])) return Assign(base::typeOf<Player>, &PlayerCalled(words[0]), rest);

  char letter = words[0][0];
  if (words.size() == 3 && words[1] == "is") return _notation.Call(letter, words[2]);
  Pawn& pawn = PawnCalled(letter);
  base::Name id = pawn.Id, player = pawn.PlayerId;
  Assign(base::typeOf<Pawn>, &pawn, rest);
  // A pawn given to another player without an Id of its own gets that player's prefix: "p1_b" with
  // PlayerId=red becomes "red_b".
  if (pawn.PlayerId != player && pawn.Id == id)
    pawn.Id = PlayerCalled(pawn.PlayerId).Id.String() + id.String().substr(id.Text().find('_'));
  // The id may have changed above, so the letter is tied to it anew.
  _notation.Call(letter, pawn.Id);
  _pawn = &pawn;
}

// The spell joins the pawn named last in the setup, behind the spells it already has. Its name is
// its id unless the line sets another.
void ScenarioRun::ReadSpell(const std::vector<std::string_view>& words) {
  if (!_pawn) return Fail("a spell stands below the line of its pawn");
  Spell spell{.Id = words[0], .Name = std::string(words[0])};
  Assign(base::typeOf<Spell>, &spell, std::span(words).subspan(1));
  _pawn->Spells.Edit().push_back(spell);
}

void ScenarioRun::Assign(const base::Type& type, void* record, std::span<const std::string_view> assignments) {
  for (std::string_view assignment : assignments) {
    std::size_t equals = assignment.find('=');
    const base::Field* field = equals == assignment.npos ? nullptr : type.FindField(assignment.substr(0, equals));
    // A field with a getter is computed and has no place to write to, so it is refused like an
    // unknown one. The remaining assignments are still read.
    if (!field || field->get) {
      Fail("\"" + std::string(assignment) + "\" sets nothing of a " + std::string(type.name));
    } else if (auto error = _notation.Read(assignment.substr(equals + 1), *field->type, field->In(record))) {
      Fail(std::string(assignment) + ": " + *error);
    }
  }
}

// --- plans --------------------------------------------------------------------------------------------------

// "A moves 3,0", and with " accepted" or " refused: why" behind it an action that is queued as a player would.
bool ScenarioRun::ReadPlan(std::string_view line) {
  // Three cases: unset when the line gives no answer, empty for "accepted", otherwise the reason
  // for the refusal. The 9 below is the length of " refused:".
  std::optional<std::string> wanted;
  std::size_t answer = line.find(" refused:");
  if (answer != line.npos) wanted = base::Trim(line.substr(answer + 9));
  else if ((answer = line.find(" accepted")) != line.npos) wanted = "";
  line = base::Trim(line.substr(0, answer));

  auto words = Words(line);
  bool isSubmit = words.size() == 2 && words[1] == "submits";
  auto action = isSubmit ? std::nullopt : _notation.ReadAction(line, _state);
  // Not a plan: returning false before anything has changed lets ReadLine try the line as setup or
  // as a check.
  if (!isSubmit && !action) return false;
  const Pawn* actor = action ? _state.FindPawn(action->PawnId) : nullptr;
  base::Name playerId = actor ? actor->PlayerId : base::Name(words[0]);
  auto plan = std::ranges::find(_plans, playerId, &PlayerActions::PlayerId);
  if (plan == _plans.end()) plan = _plans.insert(plan, PlayerActions{playerId, {}});

  // Without an answer the action is queued unchecked, so a scenario can hand the resolver
  // something the validator would refuse.
  if (!wanted && action) {
    plan->Actions.push_back(*action);
    return true;
  }
  ActionValidator validator;
  ValidationResult given = isSubmit ? validator.ValidateActions(_state, *plan)
                                    : validator.TryQueue(_state, playerId, plan->Actions, *action);
  // Acceptance has no message and so equals the empty wanted text; a refusal must match its
  // message in full. A bare "p1 submits" therefore expects to be accepted.
  if (given.ErrorMessage().value_or("") != wanted.value_or(""))
    Fail(given.IsValid ? "was accepted" : "was refused: " + given.ErrorMessage().value_or(""));
  return true;
}

void ScenarioRun::Resolve(int turns) {
  // Plans are put in the order of the players, so it does not matter whose plan the text gives
  // first.
  std::ranges::stable_sort(_plans, {}, [this](const PlayerActions& plan) {
    return std::ranges::find(_state.Players, plan.PlayerId, &Player::Id) - _state.Players.begin();
  });
  TurnResolver resolver;
  for (int i = 0; i < turns; ++i) {
    TurnResult result = resolver.Resolve(_state, _plans);
    _state = std::move(result.NewState);
    _events = std::move(result.Events);
    // The plans serve the first turn alone: "-> 3" plays two more turns without any. Likewise
    // _events keeps just those of the last turn.
    _plans.clear();
    ++_turns;
  }
  _wasSeen.assign(_events.size(), false);
  _nextEvent = 0;
}

// --- what must have come of it ------------------------------------------------------------------------------

void ScenarioRun::CheckBoard() {
  if (_wantedBoard.empty()) return;
  auto board = _notation.Board(_state);
  // Lends Fail the line of the board, as _line has already moved on to the line that triggered the
  // comparison; the second swap restores it.
  std::swap(_line, _boardLine);
  if (Sorted(board) != Sorted(_wantedBoard)) Fail("the board became" + Draw(board));
  std::swap(_line, _boardLine);
  _wantedBoard.clear();
}

void ScenarioRun::CheckLine(const std::vector<std::string_view>& words) {
  std::span rest = std::span(words).subspan(1);
  if (words[0] == "no") {
    if (words.size() == 3 && words[1] == "other" && words[2] == "events") return CheckNoOtherEvents();
    return CheckEvent(rest, false);
  }
  if (words[0] == "state") {
    // CheckFields writes the wanted values into a copy, which leaves the real state untouched.
    GameState copy = _state;
    return CheckFields(base::typeOf<GameState>, &_state, &copy, rest);
  }
  if (words[0] == "map") {
    MapDefinition copy = *_state.Map;
    return CheckFields(base::typeOf<MapDefinition>, &*_state.Map, &copy, rest);
  }
  // Players are looked up before letters, so here a player with a one-letter id hides the pawn of
  // that letter.
  if (const Player* player = _state.GetPlayer(words[0])) {
    Player copy = *player;
    return CheckFields(base::typeOf<Player>, player, &copy, rest);
  }
  if (!IsLetter(words[0])) return IsEvent(words[0]) ? CheckEvent(words, true) : Fail("means nothing");

  if (words.size() == 3 && words[1] == "is") return _notation.Call(words[0][0], words[2]);
  const Pawn* pawn = _state.FindPawn(_notation.PawnOf(words[0][0]));
  if (!pawn) return Fail("there is no pawn " + std::string(words[0]));
  // "A has no Freeze" has "no" as its third word and the effect as its last; "A has Freeze" has
  // the effect as both.
  if (words.size() > 2 && words[1] == "has") return CheckEffect(*pawn, words.back(), words[2] != "no");
  Pawn copy = *pawn;
  CheckFields(base::typeOf<Pawn>, pawn, &copy, rest);
}

// "Freeze" is any freeze, "Freeze:0:2" one with that value and those turns.
void ScenarioRun::CheckEffect(const Pawn& pawn, std::string_view effect, bool isWanted) {
  bool has = std::ranges::any_of(pawn.StatusEffects, [&](const StatusEffect& carried) {
    // The colon added to both sides ends the last number: "Freeze:0:2" matches "Freeze:0:2:" but
    // not "Freeze:0:20:".
    std::string text = _notation.Write(base::typeOf<StatusEffect>, &carried) + ":";
    return text.starts_with(std::string(effect) + ":");
  });
  if (has != isWanted) Fail("has " + _notation.Write(base::typeOf<StatusEffects>, &pawn.StatusEffects));
}

// The copy must start out equal to the record. Each wanted value is set in it and that one field
// compared, so both sides go through the same types and not through text.
void ScenarioRun::CheckFields(const base::Type& type, const void* record, void* copy,
                              std::span<const std::string_view> wanted) {
  for (std::string_view assignment : wanted) {
    std::size_t equals = std::min(assignment.find('='), assignment.size());
    const base::Field* field = type.FindField(assignment.substr(0, equals));
    if (field && field->get) {
      struct Context {
        const core::Notation& notation;
        const base::Type& type;
        std::string text;
      } context{_notation, *field->type, {}};
      // Computed fields are compared as text, so the scenario must spell the value just as
      // Notation writes it. The callback captures nothing; the context carries what it needs and
      // brings the text back.
      field->get(
          record,
          [](const void* value, void* to) {
            auto& [notation, valueType, text] = *static_cast<Context*>(to);
            text = notation.Write(valueType, value);
          },
          &context);
      if (context.text != assignment.substr(equals + 1)) Fail(std::string(field->name) + "=" + context.text);
      continue;
    }
    Assign(type, copy, {&assignment, 1});
    if (field && !base::Equal(*field->type, field->In(record), field->In(copy)))
      Fail(std::string(field->name) + "=" + _notation.Write(*field->type, field->In(record)));
  }
}

void ScenarioRun::CheckEvent(std::span<const std::string_view> words, bool isWanted) {
  auto wanted = TurnEvent::MakeTagged(std::string(words[0]) + "Event");
  if (!wanted) return Fail("there are no events " + std::string(words[0]));
  const base::Type& type = wanted->DynamicType();
  Assign(type, wanted.get(), words.subspan(1));

  // Compares just the fields that the line names; the rest of the event may be anything.
  auto matches = [&](const TurnEvent& event) {
    return event.kind == wanted->kind && std::ranges::all_of(words.subspan(1), [&](std::string_view assignment) {
             const base::Field* field = type.FindField(assignment.substr(0, assignment.find('=')));
             return field && !field->get && base::Equal(*field->type, field->In(&event), field->In(wanted.get()));
           });
  };
  // Expected events are sought behind the last one found, so lines must follow the order of events
  // but may skip some. After Move, Damage, Move, a line for Damage sets _nextEvent to 2, and a
  // following Move finds the last one. A "no" line searches the whole turn.
  for (std::size_t i = isWanted ? _nextEvent : 0; i < _events.size(); ++i) {
    if (!matches(*_events[i])) continue;
    if (!isWanted) return Fail("came: " + _notation.Write(*_events[i]));
    _wasSeen[i] = true;
    _nextEvent = i + 1;
    return;
  }
  if (!isWanted) return;
  std::string others;
  for (std::size_t i = _nextEvent; i < _events.size(); ++i) others += "\n     " + _notation.Write(*_events[i]);
  Fail("did not come; what came from here on:" + (others.empty() ? " nothing" : others));
}

// Phase markers and passive income come every turn and may go untold.
void ScenarioRun::CheckNoOtherEvents() {
  // Counts what earlier lines have matched, so "no other events" belongs below them. Events that a
  // search passed over are still unseen and reported.
  for (std::size_t i = 0; i < _events.size(); ++i) {
    auto* income = _events[i]->As<EnergyIncomeEvent>();
    bool isUsual = _events[i]->As<DuelPhaseMarkerEvent>() || (income && income->Source == "passive");
    if (!isUsual && !_wasSeen[i]) Fail("came as well: " + _notation.Write(*_events[i]));
  }
}

}  // namespace core
