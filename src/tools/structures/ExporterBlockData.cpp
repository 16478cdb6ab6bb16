#include "tools/structures/ExporterBlockData.h"

#include <fmt/format.h>

#include <cstdio>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "frame/services/IServiceLocator.h"
#include "player/IClientPlayerController.h"
#include "shared/util/EnumNames.h"
#include "tools/commands/ToolWorld.h"
#include "tools/structures/HouseGenerator.h"
#include "tools/structures/StructureText.h"
#include "ui/menu/WholeNumber.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

StructureData ExporterBlockData::Read(Vector3i start, Vector3i size) {
    IWorld& world = *IServiceLocator::Current().World();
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

static void RefuseToOverwrite(const fs::path& file) {
    if (fs::exists(file)) throw std::runtime_error(file.string() + " is there already");
}

void ExporterBlockData::RunExport(const std::vector<std::string>& arguments) {
    constexpr int Far = 30'000'000, Highest = 127;
    auto number = [&](size_t index, int least, int most) { return NumberFrom(arguments[index], least, most); };
    const fs::path file = arguments[1];
    RefuseToOverwrite(file);
    const Vector3i size(number(2, 1, StructureData::LongestSide), number(3, 1, Highest + 1),
                        number(4, 1, StructureData::LongestSide));

    const ToolWorld world(ToolWorld::IdFrom(arguments[0]));
    Vector3i start = IServiceLocator::Current().LocalPlayer()->CurrentPosWorld() + Vector3i::Down;
    if (arguments.size() == 8) start = {number(5, -Far, Far), number(6, 0, Highest), number(7, -Far, Far)};
    world.LoadAround(start, start + size);

    std::ofstream text(file);
    if (!(text << StructureText::Write(Read(start, size))).flush())
        throw std::runtime_error("Can't write " + file.string());
    std::printf("%s holds %d x %d x %d cells from %s on\n", file.c_str(), size.x, size.y, size.z,
                start.ToString().c_str());
}

void ExporterBlockData::RunCompile(const std::vector<std::string>& arguments) {
    const fs::path source = arguments[0], target = arguments[1];
    RefuseToOverwrite(target);
    std::ifstream file(source);
    if (!file) throw std::runtime_error("Can't read " + source.string());
    std::ostringstream text;
    text << file.rdbuf();
    StructureData structure = StructureText::Read(text.str());
    const auto door = ParseEnum<Direction>(arguments[2]);
    if (!door || (*door > Direction::West && *door != Direction::None))
        throw std::invalid_argument("A door is on the side South, East, North, West or None, not " + arguments[2]);
    structure.DoorDirection = *door;
    HouseGenerator::SaveFile(structure, target);
    std::printf("%s holds %d x %d x %d cells\n", target.c_str(), structure.SizeX(), structure.SizeY(),
                structure.SizeZ());
}

}  // namespace Vantor::Cubora
