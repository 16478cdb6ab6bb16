/*
 * Reads the built-in furniture from the game's assets, where a list gives the ids and each id
 * leads to its files: 7 stands for "7.fi", the record, and "7.png", the icon. A missing file gives
 * an empty list, no value or null, whereas a record whose sizes don't agree throws out of
 * LoadInfo.
 */
#include "furniture/EditorsFurnitureSerializer.h"

#include "engine/graphics/Texture.h"
#include "engine/resources/Assets.h"
#include "frame/texts/Localized.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

static Engine::Ref<Engine::FileAsset> BuiltInFile(const std::string& name) {
    return Engine::Assets::Load<Engine::FileAsset>(std::string(EditorsFurnitureSerializer::Path) + "/" + name);
}

void EditorsFurnitureSerializer::RefuseSaving() {
    throw std::runtime_error("Saving the built-in furniture is not implemented.");
}

IFurnitureSerializer::Ids EditorsFurnitureSerializer::LoadIds() {
    const auto file = BuiltInFile("list.bin");
    return file ? DecodeIds(file->bytes) : Ids();
}

std::optional<FurnitureInfo> EditorsFurnitureSerializer::LoadInfo(int id) {
    const auto file = BuiltInFile(std::to_string(id) + ".fi");
    if (!file) return std::nullopt;
    FurnitureInfo info = FurnitureInfo::Deserialize(file->bytes);
    // The stored name is part of a text's key: "Chair" would look for the element "PieceChair".
    // Without such an element the stored name stays.
    if (const auto key = ParseEnum<UIElement>("Piece" + info.Name)) info.Name = Localized(*key);
    return info;
}

Engine::Ref<Engine::Texture> EditorsFurnitureSerializer::LoadIcon(int id) {
    const auto file = BuiltInFile(std::to_string(id) + ".png");
    return file ? DecodeIcon(file->bytes) : nullptr;
}

size_t EditorsFurnitureSerializer::SizeOf(int id) const {
    size_t size = 0;
    // Counts the bytes of both files as stored; a missing one adds nothing.
    for (const char* extension : {".fi", ".png"})
        if (const auto file = BuiltInFile(std::to_string(id) + extension)) size += file->bytes.size();
    return size;
}

}  // namespace Vantor::Cubora
