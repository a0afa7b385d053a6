// What a path names.
#include "engine/assets/asset.h"

#include <doctest/doctest.h>

#include "base/log.h"
#include "engine/authored_files.h"

using namespace engine;

namespace {

struct Hero : Asset {
  std::string Name;
  Ref<Hero> Rival;
  std::vector<Ref<Hero>> Friends;
  // Left out of FIELDS, so no record can set it. Loaded counts the friends whose Name is there by
  // then: 2 for A, which lists itself and B, and 1 for B.
  int friendsWhenLoaded = 0;
  FIELDS(Hero, Name, Rival, Friends)
  void Loaded() override {
    for (Ref<Hero> other : Friends) friendsWhenLoaded += !other->Name.empty();
  }
};
// Keeps the path without opening the file, so an empty .jpg is enough.
struct Portrait : Asset {
  explicit Portrait(std::string from) : file(std::move(from)) {}
  std::string file;
};

struct Heroes : AuthoredFiles {
  explicit Heroes(const std::map<std::string, std::string>& files) : AuthoredFiles(files) {
    RegisterRecords<Hero>("hero", "heroes");
    auto make = [](const std::string& file) { return std::make_unique<Portrait>(file); };
    RegisterAssets<Portrait>({"portrait", {".png", ".jpg"}, make});
  }
};

}  // namespace

TEST_CASE("records may refer to each other in circles; loaded comes when all of them are read") {
  Heroes files({{"heroes/a.json", R"({"Name": "A", "Rival": "heroes/b", "Friends": ["heroes/a", "heroes/b"]})"},
                {"heroes/b.json", R"({"Name": "B", "Rival": "heroes/a", "Friends": ["heroes/a"]})"}});
  Ref<Hero> a = Load<Hero>("heroes/a");
  REQUIRE(a);
  CHECK(a->Rival->Name == "B");
  // Both paths lead to one object, not to a second copy of A.
  CHECK(a->Rival->Rival == a);
  CHECK(a->friendsWhenLoaded == 2);
  CHECK(a->Rival->friendsWhenLoaded == 1);
  CHECK(Load<Hero>("heroes/a") == a);
  CHECK(LoadAll<Hero>("heroes") == std::vector<Ref<Hero>>{a, a->Rival});
}

TEST_CASE("one path may name several types, and what is missing is none until it is there") {
  Heroes files({{"x/huz.json", R"({"Name": "Huz"})"}, {"x/huz.jpg", ""}, {"x.json", "{}"}});
  CHECK(Load<Hero>("x/huz")->Name == "Huz");
  CHECK(Load<Portrait>("x/huz")->file == files.folder + "/x/huz.jpg");
  // x.json lies beside the folder x, not in it.
  CHECK(LoadAll<Hero>("x").size() == 1);
  CHECK(LoadAll<Hero>("").size() == 2);
  CHECK_FALSE(Load<Hero>("x/joel"));
  // The miss before isn't remembered: the same path finds the record as soon as its file is there.
  base::WriteFile(files.folder + "/x/joel.json", R"({"Name": "Joel"})");
  CHECK(Load<Hero>("x/joel"));
  // An asset without a file is found by its path, and by LoadAll, like the others.
  Provide("packed/coin", std::make_unique<Portrait>("atlas"));
  CHECK(Load<Portrait>("packed/coin")->file == "atlas");
  CHECK(LoadAll<Portrait>("packed").size() == 1);
}

TEST_CASE("a broken record is one line in the log and nothing in its place") {
  Heroes files({{"a.json", "{\n\"Nmae\": \"A\"}"}, {"b.json", "{\"Name\": \"B\", \"Rival\": \"a\"}"}});
  base::LogCapture log;
  CHECK_FALSE(Load<Hero>("a"));
  CHECK(log.Text() == files.folder + "/a.json: Nmae: is unknown (line 2)\n");
  CHECK_FALSE(Load<Hero>("b")->Rival);
}

TEST_CASE("names from outside never lead out of the asset folders") {
  Heroes files({{"inside/a.json", "{}"}});
  // This file lies just outside the asset folder, where the first two paths lead. Without it they
  // would find nothing even if they were let out. The destructor clears only the folder, so the
  // test removes it by hand.
  base::WriteFile(files.folder + ".json", "{}");
  std::string own = files.folder.substr(files.folder.rfind('/') + 1);
  for (std::string path :
       {"../" + own, "inside/../../" + own, files.folder, own + "\\a", std::string(), std::string(5000, 'a')}) {
    CAPTURE(path);
    CHECK_FALSE(Load<Hero>(path));
  }
  CHECK(LoadAll<Hero>("..").empty());
  base::RemoveFile(files.folder + ".json");
}
