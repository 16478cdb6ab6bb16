#pragma once
#include "furniture/IFurnitureSerializer.h"

namespace Vantor::Cubora {

// The furniture that comes with the game, named in the player's language. Saving throws.
class EditorsFurnitureSerializer : public IFurnitureSerializer {
public:
    static constexpr const char* Path = "Furniture/Blocks";

    void Save(const Ids&) override { RefuseSaving(); }
    void Save(const FurnitureInfo&) override { RefuseSaving(); }
    void Save(int, const Engine::Texture&) override { RefuseSaving(); }
    Ids LoadIds() override;
    std::optional<FurnitureInfo> LoadInfo(int id) override;
    Engine::Ref<Engine::Texture> LoadIcon(int id) override;
    size_t SizeOf(int id) const override;

private:
    [[noreturn]] static void RefuseSaving();
};

}  // namespace Vantor::Cubora
