#pragma once
#include <cstdint>

#include "shared/types/CloneId.h"
#include "shared/types/Provider.h"

// Of the constants, those on which files, peers and the layout of memory rest. They never change, so any header may
// include them.
namespace Vantor::Cubora::Constants {

constexpr const char* GAME_NAME = "Ironholm";
constexpr Orbweave::CloneId CLONE = Orbweave::CloneId::Ironholm;
constexpr Orbweave::Provider PROVIDER = Orbweave::Provider::Google;

constexpr int MaxWorldHeight = 128;
constexpr uint8_t MaxSkyLight = 15;
constexpr uint8_t MaxRedstonePower = 15;

constexpr int HotbarSize = 8;
constexpr int ArmorCount = 5;
constexpr int BACKPACK_SIZE = 36;
constexpr int CHEST_SIZE = 27;
constexpr int DROPPER_SIZE = 9;
constexpr int HOPPER_SIZE = 5;

constexpr uint8_t ItemSerializerVersion = 2;
constexpr const char* PreviewIconNameJpg = "icon.jpg";
constexpr const char* PreviewIconName = "icon.png";
constexpr const char* PerformanceAfterTests = "PerformanceAfterTests";  // the key of the class that the player chose

}  // namespace Vantor::Cubora::Constants
