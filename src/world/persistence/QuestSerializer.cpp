/*
 * Writes a quest as a binary record and reads it back, and also builds one from tags. The binary
 * writer and reader have no field names to go by, so they must agree on order and width. The tag
 * reader finds values by name and leaves the fields that a condition's type doesn't use at their
 * defaults.
 */
#include "world/persistence/QuestSerializer.h"

#include "common/nbt/NbtTag.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "world/persistence/legacy/TagValues.h"

namespace Vantor::Cubora {

namespace {

constexpr int QuestRecordVersion = 1;
// Three Int32 take 12 bytes, the block position 12 and the chunk position 8, together 32. A new
// field in Serialize changes this too.
constexpr int32_t ConditionBytes = 32;

ConditionData DeserializeConditions(const NbtCompound& tags) {
    auto number = [&](const char* name) { return tags.At(name).IntValue(); };
    ConditionData condition{.ConditionType = static_cast<ConditionType>(number("ConditionType"))};
    if (condition.ConditionType == ConditionType::GoToPosition) {
        condition.FinishBlockPos = {number("xPos"), number("yPos"), number("zPos")};
        condition.FinishChunkPos = {number("xPosChunk"), number("zPosChunk")};
    } else if (condition.ConditionType > ConditionType::None && condition.ConditionType <= ConditionType::BuyInShop) {
        // Only these types have progress tags; None and types beyond BuyInShop keep just their
        // type.
        condition.CurrentProgress = number("CurrentProgress");
        condition.RequiredProgress = number("RequiredProgress");
    }
    return condition;
}

}  // namespace

void QuestSerializer::Serialize(const QuestData& quest, ByteWriter& writer) {
    writer.Int16(QuestRecordVersion).Int32(quest.Id).Int64(quest.ActivationTick).Int32(quest.ConditionDatas.size());
    for (const ConditionData& condition : quest.ConditionDatas) {
        writer.Int32(condition.ConditionType).Int32(condition.CurrentProgress).Int32(condition.RequiredProgress);
        writer.Position(condition.FinishBlockPos).Position(condition.FinishChunkPos);
    }
}

QuestData QuestSerializer::Deserialize(ByteReader& reader) {
    QuestData quest;
    // Read only to step over the version's two bytes.
    reader.Int16();
    quest.Id = reader.Int32();
    quest.ActivationTick = reader.Int64();
    // Braces evaluate their items from left to right, so the reads follow the order of writing.
    for (int32_t count = reader.Count(ConditionBytes); count > 0; count--)
        quest.ConditionDatas.push_back(
            {reader.Int32<ConditionType>(), reader.Int32(), reader.Int32(), reader.Position3(), reader.Position2()});
    return quest;
}

QuestData QuestSerializer::Deserialize(const NbtCompound& tags) {
    QuestData quest{tags.At("Id").IntValue(), {}, tags.At("QuestActivationTick").LongValue()};
    // Without all of its conditions it begins anew.
    const bool isWhole = ReadAlone([&] {
        for (const NbtTag& condition : tags.At("Conditions").AsList())
            quest.ConditionDatas.push_back(DeserializeConditions(condition.AsCompound()));
    });
    // If the third condition throws, two are already in the list and must go.
    if (!isWhole) quest.ConditionDatas.clear();
    return quest;
}

}  // namespace Vantor::Cubora
