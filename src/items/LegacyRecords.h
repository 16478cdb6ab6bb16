#pragma once

#include <cstdint>
#include <span>

#include "shared/types/ItemId.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// An item as legacy chunk files hold it, its numbers decoded.
struct ItemCfg {
    // What the low bits of `category` tell.
    enum Category : uint8_t { Plain = 0, Weapon = 1, Tool = 2, Armor = 3, Food = 4 };
    static constexpr uint8_t CategoryBits = 0x0f, HasTail = 0x80;
    // The bits of the tail's first word, in the order of their sections.
    static constexpr int32_t HasName = 1, HasEnchantments = 2, HasPotion = 4;

    float durability_f = 0, max_durability_f = 0, damage_f = 0, max_damage_f = 0;
    // Defence points, or the packed values of food.
    int32_t c_points = 0;
    // Experience.
    int32_t x_points = 0;
    ItemId id = ItemId::Air;
    int16_t burning_time = 0;
    uint8_t category = Plain;
    // The type of weapon, tool or armour.
    uint8_t sub_category = 0;
    uint8_t material = 0, count = 0, max_count = 0, slot = 0, decor_id = 0, is_block = 0;
    // The rest of the record, as it is stored. Each section starts with its length.
    std::span<const uint8_t> tail = {};
};

// Where such an item lies in the world.
struct DropableItemCfg {
    float pos_x = 0, pos_y = 0, pos_z = 0;
    // In degrees: of its view, and of the mesh in that.
    float rot_x = 0, rot_y = 0, rot_z = 0;
    float mrot_x = 0, mrot_y = 0, mrot_z = 0;
    int16_t age = 0;
    uint8_t on_ground = 0;
};

// What every tile entity of a legacy chunk file starts with.
struct TileCfg {
    static constexpr int32_t Size = 18;

    ItemId id = ItemId::Air;
    int32_t pos_x = 0, pos_y = 0, pos_z = 0;
    // Means something else for each kind.
    int32_t x_count = 0;
};

}  // namespace Vantor::Cubora
