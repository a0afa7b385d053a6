/*
 * Feeds the client messages that are valid JSON but oddly filled, and checks what it logs.
 * WithNulls walks the reflection record of a message and builds a sample with nulls in its
 * containers, while Confuse takes such a sample and swaps one list or object at a time for the
 * other kind. The tests add the type name last, since neither helper sets it, and pass the text to
 * the client as if the server had sent it. A last test keeps the table of messages in step with
 * the dispatcher.
 */
#include "base/json.h"
#include "base/text.h"
#include "client.h"
#include "message_types.h"
#include "net/connection/dispatcher.h"
#include "net/match/match_channel.h"

namespace {

using base::Json, base::Kind, base::Type;

// A value with a null in each of its lists and maps, beside an entry that is whole. Missing for a type without any.
Json WithNulls(const Type& type, int depth = 8) {
  // Records may contain themselves, so the depth ends the walk. Optionals and pointers use up a
  // level too.
  if (depth == 0) return {};
  switch (type.kind) {
    case Kind::Record: {
      // Counts through the whole run, so that no two records share an Id: "id 1", "id 2" and so
      // on.
      static int made = 0;
      Json record = Json::Object();
      for (const base::Field& field : type.Fields()) {
        if (field.get || (field.flags & base::NotTraveling)) continue;
        if (field.name == "Id") record.Set("Id", "id " + std::to_string(++made));
        // Plain values such as numbers and strings come back missing and are left out. The Id set
        // above therefore stays.
        if (Json value = WithNulls(*field.type, depth - 1); value.Exists()) record.Set(std::string(field.name), value);
      }
      return record;
    }
    case Kind::List: {
      Json entry = WithNulls(*type.element, depth - 1);
      // The null comes first, so a reader that stops at it would lose the whole entry behind it.
      return entry.Exists() ? Json::Array({nullptr, entry}) : Json::Array({nullptr});
    }
    // An array has a fixed length, asked here without an object, and is filled with nulls to
    // exactly that length.
    case Kind::Array: return Json::Array(std::vector<Json>(type.container->size(nullptr), nullptr));
    case Kind::Map: {
      Json map = Json::Object({{"x", nullptr}});
      if (Json entry = WithNulls(*type.element, depth - 1); entry.Exists()) map.Set("y", entry);
      return map;
    }
    case Kind::Optional:
    case Kind::Pointer: return WithNulls(*type.element, depth - 1);
    default: return {};
  }
}

// Tells of each list and object in it what it is with something of the other kind in that place.
void Confuse(const Json& value, const std::function<void(const Json&)>& tell) {
  if (!value.IsArray() && !value.IsObject()) return;
  // For {"a":[null]} the calls tell [0] first, then {"a":{"a":0}}. Each level puts the changed
  // child back into a copy of itself, so the outermost listener gets a whole message with a single
  // change.
  tell(value.IsArray() ? Json::Object({{"a", 0}}) : Json::Array({0}));
  for (std::size_t i = 0; i < value.Items().size(); ++i)
    Confuse(value[i], [&](const Json& confused) {
      std::vector<Json> items = value.Items();
      items[i] = confused;
      tell(Json::Array(std::move(items)));
    });
  for (const auto& [key, member] : value.Members())
    Confuse(member, [&](const Json& confused) {
      Json whole = value;
      whole.Set(key, confused);
      tell(whole);
    });
}

}  // namespace

TEST_CASE("null in a list or map makes no message unreadable, and harms nobody who hears it") {
  Client client;
  client.network->match.OnTurnResult.Connect([](const base::Shared<core::TurnResult>& result) {
    for (const auto& event : result->Events) CHECK(event);
  });
  for (const auto& [name, record] : MessageTypes()) {
    CAPTURE(name);
    Json message = WithNulls(*record);
    message.Set("type", name);
    client.Hear(message.Write());
    CHECK_FALSE(client.logged.Has("Failed to parse"));
    CHECK_FALSE(client.logged.Has("illisible"));
  }
}

TEST_CASE("an object where a list is meant, or a list where an object is, is a line in the log") {
  Client client;
  for (const auto& [name, record] : MessageTypes()) {
    CAPTURE(name);
    Json message = WithNulls(*record, 4);
    // Gives messages without these keys an object with an empty list, so that Confuse has both
    // kinds to swap there.
    for (std::string_view key : {"globalEvents", "turnResult", "boardResult"})
      if (!message[key].Exists()) message.Set(std::string(key), Json::Object({{"Events", Json::Array()}}));
    Confuse(message, [&, name = name](Json confused) {
      // The swap of the outermost object gives [0], which has no place for a type.
      if (!confused.IsObject()) return;
      confused.Set("type", name);
      client.Hear(confused.Write());
    });
  }
  // A second capture, so that lines from the loop above can't satisfy the check below.
  base::LogCapture logged;
  client.Hear(R"({"type":"turnResult","turnResult":{"Events":{"a":0}}})");
  CHECK(logged.Has("illisible"));
}

// So that each new one is tried here, too.
TEST_CASE("the list of messages names all that the client listens to") {
  Client client;
  std::vector<std::string> heard = client.network->dispatcher.Types(), listed = {"newsList"};  // which has no record
  for (const MessageType& type : MessageTypes()) listed.emplace_back(type.name);
  std::ranges::sort(heard);
  std::ranges::sort(listed);
  // Joined into one string, so that a failure prints both lists in full. A name that occurs twice
  // on one side only fails as well.
  CHECK(base::Join(heard, " ") == base::Join(listed, " "));
}
