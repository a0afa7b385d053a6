/*
 * Turns the text of a fill into colours with stops, works out the colour at a point between them,
 * and finds styles by kind or id. Parse collects a stop, possibly unset, for each colour and lets
 * Spread fill the gaps, which gives Eval the rising order that its binary search needs.
 */
#include "content/cosmetics/name_style.h"

#include "base/maths.h"
#include "base/text.h"
#include "content/cosmetics/identity_catalogue.h"

namespace content {
namespace {

using Stop = std::optional<float>;

// "50%" and "50" both give 0.5; what is no number stays unset and is placed by Spread.
Stop ReadStop(std::string_view percent) {
  if (percent.ends_with('%')) percent.remove_suffix(1);
  Stop stop = base::ParseNumber<float>(percent);
  return stop ? *stop / 100 : stop;
}

// Those without a place lie evenly between their neighbours, and none before the one in front of it.
std::vector<float> Spread(std::vector<Stop> stops) {
  // The list must not be empty. Setting both ends gives every gap a neighbour on each side and
  // lets the search for the next set stop end.
  if (!stops.front()) stops.front() = 0.f;
  if (!stops.back()) stops.back() = 1.f;
  std::vector<float> places;
  for (std::size_t i = 0, before = 0; i < stops.size(); ++i) {
    std::size_t next = i;
    while (!stops[next]) ++next;
    if (next == i) before = i;
    // With 0, two unset stops and 0.9, the shares are 1/3 and 2/3 and the places 0.3 and 0.6.
    float share = next == i ? 0 : static_cast<float>(i - before) / static_cast<float>(next - before);
    float place = base::Lerp(*stops[before], *stops[next], share);
    // A stop of 0.2 after one of 0.5 is raised to 0.5.
    places.push_back(i == 0 ? place : std::max(place, places.back()));
  }
  return places;
}

}  // namespace

NsFill NsFill::Parse(std::string_view text, NsFillKind kind) {
  NsFill fill{.Kind = kind, .Key = base::Format("{0}:{1}", base::NameOf(kind), text)};
  std::vector<Stop> stops;
  auto add = [&](base::Color color, Stop stop) {
    fill.Colors.push_back(color);
    stops.push_back(stop);
  };
  for (std::string_view entry : base::Split(text, ",")) {
    std::vector<std::string_view> words = base::Split(base::Trim(entry), " ");
    std::erase(words, "");
    if (words.size() == 1) add(NameStyleDef::Hex(words[0]), {});
    // Each percentage repeats the colour: "#ffffff 0 50" makes two stops with an even band between
    // them.
    for (std::size_t i = 1; i < words.size(); ++i) add(NameStyleDef::Hex(words[0]), ReadStop(words[i]));
  }
  // Spread and Eval read the first and last elements, so a text without colours still gets one
  // stop.
  if (stops.empty()) add({}, 0.f);
  fill.Stops = Spread(std::move(stops));
  return fill;
}

base::Color NsFill::Eval(float t) const {
  if (Stops.empty()) return {};
  if (t <= Stops.front()) return Colors.front();
  if (t >= Stops.back()) return Colors.back();
  // The returns above leave t strictly between the ends, so i is at least 1. Where two stops share
  // a place, t exactly there takes the first one's colour.
  auto i = static_cast<std::size_t>(std::ranges::lower_bound(Stops, t) - Stops.begin());
  float length = Stops[i] - Stops[i - 1];
  return length <= 0.00001f ? Colors[i] : base::Lerp(Colors[i - 1], Colors[i], (t - Stops[i - 1]) / length);
}

base::Color NameStyleDef::Hex(std::string_view text) { return base::ParseColor(text).value_or(Color{1, 0, 1, 1}); }

const NameStyleDef* NameStyleData::Get(std::string_view kind) {
  auto found = std::ranges::find(All(), kind, &NameStyleDef::Kind);
  return found == All().end() ? nullptr : &*found;
}

const NameStyleDef* NameStyleData::ForId(std::string_view nameStyleId) {
  const IdentityCatalogue& styles = NameStyleCatalog();
  const NameStyleDef* style = styles.HasForm(nameStyleId) ? Get(nameStyleId.substr(styles.Prefix.size())) : nullptr;
  // A classic style gives null just as an unknown one does, so callers draw the name plainly in
  // both cases.
  return style && !style->Classic ? style : nullptr;
}

}  // namespace content
