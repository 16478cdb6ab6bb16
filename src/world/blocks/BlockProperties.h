#pragma once

#include <array>
#include <cstdint>
#include <initializer_list>
#include <optional>

#include "environment/BlockSounds.h"
#include "shared/types/BlockType.h"
#include "shared/types/Direction.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/SlabType.h"
#include "shared/types/SubmeshID.h"
#include "shared/types/ToolType.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// Up to eight values of a small enumeration, in the order given.
template <class E>
class ShortList {
public:
    constexpr ShortList(std::initializer_list<E> values) {
        for (E value : values) _values.at(_size++) = static_cast<uint8_t>(value);
    }

    constexpr int size() const { return _size; }
    constexpr bool empty() const { return _size == 0; }
    constexpr E operator[](int index) const { return static_cast<E>(_values[static_cast<size_t>(index)]); }
    constexpr bool Contains(E value) const {
        for (int i = 0; i < _size; ++i)
            if ((*this)[i] == value) return true;
        return false;
    }
    constexpr bool operator==(const ShortList&) const = default;

private:
    std::array<uint8_t, 8> _values{};
    uint8_t _size = 0;
};

// Which of its sides a block closes, a bit for each Direction.
enum class SolidSides : uint8_t {
    None = 0,
    Real = 0x3F,  // South to Down
    NotBelow = 0xFF & ~(1 << static_cast<int>(Direction::Down)),
    All = 0xFF,  // also Default and None
};

enum class Transparency : uint8_t { Opaque, Transparent, OnGoodDevices };

// Everything about a block kind that is the same for each of its cells. What the world asks for all the time stands
// first, within one cache line.
struct BlockProperties {
    bool IsCube = true;
    bool IsCollider = true;
    Transparency IsTransparent = Transparency::Opaque;
    bool IsTransparentForLight = false;
    SolidSides IsSolid = SolidSides::Real;
    Orbweave::BlockType BlockType = Orbweave::BlockType::Regular;
    SubmeshID SubMeshId = SubmeshID::Blocks;
    Orbweave::SlabType SlabType = Orbweave::SlabType::None;

    uint8_t LightLevel = 0;
    uint8_t SkyLightReduction = 0;
    uint8_t BlockLightReduction = 0;

    // A kind that can't levitate falls when nothing holds it from below.
    bool CanLevitate = true;
    bool DestroyAfterFall = false;
    // Hangs on the side of a neighbour and goes with it.
    bool IsLikeVines = false;
    uint8_t MaxDecorId = 0;

    bool IsDestroyable = true;
    float Hardness = 2;
    ShortList<ToolType> HarvestTools{ToolType::None};
    ShortList<WeaponType> HarvestWeapons{WeaponType::None};
    ShortList<ItemMaterial> HarvestMaterials{ItemMaterial::None};
    ShortList<ItemMaterial> DiggingAccelerators{ItemMaterial::None};
    bool SilkTouch = false;

    float BlastResistance = 0;
    uint8_t ExplosionPower = 0;
    float FireEncouragement = 1;
    float Flammability = 0;
    bool CanGetFireFromLava = false;
    // With flint and steel.
    bool CanBeIgnited = true;

    uint8_t PowerLevel = 0;
    uint8_t TransmissionDelay = 0;

    // Sounds. Stepping on it sounds like digging unless given.
    SoundDiggBlockType Dug = SoundDiggBlockType::None;
    std::optional<SoundDiggBlockType> Stepped;
    SoundDestroyBlockType Destroyed = SoundDestroyBlockType::Default;
    SoundBuildBlockType Built = SoundBuildBlockType::Default;

    bool BuildProtectionEnable = false;
    float BuildCooldown = 0;
};

}  // namespace Vantor::Cubora
