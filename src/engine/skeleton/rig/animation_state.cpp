/*
 * Plays animations on a skeleton, one after another, with cross-fades. Set and Queue make entries;
 * Play makes one current and moves the former to `_mixedOut` if it has to fade. Advance moves the
 * times on, starts what is due in the queue and raises the events passed; Apply then blends the
 * entries into bones and slot colours and swaps attachments. Entries that are done wait in
 * `_retired` until a later Advance, so pointers handed out outlast the callbacks in which an entry
 * is replaced.
 */
#include "engine/skeleton/rig/animation_state.h"

#include "base/log.h"

namespace engine {

namespace {

const Animation emptyAnimation;

float EndOf(const TrackEntry& entry) {  // or of the loop it is in
  float duration = entry.animation->duration;
  // At time 5 in a loop of 2 seconds this is 6. Without a loop it is the duration, even when time
  // has passed it.
  return entry.loops && duration > 0 ? (std::floor(entry.time / duration) + 1) * duration : duration;
}

base::Color Sum(base::Color sum, base::Color color, float weight) {
  return {sum.r + color.r * weight, sum.g + color.g * weight, sum.b + color.b * weight, sum.a + color.a * weight};
}

}  // namespace

float TrackEntry::AnimationTime() const {
  float duration = animation->duration;
  // Holds the last moment after the end, and keeps a duration of 0 out of the division below.
  if (!loops || duration <= 0) return std::clamp(time, 0.f, duration);
  return time - std::floor(time / duration) * duration;
}

// --- what plays -------------------------------------------------------------------------------------

AnimationState::Entry AnimationState::Make(const Animation& animation, bool loops, float mix) const {
  auto entry = std::make_unique<TrackEntry>();
  entry->animation = &animation;
  entry->loops = loops;
  // Any negative mix asks for the skeleton's default; 0 is a hard cut.
  entry->mix = mix < 0 ? _data->mix : mix;
  return entry;
}

TrackEntry* AnimationState::Set(std::string_view name, bool loops, float mix) {
  const Animation* animation = _data->FindAnimation(name);
  if (animation) return Set(*animation, loops, mix);
  base::LogWarning(_data->name + " has no animation '" + std::string(name) + "'");
  return nullptr;
}

TrackEntry* AnimationState::Set(const Animation& animation, bool loops, float mix) {
  for (Entry& waiting : _queue) Retire(std::move(waiting));
  _queue.clear();
  return &Play(Make(animation, loops, mix));
}

TrackEntry* AnimationState::Queue(std::string_view name, bool loops, float delay, float mix) {
  const Animation* animation = _data->FindAnimation(name);
  if (!animation) {
    base::LogWarning(_data->name + " has no animation '" + std::string(name) + "'");
    return nullptr;
  }
  Entry entry = Make(*animation, loops, mix);
  // With nothing to wait for it starts at once and the delay is ignored.
  if (!_current) return &Play(std::move(entry));
  entry->delay = delay;
  // Measured on the clock of the entry before it. One that still waits stands at 0, so a loop
  // counts as a single round.
  entry->_endBefore = EndOf(_queue.empty() ? *_current : *_queue.back());
  return _queue.emplace_back(std::move(entry)).get();
}

// Without layers it moves and paints nothing, so mixing into it leads back to the set-up pose.
TrackEntry& AnimationState::SetEmpty(float mix) { return *Set(emptyAnimation, false, mix); }

void AnimationState::Clear() {
  for (auto* list : {&_queue, &_mixedOut}) {
    for (Entry& entry : *list) Retire(std::move(entry));
    list->clear();
  }
  Retire(std::move(_current));
}

// The former entry fades out only if Apply has shown it and the new one has a mix; otherwise there
// is no picture to come from, or no time to fade, and it is retired.
TrackEntry& AnimationState::Play(Entry entry) {
  if (!_current) entry->_mixed = entry->mix;  // nothing to come from
  else if (entry->mix > 0 && _current->_wasShown) _mixedOut.push_back(std::move(_current));
  else Retire(std::move(_current));
  _current = std::move(entry);
  return *_current;
}

void AnimationState::Retire(Entry entry) {
  if (entry) _retired.push_back(std::move(entry));
}

// --- time -------------------------------------------------------------------------------------------

void AnimationState::Advance(float seconds) {
  // Callbacks may call Advance themselves while Raise still works with entries in this list.
  if (!_raising) _retired.clear();
  seconds *= timeScale;
  for (Entry& entry : _mixedOut) {
    // Entries fading out keep moving but do not go through Step, so they raise no more events. The
    // mix runs on without their own time scale.
    entry->time += seconds * entry->timeScale;
    entry->_mixed += seconds;
  }
  if (!_current) return;
  Step(*_current, seconds);
  StartQueued();
  // Fully mixed in, the current entry leaves no share for the older ones.
  if (_current->_mixed >= _current->mix) {
    for (Entry& entry : _mixedOut) Retire(std::move(entry));
    _mixedOut.clear();
  }
  Raise();
}

void AnimationState::StartQueued() {
  // A loop, because one long step may run past several short entries.
  while (!_queue.empty()) {
    const TrackEntry& next = *_queue.front();
    // A positive delay counts from the start of the entry before. Otherwise the mix is to finish
    // as that one ends: after 2 seconds with a mix of 0.2 and no delay, the start is at 1.8.
    float start = next.delay > 0 ? next.delay : next._endBefore + next.delay - next.mix;
    float late = _current->time - start;
    if (late < 0) return;
    // Read before Play, which takes `_current` away.
    float scale = _current->timeScale;
    Entry entry = std::move(_queue.front());
    _queue.erase(_queue.begin());
    // The lateness is in the former entry's time, while Step wants seconds: 0.05 late at half
    // speed are 0.1 seconds.
    Step(Play(std::move(entry)), scale > 0 ? late / scale : 0);
  }
}

// Notes what the entry passes on its way; an event at the very start belongs to the first step.
void AnimationState::Step(TrackEntry& entry, float seconds) {
  entry._mixed += seconds;
  float duration = entry.animation->duration;
  float from = entry.AnimationTime(), before = entry.time;
  bool wasStepped = std::exchange(entry._wasStepped, true);
  entry.time += seconds * entry.timeScale;
  float to = entry.AnimationTime();
  // A loop ends a round when the number of whole rounds grows, as from 1.9 to 2.1 with a duration
  // of 2. Anything else ends once, on crossing its duration; one without length does so on its
  // first step.
  bool ends = entry.loops && duration > 0 ? std::floor(entry.time / duration) > std::floor(before / duration)
                                          : entry.time >= duration && (before < duration || !wasStepped);
  auto noteEvents = [&](float after, float until) {
    for (const auto& layer : entry.animation->layers)
      for (const AnimationEvent& event : layer->events)
        if (event.time > after && event.time <= until) _happened.push_back({&entry, &event});
  };
  // Below 0, so that an event at time 0 counts as passed.
  if (!wasStepped && from == 0) from = -1;
  if (!ends) return noteEvents(from, to);
  // From 1.9 to 2.1 in a loop of 2, the events up to 2 come first, then the completion, then those
  // from 0 to 0.1. Rounds skipped whole within one step are not noted separately.
  noteEvents(from, duration);
  _happened.push_back({&entry, nullptr});
  if (entry.loops) noteEvents(-1, to);
}

void AnimationState::Raise() {
  if (_happened.empty()) return;
  // Taken out of the member first, since callbacks may start animations or advance and so add to
  // it during the loop.
  std::vector<Happening> happened = std::move(_happened);
  _happened.clear();
  // A count and not a flag, as a callback may lead back into Raise.
  ++_raising;
  for (const Happening& happening : happened) {
    TrackEntry* entry = happening.entry.Get();
    if (!entry) continue;
    if (happening.event) {
      fired.Raise(*entry, *happening.event);
    } else {
      entry->completed.Raise(*entry);
      completed.Raise(*entry);
    }
  }
  --_raising;
  happened.clear();
  if (_happened.empty()) _happened = std::move(happened);  // keeps its memory
}

// --- pose -------------------------------------------------------------------------------------------

void AnimationState::Apply(Skeleton& skeleton) {
  // With nothing playing, the offsets stay as they were last set and the bones are merely placed.
  if (_current) {
    PoseBones(skeleton);
    PaintSlots(skeleton);
    SwapAttachments(skeleton);
    _current->_wasShown = true;
  }
  skeleton.PlaceBones();
}

// Each animation with its share, which sum up to 1.
template <class Use>
void AnimationState::EachWeighted(Use use) const {
  auto taken = [](const TrackEntry& entry) { return entry.mix > 0 ? std::min(entry._mixed / entry.mix, 1.f) : 1.f; };
  float left = 1;
  // Alone, it takes everything even in the middle of its mix; there is nobody to give the rest to.
  float share = _mixedOut.empty() ? 1 : taken(*_current);
  use(*_current, share);
  left -= share;
  // From the newest to the oldest, each takes its part of what is left and the oldest takes the
  // remainder. With the current and the next both half mixed in, three entries get 0.5, 0.25 and
  // 0.25.
  for (std::size_t i = _mixedOut.size(); i-- > 0 && left > 0;) {
    share = i == 0 ? left : left * taken(*_mixedOut[i]);
    use(*_mixedOut[i], share);
    left -= share;
  }
}

void AnimationState::PoseBones(Skeleton& skeleton) {
  auto& total = skeleton.Offsets();
  total.assign(total.size(), {{}, 0, {1, 1}});
  EachWeighted([&](const TrackEntry& entry, float weight) {
    _offsets.assign(total.size(), {});
    float time = entry.AnimationTime();
    // Layers build on each other: turns and shifts add up, scales multiply.
    for (const auto& layer : entry.animation->layers)
      for (const BoneTrack& track : layer->bones) {
        float value = track.curve.At(time);
        Skeleton::Offset& offset = _offsets[track.bone];
        switch (track.channel) {
          case BoneTrack::Turn: offset.turn += value * _data->swing; break;
          case BoneTrack::X: offset.at.x += value; break;
          case BoneTrack::Y: offset.at.y += value; break;
          case BoneTrack::ScaleX: offset.scale.x *= value; break;
          case BoneTrack::ScaleY: offset.scale.y *= value; break;
        }
      }
    for (std::size_t i = 0; i < total.size(); ++i) {
      total[i].at += _offsets[i].at * weight;
      total[i].turn += _offsets[i].turn * weight;
      // Blended as the distance from 1, so an entry that leaves a bone alone counts as 1: a scale
      // of 3 at half weight gives 2.
      total[i].scale += (_offsets[i].scale - base::Vec2{1, 1}) * weight;
    }
  });
}

// Slots without a track keep the colour that code gave them; those that just lost theirs go back to the set-up's.
void AnimationState::PaintSlots(Skeleton& skeleton) {
  auto& slots = skeleton.Slots();
  _mixed.assign(slots.size(), {});
  EachWeighted([&](const TrackEntry& entry, float weight) {
    _painted.assign(slots.size(), {});
    float time = entry.AnimationTime();
    for (const auto& layer : entry.animation->layers)
      for (const SlotTrack& track : layer->slots) {
        Paint& paint = _painted[track.slot];
        // The first track to touch a slot starts from the set-up colour, so channels without a
        // track keep it. A weight of 0 marks a slot not touched yet.
        if (std::exchange(paint.weight, weight) == 0) paint.color = slots[track.slot].data->color;
        float value = track.curve.At(time);
        switch (track.channel) {
          case SlotTrack::Red: paint.color.r = value; break;
          case SlotTrack::Green: paint.color.g = value; break;
          case SlotTrack::Blue: paint.color.b = value; break;
          case SlotTrack::Alpha: paint.color.a = value; break;
          case SlotTrack::Fade: paint.fade *= value; break;
        }
      }
    for (std::size_t i = 0; i < slots.size(); ++i) {
      const Paint& paint = _painted[i];
      _mixed[i].color = Sum(_mixed[i].color, paint.color.WithAlpha(paint.color.a * paint.fade), paint.weight);
      _mixed[i].weight += paint.weight;
    }
  });
  for (std::size_t i = 0; i < slots.size(); ++i) {
    Slot& slot = slots[i];
    const Paint& mixed = _mixed[i];
    // Entries without a track for this slot leave the weight below 1, and the set-up colour fills
    // the gap: at 0.3 it makes up 0.7.
    if (mixed.weight > 0) slot.color = Sum(mixed.color, slot.data->color, 1 - mixed.weight);
    else if (slot._isColored) slot.color = slot.data->color;
    // Remembered so that the set-up colour is restored just once, after which a colour set by code
    // stays.
    slot._isColored = mixed.weight > 0;
  }
}

void AnimationState::SwapAttachments(Skeleton& skeleton) const {
  auto show = [&](int index, const std::string& name) {
    Slot& slot = skeleton.Slots()[index];
    if (name.empty()) slot.attachment = nullptr;
    else if (!slot.attachment || slot.attachment->name != name) slot.attachment = skeleton.FindAttachment(index, name);
  };
  // Attachments cannot be blended, so the current entry alone decides, from the start of its mix.
  float time = _current->AnimationTime();
  for (Slot& slot : skeleton.Slots()) {
    const ShowTrack* last = nullptr;
    // Needs a skeleton made from the same data as this state, as the index is the distance within
    // its slots.
    int index = static_cast<int>(slot.data - _data->slots.data());
    for (const auto& layer : _current->animation->layers)
      for (const ShowTrack& track : layer->shows)
        if (track.slot == index && track.At(time)) last = &track;
    if (last) show(index, *last->At(time));
    else if (slot._isSwapped) show(index, slot.data->shows);
    // As with the colours, a slot that lost its track goes back to the set-up once and is then
    // left to code.
    slot._isSwapped = last;
  }
}

}  // namespace engine
