#pragma once
#include <cstdint>
#include <span>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// What the others need to know to make a player's entity.
struct PlayerInitialSetting {
    std::string PlayerId;
    std::string PlayerName = "guest";
    int32_t Gender = 0;
    int32_t Skin = 0;
    bool IsWorldOwner = false;

    bool operator==(const PlayerInitialSetting&) const = default;

    std::vector<uint8_t> Serialize() const;
    // Throws FormatError for what is none.
    static PlayerInitialSetting Deserialize(std::span<const uint8_t> bytes);
};

}  // namespace Vantor::Cubora
