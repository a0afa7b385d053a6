#pragma once
// The secret of the meadow. Poked often enough, its animals sing five calls; who pokes them in the same order wins.
// Animals of one kind and coat have one voice, and stand for each other.

#include "match/crowds/meadow/farm_animal.h"

namespace engine {
struct Camera;
}  // namespace engine

namespace match {

class PrairieAnimalChoir : public Component {
 public:
  static constexpr std::string_view AchievementId = "SECRET_FARM_CHOIR";
  enum class State { Free, Singing, Listening };

  float hopHeight = 0.3f, hopDuration = 0.3f;      // the first is a share of the animal's height
  float clickInsetX = 0.15f, clickInsetY = 0.08f;  // shares of its bounds, on each side
  std::int32_t triggerClicks = 4, sequenceLength = 5;
  float triggerWindow = 6, noteInterval = 0.6f, replayTime = 10;
  float cooldownAfterChoir = 4;  // half of it after a failure
  FIELDS(PrairieAnimalChoir, hopHeight, hopDuration, clickInsetX, clickInsetY, triggerClicks, triggerWindow,
         sequenceLength, noteInterval, replayTime, cooldownAfterChoir)

  Ref<engine::Camera> ViewCamera;  // none: the main one
  bool ReportAchievement = true;

  void Register(Ref<engine::SkeletonGraphic> skeleton, std::string type, std::string coatColor);
  void Poke(Ref<engine::SkeletonGraphic> skeleton);
  void StopChoir();
  void PlayChoirAlone(std::string outcome);  // "start", "fail", or anything else for a success
  State CurrentState() const { return _state; }

  void Frame() override;
  void Disabled() override { Hush(); }

 private:
  using Animals = std::vector<std::size_t>;  // places in `_animals`

  void CountClick();
  Sequence Song(Animals pool);
  void Answer(std::size_t animal);
  void Fail();
  void Succeed();
  void Report() const;
  Sequence Celebration();
  Sequence Demonstration(std::string outcome);
  std::size_t OtherVoiceThan(std::size_t animal) const;
  void Sing(std::size_t animal, float strength);
  void Hush();

  const engine::Camera* Viewer() const;
  std::optional<std::size_t> AnimalAt(Vec2 pixel) const;
  Animals OnScreenAnimals() const;

  std::vector<FarmAnimal> _animals;
  std::vector<double> _recentClicks;
  Animals _sequence;
  State _state = State::Free;
  std::size_t _progress = 0;
  double _deadline = 0, _cooldownUntil = 0;
};

}  // namespace match
