#pragma once
#include <string>

namespace Vantor::Cubora {

struct GameData;
class IServiceLocator;
class NbtCompound;

// The world's record as older versions wrote it: named tags. Nothing writes it any more.
namespace LegacyWorldRecord {

// Into a new game data, which gets `worldName` when the tags have none. False when something had to be left out.
bool Read(const NbtCompound& root, const std::string& worldName, GameData& gameData, IServiceLocator& container);

}  // namespace LegacyWorldRecord

}  // namespace Vantor::Cubora
