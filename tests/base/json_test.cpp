#include <doctest/doctest.h>

#include "base/json.h"
#include "base/name.h"

namespace {

enum class Mood { Calm, Angry = 4 };
ENUM(Mood, Calm, Angry)

struct Beast {
  virtual ~Beast() = default;
  virtual const base::Type& DynamicType() const = 0;
  static std::unique_ptr<Beast> MakeTagged(std::string_view tag);
  static constexpr base::Tagged tagged{"Kind", "Cat"};
  int Legs = 4;
  FIELDS(Beast, Legs)
};
struct Cat : Beast {
  bool Purrs = false;
  const base::Type& DynamicType() const override { return base::TypeOf<Cat>(); }
  FIELDS_AFTER(Beast, Cat, Purrs)
};
std::unique_ptr<Beast> Beast::MakeTagged(std::string_view tag) {
  return tag == "Cat" ? std::make_unique<Cat>() : nullptr;
}

struct Hut {
  int Rooms = 2;
  std::optional<std::string> Owner;
  std::string Street = "none";
  Mood Mood = Mood::Calm;
  base::Name Id;
  std::vector<Hut> Sheds;
  std::vector<std::shared_ptr<Beast>> Beasts;
  std::map<std::string, float> Debts;
  bool IsLarge() const { return Rooms > 5; }
  FIELDS(Hut, Rooms, (IsLarge, base::Derived), Owner, (Street, base::OmitEmpty), Mood, Id, Sheds, Beasts, Debts)
};

struct Street {
  std::vector<std::string> Names;
  std::vector<int> Numbers;
  std::vector<Hut> Huts;
  std::vector<std::shared_ptr<Beast>> Beasts;
  std::array<int, 2> Ends = {1, 9};
  std::map<std::string, std::map<std::string, std::string>> Signs;
  std::map<std::string, Hut> Owned;
  FIELDS(Street, Names, Numbers, Huts, Beasts, Ends, Signs, Owned)
};

}  // namespace

TEST_CASE("a record comes back from its JSON as it was") {
  Hut hut{.Rooms = 7, .Owner = "", .Mood = Mood::Angry, .Id = "p1_hut", .Debts = {{"milk", 0.1f}}};
  hut.Sheds.push_back({.Rooms = -1});
  auto cat = std::make_shared<Cat>();
  cat->Purrs = true;
  hut.Beasts.push_back(cat);
  std::string text = base::WriteJson(hut);
  CHECK(text.starts_with(
      R"({"Rooms":7,"IsLarge":true,"Owner":"","Street":"none","Mood":4,"Id":"p1_hut","Sheds":[{"Rooms":-1)"));
  CHECK(text.ends_with(R"("Beasts":[{"Legs":4,"Purrs":true}],"Debts":{"milk":0.1}})"));
  Hut read;
  CHECK_FALSE(base::ParseJson(text, read));
  CHECK(base::Same(hut, read));
  read.Sheds[0].Mood = Mood::Angry;
  CHECK_FALSE(base::Same(hut, read));
}

TEST_CASE("reading: letter case, null, unknown keys, tags") {
  Hut hut;
  CHECK_FALSE(base::ParseJson(R"({"rooms":3,"Owner":null,"Street":null,"Mood":"Angry","x":{},
    "Beasts":[{"Kind":"Dog"},{"Legs":3},{"Kind":"Cat","Purrs":true}]})",
                              hut));
  CHECK(hut.Rooms == 3);
  CHECK(hut.Street == "none");
  CHECK(hut.Mood == Mood::Angry);
  REQUIRE(hut.Beasts.size() == 2);
  CHECK(hut.Beasts[0]->Legs == 3);
  CHECK_FALSE(base::ParseJson(R"({"rooms":1,"Rooms":9,"ROOMS":2,"Street":null})", hut, {.nullOverwrites = true}));
  CHECK(hut.Rooms == 9);
  CHECK(hut.Street.empty());
}

TEST_CASE("null in a list or map is an empty value; a record has none") {
  std::string text = R"({"Names":["a",null],"Numbers":[null,2],"Huts":[null,{"Rooms":3}],"Beasts":[null,{}],
    "Ends":[null,8],"Signs":{"x":null,"y":{"z":null}},"Owned":{"a":null,"b":{}}})";
  Street street;
  CHECK(base::ParseJson(text, street) == std::nullopt);
  std::string hut = R"("IsLarge":false,"Street":"none","Mood":0,"Id":"","Sheds":[],"Beasts":[],"Debts":{}})";
  CHECK(base::WriteJson(street) ==
        R"({"Names":["a",""],"Numbers":[0,2],"Huts":[{"Rooms":3,)" + hut +
            R"(],"Beasts":[{"Legs":4,"Purrs":false}],"Ends":[1,8],"Signs":{"x":{},"y":{"z":""}},)" +
            R"("Owned":{"b":{"Rooms":2,)" + hut + "}}");
  CHECK(base::ParseJson(text, street, {.refuseUnknown = true}));  // authors hear of theirs
}

TEST_CASE("ids from outside need not become names") {
  Hut hut;
  base::Name known("known hut");
  CHECK_FALSE(base::ParseJson(R"({"Id":"known hut"})", hut, {.onlyKnownNames = true}));
  CHECK(hut.Id == known);
  CHECK_FALSE(base::ParseJson(R"({"Id":"a hut that nobody knows"})", hut, {.onlyKnownNames = true}));
  CHECK(hut.Id.Empty());
  CHECK(base::Name::Find("a hut that nobody knows").Empty());
}

TEST_CASE("an error names the place") {
  struct Case {
    const char* text;
    const char* error;
  };
  for (auto [text, error] :
       {Case{"{\"Sheds\":[{},\n{\"Rooms\":\"x\"}]}", "Sheds[1].Rooms: wants a whole number (line 2)"},
        Case{R"({"Rooms":3000000000})", "Rooms: is out of range (line 1)"},
        Case{R"({"Mood":"Sad"})", "Mood: \"Sad\" is no Mood (line 1)"},
        Case{"{\n\"Rooms\" 3}", "Missing a colon after a name of object member. (line 2)"},
        Case{R"({"Roms":3})", "Roms: is unknown (line 1)"}}) {
    Hut hut;
    CHECK(base::ParseJson(text, hut, {.refuseUnknown = true}) == error);
  }
  Hut hut;
  CHECK(base::ParseJson(std::string(100000, '['), hut));
}
