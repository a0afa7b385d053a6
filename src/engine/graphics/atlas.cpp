/*
 * Turns atlas files into sprites in the asset store. ProvideAtlases registers how an atlas is
 * read, then loads those below the folder. ReadAtlas parses a file, checks its page numbers and
 * makes a streamed texture for each page; Loaded then hands out one sprite for each entry. The
 * textures stay owned by the atlas, and its sprites merely point at them.
 */
#include "engine/graphics/atlas.h"

#include <algorithm>

#include "base/json.h"
#include "base/log.h"
#include "engine/assets/asset.h"
#include "engine/graphics/atlas_file.h"
#include "engine/graphics/sprite.h"
#include "engine/graphics/streamed_texture.h"
#include "engine/graphics/texture_levels.h"

namespace engine {

namespace {

// An atlas file as an asset, so that the store finds them all. It holds its pages.
struct Atlas : Asset {
  AtlasFile file;
  std::vector<std::unique_ptr<Texture>> pages;
  void Loaded() override;
};

int SmallestLevel(const AtlasFile& file) {
  constexpr int quarter = 2;  // pictures lie four pixels apart
  // Two halvings shrink the gap of four pixels to one, and a third would blend neighbours. A
  // sprite alone in its atlas has no neighbours, so it may shrink all the way.
  if (!file.smallCopies) return StreamedTexture::whole;
  return file.sprites.size() == 1 ? allLevels : quarter;
}

std::unique_ptr<Asset> ReadAtlas(const std::string& path) {
  auto atlas = std::make_unique<Atlas>();
  if (!ReadRecord(base::typeOf<AtlasFile>, &atlas->file, path)) return nullptr;
  // MakeSprite indexes the pages unchecked, so one bad number refuses the whole atlas here. With
  // two pages, 0 and 1 pass.
  auto hasPage = [count = static_cast<int>(atlas->file.pages.size())](const auto& entry) {
    return entry.second.page >= 0 && entry.second.page < count;
  };
  if (!std::ranges::all_of(atlas->file.sprites, hasPage))
    return base::LogError(path + ": a sprite lies on a page that isn't there"), nullptr;
  for (const AtlasPage& page : atlas->file.pages) {
    // Without a slash, rfind gives npos, and adding 1 wraps to 0, so the folder is empty. The
    // reader below keeps its own copy, as it outlives this loop.
    std::string picture = path.substr(0, path.rfind('/') + 1) + page.picture;
    atlas->pages.push_back(std::make_unique<StreamedTexture>(
        page.picture, page.size[0], page.size[1], [picture](int halvings) { return ReadShrunk(picture, halvings); },
        SmallestLevel(atlas->file)));
  }
  return atlas;
}

Vec2 Pair(const std::array<int, 2>& pair) { return {static_cast<float>(pair[0]), static_cast<float>(pair[1])}; }
auto Four(const std::array<int, 4>& four) {
  return std::array{static_cast<float>(four[0]), static_cast<float>(four[1]), static_cast<float>(four[2]),
                    static_cast<float>(four[3])};
}

std::unique_ptr<Sprite> MakeSprite(const Atlas& atlas, const std::string& path, const AtlasSprite& file) {
  auto sprite = std::make_unique<Sprite>();
  auto [x, y, width, height] = Four(file.pixels);
  auto [left, bottom, right, top] = Four(file.border);
  sprite->name = path.substr(path.rfind('/') + 1);
  if (!file.isPlain) sprite->texture = atlas.pages[static_cast<std::size_t>(file.page)].get();
  sprite->pixels = {x, y, width, height};
  sprite->size = Pair(file.size);
  sprite->offset = Pair(file.offset);
  sprite->pivot = {file.pivot[0], file.pivot[1]};
  sprite->pixelsPerUnit = atlas.file.pixelsPerUnit;
  sprite->border = {left, bottom, right, top};
  return sprite;
}

void Atlas::Loaded() {
  for (const auto& [path, sprite] : file.sprites) Provide(path, MakeSprite(*this, path, sprite));
}

}  // namespace

void ProvideAtlases(std::string_view folder) {
  RegisterAssets<Atlas>({"atlas", {".atlas"}, &ReadAtlas});
  LoadAll<Atlas>(folder);
}

}  // namespace engine
