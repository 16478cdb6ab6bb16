/*
 * Declares readers that turn old NBT tags into a dropped item or into entity data. The four
 * creature classes inherit both constructor and Deserialize from one base, and the inline
 * constructors keep nothing of the container they are given.
 */
#pragma once
#include <memory>

#include "entities/EntityData.h"
#include "world/persistence/legacy/ItemSerializer.h"

namespace Vantor::Orbweave {
class ByteReader;
class ByteWriter;
}  // namespace Vantor::Orbweave

// The readers of what older versions stored.
namespace Vantor::Cubora {

class DropableItem;
class IServiceLocator;
class Item;
class NbtCompound;

class ItemEntitySerializer {
public:
    explicit ItemEntitySerializer(IServiceLocator& container) {}
    std::shared_ptr<DropableItem> Deserialize(const NbtCompound& itemData);
};

class ItemFrameSerializer {
public:
    explicit ItemFrameSerializer(IServiceLocator& container) {}
};

// The three parts of a creature's tags.
class EntitySerializer {};
class MobEntitySerializer {};
class BreedMobEntitySerializer {};

// Deserialize isn't virtual, and the derived classes pass nothing about themselves, so its result
// can't depend on which of them is used.
class EntitySerializerBase {
public:
    explicit EntitySerializerBase(IServiceLocator& container) {}
    EntityData Deserialize(const NbtCompound& entity);
};

// Inherited constructors keep the access they have in the base, so they are public although the
// using line stands in a private part.
class PigSerializer : public EntitySerializerBase {
    using EntitySerializerBase::EntitySerializerBase;
};
class HorseSerializer : public EntitySerializerBase {
    using EntitySerializerBase::EntitySerializerBase;
};
class WolfSerializer : public EntitySerializerBase {
    using EntitySerializerBase::EntitySerializerBase;
};
class OcelotSerializer : public EntitySerializerBase {
    using EntitySerializerBase::EntitySerializerBase;
};

}  // namespace Vantor::Cubora
