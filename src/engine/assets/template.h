#pragma once
// Authored trees: windows, rows, pawns, whole scenes.
//
//   <window view="ToastView" style="toast" anchor="top" offset="0 -120">
//     <text id="title" style="heading"/>
//     <use template="UI/Reward" id="reward" amount="5"/>
//   </window>
//
//   Spawn<ToastView>("UI/Toast")->Show(...);
//
// An element is an object. Its name is a file in elements (which may use the type of the same name), a component
// type, or one of these:
//   object, rect                a bare one
//   use template="UI/Slot"      another file in its place; what it doesn't ask for goes to its root
//   repeat count="5" as="i"     the elements inside, with {i} from 0 (`from`); or each="gold silver bronze"
//   children                    in a file that others use: what they put inside
// A file that wants to be told things lists them with their defaults around its root: <template amount="1">, and
// uses them in braces: text="x {amount}". `if="{amount}"` leaves an element out when nothing, "no" or "0" is there.
//
// A part with an id goes to the nearest component above it that has a field of that name; an array or list takes all
// parts of the name, a nested record the parts inside the one with its name.

#include "engine/assets/asset.h"
#include "engine/objects/object.h"

namespace engine {

class Scenes;

class Template : public Asset {
 public:
  ~Template() override;
  // Never active, and no search finds it. It may be read without being spawned, but not kept.
  Object* Prototype();
  // With each new scene. What none has used for a while goes, and is read again when it is needed.
  static void FreeUnused();

 private:
  friend class TemplateReader;
  Ref<Object> _prototype;
  std::string _file;
  int _usedIn = 0;  // the number of the scene
};
void RegisterTemplates();  // and the theme
std::vector<std::string> TemplatePaths();  // of all that there are

// None where there is no such template, after a line in the log.
Object* Spawn(Ref<Template> source, Part parent = nullptr);
Object* Spawn(std::string_view path, Part parent = nullptr);
template <class View>
View* Spawn(std::string_view path, Part parent = nullptr) {
  Object* made = Spawn(path, parent);
  return made ? made->Get<View>() : nullptr;
}
// For what can't do without it: it throws, which ends the caller's callback with a line in the log.
Object& SpawnNeeded(Ref<Template> source, Part parent = nullptr);

// A scene whose objects stand in a file: the children of its root.
void AddScene(Scenes& scenes, std::string name, std::string path);

}  // namespace engine
