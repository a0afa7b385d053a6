/*
 * Replaces a screen in the scene by an instance of a template while the rest of the scene keeps
 * its references. On a phone Created calls Swap, which spawns the variant below an inactive holder
 * and gives both trees to Rewiring. That pairs their objects and components, copies references
 * that lead out of the screen to the variant, then turns those that lead into the screen towards
 * their counterparts. Replace comes last, because the wiring is read from the old screen. With
 * `apply` false the same walk only counts and reports, and the variant goes away with its holder.
 */
#include "ui/phone/mobile_prefab_swap.h"

#include <functional>
#include <map>

#include "base/log.h"
#include "base/text.h"
#include "content/device/device_platform.h"
#include "engine/objects/world.h"

namespace ui {
namespace {

using base::Format, base::Type, engine::Component, engine::Object, engine::Ref, engine::RefType;

// Fields add one to the depth, items of a container none. A reference is handed over before the
// limit is checked, so one at depth 11 is still found, but a record there is not opened.
constexpr int MaxDepth = 10;

// Runs `undo` when the scope ends, so an early return or an exception cannot skip it.
struct OnLeaving {
  std::function<void()> undo;
  ~OnLeaving() { undo(); }
};

// Where a reference leads; none for assets.
Object* TargetOf(const RefType& reference, const void* value) {
  if (reference.target == RefType::ToAsset) return nullptr;
  // A component's reference leads to the object that holds it, so that both kinds can be tested
  // with IsInside.
  if (reference.target == RefType::ToObject) return Ref<Object>::FromId(reference.id(value)).Get();
  return engine::Part(Ref<Component>::FromId(reference.id(value))).Get();
}

// Hands `visit` every reference in a value, with the same place in its twin. Where the twin has no such place, `lack`
// says why.
struct Place {
  void *value, *twin;
  std::string where, lack;
};
template <class Visit>
void EachReference(const Type& type, const Place& at, int depth, Visit visit) {
  if (const RefType* reference = engine::AsRefType(type)) return visit(*reference, at);
  if (depth > MaxDepth) return;
  for (const base::Field& field : type.Fields())
    if (!(field.flags & (base::Derived | base::NotCopied)))
      EachReference(
          *field.type,
          {field.In(at.value), at.twin ? field.In(at.twin) : nullptr, Format("{0}.{1}", at.where, field.name), at.lack},
          depth + 1, visit);
  if (!type.container || type.kind == base::Kind::Pointer) return;  // what pointers share is not ours to change
  const base::ContainerOps& items = *type.container;
  bool isOptional = type.kind == base::Kind::Optional;
  for (std::size_t i = 0; i < items.size(at.value); ++i) {
    Place item{items.at(at.value, i), at.twin && i < items.size(at.twin) ? items.at(at.twin, i) : nullptr,
               isOptional ? at.where : Format("{0}[{1}]", at.where, static_cast<int>(i)), at.lack};
    // With three items here and two in the twin, item [2] has no twin and gets its own reason.
    // What lies below it inherits that reason, since `at.twin` is then null.
    if (at.twin && !item.twin)
      item.lack = item.where + (isOptional                         ? " (vide dans la variante)"
                                : engine::AsRefType(*type.element) ? " (liste plus courte dans la variante)"
                                                                   : " (absent de la variante)");
    EachReference(*type.element, item, depth, visit);
  }
}

// The constructor does all the work, and `unmapped` holds the result. Pair has to run first, as it
// fills the two collections that the later steps read.
class Rewiring {
 public:
  Rewiring(Object& desktop, Object& variant, bool apply) : _desktop(desktop), _variant(variant), _apply(apply) {
    Pair(desktop, variant, std::string(desktop.Name()));
    for (auto [from, to] : _components) CopySceneReferences(*from, *to);
    for (Component* component : desktop.world().All<Component>(engine::Inactive::Include))
      if (IsOutside(&component->object())) Redirect(*component);
  }

  MobilePrefabSwap::Unmapped unmapped;

 private:
  static std::string Where(const Component& own) { return Format("{0}.{1}", own.object().Name(), own.type().name); }

  // Pairs the nth component of a type with the nth of that type: for the second one `earlier` is
  // 1, the first match lowers it to 0, the next is returned. Null if the variant has fewer.
  static Component* Counterpart(const Component& own, const Object& variant) {
    int earlier = 0;
    for (const auto& sibling : own.object().Components()) {
      if (sibling.get() == &own) break;
      earlier += &sibling->type() == &own.type();
    }
    for (const auto& other : variant.Components())
      if (&other->type() == &own.type() && earlier-- == 0) return other.get();
    return nullptr;
  }

  bool IsOutside(const Object* object) const {
    return object && &object->world() == &_desktop.world() && !object->IsInside(_desktop) &&
           !object->IsInside(_variant);
  }

