/*
 * Handles to started sequences, and the timing of the basic waits. A handle counts as a user of
 * its run, so it can still ask how the run went after its end. An empty handle says neither
 * running nor stopped.
 */
#include "engine/objects/sequence.h"

#include "base/log.h"
#include "engine/objects/object.h"
#include "engine/objects/sequencer.h"

namespace engine {

SequenceHandle::SequenceHandle(SequenceRun* run) : _run(run) {
  if (_run) _run->AddUser();
}
SequenceHandle::SequenceHandle(const SequenceHandle& other) : SequenceHandle(other._run) {}
SequenceHandle::~SequenceHandle() {
  if (_run) _run->DropUser();
}

bool SequenceHandle::IsRunning() const { return _run && _run->IsRunning(); }
bool SequenceHandle::WasStopped() const { return _run && _run->WasStopped(); }
void SequenceHandle::Stop() {
  if (_run) _run->Stop();
}

void SequenceHandle::Restart(Component& owner, Sequence next) {
  Stop();
  if (owner._isDoomed || !owner.object().IsActive()) {
#ifndef NDEBUG
    base::LogWarning(owner.object().Path() + ": a sequence was not started, the object is inactive");
#endif
    *this = {};
    return;
  }
  *this = SequenceHandle(new SequenceRun(owner, std::move(next)));  // the body may already ask for it
  // The temporary copy holds the run through the call, even if the body drops or restarts this
  // handle.
  SequenceHandle(*this)._run->Go();
}

bool SequenceHandle::Awaiter::await_ready() const { return !run || !run->IsRunning(); }
// An empty handle counts as ended, so awaiting it gives true at once.
bool SequenceHandle::Awaiter::await_resume() const { return !run || !run->WasStopped(); }

bool NextFrame::IsOver(const Clock& clock) {
  _delta = clock.delta;
  return true;
}

// Until here `_end` is a duration: Seconds(2) begun at time 10 ends at 12.
void Seconds::Begin(const Clock& clock) { _end += clock.time; }
bool Seconds::IsOver(const Clock& clock) { return clock.time >= _end; }
void RealSeconds::Begin(const Clock& clock) { _end += clock.realTime; }
bool RealSeconds::IsOver(const Clock& clock) { return clock.realTime >= _end; }

}  // namespace engine
