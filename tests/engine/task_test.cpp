// Results that come later, and who still wants them.
#include <doctest/doctest.h>

#include <thread>

#include "base/log.h"
#include "engine/objects/task.h"
#include "engine/objects/world.h"

using namespace engine;

namespace {

// Runs up to the await in the call itself; if the number is already there, it runs through to the
// end.
Task<int> Twice(Task<int> number) { co_return 2 * co_await number; }
Task<std::string> Ask(Task<int> reply) {
  // Within gives false when 5 seconds pass first. Otherwise the reply is over, and awaiting it a
  // second time just fetches its result.
  if (!co_await Within(reply, 5)) co_return "timed out";
  co_return std::to_string(co_await reply);
}

struct Asker : Component {
  std::string heard;
  // A sequence has to be handed to Start, while ListenToo below runs from its call on. Both belong
  // to the component and end with it.
  Sequence Listen(Task<int> reply) { heard = std::to_string(co_await reply); }
  Task<> ListenToo(Task<int> reply) {
    int number = co_await reply;
    heard += "!" + std::to_string(number);
  }
};

}  // namespace

TEST_CASE("a task that is over at once lets everything go on in the same call") {
  TaskSource<int> source;
  Task<int> twice = Twice(source.GetTask());
  CHECK_FALSE(twice.IsOver());
  source.Complete(4);
  source.Complete(5);  // the first result counts
  CHECK(twice.Result() == 8);
  CHECK(Twice(Task<int>::Of(3)).Result() == 6);
}

TEST_CASE("a request gives up after its time") {
  World world;
  TaskSource<int> late, early;
  Task<std::string> first = Ask(late.GetTask()), second = Ask(early.GetTask());
  // 4.9 seconds leave the request open; the 0.2 that follow make 5.1 and pass the limit of 5.
  world.RunFrame(4.9);
  early.Complete(7);
  CHECK(second.Result() == "7");
  CHECK_FALSE(first.IsOver());
  world.RunFrame(0.2);
  CHECK(first.Result() == "timed out");
}

TEST_CASE("a component that is gone is not resumed") {
  World world;
  TaskSource<int> source;
  Ref<Asker> asker = world.Create("asker").Add<Asker>();
  Asker* raw = asker.Get();
  raw->Start(raw->Listen(source.GetTask()));
  Task<> own = raw->ListenToo(source.GetTask());
  Destroy(asker);
  // The result comes after Destroy. Had Listen gone on, heard would now be "1".
  source.Complete(1);
  world.Current().frame();
  CHECK(raw->heard == "");
  CHECK(own.WasCancelled());
  world.RunFrame(0.1);
}

TEST_CASE("a result from another thread arrives with the next frame") {
  World world;
  auto& asker = world.Create("asker").Add<Asker>();
  TaskSource<int> source;
  asker.Start(asker.Listen(source.GetTask()));
  // The lambda holds a copy of the source, which completes the same task. The join makes sure that
  // the result is in before the next check, so heard is empty only because no frame has run.
  std::thread([source] { source.Complete(9); }).join();
  CHECK(asker.heard == "");
  world.RunFrame(0.1);
  CHECK(asker.heard == "9");
}

TEST_CASE("failures reach whoever awaits them, else the log; a promise nobody keeps is cancelled") {
  base::LogCapture log;
  auto fault = std::make_exception_ptr(std::runtime_error("no connection"));
  {
    TaskSource<int> source;
    Task<int> twice = Twice(source.GetTask());
    source.Fail(fault);
    CHECK(twice.HasFailed());
    CHECK_THROWS(twice.Result());
  }
  // Nothing is logged, since the failure was passed on to twice and looked at there.
  CHECK(log.Text() == "");
  {
    TaskSource<int> source;
    // The returned task is dropped at once, so nobody is left to receive the failure and it goes
    // to the log.
    Twice(source.GetTask());
    source.Fail(fault);
  }
  CHECK(log.Text() == "A task failed: no connection\n");
  std::optional<Task<int>> orphan;
  {
    TaskSource<int> source;
    // The source dies at the end of the block without a result, which cancels the waiting task.
    // The optional lets that task outlive the block.
    orphan = Twice(source.GetTask());
  }
  CHECK(orphan->WasCancelled());
}

TEST_CASE("a call can be put off again and called off") {
  World world;
  auto& owner = world.Create("toast").Add<Asker>();
  int calls = 0;
  SequenceHandle hide;
  hide.Restart(owner, After(0.25, [&] { ++calls; }));
  world.RunFrame(0.2);
  // Replaces the waiting call and starts the time anew. The first would have come at 0.25; the
  // second has waited only 0.2 at the first check and 0.4 at the next.
  hide.Restart(owner, After(0.25, [&] { ++calls; }));
  world.RunFrame(0.2);
  CHECK(calls == 0);
  world.RunFrame(0.2);
  CHECK(calls == 1);
  hide.Restart(owner, After(0.25, [&] { ++calls; }));
  hide.Stop();
  world.RunFrame(0.3);
  CHECK(calls == 1);
}
