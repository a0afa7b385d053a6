/*
 * Keeps the latest count of each source per world and raises its event on publishing.
 */
#include "ui/pips/pip_counts.h"

#include "engine/objects/world.h"

namespace ui {
namespace {

struct Counts {
  explicit Counts(engine::World&) {}
  struct Source {
    int count = 0;
    base::Event<int> changed;
  };
  std::map<PipSource, Source> sources;
};

// The first access creates the entry with 0, so listeners may subscribe before anything is
// published.
Counts::Source& Get(PipSource source) { return engine::World::Current().System<Counts>().sources[source]; }

}  // namespace

void PipCounts::Publish(PipSource source, int count) { Get(source).changed.Raise(Get(source).count = count); }
int PipCounts::Of(PipSource source) { return Get(source).count; }
base::Event<int>& PipCounts::Changed(PipSource source) { return Get(source).changed; }

}  // namespace ui
