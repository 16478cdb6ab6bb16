/*
 * Copies many textures into one atlas, row by row, and returns a sprite for each that marks its
 * place there. The result keeps the order of the input, and an empty input makes no atlas.
 */
#include "ui/widgets/SpriteCreator.h"

namespace Vantor::Cubora {

std::vector<Engine::Ref<Engine::Sprite>> SpriteCreator::PackSprites(
    const std::vector<Engine::Ref<Engine::Texture>>& inSprites, const std::vector<std::string>& names) {
    constexpr int Padding = 1;
    std::vector<Engine::Ref<Engine::Sprite>> sprites;
    if (inSprites.empty()) return sprites;
    auto atlas = Engine::Make<Engine::Texture>(AtlasSize, AtlasSize);
    int x = 0, shelf = 0, nextShelf = 0;
    for (const Engine::Ref<Engine::Texture>& picture : inSprites) {
        // A picture that would cross the edge starts a new row, past the tallest one so far: after
        // heights 30 and 50 in the first row, nextShelf is 50 + 1 = 51.
        if (x + picture->Width() > AtlasSize) x = 0, shelf = nextShelf;
        if (picture->Width() > AtlasSize || shelf + picture->Height() > AtlasSize) {
            throw std::length_error("The pictures don't fit into one atlas");
        }
        atlas->SetPixels(x, shelf, picture->Pixels());
        const Engine::Rect place{float(x), float(shelf), picture->Size().x, picture->Size().y};
        auto sprite = Engine::Make<Engine::Sprite>(atlas, place, Engine::Vector2{0.5f, 0.5f}, PixelPerUnit);
        // Names, if given, must cover every picture, since at() throws beyond their end.
        sprite->name = names.empty() ? picture->name : names.at(sprites.size());
        sprites.push_back(std::move(sprite));
        x += picture->Width() + Padding;
        nextShelf = std::max(nextShelf, shelf + picture->Height() + Padding);
    }
    atlas->Apply();
    return sprites;
}

}  // namespace Vantor::Cubora
