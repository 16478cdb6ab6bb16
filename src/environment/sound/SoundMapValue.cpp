/*
 * Turns the table rows of one name into clips and hands out the clip when there is just one.
 */
#include "environment/sound/SoundMapValue.h"

#include "environment/sound/SoundPackMaps.h"
#include "shared/util/Errors.h"

namespace Vantor::Cubora {

SoundMapValue::SoundMapValue(std::span<const SoundPackMapData> rows) {
    if (rows.empty()) throw Orbweave::ArgumentError("Zero elements is not allowed");
    _clipType = rows.front().ClipType;
    for (const SoundPackMapData& row : rows) _clips.emplace_back(AssetBundleType::Sounds, row.ClipPath);
}

const Engine::Ref<Engine::AudioClip>& SoundMapValue::AudioClip() const {
    if (Length() > 1) throw Orbweave::InvalidOperationError("Length > 1. Use AudioClips instead.");
    // The constructor refuses zero rows, so there is a first clip here.
    return _clips.front().Clip();
}

}  // namespace Vantor::Cubora
