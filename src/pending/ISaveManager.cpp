/*
 * Saving and loading calls read and write nothing: queries return false or an empty buffer, and
 * the completion callbacks still run so that waiting callers can go on.
 */
#include "world/persistence/ISaveManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void ISaveManager::SerializeWorldLater(GameData&, std::function<void()> onComplete) {
    Pending("ISaveManager::SerializeWorldLater");
    // Runs before the function returns, on the caller's thread; an empty callback is skipped.
    if (onComplete) onComplete();
}
bool ISaveManager::SaveChunks() const {
    Pending("ISaveManager::SaveChunks");
    return false;
}
void ISaveManager::SerializeChunk(Chunk&, const std::function<void(bool)>& onComplete) {
    Pending("ISaveManager::SerializeChunk");
    // Reports failure at once. There is no empty test here, so the callback must hold a target.
    onComplete(false);
}
bool ISaveManager::DeserializeChunk(Chunk&) {
    Pending("ISaveManager::DeserializeChunk");
    return false;
}
bool ISaveManager::IsChunkSaved(Chunk2i) {
    Pending("ISaveManager::IsChunkSaved");
    return false;
}

void ISaveManager::DeserializeWorld(const std::string&, int, GameData&, bool) { Pending("ISaveManager::DeserializeWorld"); }
// Both overloads log under one name, so only the first of them to run prints a line.
void ISaveManager::DeserializeWorld(std::span<const uint8_t>, GameData&) { Pending("ISaveManager::DeserializeWorld"); }
std::vector<uint8_t> ISaveManager::ReadBinaryGameData(const std::string&, int) {
    Pending("ISaveManager::ReadBinaryGameData");
    return {};
}

}  // namespace Vantor::Cubora
