/*
 * Turns the parsed file into SkeletonData, where later steps look up by name what earlier ones
 * stored: bones, then slots, skins, set-up attachments, layers, animations and at last their
 * variants. That order has to stay, and it is also why a parent or a base animation must be
 * written before its user. Texts are read with NextWord, which takes a word off the front. What
 * cannot be used goes to Complain, which logs it with the place last set in _place, and the build
 * goes on.
 */
#include "engine/skeleton/rig/skeleton_builder.h"

#include <numbers>

#include "base/log.h"
#include "base/text.h"
#include "engine/skeleton/rig/skeleton_file.h"

namespace engine {

namespace {

constexpr float radians = std::numbers::pi_v<float> / 180;
constexpr float unit = 1 / skeletonPixelsPerUnit;

// One number serves for both: "1.1" gives 1.1 and 1.1, while "1.1,0.9" gives each its own.
std::optional<base::Vec2> ParsePair(std::string_view text) {
  std::size_t comma = text.find(',');
  auto x = base::ParseNumber<float>(text.substr(0, comma));
  auto y = comma == text.npos ? x : base::ParseNumber<float>(text.substr(comma + 1));
  if (!x || !y) return std::nullopt;
  return base::Vec2{*x, *y};
}

// "12 80 turn 5 scale 1.2": where something sits on its bone, every word optional.
struct Placing {
  base::Vec2 at;
  float turn = 0;
  base::Vec2 scale{1, 1};

