#pragma once
#include <functional>
#include <string>

#include "furniture/IFurnitureSerializer.h"

namespace Vantor::Cubora {

// The furniture of one folder: "list.bin", and "ID.fi" and "ID.png" for each piece. A damaged file is moved aside.
class FurnitureSerializer : public IFurnitureSerializer {
public:
    // Makes the folder.
    explicit FurnitureSerializer(std::string savePath);

    void Save(const Ids& ids) override;
    void Save(const FurnitureInfo& info) override;
    void Save(int id, const Engine::Texture& icon) override;
    // In place of a damaged index, the ids that have records.
    Ids LoadIds() override;
    std::optional<FurnitureInfo> LoadInfo(int id) override;
    Engine::Ref<Engine::Texture> LoadIcon(int id) override;
    size_t SizeOf(int id) const override;

private:
    using Decoder = std::function<void(const std::vector<uint8_t>&)>;

    std::string PathOf(const std::string& name) const { return _savePath + "/" + name; }
    std::string PathOf(int id, const char* extension) const { return PathOf(std::to_string(id) + extension); }
    // False when the decoder threw.
    static bool ReadOrMoveAside(const std::string& path, const Decoder& decode);
    Ids IdsOfRecords() const;
    std::optional<Ids> ConvertLegacyIds();
    std::optional<FurnitureInfo> ReadLegacyInfo(int id) const;

    std::string _savePath;
};

}  // namespace Vantor::Cubora
