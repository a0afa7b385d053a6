#pragma once
// One of several choices. Its list is an inactive part of it: a copy opens over everything else, with a copy of the
// list's first toggle for each choice.

#include "engine/text/text.h"
#include "engine/ui/button.h"

namespace engine {

class Dropdown : public Selectable, public ClickHandler {
 public:
  std::vector<std::string> options;
  std::int32_t value = 0;           // may be written: nobody is told then
  Ref<Text> caption;                // shows the choice
  Ref<Object> list;
  Action change;
  FIELDS_AFTER(Selectable, Dropdown, options, value, (caption, MayMiss), list, change)

  base::Event<std::int32_t> changed;
  void Set(std::int32_t value);     // tells

  void Open();
  void Close();
  bool IsOpen() const { return static_cast<bool>(_opened); }

  bool KeepsEscape() const override { return IsOpen(); }
  void Frame() override;
  void Late() override;
  void Disabled() override;
  void PointerClick(PointerEvent& event) override;

 private:
  void AddChoices(Object& opened);
  void Place(Object& opened);

  Ref<Object> _opened, _cover;
  bool _isLeaving = false;
};

void SetValue(Ref<Dropdown> dropdown, std::int32_t value);  // tells nobody

}  // namespace engine
