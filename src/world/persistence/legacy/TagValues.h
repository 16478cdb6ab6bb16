#pragma once
#include "common/nbt/NbtTag.h"
#include "frame/tasks/TaskErrors.h"
#include "shared/types/PotionData.h"
#include "shared/types/Vector3i.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "world/persistence/LostRecords.h"

namespace Vantor::Cubora {

// What can't be read is left out, and nothing else with it. False then.
bool ReadAlone(const auto& read) {
    const bool isRead = LogErrorsOf(read);
    if (!isRead) LostRecords::Note();
    return isRead;
}

// Leaves the field as it is when the tag is missing or can't be read.
template <class Field>
void Take(const NbtCompound& tags, std::string_view name, Field& field) {
    const NbtTag* tag = tags.Find(name);
    if (!tag) return;
    ReadAlone([&] {
        if constexpr (std::is_same_v<Field, std::string>)
            field = tag->StringValue();
        else if constexpr (std::is_same_v<Field, std::vector<int32_t>>)
            field = tag->IntArrayValue();
        else if constexpr (std::is_floating_point_v<Field>)
            field = static_cast<Field>(tag->DoubleValue());
        else if constexpr (std::is_same_v<Field, int64_t>)
            field = tag->LongValue();
        else if constexpr (std::is_same_v<Field, bool>)
            field = tag->IntValue() == 1;
        else
            field = static_cast<Field>(tag->IntValue());
    });
}

// The member of an enumeration, by its name or number. Throws FormatError without one.
template <class Enum>
Enum EnumOfTag(const NbtCompound& tags, std::string_view name) {
    const NbtTag& tag = tags.At(name);
    const std::string text = tag.Type() == NbtTagType::String ? tag.StringValue() : std::to_string(tag.IntValue());
    const auto value = Orbweave::ParseEnum<Enum>(text);
    if (value && !Orbweave::NameOf(*value).empty()) return *value;
    throw Orbweave::FormatError("\"" + text + "\" is no " + std::string(name));
}

inline Orbweave::Vector3i PlaceOfTags(const NbtCompound& tags, const std::string& name, const char* axes = "XYZ") {
    const auto number = [&](char axis) { return tags.At(name + axis).IntValue(); };
    return {number(axes[0]), number(axes[1]), number(axes[2])};
}

// Each element alone. Nothing happens without the list.
void ForEachCompound(const NbtCompound& tags, std::string_view list, const auto& read) {
    const NbtTag* found = tags.Find(list);
    if (!found) return;
    ReadAlone([&] {
        for (const NbtTag& element : found->AsList()) ReadAlone([&] { read(element.AsCompound()); });
    });
}

// Of a player or a creature.
inline std::vector<Orbweave::PotionData> EffectsOfTags(const NbtCompound& tags, std::string_view list) {
    std::vector<Orbweave::PotionData> effects;
    ForEachCompound(tags, list, [&](const NbtCompound& effect) {
        const NbtTag* full = effect.Find("PotionFullDuration");
        effects.push_back({EnumOfTag<Orbweave::PotionType>(effect, "PotionType"), effect.At("PotionLvl").IntValue(),
                           effect.At("PotionDuration").LongValue(), full ? full->LongValue() : 0});
    });
    return effects;
}

}  // namespace Vantor::Cubora
