#pragma once

#include <cstdint>
#include <string>

namespace server {

using ConnectionId = std::uint64_t;  // never used again

// What is to be done with a connection, in order.
struct Packet {
  enum class Kind { Text, Binary, Close, BreakOff };
  ConnectionId to = 0;
  Kind kind = Kind::Text;
  std::string text;  // of a goodbye, too
  int frames = 1;
  int code = 1000;  // of a goodbye
};

}  // namespace server
