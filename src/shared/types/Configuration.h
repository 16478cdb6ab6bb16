#pragma once
#include <cstddef>
#include <cstdint>

namespace Vantor::Orbweave {

// What the world library knows of a block kind. Flags are 255 for true and 0 for false.
// A table of 4,096 holds them: slot `id` for the plain kind, `id | 2048` for any other decor.
struct Configuration {
    int32_t burning_ticks = 0;
    float hardness = 2;
    float blast_resistance = 0;
    int32_t fire_enc = 65536;  // fire encouragement, 16 fraction bits
    int32_t flammability = 0;  // 16 fraction bits
    uint8_t block_type = 0;    // the shape, a BlockType
    uint8_t solid = 255;
    uint8_t transparency = 0;
    uint8_t light_transparency = 0;
    uint8_t levitation = 255;
    uint8_t max_decor_id = 0;
    uint8_t inventory_type = 2;  // a BlockInventoryType
    uint8_t sub_mesh_id = 0;     // a SubmeshID
    uint8_t explosion_power = 0;
    uint8_t light_level = 0;
    uint8_t sky_light_reduction = 0;
    uint8_t block_light_reduction = 0;
    uint8_t is_cube = 255;
    uint8_t is_collider = 255;
    uint8_t is_destroyable = 255;
    uint8_t destroy_after = 0;
    uint8_t is_vines = 0;
    uint8_t slab_type = 0;  // a SlabType
    uint8_t sound_type = 0;
    uint8_t is_falling = 0;

    void Clear() { *this = Configuration(); }
    bool operator==(const Configuration&) const = default;

    static constexpr int Count = 4096;
    static constexpr int SlotOf(int itemId, int decorId) { return decorId == 0 ? itemId : itemId | 2048; }
};
static_assert(sizeof(Configuration) == 40);
static_assert(offsetof(Configuration, block_type) == 20 && offsetof(Configuration, is_falling) == 39);

// A box inside a block's cell, in block units, and the part of the tile that its faces show.
struct FaceConfiguration {
    float min_x = 0, max_x = 0, min_y = 0, max_y = 0, min_z = 0, max_z = 0;
    float min_u = 0, max_u = 0, min_v = 0, max_v = 0;
    float mid_u = 0, mid_v = 0;

    bool operator==(const FaceConfiguration&) const = default;

    static constexpr int Count = 238;
};
static_assert(sizeof(FaceConfiguration) == 48);

}  // namespace Vantor::Orbweave
