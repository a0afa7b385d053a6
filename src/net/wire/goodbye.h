#pragma once
// Why the server closes a connection, where clients act on it. Codes of web sockets that are free for programs.

namespace net {

enum Goodbye { SignedInElsewhere = 4001 };  // a newer connection of the same player has taken this one's place

}  // namespace net
