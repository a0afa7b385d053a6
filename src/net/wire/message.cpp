/*
 * Turns records into JSON messages and back, guided by their descriptions instead of code for each
 * type. Letter::Write puts the type first and then the fields, without those that IsLeftOut finds
 * needless. ReadMessage logs the events, reads the record and then checks the states and plans in
 * it. A problem travels back as text, with the path to its place put in front on the way up.
 */
#include "net/wire/message.h"

#include "base/log.h"
#include "base/text.h"
#include "core/model/bounds.h"
#include "core/model/multiboard_state.h"
#include "core/model/turn_events.h"

namespace net {
namespace {

using base::Json, base::Kind, base::Type;

// The beginning of an event's text. A turn has hundreds of events, and some are long.
std::string Beginning(const Json& event, std::size_t units) {
  base::JsonWriter json(true);
  json.BeginObject();
  for (const auto& [key, value] : event.Members()) {
    json.Key(key);
    json.Value(value);
    // A UTF-16 unit takes at most 3 bytes of UTF-8, so beyond 600 bytes the first 200 units are
    // complete and more members can't change them. The object stays unclosed, which is fine for a
    // log.
    if (json.Result().size() > units * 3) return std::string(base::CutToUtf16(json.Result(), units));
  }
  json.EndObject();
  return std::string(base::CutToUtf16(json.Result(), units));
}

// What the events of a turn hold is told before they are read, so that the log explains a message that can't be. No
// turn has more than a few hundred.
void LogEvents(const Json& events) {
  constexpr std::size_t mostTold = 500;
  // The minimum is needed because asking a span for more than it has is undefined.
  for (const Json& event : std::span(events.Items()).first(std::min(events.Items().size(), mostTold))) {
    std::string_view type = event["EventType"].Text();
    auto keys = std::span(event.Members()).first(std::min<std::size_t>(event.Members().size(), 6));
    base::LogInfo("[TurnEventConverter] Type=" + std::string(type.empty() ? core::TurnEvent::tagged.fallback : type) +
                  ", keys=[" + base::Join(keys, ",", &Json::Member::first) + "], raw=" + Beginning(event, 200));
  }
}

using Problem = std::optional<std::string>;

// A bad board in TDMultiTurnResult ends up as "multiboardState.Boards." and the problem. No
// problem stays none.
Problem Under(std::string_view place, const Problem& problem) {
  return problem ? std::string(place) + "." + *problem : problem;
}

template <class T>
const T* As(const Type& type, const void* value) {
  // Compares addresses, which works because each type has a single description object.
  return &type == &base::typeOf<T> ? static_cast<const T*>(value) : nullptr;
}

// States and plans, wherever a message holds them: the rules rely on those that pass.
Problem CheckBounds(const Type& type, const void* value) {
  if (auto* state = As<core::GameState>(type, value)) return core::CheckBounds(*state);
  if (auto* plan = As<core::PlayerActions>(type, value)) return core::CheckBounds(*plan);
  if (auto* draft = As<core::DraftState>(type, value)) return core::CheckBounds(*draft);
  if (auto* turn = As<core::TurnResult>(type, value)) return Under("NewState", core::CheckBounds(turn->NewState));
  if (auto* match = As<core::MultiboardGameState>(type, value)) {
    for (const auto& [playerId, board] : match->Boards)
      if (Problem problem = core::CheckBounds(board)) return Under("Boards", problem);
  } else if (type.kind == Kind::List || type.kind == Kind::Optional || type.kind == Kind::Pointer) {
    // An empty optional or pointer has size 0 and passes. Other kinds aren't entered, so a new
    // record that contains a state needs a case above, as TurnResult has. The const_cast only
    // serves the signature of at; nothing is changed.
    for (std::size_t i = 0; i < type.container->size(value); ++i)
      if (Problem problem = CheckBounds(*type.element, type.container->at(const_cast<void*>(value), i))) return problem;
  }
  return std::nullopt;
}

bool IsLeftOut(const base::Field& field, const void* message, const void* untouched) {
  const Type& type = *field.type;
  bool holdsMany = type.kind == Kind::List || type.kind == Kind::Array || type.kind == Kind::Map;
  // Empty optionals and pointers are dropped even without an untouched record. Other fields are
  // dropped if they equal its value, except texts: gold = 0 may go, an empty itemId is still
  // written.
  if (type.container && !holdsMany) return type.container->size(field.In(message)) == 0;
  return untouched && type.equal && type.kind != Kind::Text && type.equal(field.In(message), field.In(untouched));
}

}  // namespace

void Letter::Write(const Type& record, const void* message, const void* untouched) {
  base::JsonWriter writer;
  writer.BeginObject();
  writer.Key("type");
  writer.Text(type);
  for (const base::Field& field : record.Fields()) {
    if (IsLeftOut(field, message, untouched)) continue;
    writer.Key(base::LowerFirst(field.name));
    base::WriteJson(writer, *field.type, field.In(message));
  }
  writer.EndObject();
  json = writer.Take();
}

Problem ReadMessage(const Json& json, const Type& record, void* message) {
  for (std::string_view result : {"turnResult", "boardResult"}) LogEvents(json.AnyCase(result).AnyCase("Events"));
  LogEvents(json.AnyCase("globalEvents"));
  if (Problem problem = base::ReadJson(json, record, message)) return problem;
  // Comes after reading, so on a problem the message may be partly filled or hold a state out of
  // bounds, and the caller must not use it.
  for (const base::Field& field : record.Fields())
    if (Problem problem = CheckBounds(*field.type, field.In(message))) return Under(field.name, problem);
  return std::nullopt;
}

}  // namespace net
