#include "base/containers.h"

#include <doctest/doctest.h>

#include "base/json.h"

TEST_CASE("a map of any size keeps the order of its entries and finds them") {
  for (int count : {1, 12, 13, 25, 1000}) {
    base::OrderedMap<int> map;
    for (int i = count; i-- > 0;) map["key" + std::to_string(i)] = i;
    map["key0"] = 7;
    REQUIRE(map.size() == count);
    CHECK(map.At(0).second == (count == 1 ? 7 : count - 1));
    CHECK(map.At(count - 1).first == "key0");
    for (int i = 1; i < count; ++i) CHECK(*map.Find("key" + std::to_string(i)) == i);
    CHECK(map.Find("key") == nullptr);

    CHECK(map.Remove("key0"));
    CHECK_FALSE(map.Remove("key0"));
    map.RemoveIf([](auto& entry) { return entry.second % 2; });
    for (int i = 1; i < count; ++i) CHECK(map.Contains("key" + std::to_string(i)) == (i % 2 == 0));
    map.clear();
    CHECK_FALSE(map.Contains("key2"));
    map["key2"] = 5;
    CHECK(map.size() == 1);
  }
}

TEST_CASE("a set takes each key once") {
  base::OrderedSet<int> set{3, 1, 3, 2};
  CHECK(std::vector(set.begin(), set.end()) == std::vector{3, 1, 2});
  CHECK_FALSE(set.Add(1));
}

namespace {
struct Board {
  base::OrderedMap<std::vector<int>> Rows;
  base::OrderedSet<> Marks;
  FIELDS(Board, Rows, Marks)
};
}  // namespace

TEST_CASE("maps and sets travel in their order") {
  Board board, read;
  board.Rows["b"] = {1, 2};
  board.Rows["a"];
  board.Marks = {"z", "y"};
  std::string text = base::WriteJson(board);
  CHECK(text == R"({"Rows":{"b":[1,2],"a":[]},"Marks":["z","y"]})");
  CHECK_FALSE(base::ParseJson(text, read));
  CHECK(base::Same(board, read));
  CHECK(base::ParseJson(R"({"Marks":["z",3]})", read) == "Marks: wants texts (line 1)");
  CHECK_FALSE(bool(base::TypeOf<base::OrderedMap<std::unique_ptr<int>>>().assign));
}
