#include <doctest/doctest.h>

#include "base/event.h"
#include "base/ref.h"

TEST_CASE("handlers come and go while the event is raised") {
  base::Event<int> event;
  std::string calls;
  base::Connection second;
  event.Connect([&](int depth) {
    calls += 'a';
    second.Disconnect();
    event.Connect([&](int) { calls += 'n'; });
    if (depth > 0) event.Raise(depth - 1);
  });
  second = event.Connect([&](int) { calls += 'b'; });
  event.Connect([&](int) { calls += 'c'; });
  event.Raise(1);
  CHECK(calls == "aacnc");  // the inner raise calls what the outer one added
  CHECK(event.Count() == 4);
  CHECK_FALSE(second.IsConnected());
}

TEST_CASE("a handler may destroy the event") {
  auto event = std::make_unique<base::Event<>>();
  int calls = 0;
  auto connection = event->Connect([&] {
    ++calls;
    event.reset();
  });
  event->Connect([&] { ++calls; });
  event->Raise();
  CHECK(calls == 2);
  connection.Disconnect();
}

TEST_CASE("references read none after destruction, even when the place is used again") {
  struct Thing : base::Tracked {
    int value = 1;
  };
  auto thing = std::make_unique<Thing>();
  base::Ref<Thing> ref = thing.get();
  CHECK(ref->value == 1);
  thing = std::make_unique<Thing>();
  thing.reset();
  thing = std::make_unique<Thing>();
  CHECK_FALSE(ref);
  CHECK(ref == nullptr);
}