  // Children are paired by index, whatever their names. With three against two, the third gets no
  // counterpart, nor does anything below it; one line tells the two counts.
  void Pair(Object& desktop, Object& variant, const std::string& path) {
    _counterparts[desktop.TrackedId()] = variant.TrackedId();
    for (const auto& component : desktop.Components()) {
      if (Component* other = Counterpart(*component, variant)) {
        _counterparts[component->TrackedId()] = other->TrackedId();
        _components.emplace_back(component.get(), other);
      } else {
        unmapped.push_back(Format("{0} : composant {1} absent de la variante", path, component->type().name));
      }
    }
    int own = static_cast<int>(desktop.ChildCount()), others = static_cast<int>(variant.ChildCount());
    if (own != others)
      unmapped.push_back(Format("{0} : {1} enfants sur ordinateur, {2} dans la variante", path, own, others));
    for (int i = 0; i < std::min(own, others); ++i)
      Pair(*desktop.Child(i), *variant.Child(i), Format("{0}/{1}", path, desktop.Child(i)->Name()));
  }

  void CopySceneReferences(Component& from, Component& to) {
    EachReference(*from.type().record, {&from, &to, Where(from), {}}, 0,
                  [&](const RefType& reference, const Place& at) {
                    // References that stay within the desktop's tree are left alone: the variant
                    // has its own from its template.
                    if (!IsOutside(TargetOf(reference, at.value))) return;
                    if (at.twin) {
                      reference.set(at.twin, reference.id(at.value));
                      ++MobilePrefabSwap::LastCopied;
                    } else if (unmapped.empty() || unmapped.back() != at.lack) {
                      unmapped.push_back(at.lack);
                    }
                  });
  }

  void Redirect(Component& own) {
    EachReference(*own.type().record, {&own, nullptr, Where(own), {}}, 0,
                  [&](const RefType& reference, const Place& at) {
                    Object* target = TargetOf(reference, at.value);
                    if (!target || !target->IsInside(_desktop)) return;
                    auto counterpart = _counterparts.find(reference.id(at.value));
                    // Happens for targets that Pair could not match. The reference keeps its old
                    // value and is reported.
                    if (counterpart == _counterparts.end())
                      return unmapped.push_back(Format("{0} -> {1}", at.where, target->Name()));
                    if (_apply) reference.set(at.value, counterpart->second);
                    ++MobilePrefabSwap::LastRetargeted;
                  });
  }

  Object &_desktop, &_variant;
  bool _apply;
  std::map<std::uint64_t, std::uint64_t> _counterparts;  // ids
  std::vector<std::pair<Component*, Component*>> _components;
};

void Replace(Object& desktop, Object& variant) {
  // Has to precede SetParent: outside the inactive holder the variant would otherwise become
  // active at once. Parent, index and active state are read before the desktop is destroyed.
  variant.SetActive(false);
  variant.SetParent(desktop.Parent());
  variant.SetSiblingIndex(desktop.SiblingIndex());
  MobilePrefabSwap::LastMobileInstance = variant;
  bool isActive = desktop.IsActiveSelf();
  Destroy(desktop);
  variant.SetActive(isActive);
}

}  // namespace

void MobilePrefabSwap::Created() {
  // The flag is shared by all instances, so a variant that carries this component itself does not
  // start another swap while it is being put in place.
  if (_swapping || !mobilePrefab || !content::DevicePlatform::IsMobile()) return;
  _swapping = true;
  // Swap destroys the object that owns this component, so the lambda captures nothing and touches
  // only the static flag.
  OnLeaving done{[] { _swapping = false; }};
  Swap(object(), mobilePrefab, true);
}

// The template reference is taken by value: the component it came from may be gone by the time the
// log reads its path.
MobilePrefabSwap::Unmapped MobilePrefabSwap::Swap(Object& desktop, Ref<engine::Template> variantPrefab, bool apply) {
  LastCopied = LastRetargeted = 0;
  Object& holder = desktop.world().Create("MobilePrefabSwapHolder", desktop.Parent());
  // After Replace the variant has left the holder and only the empty holder is destroyed; in a
  // trial run or after a failed spawn this clears away whatever is there.
  OnLeaving tidy{[&holder] { Destroy(holder); }};
  holder.SetActive(false);  // nothing of the variant starts before it is wired
  Object* variant = engine::Spawn(variantPrefab, holder);
  // The list is also empty when nothing could be spawned; the desktop then stays as it was.
  if (!variant) return {};
  variant->Rename(desktop.Name());

  Unmapped unmapped = Rewiring(desktop, *variant, apply).unmapped;
  if (!apply) return unmapped;
  Replace(desktop, *variant);
  for (const std::string& line : unmapped) base::LogWarning("[MobilePrefabSwap] Référence non reportée : " + line);
  base::LogInfo(
      Format("[MobilePrefabSwap] {0} remplacé par sa variante mobile ({1}).", variant->Name(), variantPrefab->Path()));
  return unmapped;
}

// A trial run that leaves the scene's wiring alone but resets the static counters. Lines are
// appended to `report`, whose earlier content stays.
int MobilePrefabSwap::CountUnmapped(Object& desktop, Ref<engine::Template> variantPrefab, Unmapped* report) {
  Unmapped unmapped = Swap(desktop, variantPrefab, false);
  if (report) report->insert(report->end(), unmapped.begin(), unmapped.end());
  return static_cast<int>(unmapped.size());
}

}  // namespace ui
