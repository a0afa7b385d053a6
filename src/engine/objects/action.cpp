/*
 * Runs a control's operation by name, on the target alone if there is one, else on the nearest
 * object from the control upward that knows it.
 */
#include "engine/objects/action.h"

#include "base/log.h"

namespace engine {

void Action::Call(Part control) const {
  if (operation.empty()) return;
  for (Object* at = target ? target.Get() : control.Get(); at; at = target ? nullptr : at->Parent())
    for (const auto& component : at->Components())
      for (const Operation& known : component->type().operations)
        if (known.name == operation) return known.run(*component);
  base::LogWarning((control ? control->Path() : "") + ": nobody has the operation \"" + operation + "\"");
}

}  // namespace engine
