/*
 * Translates values of the rules into short text and back, guided by the type descriptions, so
 * that a new record needs no parser of its own. Read turns the text into JSON and lets the JSON
 * reader fill the value, while Write goes from the value straight to text. Pawns go by single
 * letters that Add hands out. Both directions use that table, so the pawns must be added before a
 * text that names them by letter is read. Actions and the board build on the same pieces.
 */
#include "core/scenario/notation.h"

#include <cctype>

#include "base/json.h"
#include "base/text.h"

namespace core {
namespace {

// A lone quotation mark is left as it is; without the size test it would count as its own opening
// and closing mark.
std::string_view Unquoted(std::string_view text) {
  bool isQuoted = text.size() > 1 && text.front() == '"' && text.back() == '"';
  return isQuoted ? text.substr(1, text.size() - 2) : text;
}

// Quotes a text just when Words would otherwise split or misread it. Quotation marks inside become
// apostrophes, so the result stays one word. An empty text comes back empty, which the writing of
// records relies on.
std::string Quoted(std::string text) {
  if (text.find_first_of(" \n\t\"") == text.npos) return text;
  for (char& c : text)
    if (c == '"' || c == '\n') c = c == '"' ? '\'' : ' ';  // a display text that nobody compares
  return '"' + text + '"';
}

bool IsTile(const base::Type& type) { return &type == &base::typeOf<Position>; }

// Leaves out fields with a get function. Reading and writing both go through this list, so the
// parts of a record match its fields by place in both directions.
std::vector<const base::Field*> OwnFields(const base::Type& type) {
  std::vector<const base::Field*> fields;
  for (const base::Field& field : type.Fields())
    if (!field.get) fields.push_back(&field);
  return fields;
}

}  // namespace

// Splits at blanks outside quotation marks. The marks stay in the word, and one that is not closed
// runs to the end of the line: A Name="two words" gives two words. The results are views into the
// line, which must outlive them.
std::vector<std::string_view> Words(std::string_view line) {
  std::vector<std::string_view> words;
  std::size_t at = 0;
  while ((at = line.find_first_not_of(" \t\r", at)) != line.npos) {
    std::size_t end = at;
    for (bool quoted = false; end < line.size() && (quoted || !std::isspace(static_cast<unsigned char>(line[end])));
         ++end)
      if (line[end] == '"') quoted = !quoted;
    words.push_back(line.substr(at, end - at));
    at = end;
  }
  return words;
}

void Notation::Add(const GameState& state) {
  for (const Pawn& pawn : state.Pawns) {
    if (LetterOf(pawn.Id) != '?') continue;
    std::string_view id = pawn.Id.Text();
    // Without an underscore, find gives npos, and adding 1 wraps to 0, so the first character of
    // the id is taken.
    std::size_t name = id.find('_') + 1;
    bool isFirst = !state.Players.empty() && pawn.PlayerId == state.Players[0].Id;
    std::string wishes(pawn.IsKing ? "k" : id.substr(name, 1));
    wishes += "abcdefghijklmnopqrstuvwxyz";
    for (char& letter : wishes) letter = static_cast<char>(isFirst ? std::toupper(letter) : std::tolower(letter));
    wishes += "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz";
    for (char letter : wishes)
      if (std::isalpha(static_cast<unsigned char>(letter)) && !Knows(letter)) {
        Call(letter, pawn.Id);
        break;
      }
  }
}

base::Name Notation::PawnOf(char letter) const {
  auto found = _pawns.find(letter);
  return found == _pawns.end() ? base::Name() : found->second;
}

char Notation::LetterOf(base::Name pawnId) const {
  for (auto [letter, id] : _pawns)
    if (id == pawnId) return letter;
  return '?';
}

// --- values -----------------------------------------------------------------------------------------------

base::Json Notation::ToJson(std::string_view text, const base::Type& type) const {
  using base::Json, base::Kind;
  switch (type.kind) {
    case Kind::Text: return Json(Unquoted(text));
    // A single character that is known as a letter means that pawn; anything else is the name
    // itself. In quotation marks the same character is three long and so is taken as a name.
    case Kind::Name: return text.size() == 1 && Knows(text[0]) ? Json(PawnOf(text[0]).Text()) : Json(Unquoted(text));
    case Kind::Enum: {
      // An enum may be given by number or by name.
      auto number = Json::Parse(text);
      return number ? *number : Json(text);
    }
    case Kind::Optional:
    case Kind::Pointer: return text == "none" ? Json(nullptr) : ToJson(text, *type.element);
    case Kind::List: {
      std::vector<Json> items;
      if (text != "none")
        for (std::string_view item : base::Split(text, ";")) items.push_back(ToJson(item, *type.element));
      return Json::Array(std::move(items));
    }
    // Parts are matched to fields by place. Tiles use a comma where other records use a colon, so
    // a tile inside a record stays whole. With fewer parts, the later fields are not mentioned in
    // the JSON. Surplus parts are kept under a key that is no field, so that Read, which refuses
    // unknown keys, reports them.
    case Kind::Record: {
      Json record = Json::Object();
      auto fields = OwnFields(type);
      auto parts = base::Split(text, IsTile(type) ? "," : ":");
      for (std::size_t i = 0; i < parts.size(); ++i)
        record.Set(i < fields.size() ? std::string(fields[i]->name) : "too many parts",
                   i < fields.size() ? ToJson(parts[i], *fields[i]->type) : Json());
      return record;
    }
    default: return Json::Parse(text).value_or(Json(text));
  }
}

std::optional<std::string> Notation::Read(std::string_view text, const base::Type& type, void* value) const {
  return base::ReadJson(ToJson(text, type), type, value, {.nullOverwrites = true, .refuseUnknown = true});
}

std::string Notation::Write(const base::Type& type, const void* value) const {
  using base::Kind;
  switch (type.kind) {
    case Kind::Text: return Quoted(*static_cast<const std::string*>(value));
    case Kind::Name: {
      base::Name name = *static_cast<const base::Name*>(value);
      char letter = LetterOf(name);
      return letter == '?' ? Quoted(name.String()) : std::string(1, letter);
    }
    case Kind::Optional:
    case Kind::Pointer:
      // An empty container is written as the word that ToJson reads as null.
      if (type.container->size(value) == 0) return "none";
      return Write(*type.element, type.container->at(const_cast<void*>(value), 0));
    case Kind::List: {
      std::vector<std::string> items;
      for (std::size_t i = 0; i < type.container->size(value); ++i)
        items.push_back(Write(*type.element, type.container->at(const_cast<void*>(value), i)));
      return items.empty() ? "none" : base::Join(items, ";");
    }
    case Kind::Record: {
      std::vector<std::string> parts;
      // Empty parts at the end are dropped, but those in the middle stay, because the place of a
      // part tells its field: the parts DuelBonus, 1, empty, empty give DuelBonus:1. The first
      // part remains even if it is empty.
      for (const base::Field* field : OwnFields(type)) parts.push_back(Write(*field->type, field->In(value)));
      while (parts.size() > 1 && parts.back().empty()) parts.pop_back();
      return base::Join(parts, IsTile(type) ? "," : ":");
    }
    default: {
      base::JsonWriter writer;
      base::WriteJson(writer, type, value, {.enumNames = true});
      // The JSON writer puts enum names in quotation marks, which this notation does without.
      return std::string(Unquoted(writer.Result()));
    }
  }
}

// Writes the fields in which the record differs from the plain one, such as "Mobility=3
// DuelScore=2". Both must be of the given type, since the fields are read from raw pointers.
std::string Notation::WriteFields(const base::Type& type, const void* record, const void* plain) const {
  std::string text;
  for (const base::Field* field : OwnFields(type))
    if (!base::Equal(*field->type, field->In(record), field->In(plain)))
      text += " " + std::string(field->name) + "=" + Write(*field->type, field->In(record));
  return text.empty() ? text : text.substr(1);
}

// Compares the event with a fresh one of the same kind, so that fields at their defaults are left
// out. The kind must end in "Event", because that many characters are cut from it:
// EliminationEvent becomes "Elimination".
std::string Notation::Write(const TurnEvent& event) const {
  std::string kind = event.EventType();
  auto plain = TurnEvent::MakeTagged(kind);
  // Taking over the number makes the two equal in it, which keeps it out of the text.
  plain->Order = event.Order;
  kind.resize(kind.size() - std::string_view("Event").size());
  std::string fields = WriteFields(event.DynamicType(), &event, plain.get());
  return fields.empty() ? kind : kind + " " + fields;
}

// --- the board --------------------------------------------------------------------------------------------

std::vector<std::vector<std::string>> Notation::Board(const GameState& state) const {
  std::vector<std::vector<std::string>> rows;
  // Rows are the outer list, so a cell is found by y first and then x.
  for (int y = 0; y < state.Height(); ++y) {
    std::vector<std::string>& row = rows.emplace_back();
    for (int x = 0; x < state.Width(); ++x) {
      Position tile{x, y};
      std::string cell;
      if (!state.IsValidPosition(tile)) cell = "#";
      // Terrain is set, but pawns and pickups are appended: pawn A on an energy tile gives "~A",
      // and a pickup of 3 on bare ground gives "3".
      if (state.Map && state.Map->GetTile(tile) == TileType::Energy) cell = "~";
      for (const Pawn& pawn : state.GetPawnsAt(tile)) cell += LetterOf(pawn.Id);
      for (const EnergyPickup& pickup : state.EnergyPickups)
        if (pickup.Position == tile) cell += std::to_string(pickup.Amount);
      row.push_back(cell.empty() ? "." : cell);
    }
  }
  return rows;
}

// --- actions ----------------------------------------------------------------------------------------------

std::optional<Position> Notation::ReadTarget(std::string_view text, const GameState& state) const {
  // A single character names a pawn and means the tile on which it stands in the given state. If c
  // stands on 7,4, then "casts frost c" aims at 7,4, even if the plan of c takes it elsewhere.
  // Longer text must be a tile such as 7,4.
  Position tile;
  if (text.size() != 1) return Read(text, base::typeOf<Position>, &tile) ? std::nullopt : std::optional(tile);
  const Pawn* pawn = state.FindPawn(PawnOf(text[0]));
  return pawn ? std::optional(pawn->Position) : std::nullopt;
}

std::optional<GameAction> Notation::ReadAction(std::string_view line, const GameState& state) const {
  auto words = Words(line);
  // Filler words are dropped before places are counted, so "A moves to 2,3" reads like "A moves
  // 2,3".
  std::erase(words, "to");
  std::erase(words, "at");
  if (words.size() < 2) return std::nullopt;
  std::string_view verb = words[1];
  GameAction action;
  action.PawnId = words[0].size() == 1 && Knows(words[0][0]) ? PawnOf(words[0][0]) : base::Name(words[0]);
  std::size_t target = 2;  // the word with the tile
  if (verb == "moves") {
    action.Type = ActionType::Move;
  } else if (verb == "casts" && words.size() > 2) {
    action.Type = ActionType::CastSpell;
    action.SpellId = words[2];
    target = 3;
    // A cast without a target is aimed at the caster's own tile; a tile in the line replaces this
    // below.
    if (const Pawn* caster = state.FindPawn(action.PawnId)) action.TargetPosition = caster->Position;
  } else if (verb == "sends" && words.size() > 2) {
    action.Type = ActionType::SendEnemy;
    action.SpellId = words[2];
    target = 3;
  } else if ((verb == "revives" && words.size() > 2) || verb == "evolves") {
    action.Type = verb == "evolves" ? ActionType::Evolve : ActionType::Resurrect;
    // The pawn comes before the tile, as in "b revives c 3,4", so the tile is looked for one place
    // further on.
    if (words.size() > 2 && words[2].size() == 1) action.TargetPawnId = PawnOf(words[2][0]);
    target = 3;
  } else {
    return std::nullopt;
  }
  // A move needs its tile; the other actions are complete without one.
  if (words.size() <= target) return verb == "moves" ? std::nullopt : std::optional(action);
  auto tile = ReadTarget(words[target], state);
  // A word after the tile makes the whole line invalid instead of being passed over.
  if (!tile || words.size() > target + 1) return std::nullopt;
  action.TargetPosition = *tile;
  return action;
}

std::string Notation::Write(const GameAction& action) const {
  auto name = [this](base::Name id) { return Write(base::typeOf<base::Name>, &id); };
  // The number of the action type is the index, so the verbs must stay in the order of the enum. A
  // type beyond the list is written as "does nothing".
  static constexpr std::string_view verbs[] = {"moves", "casts", "revives", "evolves", "sends"};
  std::size_t type = static_cast<std::size_t>(action.Type);
  std::string text = name(action.PawnId) + " " + std::string(type < std::size(verbs) ? verbs[type] : "does nothing");
  if (action.SpellId) text += " " + name(*action.SpellId);
  if (action.TargetPawnId) text += " " + name(*action.TargetPawnId);
  if (action.HasTargetPosition()) text += " " + Write(base::typeOf<Position>, &action.TargetPosition);
  return text;
}

}  // namespace core
