#pragma once

#include "world/persistence/BaseSafeEntitySerializer.h"

namespace Vantor::Cubora {

// The record of a kind of entity: the common part, then the fields that its row of the table lists.
class SafeKindSerializer : public BaseSafeEntitySerializer {
public:
    enum class Field : uint8_t {
        Age,
        Health,
        // The next entry of AdditionalData: in four bytes, and in one.
        Number,
        SmallNumber,
        // All of them, with their count.
        Numbers,
        Text,
        SecondText,
        Bargains,
        // The stacks of a cart, which come back in a plain backpack.
        Load,
        Direction,
        Owner,
    };

    // A new kind needs no row: it has age, health, numbers and text. Throws for a number that can't be a kind.
    static const SafeKindSerializer& Of(EntityId id);

    explicit SafeKindSerializer(std::vector<Field> fields = {}) : _fields(std::move(fields)) {}

    // --- What older records have in the same form
    static void WriteBargains(ByteWriter& writer, const EntityData& trader);
    static void ReadBargains(ByteReader& reader, EntityData& trader);
    // Before the fields are read: young zombies store no age, and would come back grown.
    static void AssumeAge(EntityData& entityData);

protected:
    uint8_t GetVersion() const override { return 1; }
    // Throws when AdditionalData is too short.
    void SerializeSpecificData(ByteWriter& writer, const EntityData& entityData) const override;
    void DeserializeSpecificData(ByteReader& reader, uint8_t version, EntityData& entityData,
                                 IServiceLocator& container) const override;

private:
    std::vector<Field> _fields;
};

}  // namespace Vantor::Cubora
