#pragma once
#include <span>
#include <string>
#include <vector>

#include "environment/sound/BundledClip.h"

namespace Vantor::Cubora {

struct SoundPackMapData;

// A named sound: one clip, or several that take turns.
class SoundMapValue {
public:
    // The rows that share a name; throws without any.
    explicit SoundMapValue(std::span<const SoundPackMapData> rows);

    const std::string& ClipType() const { return _clipType; }
    int Length() const { return static_cast<int>(_clips.size()); }
    // Throws for a sound of several clips.
    const Engine::Ref<Engine::AudioClip>& AudioClip() const;
    const std::vector<BundledClip>& AudioClips() const { return _clips; }

private:
    std::string _clipType;
    std::vector<BundledClip> _clips;
};

}  // namespace Vantor::Cubora