  // Once there is any text, x and y must lead it: "turn 5" fails because "turn" is read as x.
  // Callers skip the call for a blank text and keep the defaults.
  static std::optional<Placing> Parse(std::string_view text) {
    Placing placing;
    auto x = base::ParseNumber<float>(NextWord(text)), y = base::ParseNumber<float>(NextWord(text));
    if (!x || !y) return std::nullopt;
    placing.at = {*x * unit, *y * unit};
    while (true) {
      std::string_view word = NextWord(text);
      if (word.empty()) return placing;
      auto value = ParsePair(NextWord(text));
      if (!value) return std::nullopt;
      if (word == "turn") placing.turn = value->x * radians;
      else if (word == "scale") placing.scale = *value;
      else return std::nullopt;
    }
  }
};

}  // namespace

void SkeletonBuilder::Build(const SkeletonFile& file) {
  _data.mix = file.mix;
  _data.swing = file.swing;
  for (const auto& [name, text] : file.bones) AddBone(name, text);
  // The default skin must be at index 0 before any slot comes, since AddSlot puts its pictures
  // there and Skeleton falls back to it.
  _data.skins.push_back({"default", {}});
  for (const auto& [name, slot] : file.slots) AddSlot(name, slot);
  for (const auto& [name, slots] : file.skins) {
    // A skin called "default" in the file adds to the one made above. The pointer is good only
    // until another skin is appended, so it is found anew each time.
    Skin* skin = nullptr;
    for (Skin& existing : _data.skins)
      if (existing.name == name) skin = &existing;
    if (!skin) skin = &_data.skins.emplace_back(Skin{name, {}});
    for (const auto& [slotName, pictures] : slots) {
      _place = "skins " + name + " " + slotName;
      int slot = _data.FindSlot(slotName);
      if (slot < 0) Complain("no such slot");
      else
        for (const auto& [attachment, text] : pictures) AddAttachment(*skin, slot, attachment, text);
    }
  }
  ShowFirstAttachments(file);
  AddAnimations(file);
}

void SkeletonBuilder::AddBone(std::string_view name, std::string_view text) {
  _place = "bones " + std::string(name);
  BoneData bone{.name = std::string(name)};
  std::string_view parent = NextWord(text);
  if (!parent.empty() && parent != "-") {
    // Only bones already stored are found, so a parent's index is below its child's, as
    // Skeleton::PlaceBones needs. A bone refused here also takes down those that name it as
    // parent.
    bone.parent = _data.FindBone(parent);
    if (bone.parent < 0) return Complain("no bone '" + std::string(parent) + "' before it");
  }
  if (!base::Trim(text).empty()) {
    auto placing = Placing::Parse(text);
    if (!placing) return Complain("wants 'parent x y turn N scale N', not '" + std::string(text) + "'");
    bone.at = placing->at;
    bone.turn = placing->turn;
    bone.scale = placing->scale;
  }
  _data.bones.push_back(std::move(bone));
}

void SkeletonBuilder::AddSlot(std::string_view name, const SlotFile& file) {
  _place = "slots " + std::string(name);
  SlotData slot{.name = std::string(name), .bone = _data.FindBone(file.on)};
  if (slot.bone < 0) return Complain("no bone '" + file.on + "'");
  // A bad colour costs only the colour; the slot stays, with the default of SlotData.
  if (auto color = base::ParseColor(file.color)) slot.color = *color;
  else Complain("'" + file.color + "' is no colour");
  // Taken before the push, so it is the new slot's own index.
  int index = static_cast<int>(_data.slots.size());
  _data.slots.push_back(std::move(slot));
  if (!file.picture.empty()) AddAttachment(_data.skins[0], index, name, file.picture);
  for (const auto& [attachment, text] : file.pictures) AddAttachment(_data.skins[0], index, attachment, text);
}

void SkeletonBuilder::AddAttachment(Skin& skin, int slot, std::string_view name, std::string_view text) {
  std::string_view path = NextWord(text);
  Placing placing;
  if (!base::Trim(text).empty()) {
    auto parsed = Placing::Parse(text);
    if (!parsed) return Complain("wants 'picture x y turn N scale N', not '" + std::string(text) + "'");
    placing = *parsed;
  }
  auto picture = _find(path);
  if (!picture) return Complain("no picture '" + std::string(path) + "'");
  const base::Rect& box = picture->box;
  auto attachment = std::make_shared<Attachment>(Attachment{
      .name = std::string(name),
      .picture = std::string(path),
      .box = {box.x * unit, box.y * unit, box.width * unit, box.height * unit},
      .place = base::Affine::From(placing.at, placing.turn, placing.scale),
      .sprite = picture->sprite,
  });
  skin.entries.push_back({slot, std::move(attachment)});
}

void SkeletonBuilder::ShowFirstAttachments(const SkeletonFile& file) {
  for (std::size_t i = 0; i < _data.slots.size(); ++i) {
    // Looked up by name, as a refused slot leaves the two lists out of step. It is always found,
    // because the stored slots all came from this list.
    const SlotFile* slot = file.slots.Find(_data.slots[i].name);
    if (slot->shows) {
      _data.slots[i].shows = *slot->shows;
      continue;
    }
    // The default skin is asked first. If only another skin has something for the slot, its name
    // is kept all the same: the slot starts empty, and SetSkin fills it once that skin is chosen.
    for (const Skin& skin : _data.skins)
      if (AttachmentRef first = skin.FirstOf(static_cast<int>(i))) {
        _data.slots[i].shows = first->name;
        break;
      }
  }
}

void SkeletonBuilder::AddAnimations(const SkeletonFile& file) {
  // Of a layer only the tracks and events are used; its from, layers and length are not read.
  for (const auto& [name, layer] : file.layers) _layers.push_back({name, MakeTracks("layers " + name, layer)});
  for (const auto& [name, text] : file.animations) {
    Animation animation;
    _place = "animations " + name;
    if (const Animation* base = _data.FindAnimation(text.from)) animation = *base;
    else if (!text.from.empty()) Complain("no animation '" + text.from + "' before it");
    auto tracks = MakeTracks("animations " + name, text);
    animation.name = name;
    // Without a length the longer of base and own tracks counts: a base of 1.2 seconds under keys
    // up to 0.6 gives 1.2. Named layers are added afterwards and do not lengthen it.
    animation.duration = text.length > 0 ? text.length : std::max(animation.duration, tracks->end);
    animation.layers.push_back(std::move(tracks));
    AddLayers(animation, text.layers);
    _data.animations.push_back(std::move(animation));
  }
  for (const auto& group : file.variants) Multiply(group);
}

void SkeletonBuilder::AddLayers(Animation& animation, const std::vector<std::string>& names) {
  // Set again because MakeTracks has left _place at its events.
  _place = "animations " + animation.name;
  for (const std::string& name : names) {
    auto layer = std::find_if(_layers.begin(), _layers.end(), [&](const auto& known) { return known.first == name; });
    if (layer == _layers.end()) Complain("no layer '" + name + "'");
    else animation.layers.push_back(layer->second);
  }
}

// Each group replaces the whole list by all pairings of variant and animation: 3 animations, a
// group of 4 and then one of 2 give 24. An old name survives only through a variant without prefix
// and suffix. Bases were resolved before, so "from" refers to names without these additions.
void SkeletonBuilder::Multiply(const std::vector<VariantFile>& variants) {
  std::vector<Animation> all;
  for (const VariantFile& variant : variants)
    for (Animation animation : _data.animations) {
      animation.name = variant.prefix + animation.name + variant.suffix;
      AddLayers(animation, variant.layers);
      all.push_back(std::move(animation));
    }
  _data.animations = std::move(all);
}

std::shared_ptr<const Tracks> SkeletonBuilder::MakeTracks(std::string_view name, const AnimationFile& file) {
  auto tracks = std::make_shared<Tracks>();
  // "turn 0:0 .6:70 ; scale 0:1" calls use twice, for turn and for scale, with the rest of each
  // piece. Empty pieces, as after a last ";", are passed over.
  auto eachTrack = [](std::string_view texts, auto use) {
    for (std::string_view text : base::Split(texts, ";")) {
      std::string_view channel = NextWord(text);
      if (!channel.empty()) use(channel, text);
    }
  };
  for (const auto& [boneName, texts] : file.bones) {
    _place = std::string(name) + " " + boneName;
    int bone = _data.FindBone(boneName);
    if (bone < 0) Complain("no such bone");
    else eachTrack(texts, [&](auto channel, auto text) { AddBoneTrack(*tracks, bone, channel, text); });
  }
  for (const auto& [pattern, texts] : file.slots) {
    _place = std::string(name) + " " + pattern;
    std::vector<int> slots = SlotsNamed(pattern);
    if (slots.empty()) Complain("no such slot");
    for (int slot : slots)
      eachTrack(texts, [&](auto channel, auto text) { AddSlotTrack(*tracks, slot, channel, text); });
  }
  _place = std::string(name) + " events";
  AddEvents(*tracks, file.events);
  return tracks;
}

void SkeletonBuilder::AddBoneTrack(Tracks& tracks, int bone, std::string_view channel, std::string_view text) {
  // The factor brings a written number to radians or units: "at 0:12,80" becomes an X key of 0.12
  // and a Y key of 0.8, in two tracks.
  struct Kind {
    std::string_view name;
    BoneTrack::Channel x, y;  // the same where one number is enough
    float factor;
  };
  static constexpr Kind kinds[] = {
      {"turn", BoneTrack::Turn, BoneTrack::Turn, radians},
      {"x", BoneTrack::X, BoneTrack::X, unit},
      {"y", BoneTrack::Y, BoneTrack::Y, unit},
      {"at", BoneTrack::X, BoneTrack::Y, unit},
      {"scale", BoneTrack::ScaleX, BoneTrack::ScaleY, 1},
  };
  auto kind =
      std::find_if(std::begin(kinds), std::end(kinds), [&](const Kind& known) { return known.name == channel; });
  if (kind == std::end(kinds)) return Complain("'" + std::string(channel) + "' is none of turn, x, y, at, scale");
  std::string error;
  auto keys = ParseTrack(text, error);
  if (!keys) return Complain(error);
  std::vector<TrackCurve::Key> x, y;
  for (const TrackKey& key : *keys) {
    auto value = ParsePair(key.value);
    if (!value) return Complain("'" + std::string(key.value) + "' is no number");
    x.push_back({key.time, value->x * kind->factor, key.shape});
    y.push_back({key.time, value->y * kind->factor, key.shape});
  }
  // Reached only when all keys were read, so one bad value drops the whole channel. The last key
  // stands for the end, so there must be at least one and times must rise.
  tracks.end = std::max(tracks.end, x.back().time);
  tracks.bones.push_back({bone, kind->x, TrackCurve(std::move(x))});
  if (kind->x != kind->y) tracks.bones.push_back({bone, kind->y, TrackCurve(std::move(y))});
}

void SkeletonBuilder::AddSlotTrack(Tracks& tracks, int slot, std::string_view channel, std::string_view text) {
  std::string error;
  auto keys = ParseTrack(text, error);
  if (!keys) return Complain(error);
  tracks.end = std::max(tracks.end, keys->back().time);
  if (channel == "show") {
    ShowTrack track{.slot = slot};
    // "-" is stored as an empty name, for which Skeleton::FindAttachment gives nothing. Other
    // names are not checked against the skins here.
    for (const TrackKey& key : *keys) track.keys.push_back({key.time, key.value == "-" ? "" : std::string(key.value)});
    tracks.shows.push_back(std::move(track));
    return;
  }
  if (channel == "alpha" || channel == "fade") {
    std::vector<TrackCurve::Key> curve;
    for (const TrackKey& key : *keys) {
      auto value = base::ParseNumber<float>(key.value);
      if (!value) return Complain("'" + std::string(key.value) + "' is no number");
      curve.push_back({key.time, *value, key.shape});
    }
    tracks.slots.push_back(
        {slot, channel == "fade" ? SlotTrack::Fade : SlotTrack::Alpha, TrackCurve(std::move(curve))});
    return;
  }
  if (channel != "color") return Complain("'" + std::string(channel) + "' is none of alpha, fade, color, show");
  // A curve carries one number, so a colour becomes three curves with the same times and shapes.
  // An alpha within the colour is not used.
  std::vector<TrackCurve::Key> red, green, blue;
  for (const TrackKey& key : *keys) {
    auto color = base::ParseColor(key.value);
    if (!color) return Complain("'" + std::string(key.value) + "' is no colour");
    red.push_back({key.time, color->r, key.shape});
    green.push_back({key.time, color->g, key.shape});
    blue.push_back({key.time, color->b, key.shape});
  }
  tracks.slots.push_back({slot, SlotTrack::Red, TrackCurve(std::move(red))});
  tracks.slots.push_back({slot, SlotTrack::Green, TrackCurve(std::move(green))});
  tracks.slots.push_back({slot, SlotTrack::Blue, TrackCurve(std::move(blue))});
}

// Events do not move the end of the tracks: one at .8 behind keys that stop at .6 leaves the end
// at .6.
void SkeletonBuilder::AddEvents(Tracks& tracks, std::string_view texts) {
  for (std::string_view text : base::Split(texts, ";")) {
    text = base::Trim(text);
    if (text.empty()) continue;
    // The last colon parts name and time, so a name may hold colons itself: "step:left:.2" is
    // "step:left" at .2.
    std::size_t colon = text.rfind(':');
    auto time = colon == text.npos ? std::nullopt : base::ParseNumber<float>(text.substr(colon + 1));
    if (!time) {
      Complain("wants 'name:time', not '" + std::string(text) + "'");
      continue;
    }
    tracks.events.push_back({std::string(text.substr(0, colon)), *time});
  }
  // Stable, so events of the same time keep the order in which they were written.
  std::stable_sort(tracks.events.begin(), tracks.events.end(), [](auto& a, auto& b) { return a.time < b.time; });
}

std::vector<int> SkeletonBuilder::SlotsNamed(std::string_view pattern) const {
  std::vector<int> found;
  bool isPrefix = pattern.ends_with('*');
  if (isPrefix) pattern.remove_suffix(1);
  for (std::size_t i = 0; i < _data.slots.size(); ++i)
    if (isPrefix ? _data.slots[i].name.starts_with(pattern) : _data.slots[i].name == pattern)
      found.push_back(static_cast<int>(i));
  return found;
}

void SkeletonBuilder::Complain(std::string_view what) {
  base::LogError(_data.name + ", " + _place + ": " + std::string(what));
}

}  // namespace engine
