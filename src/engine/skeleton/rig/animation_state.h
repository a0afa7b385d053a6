#pragma once
// What a skeleton plays: one animation, those that wait behind it, and those it still mixes out of.

#include <memory>
#include <string_view>
#include <vector>

#include "base/event.h"
#include "base/ref.h"
#include "engine/skeleton/rig/skeleton.h"

namespace engine {

// One playing of an animation. Its fields may be written at any time.
struct TrackEntry : base::Tracked {
  const Animation* animation = nullptr;  // never none: the empty animation has no name and no tracks
  bool loops = false;
  float time = 0;       // grows past the duration while looping
  float timeScale = 1;
  float mix = 0;        // seconds in which it takes over
  float delay = 0;      // queued: seconds from the start of the one before; 0 or less counts from its end
  base::Event<TrackEntry&> completed;  // at its end, and at the end of each loop

  std::string_view Name() const { return animation->name; }
  bool IsComplete() const { return time >= animation->duration; }
  float AnimationTime() const;  // within the duration

 private:
  friend class AnimationState;
  float _mixed = 0;       // seconds since it began to take over
  float _endBefore = 0;   // queued: where the one before ends, in its own time
  bool _wasStepped = false, _wasShown = false;
};

class AnimationState {
 public:
  explicit AnimationState(std::shared_ptr<const SkeletonData> data) : _data(std::move(data)) {}
  AnimationState(AnimationState&&) = default;

  static constexpr float usualMix = -1;  // as the data says

  // What stood before stays, and a warning is logged, for a name that the data lacks: the result is none then.
  TrackEntry* Set(std::string_view animation, bool loops, float mix = usualMix);
  TrackEntry* Set(const Animation& animation, bool loops, float mix = usualMix);
  // Follows what plays or waits now. Without a delay it takes over `mix` seconds before that one (or its running
  // loop) ends.
  TrackEntry* Queue(std::string_view animation, bool loops, float delay = 0, float mix = usualMix);
  TrackEntry& SetEmpty(float mix);  // back to the set-up pose
  void Clear();                     // at once: nothing plays, the pose stays

  TrackEntry* Current() const { return _current.get(); }
  std::string_view CurrentName() const { return _current ? _current->Name() : std::string_view(); }

  float timeScale = 1;  // 0 freezes
  base::Event<TrackEntry&> completed;
  base::Event<TrackEntry&, const AnimationEvent&> fired;

  // Moves on and raises what happened on the way. Handlers may play something else.
  void Advance(float seconds);
  void Apply(Skeleton& skeleton);

 private:
  using Entry = std::unique_ptr<TrackEntry>;
  struct Happening {
    base::Ref<TrackEntry> entry;
    const AnimationEvent* event;  // none: completed
  };
  struct Paint {
    base::Color color{0, 0, 0, 0};
    float fade = 1;
    float weight = 0;  // 0: no track
  };

  Entry Make(const Animation& animation, bool loops, float mix) const;
  TrackEntry& Play(Entry entry);
  void Retire(Entry entry);
  void StartQueued();
  void Step(TrackEntry& entry, float seconds);
  void Raise();

  template <class Use>
  void EachWeighted(Use use) const;
  void PoseBones(Skeleton& skeleton);
  void PaintSlots(Skeleton& skeleton);
  void SwapAttachments(Skeleton& skeleton) const;

  std::shared_ptr<const SkeletonData> _data;
  Entry _current;
  std::vector<Entry> _mixedOut;  // oldest first
  std::vector<Entry> _queue;
  std::vector<Entry> _retired;   // handlers may still be looking at them
  std::vector<Happening> _happened;
  int _raising = 0;
  std::vector<Skeleton::Offset> _offsets;  // kept to save allocations, as the next
  std::vector<Paint> _painted, _mixed;
};

}  // namespace engine
