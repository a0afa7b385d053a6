#include "base/random.h"

#include <doctest/doctest.h>

#include <algorithm>
#include <set>

#include "base/vector.h"

TEST_CASE("a seed gives the same numbers everywhere") {
  base::Random random(4242);
  std::vector<std::uint32_t> drawn{random.Next(), random.Next(), random.Next()};
  CHECK(drawn == std::vector<std::uint32_t>{3612307308, 1541105752, 1558608151});
  std::vector<int> list{0, 1, 2, 3, 4, 5, 6, 7};
  base::Random(7).Shuffle(list);
  CHECK(list == std::vector{0, 1, 3, 6, 5, 7, 2, 4});
  base::SharedRandom() = base::Random(5);
  float first = base::SharedRandom().Real();
  base::SharedRandom() = base::Random(5);
  CHECK(base::SharedRandom().Real() == first);
}

TEST_CASE("draws are even and stay within their bounds") {
  base::Random random(1);
  int counts[7] = {};
  for (int i = 0; i < 70000; ++i) ++counts[random.Below(7)];
  for (int count : counts) CHECK(std::abs(count - 10000) < 500);
  int high = 0;  // a bound that a plain remainder would favour the lower half of
  for (int i = 0; i < 10000; ++i) high += random.Below(1'500'000'000) >= 750'000'000;
  CHECK(std::abs(high - 5000) < 250);
  CHECK(random.Below(0) == 0);
  CHECK(random.Below(1) == 0);
  float sum = 0;
  for (int i = 0; i < 10000; ++i) {
    float real = random.Real();
    CHECK((real >= 0 && real < 1));
    sum += real;
    CHECK(random.InDisc().Length() <= 1);
  }
  CHECK(sum == doctest::Approx(5000).epsilon(0.03));
}

TEST_CASE("a game's identifier has five groups of digits") {
  std::string id = base::NewGuid();
  std::ranges::replace_if(
      id, [](char c) { return c != '-'; }, 'x');
  CHECK(id == "xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx");
}

TEST_CASE("identifiers never repeat") {
  std::set<std::string> ids;
  for (int i = 0; i < 1000; ++i) ids.insert(base::NewUuid());
  CHECK(ids.size() == 1000);
  for (auto& id : ids) {
    REQUIRE(id.size() == 32);
    CHECK(id.find_first_not_of("0123456789abcdef") == id.npos);
    CHECK(id[12] == '4');
    CHECK(std::string_view("89ab").find(id[16]) != std::string_view::npos);
  }
}
