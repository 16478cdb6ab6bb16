/*
 * Saves a column of land as run-length coded XML and compares a column with such a copy, cell by
 * cell. SaveChunk writes what ToXml makes of the cells, and CheckChunk reads it back through Load
 * and Fields. Both find a cell by IndexInCopy, so its order is part of the file format. The column
 * has to be present in the current world, or both report failure.
 */
#include "tools/checks/GeneratorTester.h"

#include <fmt/format.h>

#include <bit>
#include <sstream>

#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
#include "tools/checks/XmlHelper.h"
#include "tools/commands/ToolCommands.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr size_t CellCount = 16 * 128 * 16, CellsOfASlice = 128 * 16;

size_t IndexInCopy(int x, int y, int z) {
    // For example, (1, 2, 3) gives 2048 + 32 + 3 = 2083, and the last cell (15, 127, 15) gives
    // 32767, one less than CellCount.
    return static_cast<size_t>(x * 2048 + y * 16 + z);
}

void ForEachCell(auto visit) {
    for (int x = 0; x < 16; x++)
        for (int y = 0; y < 128; y++)
            for (int z = 0; z < 16; z++) visit(x, y, z);
}

// Difference prints these same five values, so a value that is added here belongs there too.
bool Match(const BlockData& a, const BlockData& b) {
    return a.ItemId() == b.ItemId() && a.DecorId() == b.DecorId() && a.HeightWidth() == b.HeightWidth() &&
           a.DirectionsFalling() == b.DirectionsFalling() && a.AdditionalData() == b.AdditionalData();
}

std::string Difference(Vector3i place, const BlockData& block, const BlockData& copy) {
    return fmt::format("{0}: Item: {1} - {2}, Decor: {3} - {4}, _hw: {5} - {6}, _df: {7} - {8}, AD: {9} - {10}\n",
                       place.ToString(), ToString(block.ItemId()), ToString(copy.ItemId()), block.DecorId(),
                       copy.DecorId(), block.HeightWidth(), copy.HeightWidth(), block.DirectionsFalling(),
                       copy.DirectionsFalling(), block.AdditionalData(), copy.AdditionalData());
}

}  // namespace

// --- The copy: runs of equal cells, each the eight bytes of the cell and, after a "*", how often it comes.

void GeneratorTester::BlockDataXml::Fields(const XmlElement& fields) {
    std::string text;
    fields("Datas", text);
    std::istringstream runs(text);
    Datas.clear();
    for (std::string run; runs >> run;) {
        uint64_t cell = 0;
        size_t count = 1;
        // Without a star, find gives npos, and min turns that into the length of the run, so the
        // whole run is the cell.
        const size_t star = std::min(run.find('*'), run.size());
        const char* end = run.data() + run.size();
        // Parsing has to reach the star or the end: "1f*3" is the cell 0x1f three times, while
        // "1g" stops at the g and is refused.
        bool isSound = std::from_chars(run.data(), run.data() + star, cell, 16).ptr == run.data() + star;
        if (star < run.size()) isSound &= std::from_chars(run.data() + star + 1, end, count).ptr == end;
        // The count is tested before the insert, so one short run cannot claim huge memory. With
        // the return below, Datas never holds more than twice CellCount.
        if (!isSound || count > CellCount) throw std::runtime_error("No cells: " + run);
        Datas.insert(Datas.end(), count, std::bit_cast<BlockData>(cell));
        if (Datas.size() > CellCount) return;  // that is too much already
    }
}

std::string GeneratorTester::BlockDataXml::ToXml() const {
    std::string text = "<BlockDataXml>\n<Datas>\n";
    for (size_t i = 0, next = 0; i < Datas.size(); i = next) {
        const auto cell = std::bit_cast<uint64_t>(Datas[i]);
        // A run is cut at the end of its slice even if the next slice goes on with the same cell:
        // a column of zero cells becomes 16 lines of "0*2048".
        const size_t end = (i / CellsOfASlice + 1) * CellsOfASlice;  // a line shows one slice
        while (next < std::min(end, Datas.size()) && std::bit_cast<uint64_t>(Datas[next]) == cell) next++;
        text += next - i > 1 ? fmt::format("{:x}*{}", cell, next - i) : fmt::format("{:x}", cell);
        text += next == end ? '\n' : ' ';
    }
    return text + "</Datas>\n</BlockDataXml>\n";
}

std::string GeneratorTester::NameOf(Vector2i chunkPos) {
    return fmt::format("chunk.{}.{}", chunkPos.x, chunkPos.z);
}

GeneratorTester::BlockDataXml GeneratorTester::Load(Vector2i chunkPos) {
    return XmlHelper::LoadXmlData<BlockDataXml>("Tests/" + NameOf(chunkPos));
}

// --- What developers call

bool GeneratorTester::SaveChunk(Vector2i chunkPos, const std::filesystem::path& folder) {
    const Chunk* chunk = IServiceLocator::Current().World()->GetChunk(chunkPos);
    if (!chunk) {
        DebugVantor::LogError("Failed to save chunk!");
        return false;
    }
    BlockDataXml copy{std::vector<BlockData>(CellCount)};
    ForEachCell([&](int x, int y, int z) { copy.Datas[IndexInCopy(x, y, z)] = chunk->GetBlock(x, y, z); });
    ToolCommands::WriteFile(folder / (NameOf(chunkPos) + ".xml"), copy.ToXml());
    return true;
}

// If loading fails, the reference stays empty, and the size test of the other overload turns that
// into a failed check instead of an exception.
bool GeneratorTester::CheckChunk(Vector2i chunkPos) {
    BlockDataXml reference;
    try {
        reference = Load(chunkPos);
    } catch (const std::exception& error) {
        DebugVantor::LogWarning(error.what());  // the check says what it means
    }
    return CheckChunk(chunkPos, reference);
}

bool GeneratorTester::CheckChunk(Vector2i chunkPos, const BlockDataXml& reference) {
    auto fail = [](const std::string& message) {
        DebugVantor::LogError(message);
        return false;
    };
    // Has to precede the comparison, which reads the copy at every index up to CellCount - 1. It
    // also catches copies that Fields gave up on as too long.
    if (reference.Datas.size() != CellCount) return fail("Failed to load chunk!");
    const Chunk* chunk = IServiceLocator::Current().World()->GetChunk(chunkPos);
    if (!chunk) return fail("Failed to find chunk!");

    std::string differences;
    ForEachCell([&](int x, int y, int z) {
        const BlockData block = chunk->GetBlock(x, y, z), copy = reference.Datas[IndexInCopy(x, y, z)];
        // The corner plus the cell's offset gives the place in the world: in the column at -16, x
        // = 3 is reported as -13.
        if (!Match(block, copy)) differences += Difference({chunkPos.x + x, y, chunkPos.z + z}, block, copy);
    });
    if (!differences.empty()) return fail("Generators don't match!\n" + differences);
    DebugVantor::Log("Generators are match!");
    return true;
}

}  // namespace Vantor::Cubora
