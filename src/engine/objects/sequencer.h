#pragma once
// Runs what sequences wait for. Only the engine's own sources include this.

#include <coroutine>
#include <vector>

#include "engine/objects/sequence.h"

namespace engine {

class Sequencer;

// A started sequence with all that is nested in it. Its owner lists it; handles and the sequencer count on it.
class SequenceRun {
 public:
  SequenceRun(Component& owner, Sequence sequence);
  void AddUser() { ++_users; }
  void DropUser();

  void Go();    // from where it waits
  void Stop();
  bool IsRunning() const { return _state == State::Running && !_isStopping; }
  bool WasStopped() const { return _state == State::Stopped; }

  static void* operator new(std::size_t size);
  static void operator delete(void* run, std::size_t size);

 private:
  friend class Component;
  friend class Sequencer;
  friend class Waiter;
  enum class State : std::uint8_t { Running, Ended, Stopped };
  ~SequenceRun() = default;
  bool IsOver(const Clock& clock);
  void End(State state);

  int _users = 0;
  State _state = State::Running;
  bool _isOnStack = false, _isStopping = false;
  Sequence _sequence;
  Sequencer& _sequencer;
  Component& _owner;                  // valid while it runs
  SequenceRun *_next = nullptr, *_previous = nullptr;  // of the same owner, latest first
  std::uint64_t _start;
  std::coroutine_handle<> _waiting;   // the innermost frame
  Waiter* _waiter = nullptr;          // in that frame
  std::uint64_t _wait = 0;            // number of the present wait
};

class Sequencer {
 public:
  explicit Sequencer(const Clock& clock) : _clock(clock) {}
  ~Sequencer();
  std::uint64_t Now() const { return _count; }  // grows with each start and wait

  void RunDue();        // waits that began in an earlier frame, then whatever their ends set free
  void RunAfterDraw();

 private:
  friend class SequenceRun;
  friend class Waiter;
  struct Entry {
    int order;            // of the owner's type
    std::int64_t frame;   // in which the wait began
    std::uint64_t wait;
    SequenceRun* run;
  };
  template <class IsDue>
  bool Run(IsDue isDue);  // whether any went on
  void Sort();

  const Clock& _clock;
  std::uint64_t _count = 1;
  std::vector<Entry> _waiting;   // by order, then by who began to wait first
  std::vector<Entry> _arrivals;  // since the last sort
};

}  // namespace engine
