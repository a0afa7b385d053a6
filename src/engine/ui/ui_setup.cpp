/*
 * Hands the interface's component types to the engine's registry in three lists: canvases and
 * graphics, then layout, then controls. A new type that templates should be able to name has to be
 * added to one of them.
 */
#include "engine/ui/ui_setup.h"

#include "engine/objects/component_type.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/clip.h"
#include "engine/ui/dropdown.h"
#include "engine/ui/fitter.h"
#include "engine/ui/group.h"
#include "engine/ui/input_field.h"
#include "engine/ui/kept_clear.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/mesh_effects.h"
#include "engine/ui/panel.h"
#include "engine/ui/picture.h"
#include "engine/ui/scroll_view.h"

namespace engine {

void RegisterInterface() {
  Register<Canvas, Clip, Group, KeptClear, Outline, Panel, Picture, RawPicture, UiSkew>();
  Register<AspectFitter, Column, Fitter, Grid, LayoutElement, Row>();
  Register<Button, Dropdown, InputField, Scrollbar, ScrollView, Slider, Toggle>();
}

}  // namespace engine
