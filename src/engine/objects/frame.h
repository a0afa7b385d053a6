#pragma once
// The steps of one frame. Parts of the engine hook into them; game code uses component callbacks instead.

#include <functional>
#include <list>

namespace engine {

enum class Step {
  Devices,     // 2: what is held, went down, went up
  Pointers,    // 3: interface first, then the world; click handlers run here
  // 4 to 6: started, frame callbacks, sequences and tasks
  Skeletons,   // 7: advance, events, poses
  // 8: started of what came since, late callbacks
  Layout,      // 9: again after "resized" callbacks, at most three times
  Meshes,      // 9: skeletons touched by late code, graphics, texts
  Draw,        // 10: off-screen cameras, world, canvases; then sequences that wait for it
  Count,
};

class Frame {
 public:
  // Smaller orders first, then by registration. An exception is logged and the frame goes on.
  void At(Step step, std::function<void()> run, int order = 0);
  void Run(Step step);
  void Skip(Step step, bool isSkipped) { _isSkipped[static_cast<int>(step)] = isSkipped; }  // nobody looks

 private:
  struct Hook {  // in lists, as a hook may bring others while it runs
    int order;
    std::function<void()> run;
  };
  std::list<Hook> _hooks[static_cast<int>(Step::Count)];
  bool _isSkipped[static_cast<int>(Step::Count)]{};
};

}  // namespace engine
