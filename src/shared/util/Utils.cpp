/*
 * Answers small questions about items, directions and game modes, and checks, trims and converts
 * text. The UTF-8 functions rest on CharacterLength, which measures and validates one character at
 * the front of the bytes. IsUTF8 walks over the text with it and stops at the first fault, while
 * ToUTF8 goes on past faults and puts a replacement in their place.
 */
#include "shared/util/Utils.h"

#include "shared/types/ItemId.h"

namespace Vantor::Orbweave::Utils {

namespace {

using enum ItemId;

constexpr ItemId RedstoneItems[] = {Dispenser,
                                    Powered_Rail,
                                    Detector_Rail,
                                    Sticky_Piston,
                                    Piston,
                                    TNT,
                                    Redstone,
                                    Wooden_door,
                                    Rail,
                                    Lever,
                                    Stone_Pressure_Plate,
                                    Iron_Door,
                                    Wooden_Pressure_Plate,
                                    Redstone_Torch_inactive,
                                    Redstone_Torch_active,
                                    Stone_Button,
                                    Redstone_Repeater_inactive,
                                    Redstone_Repeater_active,
                                    Wooden_Trapdoor,
                                    Oak_fence_gate,
                                    Inactive_Redstone_Lamp,
                                    Active_Redstone_Lamp,
                                    Dropper,
                                    Activator_Rail,
                                    Tripwire_Hook,
                                    Wooden_Button,
                                    Weighted_Pressure_Plate_Light,
                                    Weighted_Pressure_Plate_Heavy,
                                    Redstone_Comparator,
                                    Daylight_Sensor,
                                    Block_of_Redstone,
                                    Hopper,
                                    Iron_Trapdoor,
                                    Spruce_fence_gate,
                                    Birch_fence_gate,
                                    Jungle_fence_gate,
                                    Dark_Oak_fence_gate,
                                    Acacia_fence_gate,
                                    Piston_Extension,
                                    Observer};

// Built at compile time from the list above, so that a lookup is one array access; an id of 256 or
// more in the list would not compile.
constexpr std::array<bool, 256> RedstoneItemIds = [] {
    std::array<bool, 256> table{};
    for (ItemId id : RedstoneItems) table[static_cast<size_t>(id)] = true;
    return table;
}();

// Of the first character; 0 when the bytes don't start with one.
size_t CharacterLength(std::string_view bytes) {
    // Callers pass at least one byte.
    uint8_t first = static_cast<uint8_t>(bytes[0]);
    if (first < 0x80) return 1;
    size_t length = first >= 0xF0 ? 4 : first >= 0xE0 ? 3 : 2;
    // A lead byte of 0xC0 or 0xC1 could only spell a character that fits in one byte, one above
    // 0xF4 only codes beyond 0x10FFFF, and 0x80 to 0xBF only continue a character. A character cut
    // off at the end fails here too, before the loop could read beyond the bytes.
    if (first < 0xC2 || first > 0xF4 || bytes.size() < length) return 0;
    // Drops the length marker: for two bytes the mask is 0x1F, so C3 A9 gives 3, then 3 << 6 |
    // 0x29 = 0xE9.
    uint32_t code = first & (0x7F >> length);
    for (size_t i = 1; i < length; ++i) {
        uint8_t next = static_cast<uint8_t>(bytes[i]);
        if ((next & 0xC0) != 0x80) return 0;
        code = code << 6 | (next & 0x3F);
    }
    // The smallest code that needs each length. E0 80 80 has the right shape but gives 0, below
    // 0x800, and is refused as an overlong form.
    constexpr uint32_t Least[] = {0, 0, 0x80, 0x800, 0x10000};
    bool surrogate = code >= 0xD800 && code <= 0xDFFF;
    return code < Least[length] || code > 0x10FFFF || surrogate ? 0 : length;
}

}  // namespace

bool IsRedstoneItemId(uint8_t itemId) {
    return RedstoneItemIds[itemId];
}

Direction ToDirrection(Vector3i direction) {
    // Only the signs count, so (0, 5, 0) is treated as (0, 1, 0). A slanted (3, 0, 1) becomes (1,
    // 0, 1) and ends as South.
    auto step = [](int32_t value) { return std::clamp(value, -1, 1); };
    Vector3i d(step(direction.x), step(direction.y), step(direction.z));
    if (d == Vector3i::Down) return Direction::Down;
    if (d == Vector3i::Up) return Direction::Up;
    if (d == Vector3i::Forward) return Direction::North;
    if (d == Vector3i::Right) return Direction::East;
    if (d == Vector3i::Left) return Direction::West;
    return Direction::South;
}

Direction ToOpposite(Direction direction) {
    switch (direction) {
        case Direction::South: return Direction::North;
        case Direction::East: return Direction::West;
        case Direction::West: return Direction::East;
        case Direction::Up: return Direction::Down;
        case Direction::Down: return Direction::Up;
        // North comes here, as would a value outside the enumeration.
        default: return Direction::South;
    }
}

bool IsMinigameWorld(MultiplayerType type) {
    return type == MultiplayerType::SnowballFight || type == MultiplayerType::EggWars ||
           type == MultiplayerType::BedWars;
}

std::string_view Trim(std::string_view text) {
    constexpr std::string_view Space = " \t\n\v\f\r";
    // For nothing but white space the search gives npos, which min turns into the full length, so
    // the text becomes empty.
    text.remove_prefix(std::min(text.find_first_not_of(Space), text.size()));
    // On an empty text npos + 1 wraps round to 0, which gives an empty result.
    return text.substr(0, text.find_last_not_of(Space) + 1);
}

std::vector<uint8_t> UTF8Encode(std::string_view text) {
    // Copies the bytes without checking them.
    return {text.begin(), text.end()};
}

std::optional<std::string> UTF8Decode(const std::vector<uint8_t>& bytes) {
    std::string text(bytes.begin(), bytes.end());
    if (!IsUTF8(text)) return std::nullopt;
    return text;
}

bool IsUTF8(std::string_view bytes) {
    while (!bytes.empty()) {
        size_t length = CharacterLength(bytes);
        if (length == 0) return false;
        bytes.remove_prefix(length);
    }
    return true;
}

std::string ToUTF8(std::string_view bytes) {
    if (IsUTF8(bytes)) return std::string(bytes);
    std::string text;
    while (!bytes.empty()) {
        size_t length = CharacterLength(bytes);
        // Each byte that starts no valid character is replaced on its own: E2 82 without its third
        // byte gives two U+FFFD.
        text += length == 0 ? "\uFFFD" : bytes.substr(0, length);
        // At least one byte goes each time, or a fault would keep the loop running for ever.
        bytes.remove_prefix(std::max<size_t>(length, 1));
    }
    return text;
}

}  // namespace Vantor::Orbweave::Utils
