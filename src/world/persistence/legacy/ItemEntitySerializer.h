#pragma once
#include <memory>

#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class DropableItem;
class IServiceLocator;
class NbtCompound;

// Stacks that lie in the world, as older versions stored them. Readers throw for damage.
class ItemEntitySerializer {
public:
    explicit ItemEntitySerializer(IServiceLocator& container) : _container(container) {}

    static void Serialize_U(ByteWriter& writer, const DropableItem& item);
    // Null for a kind that the game doesn't know.
    std::shared_ptr<DropableItem> Deserialize_U(ByteReader& reader) const;
    // Null for tags without a stack.
    std::shared_ptr<DropableItem> Deserialize(const NbtCompound& tags) const;

private:
    IServiceLocator& _container;
};

}  // namespace Vantor::Cubora
