/*
 * Resumes started sequences when their waits are over. Suspending numbers the wait and adds an
 * entry to the arrivals; Sort drops stale entries and merges the arrivals, and Run asks the
 * waiters and resumes those that are done. A run is freed when its count of users falls to zero:
 * it holds one share itself until End, and handles, entries and a running Go hold others.
 */
#include "engine/objects/sequencer.h"

#include <algorithm>
#include <tuple>

#include "base/log.h"
#include "engine/objects/frame_pool.h"
#include "engine/objects/world.h"

namespace engine {

void* Sequence::promise_type::operator new(std::size_t size) { return TakeFrame(size); }
void Sequence::promise_type::operator delete(void* frame, std::size_t size) { GiveFrame(frame, size); }
void* SequenceRun::operator new(std::size_t size) { return TakeFrame(size); }
void SequenceRun::operator delete(void* run, std::size_t size) { GiveFrame(run, size); }

// --- one sequence ---

SequenceRun::SequenceRun(Component& owner, Sequence sequence)
    : _sequence(std::move(sequence)),
      _sequencer(owner.world().sequencer()),
      _owner(owner),
      _start(_sequencer._count++) {
  _sequence._frame.promise().run = this;
  _waiting = _sequence._frame;
  AddUser();
  _next = std::exchange(_owner._sequences, this);
  if (_next) _next->_previous = this;
}

void SequenceRun::DropUser() {
  if (--_users == 0) delete this;
}

void SequenceRun::Go() {
  // The body may drop the last handle and End gives back the run's own share, so without this one
  // the members could be gone before Go returns.
  AddUser();
  _waiter = nullptr;
  _isOnStack = true;
  _waiting.resume();
  _isOnStack = false;
  // This is the outermost frame, so it isn't done while a nested one waits. A nested error reaches
  // it by being rethrown in the outer body. A body that finishes after Stop was asked still counts
  // as ended.
  if (_sequence._frame.done()) {
    if (auto error = _sequence._frame.promise().error) LogFault(_owner, "sequence", error);
    End(State::Ended);
  } else if (_isStopping) {
    End(State::Stopped);
  }
  DropUser();
}

void SequenceRun::Stop() {
  if (!IsRunning()) return;
  if (_isOnStack) _isStopping = true;  // runs on to its next wait; destroying it now would pull the floor away
  else End(State::Stopped);
}

bool SequenceRun::IsOver(const Clock& clock) {
  bool isOver = false;
  // A condition may stop its own sequence. Marked as on the stack, Stop then sets a flag instead
  // of destroying the waiter in the middle of its call.
  _isOnStack = true;
  try {
    isOver = _waiter->IsOver(clock);
  } catch (...) {
    LogFault(_owner, "sequence", std::current_exception());
    _isStopping = true;
  }
  _isOnStack = false;
  if (_isStopping) End(State::Stopped);
  return isOver && IsRunning();
}

void SequenceRun::End(State state) {
  // State and list are settled before the frames go, because guards run foreign code: a Stop from
  // there finds the run over and does nothing.
  _state = state;
  _waiter = nullptr;
  (_previous ? _previous->_next : _owner._sequences) = _next;
  if (_next) _next->_previous = _previous;
  { Sequence ended = std::move(_sequence); }  // its guards run here
  // This may delete the run, so nothing may follow it.
  DropUser();
}

void Waiter::Suspend(SequenceRun& run, std::coroutine_handle<> waiting) {
  Sequencer& sequencer = run._sequencer;
  run._waiting = waiting;
  run._waiter = this;
  run._wait = sequencer._count++;
  // A stop asked for while the body ran takes effect here: the wait gets no entry, and Go ends the
  // run once control is back.
  if (run._isStopping) return;
  Begin(sequencer._clock);
  run.AddUser();
  sequencer._arrivals.push_back({run._owner.type().order, sequencer._clock.frame, run._wait, &run});
}

// --- all of them ---

Sequencer::~Sequencer() {
  Sort();
  for (Entry& entry : _waiting) entry.run->DropUser();
}

void Sequencer::Sort() {
  auto isGone = [](const Entry& entry) {
    // An entry is stale when its run has ended or has begun another wait: entry 7 no longer counts
    // once the run waits under 9.
    bool gone = !entry.run->_waiter || entry.run->_wait != entry.wait;
    if (gone) entry.run->DropUser();
    return gone;
  };
  std::erase_if(_waiting, isGone);
  for (const Entry& entry : _arrivals) {
    if (isGone(entry)) continue;
    auto before = [](const Entry& a, const Entry& b) { return std::tie(a.order, a.wait) < std::tie(b.order, b.wait); };
    _waiting.insert(std::ranges::upper_bound(_waiting, entry, before), entry);
  }
  _arrivals.clear();
}

template <class IsDue>
bool Sequencer::Run(IsDue isDue) {
  Sort();
  bool any = false;
  for (const Entry& entry : _waiting) {  // what comes meanwhile goes to the arrivals
    SequenceRun& run = *entry.run;
    // Staleness is tested again because a sequence resumed earlier in this pass may have stopped
    // this one. IsOver comes last, as it can run a condition and end the run.
    if (!run._waiter || run._wait != entry.wait || !isDue(entry, *run._waiter) || !run.IsOver(_clock)) continue;
    run.Go();
    any = true;
  }
  return any;
}

void Sequencer::RunDue() {
  Run([&](const Entry& entry, const Waiter& waiter) {
    // A plain wait begun in frame 7 is first asked in frame 8; a signal may be over in the same
    // frame.
    return !waiter._isAfterDraw && (waiter._isSignal || entry.frame < _clock.frame);
  });
  // A resumed sequence may end and so release another that awaits it, hence the passes until one
  // resumes nothing.
  while (Run([](const Entry&, const Waiter& waiter) { return waiter._isSignal; })) {}
}

void Sequencer::RunAfterDraw() {
  std::uint64_t now = _count;
  Run([&](const Entry& entry, const Waiter& waiter) { return waiter._isAfterDraw && entry.wait < now; });
}

}  // namespace engine
