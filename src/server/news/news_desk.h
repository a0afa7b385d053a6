#pragma once
// The news are a file that may change while the server runs. Their keys are the client's business.

#include "server/actions.h"
#include "server/clock.h"

namespace server {

class Connections;

class NewsDesk {
 public:
  struct Parts {
    Actions& actions;
    Clock& clock;
    Connections& connections;
    std::string folder;
  };
  explicit NewsDesk(const Parts& parts);
};

}  // namespace server
