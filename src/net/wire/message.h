#pragma once
// How a server message travels. Each type of message is a record, shared by both sides:
//
//   struct FriendOnline {
//     static constexpr std::string_view type = "friendOnline";
//     std::string friendUserId;
//     std::string friendUsername;
//     FIELDS(FriendOnline, friendUserId, friendUsername)
//   };
//
// A key that doesn't come leaves its field as it is, and one that isn't always written is an optional field. A number
// or switch is left out at its default, unless the record says `static constexpr bool writesDefaults = true`. Keys
// begin small, also where the field doesn't.

#include "base/json.h"
#include "net/wire/absent.h"

namespace net {

template <class T>
concept Message = base::Described<T> && requires { std::string_view(T::type); };

// A message on its way out.
struct Letter {
  std::string_view type;  // a literal
  std::string json;       // "type" comes first

  Letter(std::string_view messageType, std::string text) : type(messageType), json(std::move(text)) {}
  template <Message M>
  Letter(const M& message) : type(M::type) {
    static const M untouched;
    Write(
        base::typeOf<M>, &message, requires { M::writesDefaults; } ? nullptr : &untouched);
  }

 private:
  void Write(const base::Type& record, const void* message, const void* untouched);
};

// Fills a record and checks what the rules will work with. The error tells what is wrong with it.
std::optional<std::string> ReadMessage(const base::Json& json, const base::Type& record, void* message);

template <Message M>
std::optional<std::string> ReadMessage(const base::Json& json, M& message) {
  auto problem = ReadMessage(json, base::typeOf<M>, &message);
  if constexpr (requires { message.ReadRest(json); })  // what fields can't say
    if (!problem) message.ReadRest(json);
  return problem;
}

// Why the server closes a connection, where clients act on it. Codes of web sockets that are free for programs.
enum Goodbye { SignedInElsewhere = 4001 };  // a newer connection of the same player has taken this one's place

}  // namespace net
