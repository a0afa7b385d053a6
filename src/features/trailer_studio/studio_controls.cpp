/*
 * Draws the studio's controls with Dear ImGui, where each call both draws a control and reports
 * what happened to it in this frame. Values stay with the caller and are changed through
 * references. The pickers and the toolbar are built on Grid, and IntField on TextField, so a
 * change to either reaches them too.
 */
#include "features/trailer_studio/studio_controls.h"

#include <imgui.h>

#include <algorithm>
#include <charconv>

#include "content/pawns/pawn_so.h"

namespace features::studio {
namespace {

const ImVec4 gold{1, 0.82f, 0.4f, 1}, grey{0.7f, 0.72f, 0.8f, 1};

// What players typed may hold "##", which would end a label.
std::string Shown(std::string label) {
  // Searches again after each insertion, so "###" becomes "# # #" and no pair is left.
  for (std::size_t at; (at = label.find("##")) != label.npos;) label.insert(at + 1, " ");
  return label;
}

}  // namespace

// Follows the font: at font size 26 a length of 10 becomes 20.
float Scaled(float length) { return length * ImGui::GetFontSize() / 13; }

void Gap(float height) { ImGui::Dummy({0, Scaled(height)}); }

// The text goes in as an argument, so a percent sign in it is not read as a format.
void Header(const std::string& text) { ImGui::TextColored(gold, "%s", text.c_str()); }

void Note(const std::string& text) {
  ImGui::PushStyleColor(ImGuiCol_Text, grey);
  ImGui::TextWrapped("%s", text.c_str());
  ImGui::PopStyleColor();
}

bool WideButton(const std::string& text, float height) {
  return ImGui::Button(Shown(text).c_str(), {-1, Scaled(height)});
}

bool Foldout(const std::string& key, const std::string& label) {
  ImGuiStorage& storage = *ImGui::GetStateStorage();
  bool& isOpen = *storage.GetBoolRef(ImGui::GetID(key.c_str()), true);
  // The id comes from the part after "###", so the label may change without making it another
  // button.
  if (ImGui::Button((Shown(label) + "###" + key).c_str(), {-1, 0})) isOpen = !isOpen;
  return isOpen;
}

bool TextField(const char* key, std::string& text, float width) {
  std::array<char, 256> typed{};
  // Leaves room for the closing zero: at most 255 bytes are shown, and the caller's text is
  // replaced only after an edit.
  text.copy(typed.data(), typed.size() - 1);
  ImGui::SetNextItemWidth(width != 0 ? Scaled(width) : -1);
  if (!ImGui::InputText((std::string("##") + key).c_str(), typed.data(), typed.size())) return false;
  text = typed.data();
  return true;
}

bool IntField(const char* label, int& value, int min, int max) {
  ImGui::AlignTextToFramePadding();
  ImGui::TextUnformatted(label);
  ImGui::SameLine();
  std::string text = std::to_string(value);
  if (!TextField(label, text, 60)) return false;
  int typed = 0;
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), typed);
  // Empty text, "12a" or a number too large for an int leaves the value as it was.
  if (error != std::errc() || *end) return false;
  return std::exchange(value, std::clamp(typed, min, max)) != value;
}

// In fewer columns where a name would not fit.
bool Grid(const char* key, int& selected, std::span<const std::string> labels, std::size_t columns, float width) {
  float gap = ImGui::GetStyle().ItemSpacing.x, room = width > 0 ? Scaled(width) : ImGui::GetContentRegionAvail().x;
  float longest = 0;
  for (const std::string& label : labels) longest = std::max(longest, ImGui::CalcTextSize(label.c_str()).x);
  longest += 2 * ImGui::GetStyle().FramePadding.x;
  // n cells and n - 1 gaps fill the room. With room 290 and gap 10, 3 columns give cells of 90; if
  // the longest label needs 120, it drops to 2 columns of 140.
  auto cellOf = [&](std::size_t count) { return (room + gap) / static_cast<float>(count) - gap; };
  while (columns > 1 && cellOf(columns) < longest) --columns;
  float cell = cellOf(columns);
  // Colours follow the choice from before the loop, so a click cannot light two cells in one
  // frame.
  int before = selected;
  ImGui::PushID(key);
  for (std::size_t i = 0; i < labels.size(); ++i) {
    int index = static_cast<int>(i);
    if (i % columns != 0) ImGui::SameLine();
    ImGui::PushStyleColor(ImGuiCol_Button,
                          ImGui::GetColorU32(index == before ? ImGuiCol_ButtonActive : ImGuiCol_Button));
    // The index serves as id, so equal labels stay separate buttons.
    if (ImGui::Button((Shown(labels[i]) + "###" + std::to_string(i)).c_str(), {cell, 0})) selected = index;
    ImGui::PopStyleColor();
  }
  ImGui::PopID();
  return selected != before;
}

bool Toolbar(const char* key, int& selected, const std::vector<std::string>& labels, float width) {
  return Grid(key, selected, labels, labels.size(), width);
}

bool IdPicker(const char* key, std::string& id, std::vector<Option> options) {
  options.insert(options.begin(), {"", "(défaut)"});
  std::vector<std::string> labels;
  for (const Option& option : options) labels.push_back(option.label.empty() ? option.id : option.label);
  auto found = std::ranges::find(options, id, &Option::id);
  // An unknown id selects entry 0, so the id is emptied and a change is reported even without a
  // click.
  int selected = found == options.end() ? 0 : static_cast<int>(found - options.begin());
  Grid(key, selected, labels, 3);
  return std::exchange(id, options[static_cast<std::size_t>(selected)].id) != id;
}

bool SkinPicker(const content::PawnSO& champion, std::string& skinId) {
  std::vector<Option> skins;
  for (const content::SkinSO& skin : champion.skinAssets) skins.push_back({skin.skinId.String(), skin.displayName});
  return IdPicker("skin", skinId, std::move(skins));
}

}  // namespace features::studio
