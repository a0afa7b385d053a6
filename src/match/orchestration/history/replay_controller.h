#pragma once
// Steers one recorded match from its first turn until the player leaves. It survives the change of scenes.
//
//   auto session = std::make_shared<const ReplaySession>(payload);
//   auto context = [=] { return ReplayController::Context(mode, endedAt, turns); };
//   ReplayController::Begin(session, viewerId, profileId, context);

#include "match/common.h"
#include "match/orchestration/history/replay_session.h"

namespace match {

class ReplayBarView;
class Replays;

class ReplayController : public Component {
 public:
  using Session = std::shared_ptr<const ReplaySession>;
  using Line = std::function<std::string()>;  // asked for again in another language
  static constexpr std::string_view BarPrefabPath = "UI/ReplayBar";
  static constexpr double PauseBetweenTurns = 1.1;  // real seconds, at the slowest speed

  // False where there is no turn to show. With a profile's id, leaving leads back to that profile's matches.
  static bool Begin(Session session, Name viewerId, std::string returnProfileUserId, Line context = {});
  static std::string Context(std::string_view modeLabel, std::int64_t endedUtc, int turns);

  static ReplayController* Instance() { return _instance.Get(); }
  static bool IsRunning() { return Instance(); }

  // The way back, which the menus fill in.
  static inline std::function<bool()> isMenuReady;
  static inline std::function<void(const std::string& userId, int tab)> openProfile;

  void Quit();
  void Prev();
  void TogglePlay();
  void Next();
  void CycleSpeed();
  void SwapSide();
  void JumpTo(int turn);

  int ShownTurn() const { return _shown; }  // 0: the start
  bool IsPlaying() const { return _playing; }

  void Frame() override;
  void Late() override;

 private:
  static constexpr double afterThisTurn = std::numeric_limits<double>::max();

  void Subscribe(Replays& replays);
  void OnReachedEnd();
  void BuildBar();
  void PlayOn(Replays& replays);
  void QueueNextTurn(Replays& replays);
  void Pick(float fraction);
  void WaitFor(double seconds);
  Sequence ReopenProfile();

  static inline Ref<ReplayController> _instance;
  Session _session;
  Name _viewerId;
  std::string _returnProfileUserId;
  Line _context;
  Ref<ReplayBarView> _bar;
  int _shown = 0;
  int _resumeAt = -1;  // where the other side's view goes on
  double _nextAt = 0;  // real time
  bool _playing = false, _ended = false, _leaving = false, _subscribed = false;
};

}  // namespace match
