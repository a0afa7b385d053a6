#pragma once
// What the catalogues name of pictures, sounds and scenes: paths in the asset store. Only the client looks behind them,
// so a server or a tool reads the same files without an engine.
//
//   Ref<Sprite> icon = Load<Sprite>(spell.icon.Text());

#include "base/name.h"

namespace content {

struct SpriteId : base::Name {
  using Name::Name;
};
struct TemplateId : base::Name {
  using Name::Name;
};
struct SkeletonId : base::Name {
  using Name::Name;
};
struct MaterialId : base::Name {
  using Name::Name;
};
struct ClipId : base::Name {
  using Name::Name;
};

}  // namespace content

namespace base {

template <>
struct Describe<content::SpriteId> : detail::Scalar<content::SpriteId, Kind::Name> {};
template <>
struct Describe<content::TemplateId> : detail::Scalar<content::TemplateId, Kind::Name> {};
template <>
struct Describe<content::SkeletonId> : detail::Scalar<content::SkeletonId, Kind::Name> {};
template <>
struct Describe<content::MaterialId> : detail::Scalar<content::MaterialId, Kind::Name> {};
template <>
struct Describe<content::ClipId> : detail::Scalar<content::ClipId, Kind::Name> {};

}  // namespace base
