/*
 * Turns a part of a world into a structure file in two steps. RunExport copies a box of cells out
 * of a world and writes them as text; RunCompile reads such a text, adds the side of the door and
 * has HouseGenerator write the binary file. Both check that the target is free before they do any
 * work.
 */
#include "tools/structures/ExporterBlockData.h"

#include <fmt/format.h>

#include <cstdio>

#include "common/WholeNumber.h"
#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/util/EnumNames.h"
#include "tools/commands/ToolCommands.h"
#include "tools/commands/ToolWorld.h"
#include "tools/structures/HouseGenerator.h"
#include "tools/structures/StructureText.h"
#include "world/persistence/SafeFile.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

StructureData ExporterBlockData::Read(Vector3i start, Vector3i size) {
    IWorld& world = *IServiceLocator::Current().World();
    // Cells don't tell where a door is, so the side stays None until RunCompile is given one.
    StructureData structure(size.x, size.y, size.z, Direction::None);
    for (int x = 0; x < size.x; x++)
        for (int y = 0; y < size.y; y++)
            for (int z = 0; z < size.z; z++) structure.Blocks[x][y][z] = world.GetBlockData(start + Vector3i(x, y, z));
    return structure;
}

// --- Commands

static int NumberFrom(const std::string& text, int least, int most) {
    const std::optional<int> number = ParseWholeNumber<int>(text);
    if (!number || *number < least || *number > most)
        throw std::invalid_argument(fmt::format("Not a number from {} to {}: {}", least, most, text));
    return *number;
}

void ExporterBlockData::RunExport(const std::vector<std::string>& arguments) {
    constexpr int Far = 30'000'000, Widest = 128;  // the land around the player is loaded
    auto number = [&](size_t index, int least, int most) { return NumberFrom(arguments[index], least, most); };
    const fs::path file = arguments[1];
    ToolCommands::ExpectNothingAt(file);
    // Sizes are checked before the world is opened, so a mistyped number fails early.
    const Vector3i size(number(2, 1, Widest), number(3, 1, Chunk::SIZE_Y), number(4, 1, Widest));

    // Made before the locator is asked for the player, and kept to the end, because Read gets its
    // world from the locator as well.
    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    Vector3i start = IServiceLocator::Current().LocalPlayer()->CurrentPosWorld() + Vector3i::Down;
    if (arguments.size() == 8) start = {number(5, -Far, Far), number(6, 0, Chunk::SIZE_Y), number(7, -Far, Far)};
    // The top layer is start.y + size.y - 1, so a box may end exactly at the height limit: 5
    // layers from 10 on fill 10 to 14. This also catches a player's position below the world.
    if (start.y < 0 || start.y + size.y > Chunk::SIZE_Y)
        throw std::invalid_argument(
            fmt::format("From {} to {} is more than the world's height", start.y, start.y + size.y - 1));
    // Has to come before Read, which loads nothing itself.
    world.LoadAround(start, start + size);
    ToolCommands::WriteFile(file, StructureText::Write(Read(start, size)));
    std::printf("%s holds %d x %d x %d cells from %s on\n", file.c_str(), size.x, size.y, size.z,
                start.ToString().c_str());
}

void ExporterBlockData::RunCompile(const std::vector<std::string>& arguments) {
    const fs::path source = arguments[0], target = arguments[1];
    ToolCommands::ExpectNothingAt(target);
    const std::vector<uint8_t> text = SafeFile::Read(source);
    StructureData structure = StructureText::Read({text.begin(), text.end()});
    const auto door = ParseEnum<Direction>(arguments[2]);
    // Directions after West are no sides of a house; of those, None alone is accepted.
    if (!door || (*door > Direction::West && *door != Direction::None))
        throw std::invalid_argument("A door is on the side South, East, North, West or None, not " + arguments[2]);
    // Replaces whatever side the text's reader has set.
    structure.DoorDirection = *door;
    HouseGenerator::SaveFile(structure, target);
    std::printf("%s holds %d x %d x %d cells\n", target.c_str(), structure.SizeX(), structure.SizeY(),
                structure.SizeZ());
}

}  // namespace Vantor::Cubora
