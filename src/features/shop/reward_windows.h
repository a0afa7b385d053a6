#pragma once
// What the windows of levels and chests share: there is one of each, and neither interrupts a match.

#include "account/cognito_auth_service.h"
#include "engine/objects/world.h"

namespace features {

constexpr std::string_view MatchSceneName = "Game";
inline bool InMatch() { return engine::ActiveScene() == MatchSceneName; }

// Made on first use, and kept through all scenes.
template <class T>
T& OneForAllScenes(std::string_view name) {
  engine::World& world = engine::World::Current();
  if (T* found = world.Find<T>(engine::Inactive::Include)) return *found;
  engine::Object& object = world.Create(name);
  object.SurviveScenes();
  return object.Add<T>();
}

// What waits for one player is not for the next one who signs in.
class RewardOwner {
 public:
  // Whether that has happened since the last call.
  bool HasLeft() {
    const std::string& present = account::CognitoAuthService::UserId();
    return present != _userId && !std::exchange(_userId, present).empty();
  }

 private:
  std::string _userId = account::CognitoAuthService::UserId();
};

}  // namespace features
