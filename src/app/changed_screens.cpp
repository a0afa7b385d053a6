/*
 * Writes down where the things on a screen lie, as lines of text, and later tells from such lines
 * what a change of size and language left wrong. ListPlaces begins its list with a heading, by
 * which TakePlaces finds the lists in a program's output again. CompareChanged reads the lines
 * back into parts, grouped by their path without numbers, and holds those of the changed screen
 * against the fresh looks under the same path. The parts point into the lines, so the lists must
 * outlive the comparison.
 */
#include "app/changed_screens.h"

#include <algorithm>
#include <map>
#include <set>

#include "base/text.h"
#include "engine/assets/authored_place.h"
#include "engine/graphics/camera.h"
#include "engine/objects/world.h"
#include "engine/text/text.h"
#include "features/achievements/toast/achievement_toast.h"
#include "menu/draft/versus_screen_view.h"
#include "ui/notice/free_room.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/screen_edges.h"

namespace app {
namespace {

using base::Format, base::Rect, base::Vec2, engine::Graphic, engine::Object;

// A lone tab. The line of a place has at least six, so neither can be taken for the other.
constexpr std::string_view heading = "\t";  // above each list

std::string Line(const Object& object, const Rect& place, std::string words) {
  auto* source = object.InParents<engine::AuthoredPlace>(engine::Inactive::Include);
  // A line break or a tab within the words would end the line or begin a further field, and Part
  // counts on seven fields.
  for (char& letter : words)
    if (letter == '\n' || letter == '\t') letter = ' ';
  return Format("{0:F2}\t{1:F2}\t{2:F2}\t{3:F2}\t{4}\t{5}\t{6}\n", place.x, place.y, place.width, place.height,
                source ? Format("{0}:{1}", source->file, source->line) : "", object.Path(), words);
}

struct Part {
  explicit Part(std::string_view line) {
    auto words = base::Split(line, "\t");
    auto number = [&](std::size_t index) { return base::ParseNumber<float>(words[index]).value_or(0); };
    place = {number(0), number(1), number(2), number(3)};
    source = words[4];
    path = words[5];
    text = words[6];
  }
  Rect place;
  std::string_view source, path, text;
};

// Clocks and scores go on, and ids are new in each game.
std::string WithoutNumbers(std::string_view text) {
  // A run of eight or more of 0-9 and a-f goes as a whole; in a shorter one just the digits go. So
  // "Row12" becomes "Row", "a12" becomes "a", and of "3f9a01bc" nothing is left.
  constexpr std::size_t id = 8;
  constexpr std::string_view digits = "0123456789", idLetters = "0123456789abcdef";
  std::string words;
  while (!text.empty()) {
    std::size_t length = std::min(text.find_first_not_of(idLetters), text.size());
    if (length < id) length = std::min(text.find_first_not_of(digits), text.size());
    // Raises the length to 1 as well, so that the letter leaves the text and the loop ends.
    if (length == 0) words += text[length++];
    text.remove_prefix(length);
  }
  return words;
}

// Those of one path, in their order.
using Parts = std::map<std::string, std::vector<Part>>;

Parts Read(const Standing& lines) {
  Parts all;
  for (const std::string& line : lines) {
    Part part(line);
    all[WithoutNumbers(part.path)].push_back(part);
  }
  return all;
}

// Signs turn around themselves, which shows in their width.
bool LieApart(const Rect& a, const Rect& b) {
  // Up to 3 passes, or a fiftieth of the expected height if that is more: at a height of 400 a
  // shift of 8 does, one of 9 doesn't.
  constexpr float hair = 3;
  Vec2 way = a.Center() - b.Center();
  return std::max({std::abs(way.x), std::abs(way.y), std::abs(a.height - b.height)}) > std::max(hair, b.height / 50);
}

std::string Words(const Rect& place) {
  return Format("{0:0} x {1:0} at {2:0}, {3:0}", place.width, place.height, place.x, place.y);
}

bool LeavesByItself(const Object& object) {
  return object.InParents<ui::Floats>() || object.InParents<features::AchievementToast>() ||
         object.InParents<menu::VersusScreenView>();
}

class Comparison {
 public:
  Comparison(const Standing& before, const Standing& changed, const std::vector<Standing>& fresh)
      : _before(Read(before)), _changed(Read(changed)) {
    for (const Standing& look : fresh) _fresh.push_back(Read(look));
  }

