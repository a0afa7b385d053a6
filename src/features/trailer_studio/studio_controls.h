#pragma once
// The controls of the studio's panel. Those that take a value give whether they changed it.

#include <span>
#include <string>
#include <vector>

namespace content {
struct PawnSO;
}

namespace features::studio {

struct Option {
  std::string id, label;
};

float Scaled(float length);  // lengths are those of a screen 720 pixels high
void Gap(float height);
void Header(const std::string& text);
void Note(const std::string& text);
bool WideButton(const std::string& text, float height = 0);
bool Foldout(const std::string& key, const std::string& label);  // whether it is open; at first it is
bool TextField(const char* key, std::string& text, float width = 0);
bool IntField(const char* label, int& value, int min, int max);
bool Grid(const char* key, int& selected, std::span<const std::string> labels, std::size_t columns, float width = 0);
bool Toolbar(const char* key, int& selected, const std::vector<std::string>& labels, float width = 0);
bool IdPicker(const char* key, std::string& id, std::vector<Option> options);  // an id that it lacks becomes none
bool SkinPicker(const content::PawnSO& champion, std::string& skinId);

}  // namespace features::studio
