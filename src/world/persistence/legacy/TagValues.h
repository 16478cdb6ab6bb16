#pragma once
#include "common/nbt/NbtTag.h"
#include "shared/types/PotionData.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

// The member of an enumeration that a text tag names. Throws FormatError without one.
template <class Enum>
Enum EnumOfTag(const NbtCompound& tags, std::string_view name) {
    const std::string& text = tags.At(name).StringValue();
    if (const auto value = Orbweave::ParseEnum<Enum>(text)) return *value;
    throw Orbweave::FormatError("\"" + text + "\" is no " + std::string(name));
}

// Nothing happens without the list.
void ForEachCompound(const NbtCompound& tags, std::string_view list, const auto& read) {
    if (const NbtTag* found = tags.Find(list))
        for (const NbtTag& element : found->AsList()) read(element.AsCompound());
}

// Of a player or a creature.
inline std::vector<Orbweave::PotionData> EffectsOfTags(const NbtCompound& tags, std::string_view list) {
    std::vector<Orbweave::PotionData> effects;
    ForEachCompound(tags, list, [&](const NbtCompound& effect) {
        const NbtTag* full = effect.Find("PotionFullDuration");
        effects.push_back({Orbweave::PotionType(effect.At("PotionType").IntValue()), effect.At("PotionLvl").IntValue(),
                           effect.At("PotionDuration").LongValue(), full ? full->LongValue() : 0});
    });
    return effects;
}

}  // namespace Vantor::Cubora
