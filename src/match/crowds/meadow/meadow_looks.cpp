/*
 * Reads a spectator's place from the name of a child object and picks a skin and animations for
 * its figure. The constructor sorts the skeleton's animation and skin names by type and direction,
 * and the Pick methods draw from these lists at random. Animations have to be indexed before
 * skins, since IndexSkin knows a type's directions only from the animation keys.
 */
#include "match/crowds/meadow/meadow_looks.h"

#include "base/log.h"
#include "base/random.h"
#include "base/text.h"

namespace match {
namespace {

// An empty view means that the name is just the prefix, nullopt that it begins otherwise. The view
// points into name, which has to outlive it.
std::optional<std::string_view> Behind(std::string_view prefix, std::string_view name) {
  return name.starts_with(prefix) ? std::optional(name.substr(prefix.size())) : std::nullopt;
}

std::string AnyOf(const std::vector<std::string>& names) {
  return names.empty() ? "" : base::SharedRandom().Pick(names);
}

std::string PrefixOf(const MeadowLooks::Figure& figure, std::string_view kind) {
  return base::Format("{0}_{1}_{2}", figure.Type, figure.Direction, kind);
}

// "cow_brownwhite2_body" is "brownwhite".
std::optional<std::string> CoatIn(std::string_view attachment) {
  std::string name = base::Lower(attachment);
  std::optional<std::string_view> coat = Behind("chicken_", name);
  if (!coat) coat = Behind("cow_", name);
  if (!coat) return std::nullopt;
  // With no underscore left, rfind gives npos, which also passes the test and keeps the whole
  // rest: "chicken_grey" is "grey".
  if (std::size_t end = coat->rfind('_'); end > 0) coat = coat->substr(0, end);
  // Drops trailing digits. If there is nothing but digits, npos + 1 wraps to 0 and the coat is
  // empty.
  return std::string(coat->substr(0, coat->find_last_not_of("0123456789") + 1));
}

}  // namespace

std::vector<std::string_view> AllMeadowTypes() {
  std::vector<std::string_view> types(std::begin(MeadowHumanTypes), std::end(MeadowHumanTypes));
  types.insert(types.end(), std::begin(MeadowAnimalTypes), std::end(MeadowAnimalTypes));
  return types;
}

// "120_Left_cow_flip" gives order 120, direction "left", type COW and a flip. Pieces after the
// second may come in either order and unknown ones are ignored. The direction is put in lower
// case, so it finds only animations that write theirs that way.
std::optional<MeadowSlotInfo> MeadowSlotInfo::TryParseSlotName(std::string_view name) {
  std::vector<std::string_view> pieces = base::Split(name, "_");
  if (pieces.size() < 2 || pieces[1].empty()) return std::nullopt;
  std::optional<int> order = base::ParseNumber<int>(pieces[0]);
  if (!order) return std::nullopt;
  MeadowSlotInfo slot{.SortingOrder = *order, .Direction = base::Lower(pieces[1])};
  for (std::string_view piece : std::span(pieces).subspan(2)) {
    slot.NeedsFlip |= base::EqualAnyCase(piece, "flip");
    // ExplicitType is taken from the constant list rather than from the piece, so it stays valid
    // when the name is gone.
    for (std::string_view type : AllMeadowTypes())
      if (base::EqualAnyCase(piece, type)) slot.ExplicitType = type;
  }
  return slot;
}

std::vector<MeadowSlotInfo> MeadowSlotInfo::ParseSlots(const Object& group) {
  std::vector<MeadowSlotInfo> slots;
  for (Object* child : group.Children()) {
    // Children whose names begin with two underscores are passed over without a warning.
    if (child->Name().starts_with("__")) continue;
    if (std::optional<MeadowSlotInfo> slot = TryParseSlotName(child->Name()))
      slots.emplace_back(*slot).Transform = child;
    else
      base::LogWarning(
          base::Format("[MapPrairieSpectateurManager] Skipping child '{0}' — expected format "
                       "'sortingOrder_direction[_type][_flip]'",
                       child->Name()));
  }
  return slots;
}

// --- looks ------------------------------------------------------------------------------------------------------

MeadowLooks::MeadowLooks(std::shared_ptr<const engine::SkeletonData> data) : _data(std::move(data)) {
  // The data must not be null here; a default-constructed object is the one that has none.
  for (std::string_view type : AllMeadowTypes()) {
    for (const engine::Animation& animation : _data->animations) IndexAnimation(animation.name, type);
    for (const engine::Skin& skin : _data->skins) IndexSkin(skin.name, type);
  }
}

void MeadowLooks::IndexAnimation(const std::string& name, std::string_view type) {
  std::string_view rest = Behind(std::string(type) + "_", name).value_or("");
  // For WOMAN, "WOMAN_front_idle2" leaves "front_idle2": the direction is "front" and the kind
  // "idle". Names of another type leave an empty rest, where no underscore is found.
  std::size_t end = rest.find('_');
  if (end == 0 || end == rest.npos) return;
  // The map's key holds the kind as a view, which is fine for these literals but wouldn't be for a
  // temporary string.
  for (std::string_view kind : {"idle", "jump"})
    if (rest.substr(end + 1).starts_with(kind))
      _animsByKey[{{std::string(type), std::string(rest.substr(0, end))}, kind}].push_back(name);
}

// It counts for the longest of the type's directions that its name goes on with.
void MeadowLooks::IndexSkin(const std::string& name, std::string_view type) {
  std::optional<std::string_view> rest = Behind(base::Lower(type) + "_", name);
  if (!rest && type == "WOMAN") rest = Behind("women_", name);
  if (!rest) return;
  const Figure* best = nullptr;
  for (const auto& [key, animations] : _animsByKey) {
    const Figure& figure = key.first;
    if (figure.Type != type || !rest->starts_with(figure.Direction)) continue;
    // With "front" and "frontleft" both known, "woman_frontleft_2" goes to "frontleft" only. A
    // skin whose direction has no animation is left out.
    if (!best || figure.Direction.size() > best->Direction.size()) best = &figure;
  }
  if (best) _skinsByTypeDir[*best].push_back(name);
}

const MeadowLooks::Names& MeadowLooks::AnimationsOf(const Figure& figure, std::string_view kind) const {
  // Static, because the method returns a reference and needs an empty list that outlives the call.
  static const Names none;
  auto found = _animsByKey.find({figure, kind});
  return found == _animsByKey.end() ? none : found->second;
}

std::string MeadowLooks::PickRandomSkin(const Figure& figure) const {
  auto found = _skinsByTypeDir.find(figure);
  return found == _skinsByTypeDir.end() ? "" : AnyOf(found->second);
}

std::string MeadowLooks::PickRandomAnim(const Figure& figure, std::string_view kind) const {
  return AnyOf(AnimationsOf(figure, kind));
}

std::string MeadowLooks::PickAnimByVariant(const Figure& figure, std::string_view kind, std::string_view suffix) const {
  const Names& names = AnimationsOf(figure, kind);
  auto same = std::ranges::find(names, PrefixOf(figure, kind) + std::string(suffix));
  return same != names.end() ? *same : AnyOf(names);
}

std::string MeadowLooks::ExtractVariantSuffix(std::string_view animation, const Figure& figure, std::string_view kind) {
  return std::string(Behind(PrefixOf(figure, kind), animation).value_or(""));
}

// The colour is read from what the idle shows, not from a skin: the first attachment, in layer and
// key order, that is named after a cow or a chicken decides.
std::string MeadowLooks::GetCoatColor(std::string_view idleAnimation) const {
  const engine::Animation* idle = _data && !idleAnimation.empty() ? _data->FindAnimation(idleAnimation) : nullptr;
  if (!idle) return {};
  for (const auto& layer : idle->layers)
    for (const engine::ShowTrack& track : layer->shows)
      for (const engine::ShowTrack::Key& key : track.keys)
        if (std::optional<std::string> coat = CoatIn(key.attachment)) return *coat;
  return {};
}

}  // namespace match
