#include "engine/objects/application.h"

#include "base/storage.h"

namespace engine {

ApplicationEvents& Application() {
  static ApplicationEvents& events = *[] {
    auto* made = new ApplicationEvents;
    // A phone may end a program in the background without another word.
    made->paused.Connect([](bool away) {
      if (away) base::StoredSettings().Flush();
    });
    made->quitting.Connect([] { base::StoredSettings().Flush(); });
    return made;
  }();
  return events;
}

}  // namespace engine
