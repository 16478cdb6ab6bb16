#pragma once
#include "entities/EntityData.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"

namespace Vantor::Cubora {

class IServiceLocator;
class NbtCompound;

// --- The three parts of a creature's tags. They throw for a missing tag and for an unknown name.

class EntitySerializer {
public:
    static void Deserialize(const NbtCompound& tags, EntityData& entity);
    // A list of three numbers; zero without it.
    static Engine::Vector3 VectorOf(const NbtCompound& tags, std::string_view name);
};

class MobEntitySerializer {
public:
    static void Deserialize(const NbtCompound& tags, EntityData& entity);
};

class BreedMobEntitySerializer {
public:
    static void Deserialize(const NbtCompound& tags, EntityData& entity);
};

// What the older records of all kinds of entities have in common.
class EntitySerializerBase {
public:
    static EntityData Deserialize(const NbtCompound& tags);

    // --- Raw records: a header of 18 bytes, then the common block, then the kind's body.
    static void SaveCommonData(ByteWriter& writer, const EntityData& entity, uint8_t version);
    // Returns the header's version.
    static uint8_t LoadCommonData(ByteReader& reader, EntityData& entity);
    static void SaveCommonData2(ByteWriter& writer, const EntityData& entity);
    static void LoadCommonData2(ByteReader& reader, EntityData& entity, IServiceLocator& container);
};

}  // namespace Vantor::Cubora
