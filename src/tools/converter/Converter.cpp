/*
 * Turns a stream of block sections into a saved world. Run has ReadStream fill the columns section
 * by section, where CellOf translates each foreign id and its data, and then calls Save. Save
 * first lets BlockFactory join blocks with their neighbours, so the whole stream must be in by
 * then. After that it completes the record, writes the chunks in groups and the record last. What
 * couldn't be kept is gathered in LeftOut and InvalidDecorIds, which Run reports at the end.
 */
#include "tools/converter/Converter.h"

#include <array>
#include <filesystem>
#include <stdexcept>

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "shared/types/PlayerData.h"
#include "shared/util/EnumNames.h"
#include "tools/converter/BlockFactory.h"
#include "tools/converter/ProgramOutput.h"
#include "world/blocks/BlockSet.h"
#include "world/generation/WorldHelper.h"
#include "world/tables/TileMap.h"

namespace Vantor::Cubora {

namespace {

// Ends the stream only when all three coordinates have this value.
constexpr int32_t EndMark = 2'147'483'647;
constexpr int32_t FarthestSection = 1 << 26;  // its cells still have addresses
constexpr int SpawnHeight = 100;

template <size_t N>
void Fill(std::FILE* stream, std::array<uint8_t, N>& bytes) {
    // A stream that stops exactly between two sections fails here too, since just the end mark
    // counts as an end.
    if (std::fread(bytes.data(), 1, N, stream) != N) throw std::runtime_error("The world ends before its end mark");
}

int32_t NumberAt(const uint8_t* bytes) {
    // The shifts are done unsigned, so a high top byte can't overflow a signed number. FF FF FF 7F
    // gives 2147483647.
    return int32_t(uint32_t(bytes[0]) | uint32_t(bytes[1]) << 8 | uint32_t(bytes[2]) << 16 | uint32_t(bytes[3]) << 24);
}

}  // namespace

void Converter::ReadStream(std::FILE* stream) {
    for (std::array<uint8_t, 12> header;;) {
        Fill(stream, header);
        const Vector3i section(NumberAt(&header[0]), NumberAt(&header[4]), NumberAt(&header[8]));
        if (section == Vector3i(EndMark, EndMark, EndMark)) return;
        // Widened to 64 bits first, because the absolute value of the lowest 32-bit number doesn't
        // fit in 32. At the limit a corner is 67108864 * 16 = 1073741824, which still fits. The
        // height isn't checked here: ReadSection counts and skips such sections.
        if (std::max(std::abs(int64_t(section.x)), std::abs(int64_t(section.z))) > FarthestSection)
            throw std::runtime_error("No world has a section at " + section.ToString());
        ReadSection(stream, section);
    }
}

void Converter::ReadSection(std::FILE* stream, Vector3i section) {
    std::array<uint8_t, SectionCells> ids;
    std::array<uint8_t, SectionCells / 2> data;
    // Both blocks are read before the height is looked at: a section that is left out must still
    // be consumed, or the next header would be read from the middle of its cells.
    Fill(stream, ids);
    Fill(stream, data);
    // The foreign z runs the other way. A column with nothing in the world's height is there too: it stays empty, where
    // otherwise land would grow.
    Chunk& chunk = _locator.Cells().TakeChunk(Vector2i(section.x, -section.z) * SectionSide);
    if (section.y < 0 || section.y >= Chunk::CHUNKLET_COUNT) {
        LeftOut++;
        return;
    }
    for (int i = 0; i < SectionCells; i++) {
        // For i = 291 in a section with y = 1: x is 291 / 256 = 1, y is 16 + 291 % 16 = 19, and
        // the foreign z of 291 / 16 % 16 = 2 becomes 15 - 2 = 13. Together with the negated
        // section this maps foreign z to 15 - z across the whole world, without gaps between
        // sections.
        const Vector3i cell(i / 256, section.y * SectionSide + i % 16, SectionSide - 1 - i / 16 % 16);
        // Two cells share a byte: cells 290 and 291 both use byte 145, the even one its lower
        // half.
        const uint8_t both = data[size_t(i / 2)];
        chunk.SetBlock(cell, CellOf(ids[size_t(i)], i % 2 ? both >> 4 : both & 15));
    }
}

// Some kinds, tall grass for one, have more decors than players can take.
static bool HasDecor(ItemId item, uint8_t decor) {
    return decor <= BlockSet::GetMaxDecorId(item) ||
           TileMap::remap_table()[size_t(TileMap::GetTileID(item, decor))] != 0;
}

BlockData Converter::CellOf(uint8_t id, uint8_t data) {
    BlockData cell = BlockFactory::Create(id, data);
    if (!HasDecor(cell.ItemId(), cell.DecorId())) {
        // Noted before the decor is overwritten. The set keeps each variant once, however many
        // cells have it.
        InvalidDecorIds[cell.ItemId()].insert(cell.DecorId());
        cell.SetDecorId(0);
    }
    return cell;
}

// The average of the column corners. Sums are 64 bits wide, since two far corners can already
// exceed 32. A world without columns divides by 1 and gives x = 0, z = 0.
Vector3i Converter::MiddleOfWorld() {
    const std::vector<Vector2i> corners = _locator.Cells().Corners();
    int64_t x = 0, z = 0, count = std::max<int64_t>(1, int64_t(corners.size()));
    for (const Vector2i corner : corners) {
        x += corner.x;
        z += corner.z;
    }
    return {int(x / count), SpawnHeight, int(z / count)};
}

int Converter::Save(const std::string& worldName) {
    BlockFactory::PostProcess(_locator.Cells(), _locator);

    GameData& game = *_locator.GameData();
    WorldData& world = game.WorldData;
    world.GameType = GameType::Creative;
    world.WorldType = WorldType::Endless;
    world.RandomSeed = RandomManager::NextInt();
    WorldHelper::CompleteNewWorld(game, worldName);
    world.IsNew = false;
    world.WorldSpawnPosition = MiddleOfWorld();
    for (auto& player : game.GetPlayers()) player->SpawnPosition = player->RespawnPosition = world.WorldSpawnPosition;

    ISaveManager& saves = *_locator.SaveManager();
    const std::string folder = PathHelper::WorldPath("", world.WorldId);
    // A world is kept whole or not at all: on any failure the pending files of its folder are
    // forgotten, then the folder is removed, and the caller gets the same exception.
    try {
        SaveCells(world.WorldId);
        saves.SerializeWorld(game);
        if (saves.Files().UnwrittenCount() > 0) throw std::runtime_error("The disk doesn't take the world");
    } catch (...) {
        saves.Files().Forget(folder);
        std::filesystem::remove_all(folder);
        throw;
    }
    return world.WorldId;
}

// In groups: what isn't written yet is in memory. Without its record it isn't a world yet.
void Converter::SaveCells(int worldId) {
    constexpr size_t GroupSize = 256;
    ISaveManager& saves = *_locator.SaveManager();
    size_t count = 0;
    for (const Vector2i corner : _locator.Cells().Corners()) {
        Chunk& chunk = _locator.Cells().TakeChunk(corner);
        chunk.BiomeInitedCounter = Chunk::CompleteBiome;
        saves.SerializeChunk(chunk, {});
        // With 600 columns this commits after 256 and 512; the last 88 get no commit here, and
        // Save checks for unwritten files once more after the record.
        if (++count % GroupSize > 0) continue;
        saves.CommitWorld(worldId);
        if (saves.Files().UnwrittenCount() > 0) throw std::runtime_error("The disk doesn't take the world");
    }
}

void Converter::Run(const std::vector<std::string>& arguments) {
    std::string name = arguments[0];
    // Checked before the program starts, so that a bad name doesn't cost a long conversion.
    if (!WorldHelper::CheckName(name)) throw std::invalid_argument("A world can't have this name: " + name);
    Converter converter;
    {
        // The block ends the life of the program before saving begins. When reading throws, Save
        // isn't reached and nothing is written.
        const ProgramOutput program({arguments.begin() + 1, arguments.end()});
        converter.ReadStream(program.Stream());
    }
    const int id = converter.Save(name);
    std::printf("%s: %zu columns in %s\n", name.c_str(), converter.ChunkCount(), PathHelper::WorldPath("", id).c_str());
    if (converter.LeftOut > 0) std::printf("%d sections lie above or below the world\n", converter.LeftOut);
    for (const auto& [item, decors] : converter.InvalidDecorIds) {
        std::string list;
        for (int decor : decors) list += std::to_string(decor) + " ";
        DebugVantor::LogError("Decor Error! ItemId: " + ToString(item) + " DecorIDs: " + list);
    }
}

}  // namespace Vantor::Cubora