  std::vector<std::string> Run() {
    for (const auto& [path, parts] : _changed)
      for (std::size_t i = 0; i < parts.size(); ++i) LookAt(path, parts, i);
    return std::move(_faults);
  }

 private:
  void LookAt(const std::string& path, const std::vector<Part>& parts, std::size_t index) {
    const Part &part = parts[index], *expected = nullptr;
    std::set<std::string> texts;
    bool isSteady = true;
    for (const Parts& look : _fresh) {
      auto found = look.find(path);
      if (found == look.end()) return;  // what comes later can't be judged
      for (const Part& one : found->second) texts.insert(WithoutNumbers(one.text));
      // With fewer parts there, the last one stands in. The counts then differ, so its place isn't
      // compared, but its words can still be named in a fault.
      const Part& now = found->second[std::min(index, found->second.size() - 1)];
      isSteady &= found->second.size() == parts.size() && (!expected || now.place == expected->place);
      expected = &now;
    }
    // Numbers don't count here, so a clock that went on is no fault. Places are compared just for
    // the very same words, numbers included, as others may lie elsewhere. There must be at least
    // one fresh look, or `expected` would still be null.
    if (!texts.contains(WithoutNumbers(part.text))) {
      if (WasThere(path, part))
        Complain(part, Format("\"{0}\" stands there instead of \"{1}\"", part.text, expected->text));
    } else if (isSteady && expected->text == part.text && LieApart(part.place, expected->place)) {
      Complain(part, Format("it is {0} instead of {1}", Words(part.place), Words(expected->place)));
    }
  }

  // Asks for the exact words: a text that stood there before the change and is in no fresh look
  // was left over from the old language.
  bool WasThere(const std::string& path, const Part& part) const {
    auto found = _before.find(path);
    return found != _before.end() && std::ranges::count(found->second, part.text, &Part::text) > 0;
  }

  void Complain(const Part& part, std::string_view what) {
    _faults.push_back(Format("{0}: {1} after a change of size and language ({2})", part.source, what, part.path));
  }

  Parts _before, _changed;
  std::vector<Parts> _fresh;
  std::vector<std::string> _faults;
};

}  // namespace

std::string ListPlaces(engine::World& world) {
  std::string lines = std::string(heading) + "\n";
  engine::Camera* camera = engine::Camera::Main(world);
  if (camera) lines += Line(camera->object(), camera->Seen(), "");
  for (Graphic* graphic : world.All<Graphic>()) {
    const Object& object = graphic->object();
    auto* text = engine::As<engine::Text>(graphic);
    if (!graphic->isVisible || graphic->color.a < 0.25f || (text && text->text.empty())) continue;
    if (LeavesByItself(object)) continue;
    if (!graphic->IsInWorld()) {
      Rect place = text ? text->WorldBounds() : ui::OnScreen(object);
      if (ui::IsSeen(object, place)) lines += Line(object, place, text ? text->text : "");
    } else if (camera && camera->Sees(object.Layer())) {
      Vec2 at = object.transform().Position().Flat(), scale = object.transform().Scale().Flat();
      lines += Line(object, {at.x, at.y, scale.x, scale.y}, text ? text->text : "");
    }
  }
  return lines;
}

std::vector<Standing> TakePlaces(std::string& output) {
  std::vector<Standing> all;
  std::string rest;
  for (std::string_view line : base::Split(output, "\n")) {
    // Lines before the first heading stay in the output, with tabs or without. Empty ones are
    // dropped.
    if (line == heading) all.emplace_back();
    else if (line.find('\t') != line.npos && !all.empty()) all.back().emplace_back(line);
    else if (!line.empty()) rest.append(line) += '\n';
  }
  output = std::move(rest);
  return all;
}

std::vector<std::string> CompareChanged(const Standing& before, const Standing& changed,
                                        const std::vector<Standing>& fresh) {
  return Comparison(before, changed, fresh).Run();
}

}  // namespace app
