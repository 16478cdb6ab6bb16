/*
 * Provides a game around world 7 with a real save manager, and helpers that make, damage and
 * compare what is saved. SavedGame is the current instance for as long as it lives; SavedGameTest
 * owns one, collects the troubles it reports and takes chunks from its pools. A test can fill a
 * Column, save it through Saver, read it into an Empty one at the same address and compare the two
 * with Same.
 */
#pragma once
#include <gmock/gmock.h>

#include <fstream>
#include <random>

#include "StorageGame.h"
#include "common/PathHelper.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using FileBytes = std::vector<uint8_t>;

// From pairs of digits; blanks don't count.
inline FileBytes FromHex(std::string digits) {
    std::erase(digits, ' ');
    FileBytes bytes;
    // A single digit left at the end becomes a byte of its own: "0A1" gives 0A and 01.
    for (size_t i = 0; i < digits.size(); i += 2) bytes.push_back(uint8_t(std::stoi(digits.substr(i, 2), nullptr, 16)));
    return bytes;
}

inline FileBytes operator+(FileBytes first, const FileBytes& second) {
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

// Cut off, or with a few bytes changed.
inline FileBytes Damaged(FileBytes bytes, std::mt19937& random) {
    // One in four is cut to any length from nothing to one byte short. The bytes must not be
    // empty, since their size is a divisor.
    if (random() % 4 == 0) {
        bytes.resize(random() % bytes.size());
        return bytes;
    }
    // One to four changes, perhaps at the same place. Half of them put in any byte, the others
    // 0x7F or 0xFF; a byte may by chance get its old value back.
    for (auto count = 1 + random() % 4; count > 0; count--)
        bytes[random() % bytes.size()] = uint8_t(random() % 2 ? random() : 0x7F + random() % 2 * 0x80);
    return bytes;
}

// The services around world 7, with the game's own save manager.
class SavedGame : public StorageGame {
public:
    SavedGame() {
        SetInstance(this);
        PathHelper::InitFromMainThread();
        GameData()->WorldData.WorldId = 7;
    }
    ~SavedGame() override {
        // A hook left by a test may refer to variables that are gone, so it is removed before the
        // remaining work runs.
        SafeFile::BeforeStep = nullptr;
        Engine::Settle();
        Blocks.DestroyAllChunk({});
        Engine::Settle();
        SetInstance(nullptr);
    }
    ServicePtr<ISaveManager> SaveManager() const override { return &Saver; }
    bool GameInjected() const override { return IsPlayed; }

    // Mutable because the const SaveManager() hands it out for changing. The type needs its
    // namespace here, as that method hides the name.
    mutable Cubora::SaveManager Saver{this};
    std::atomic<bool> IsPlayed{false};
};

class SavedGameTest : public GameTest {
protected:
    static constexpr Chunk2i Address{16, -32, 0};

    SavedGameTest() {
        Saver.Files().Trouble.Add([this](SaveTrouble trouble) { Troubles.insert(trouble); });
    }
    // Troubles is destroyed before Game, whose destructor still lets work finish; a trouble
    // reported then must not reach the set.
    ~SavedGameTest() override { Saver.Files().Trouble.Clear(); }

    static std::string PathOf(const std::string& name) { return PathHelper::WorldFilePath(name, "", 7); }
    static void Put(const std::filesystem::path& path, const FileBytes& bytes) {
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path, std::ios::binary)
            .write(reinterpret_cast<const char*>(bytes.data()), std::streamsize(bytes.size()));
    }
    // The errors logged since the last call, which are thereby announced.
    std::vector<std::string> TakeErrors() { return std::exchange(errors, {}); }

    std::shared_ptr<Chunk> Empty(Chunk2i address = Address) {
        IPoolManager* pools = Game.PoolManager();
        // The last owner returns the chunk to its pool instead of deleting it, so the pointer must
        // not outlive Game.
        std::shared_ptr<Chunk> chunk(pools->GetChunk(), [pools](Chunk* used) { pools->Put(used); });
        chunk->Init(address);
        return chunk;
    }
    // With cells, light, heights and biomes of its own.
    std::shared_ptr<Chunk> Column(uint32_t seed, Chunk2i address = Address) {
        auto chunk = Empty(address);
        std::mt19937 random(seed);
        for (int i = 0; i < Chunk::BLOCKS_COUNT; i += 97) {
            StoreCell(chunk->Blocks()[i], BlockData(ItemId(12 + random() % 6)));
            chunk->LightProcessor().GetLightDataInner()[i] = LightData(uint8_t(random() % 16));
        }
        for (int32_t& height : chunk->HeightMap) height = int32_t(random() % 128);
        for (int32_t& height : chunk->LiquidHeightMap) height = int32_t(random() % 128) - 1;
        for (uint8_t& biome : chunk->Biomes) biome = uint8_t(random() % 20);
        chunk->BiomeInitedCounter = Chunk::CompleteBiome;
        return chunk;
    }
    static bool SameCells(const Chunk& a, const Chunk& b) {
        return !std::memcmp(a.Blocks(), b.Blocks(), Chunk::BLOCKS_COUNT * sizeof(BlockData));
    }
    // Light and WaterHeight are left out; a test that cares about them has to compare them itself.
    static bool Same(const Chunk& a, const Chunk& b) {
        return SameCells(a, b) && a.HeightMap == b.HeightMap && a.LiquidHeightMap == b.LiquidHeightMap &&
               a.Biomes == b.Biomes;
    }

    SavedGame Game;
    SaveManager& Saver = Game.Saver;
    std::set<SaveTrouble> Troubles;
};

}  // namespace Vantor::Cubora
