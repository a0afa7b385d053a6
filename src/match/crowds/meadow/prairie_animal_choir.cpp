/*
 * Runs a memory game with the meadow's animals: enough quick clicks make them sing a random
 * melody, which the player repeats by clicking them. Frame treats a click by _state: Free counts
 * it towards a song, Singing ignores it, Listening hands it to Answer. Song fills _sequence and
 * then opens Listening with a deadline; Fail and Succeed go back to Free and set a cooldown.
 * Animals are referred to by their index in _animals, so the order of that list must not change
 * during a game. PlayChoirAlone goes through the same steps without input.
 */
#include "match/crowds/meadow/prairie_animal_choir.h"

#include <numeric>

#include "account/cognito_auth_service.h"
#include "base/random.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "net/network_manager.h"
#include "net/social/profile_channel.h"
#include "ui/pointer/input_helper.h"
#include "ui/sound/sound_manager.h"

namespace match {
namespace {

using engine::Seconds, engine::Time, ui::InputHelper, ui::SoundManager, ui::Sounds;

// Lasts as long as the world: one run of the program.
struct ChoirSession {
  explicit ChoirSession(engine::World&) {}
  std::string reportedFor;  // a player
};

}  // namespace

void PrairieAnimalChoir::Register(Ref<engine::SkeletonGraphic> skeleton, std::string type, std::string coatColor) {
  if (!skeleton) return;
  // The current pose becomes the one to which each hop returns, so an animal must be registered
  // while at rest.
  const engine::Transform& place = skeleton->transform();
  _animals.push_back({skeleton, std::move(type), std::move(coatColor), place.LocalPosition(), place.LocalScale()});
}

void PrairieAnimalChoir::Poke(Ref<engine::SkeletonGraphic> skeleton) {
  auto found = std::ranges::find(_animals, skeleton, &FarmAnimal::Skeleton);
  if (skeleton && found != _animals.end()) Sing(found - _animals.begin(), 1);
}

void PrairieAnimalChoir::Sing(std::size_t animal, float strength) {
  _animals[animal].Call();
  _animals[animal].StartHop(*this, hopHeight * strength, hopDuration);
}

void PrairieAnimalChoir::StopChoir() {
  Hush();
  _cooldownUntil = 0;
  _recentClicks.clear();
}

void PrairieAnimalChoir::Hush() {
  // Sequences stop first, so that none can pose an animal again after it was put to rest.
  StopSequences();
  for (FarmAnimal& animal : _animals) animal.Rest();
  _state = State::Free;
}

// --- the game ---------------------------------------------------------------------------------------------------

void PrairieAnimalChoir::Frame() {
  if (_state == State::Listening && Time().time > _deadline) return Fail();
  if (_state == State::Singing || !InputHelper::PressedThisFrame() || InputHelper::IsPointerOverUI()) return;
  std::optional<std::size_t> animal = AnimalAt(InputHelper::PointerPosition());
  if (!animal) return;
  if (_state == State::Listening) return Answer(*animal);
  Sing(*animal, 1);
  CountClick();
}

void PrairieAnimalChoir::CountClick() {
  double now = Time().time;
  _recentClicks.push_back(now);
  // With a window of 2 seconds, clicks at 0, 1.5 and 2.5 leave two, since the first is 2.5 old.
  // Clicks in a cooldown are still counted but start nothing.
  std::erase_if(_recentClicks, [&](double click) { return now - click > triggerWindow; });
  if (std::ssize(_recentClicks) < triggerClicks || now < _cooldownUntil) return;
  _recentClicks.clear();
  Start(Song(OnScreenAnimals()));
}

Sequence PrairieAnimalChoir::Song(Animals pool) {
  // Leaves _state at Free. A pool of one animal would also keep the loop below from ending, as it
  // never takes the same animal twice in a row.
  if (pool.size() < 3 || sequenceLength < 1) co_return;
  _state = State::Singing;
  _sequence.clear();
  while (std::ssize(_sequence) < sequenceLength)
    if (std::size_t next = base::SharedRandom().Pick(pool); _sequence.empty() || next != _sequence.back())
      _sequence.push_back(next);
  co_await Seconds(0.7f);
  SoundManager::Sfx(&Sounds::farmChoirStart);
  co_await Seconds(0.8f);
  // Goes over a copy, so the loop doesn't depend on _sequence staying the same while it waits.
  for (std::size_t animal : Animals(_sequence)) {
    Sing(animal, 1.4f);
    co_await Seconds(noteInterval);
  }
  _progress = 0;
  _state = State::Listening;
  // One deadline covers the whole answer; a right note doesn't extend it.
  _deadline = Time().time + replayTime;
}

void PrairieAnimalChoir::Answer(std::size_t animal) {
  Sing(animal, 1);
  // The voice counts, not the animal: where a brown cow is due, another brown cow is right too.
  if (!_animals[animal].HasVoiceOf(_animals[_sequence[_progress]])) Fail();
  else if (++_progress == _sequence.size()) Succeed();
}

void PrairieAnimalChoir::Fail() {
  _state = State::Free;
  // A failed try waits half as long as a success: 10 seconds where cooldownAfterChoir is 20.
  _cooldownUntil = Time().time + cooldownAfterChoir / 2;
  _recentClicks.clear();
  SoundManager::Sfx(&Sounds::farmChoirFail);
}

void PrairieAnimalChoir::Succeed() {
  _state = State::Free;
  _cooldownUntil = Time().time + cooldownAfterChoir;
  SoundManager::Sfx(&Sounds::farmChoirSuccess);
  Start(Celebration());
  if (ReportAchievement) Report();
}

void PrairieAnimalChoir::Report() const {
  std::string player = account::CognitoAuthService::UserId();
  // Reports once for as long as the same player stays: A, A, B gives two reports. The first
  // comparison is with an empty id, so a player without one reports nothing then.
  if (std::exchange(world().System<ChoirSession>().reportedFor, player) != player)
    net::NetworkManager::Instance().profiles.ReportClientAchievement(std::string(AchievementId));
}

Sequence PrairieAnimalChoir::Celebration() {
  Animals wave = OnScreenAnimals();
  // Sorted by x, the hops run from left to right as a silent wave, because StartHop doesn't call.
  std::ranges::sort(wave, {}, [this](std::size_t one) { return _animals[one].Skeleton->transform().Position().x; });
  for (std::size_t animal : wave) {
    _animals[animal].StartHop(*this, hopHeight * 1.2f, hopDuration);
    co_await Seconds(0.05f);
  }
}

// --- without a player -------------------------------------------------------------------------------------------

void PrairieAnimalChoir::PlayChoirAlone(std::string outcome) {
  StopChoir();
  Start(Demonstration(std::move(outcome)));
}

Sequence PrairieAnimalChoir::Demonstration(std::string outcome) {
  Animals all(_animals.size());
  std::iota(all.begin(), all.end(), 0);
  co_await Song(all);
  // Song may have returned without singing, when there are fewer than three animals; then there is
  // nothing to answer.
  if (_state != State::Listening || outcome == "start") {
    co_await Seconds(0.5f);
    co_return StopChoir();
  }
  for (co_await Seconds(0.55f); _state == State::Listening; co_await Seconds(0.55f)) {
    std::size_t expected = _sequence[_progress];
    // "fail" goes wrong at the third note, so a shorter melody still succeeds, as it does when all
    // voices are alike and OtherVoiceThan returns the expected animal itself.
    Answer(outcome == "fail" && _progress == 2 ? OtherVoiceThan(expected) : expected);
  }
}

std::size_t PrairieAnimalChoir::OtherVoiceThan(std::size_t animal) const {
  for (std::size_t other = 0; other < _animals.size(); ++other)
    if (!_animals[other].HasVoiceOf(_animals[animal])) return other;
  return animal;
}

// --- who is seen ------------------------------------------------------------------------------------------------

const engine::Camera* PrairieAnimalChoir::Viewer() const {
  return ViewCamera ? ViewCamera.Get() : engine::Camera::Main(world());
}

std::optional<std::size_t> PrairieAnimalChoir::AnimalAt(Vec2 pixel) const {
  const engine::Camera* camera = Viewer();
  std::optional<std::size_t> top;
  for (std::size_t animal = 0; camera && animal < _animals.size(); ++animal) {
    if (!_animals[animal].IsVisible()) continue;
    engine::SkeletonGraphic& figure = *_animals[animal].Skeleton;
    base::Rect bounds = figure.WorldBounds();
    Vec2 away = camera->ScreenToWorld(pixel) - bounds.Center();
    // The insets shrink the box on each side: a width of 2 and an inset of 0.1 accept up to 0.8
    // from the centre.
    bool isHit = std::abs(away.x) <= bounds.width * (0.5f - clickInsetX) &&
                 std::abs(away.y) <= bounds.height * (0.5f - clickInsetY);
    // Where animals overlap, the one drawn on top is taken; at equal order the one registered
    // first stays.
    if (isHit && (!top || figure.sortingOrder > _animals[*top].Skeleton->sortingOrder)) top = animal;
  }
  return top;
}

PrairieAnimalChoir::Animals PrairieAnimalChoir::OnScreenAnimals() const {
  const engine::Camera* camera = Viewer();
  Animals seen;
  for (std::size_t animal = 0; camera && animal < _animals.size(); ++animal) {
    if (!_animals[animal].IsVisible()) continue;
    Vec2 middle = _animals[animal].Skeleton->WorldBounds().Center(), place = camera->WorldToViewport(middle);
    // Only the centre is tested, with a margin of 3% at the sides and 5% above and below. Together
    // with the UI test this keeps a song to animals whose centre the player can reach.
    bool isInView = place.x > 0.03f && place.x < 0.97f && place.y > 0.05f && place.y < 0.95f;
    if (isInView && !InputHelper::IsScreenPointOverUI(camera->WorldToScreen(middle))) seen.push_back(animal);
  }
  return seen;
}

}  // namespace match
