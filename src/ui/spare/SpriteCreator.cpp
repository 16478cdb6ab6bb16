/*
 * Turns loose textures into sprites that share one atlas. PackSprites reads the pixels, asks
 * LayOut for places and halves all pictures until it gets them; only then is the atlas made and
 * filled, with picture and place sharing one index.
 */
#include "ui/spare/SpriteCreator.h"

#include <bit>
#include <optional>

namespace Vantor::Cubora {

namespace {

struct AtlasLayout {
    std::vector<std::pair<int, int>> Places;
    int Width = 0, Height = 0;
};

// In rows from below. Nothing when they don't fit.
std::optional<AtlasLayout> LayOut(const std::vector<Engine::Picture>& pictures) {
    constexpr int Padding = 1;
    AtlasLayout layout;
    int x = 0, row = 0;
    for (const Engine::Picture& picture : pictures) {
        // Two pictures 1000 wide put x at 2002; one 100 wide would end at 2102, past 2048, so it
        // starts a new row, one pixel above the highest edge so far.
        if (x + picture.width > SpriteCreator::AtlasSize) x = 0, row = layout.Height + Padding;
        layout.Places.emplace_back(x, row);
        layout.Width = std::max(layout.Width, x + picture.width);
        layout.Height = std::max(layout.Height, row + picture.height);
        x += picture.width + Padding;
    }
    const bool fits = std::max(layout.Width, layout.Height) <= SpriteCreator::AtlasSize;
    return fits ? std::optional(layout) : std::nullopt;
}

}  // namespace

std::vector<Engine::Ref<Engine::Sprite>> SpriteCreator::PackSprites(
    const std::vector<Engine::Ref<Engine::Texture>>& inSprites, const std::vector<std::string>& names) {
    std::vector<Engine::Picture> pictures;
    for (const auto& texture : inSprites) pictures.push_back(texture->Pixels());
    std::optional<AtlasLayout> layout;
    for (int part = 1; !(layout = LayOut(pictures)); part *= 2) {
        // Twelve halvings, for parts 1 to 2048, are tried before the throw. A side stops at one
        // pixel, so very many pictures can still fail to fit.
        if (part > AtlasSize) throw std::length_error("The pictures don't fit into one atlas");
        for (Engine::Picture& picture : pictures)
            picture = ScaleBilinear(picture, std::max(1, picture.width / 2), std::max(1, picture.height / 2));
    }

    std::vector<Engine::Ref<Engine::Sprite>> sprites;
    if (pictures.empty()) return sprites;
    // Rounded up to powers of two, 1300 by 600 becomes 2048 by 1024; the limit is itself a power
    // of two, so this never passes it.
    auto atlas = Engine::Make<Engine::Texture>(int(std::bit_ceil(unsigned(layout->Width))),
                                               int(std::bit_ceil(unsigned(layout->Height))));
    for (size_t i = 0; i < pictures.size(); i++) {
        const auto [x, y] = layout->Places[i];
        atlas->SetPixels(x, y, pictures[i]);
        const Engine::Rect place{float(x), float(y), float(pictures[i].width), float(pictures[i].height)};
        auto sprite = Engine::Make<Engine::Sprite>(atlas, place, Engine::Vector2{0.5f, 0.5f}, PixelPerUnit);
        // at() throws when names are given but too few.
        sprite->name = names.empty() ? inSprites[i]->name : names.at(i);
        sprites.push_back(std::move(sprite));
    }
    atlas->Apply();
    return sprites;
}

}  // namespace Vantor::Cubora
