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
#include "ui/notice/free_room.h"
#include "ui/notice/on_screen.h"
#include "ui/phone/screen_edges.h"

namespace app {
namespace {

using base::Format, base::Rect, base::Vec2, engine::Graphic, engine::Object;

constexpr std::string_view heading = "\t";  // above each list

std::string Line(const Object& object, const Rect& place, std::string words) {
  auto* source = object.InParents<engine::AuthoredPlace>(engine::Inactive::Include);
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

// Those of one path, in their order.
using Parts = std::map<std::string_view, std::vector<Part>>;

Parts Read(const Standing& lines) {
  Parts all;
  for (const std::string& line : lines) {
    Part part(line);
    all[part.path].push_back(part);
  }
  return all;
}

// Clocks and scores go on.
std::string WithoutNumbers(std::string_view text) {
  std::string words(text);
  std::erase_if(words, [](char letter) { return base::IsDigit(static_cast<unsigned char>(letter)); });
  return words;
}

bool LieApart(const Rect& a, const Rect& b) {
  constexpr float hair = 3;
  float allowed = std::max(hair, std::max(b.width, b.height) / 100);
  return std::max({std::abs(a.x - b.x), std::abs(a.y - b.y), std::abs(a.Right() - b.Right()), std::abs(a.Top() - b.Top())}) > allowed;
}

std::string Words(const Rect& place) {
  return Format("{0:0} x {1:0} at {2:0}, {3:0}", place.width, place.height, place.x, place.y);
}

class Comparison {
 public:
  Comparison(const Standing& changed, const std::vector<Standing>& fresh) : _changed(Read(changed)) {
    for (const Standing& look : fresh) _fresh.push_back(Read(look));
  }

  std::vector<std::string> Run() {
    for (const auto& [path, parts] : _changed)
      for (std::size_t i = 0; i < parts.size(); ++i) LookAt(parts[i], parts.size(), i);
    return std::move(_faults);
  }

 private:
  void LookAt(const Part& part, std::size_t count, std::size_t index) {
    std::set<std::string> texts;
    bool isSteady = true;
    const Part* expected = nullptr;
    for (const Parts& look : _fresh) {
      auto found = look.find(part.path);
      if (found == look.end() || found->second.size() != count) isSteady = false;
      if (found == look.end()) continue;
      for (const Part& one : found->second) texts.insert(WithoutNumbers(one.text));
      if (!isSteady) continue;
      const Part& now = found->second[index];
      isSteady = !expected || now.place == expected->place;
      expected = &now;
    }
    if (!texts.contains(WithoutNumbers(part.text))) {
      if (!part.text.empty()) Complain(part, Format("\"{0}\" stands there{1}", part.text, expected ? Format(" instead of \"{0}\"", expected->text) : ""));
    } else if (isSteady && expected->text == part.text && LieApart(part.place, expected->place)) {
      Complain(part, Format("it is {0} instead of {1}", Words(part.place), Words(expected->place)));
    }
  }

  void Complain(const Part& part, std::string_view what) {
    _faults.push_back(Format("{0}: {1} after a change of size and language ({2})", part.source, what, part.path));
  }

  Parts _changed;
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
    if (object.InParents<ui::Floats>() || object.InParents<features::AchievementToast>()) continue;  // they leave by themselves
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
    if (line == heading) all.emplace_back();
    else if (line.find('\t') != line.npos && !all.empty()) all.back().emplace_back(line);
    else if (!line.empty()) rest.append(line) += '\n';
  }
  output = std::move(rest);
  return all;
}

std::vector<std::string> CompareChanged(const Standing& changed, const std::vector<Standing>& fresh) {
  return Comparison(changed, fresh).Run();
}

}  // namespace app
