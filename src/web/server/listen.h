#pragma once

#include <cstddef>

namespace web {

// Where a server of ours can be reached.
struct Listen {
  int port = 0;                  // 0 takes a free one
  bool isOpenToNetwork = false;  // otherwise to this machine only
  int mostUnheard = 0;           // see SocketServer::Heard; 0: any number
  // In bytes. Who goes on beyond that is turned away before more is kept of it.
  std::size_t longestMessage = 256 << 10;
};

}  // namespace web
