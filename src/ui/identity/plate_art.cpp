/*
 * Finds the pictures a plate is drawn with and works out where they lie in its block. PlateArt::Of
 * tries the plate's own folder, then that of the fallback kind, and at last a banner painted by
 * formula. Place turns pixels into block units and squeezes heights towards the avatar's middle
 * line; PlateMotion applies the same squeeze to the moving layers, which keeps them over the still
 * picture.
 */
#include "ui/identity/plate_art.h"

#include "content/cosmetics/identity_catalogue.h"
#include "ui/identity/paint_image.h"
#include "ui/identity/plate_view.h"

namespace ui {
namespace {

using namespace engine;

constexpr float middleLine = PlateView::AvatarCenter.y;

constexpr std::pair<float, std::string_view> verticalFits[] = {
    {0.9f, "abysses braise duel energie lave pierre"},
    {0.91f, "corde jade ktk_couronne nuit"},
    {0.915f, "bonbon eclipse galaxie"},
    {0.925f, "acier bois dragon neon reflet"},
    {0.935f, "arene damier lotus marbre rayures sakura sang velours"},
    {0.945f, "cristal"},
    {0.95f, "gladiateur"},
    {0.955f, "givre"},
    {0.96f, "pixel"},
    {0.97f, "glitch"},
    {0.975f, "aurore bananes"},
    {0.98f, "ombre"},
};

// Compares whole words, so a kind that is merely part of another does not match: "lave" gives 0.9,
// an unlisted kind the default.
float VerticalFit(std::string_view kind) {
  for (auto [fit, kinds] : verticalFits)
    if (std::ranges::count(base::Split(kinds, " "), kind)) return fit;
  return PlateView::DefaultVerticalFit;
}

std::optional<PlateArt> TryLoad(std::string_view kind, bool red) {
  std::string folder = "Plates/" + std::string(kind) + "/";
  Ref<PlateLayout> file = Load<PlateLayout>(folder + std::string(kind));
  PlateArt art{.still = Load<Sprite>(folder + "plate")};
  if (!file || file->width <= 0 || file->height <= 0 || !art.still) return std::nullopt;
  // A red picture that fails to load leaves the ordinary one in place.
  if (Ref<Sprite> redStill = red && file->hasRed ? Load<Sprite>(folder + "plate_red") : nullptr) art.still = redStill;
  if (file->shape) art.shape = Load<Sprite>(folder + "shape");
  if (!art.shape) art.shape = art.still;
  if (file->animated) {
    art.moving = file;
    art.film = folder + (red && file->hasRed ? "plate_red" : "plate");
  }
  art.Place(*file, VerticalFit(kind));
  return art;
}

// A navy parallelogram with a golden rim, at a point of the block.
Color BannerAt(Vec2 point) {
  // The left edge shifts by 50 units over the height of 190, hence 0.2631579. The factor
  // acrossSlant, 1 / sqrt(1 + 0.2631579²), turns a horizontal distance into one at right angles to
  // the slanted edge.
  constexpr float top = 55, bottom = 245, length = 810, acrossSlant = 0.9670745f;
  constexpr Color rim{240 / 255.f, 207 / 255.f, 122 / 255.f}, body{19 / 255.f, 29 / 255.f, 69 / 255.f};
  float fromLeft = point.x - (120 - 0.2631579f * (point.y - top));
  float inside = std::min({point.y - top, bottom - point.y, fromLeft * acrossSlant, (length - fromLeft) * acrossSlant});
  // `inside` is the distance to the nearest edge, negative outside. Alpha rises from 0 at -0.5 to
  // 1 at 0.5, and rim becomes body between 5.5 and 6.5.
  return base::Lerp(rim, body, inside - 5.5f).WithAlpha(base::Clamp01(inside + 0.5f));
}

PlateArt GeneratedBanner() {
  constexpr int width = 880, height = 210, left = 60, top = 45;
  static Sprite& sprite = *new Sprite(new Texture("PlateFallback", width, height, [] {
    // PaintImage counts rows from the bottom, the block from the top: row 0 lies at 254.5 and row
    // 209 at 45.5.
    return PaintImage(width, height, [](int x, int y) { return BannerAt({x + left + 0.5f, height - y + top - 0.5f}); });
  }));
  PlateArt art{.still = &sprite, .shape = &sprite};
  art.Place({.width = width, .height = height, .blockX = -left, .blockY = -top}, 1);
  return art;
}

}  // namespace

PlateArt PlateArt::Of(std::string_view plateId, bool red) {
  const content::IdentityItem* plate = content::PlateCatalog().Get(plateId);
  std::optional<PlateArt> art = plate ? TryLoad(plate->Kind, red) : std::nullopt;
  if (!art) art = TryLoad(PlateView::FallbackKind, red);
  return art ? *art : GeneratedBanner();
}

void PlateArt::Place(const content::PlateFile& file, float verticalFit) {
  auto units = [&](int pixels) { return static_cast<float>(pixels) / static_cast<float>(std::max(file.ppu, 1)); };
  fit = verticalFit;
  size = {units(file.width), units(file.height) * fit};
  // With ppu 1, blockY -45 and fit 0.9, the top edge moves from 45 to 150 + 0.9 * (45 - 150) =
  // 55.5, stored as -55.5 because anchored heights count upwards.
  corner = {-units(file.blockX), -(middleLine + fit * (-units(file.blockY) - middleLine))};
}

void PlateMotion::Show(Ref<PlateLayout> layout, float fit) {
  _layout = layout;
  _fit = fit;
  MarkMesh();
}

void PlateMotion::Late() {
  // The layers depend on the time, so the mesh has to be made anew each frame while it can be
  // seen.
  if (_layout && IsSeen()) MarkMesh();
}

void PlateMotion::Fill(Mesh& mesh) {
  // The shift holds the middle line still: at fit 0.9 the height -150 scales to -135, and -15
  // brings it back.
  if (_layout) _layout->layers.AddTo(mesh, Placed({0, -middleLine * (1 - _fit)}, 0, {1, _fit}), Time().realTime);
}

}  // namespace ui
