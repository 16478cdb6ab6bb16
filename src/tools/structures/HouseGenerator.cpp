/*
 * Keeps the set of houses and converts them from and to a binary form: five 32-bit numbers, then
 * the raw cells by x, y and z. The constructor fills the set from the game's resources, and Load
 * with a folder replaces it from files. The stream version of Load and SaveFile must agree on
 * every field, as nothing in the data names them.
 */
#include "tools/structures/HouseGenerator.h"

#include <cstring>
#include <fstream>
#include <sstream>

#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"

namespace Vantor::Cubora {

namespace fs = std::filesystem;

namespace {

void Read(std::istream& stream, void* target, size_t size) {
    if (!stream.read(static_cast<char*>(target), static_cast<std::streamsize>(size)))
        throw std::runtime_error("The structure ends early");
}
int32_t ReadNumber(std::istream& stream) {
    int32_t number = 0;
    Read(stream, &number, sizeof(number));
    return number;
}
void WriteNumber(std::ostream& stream, int32_t number) {
    // Numbers and cells are written as they lie in memory, so another byte order or a changed
    // BlockData layout makes existing files unreadable.
    stream.write(reinterpret_cast<const char*>(&number), sizeof(number));
}

}  // namespace

HouseGenerator::HouseGenerator() {
    for (int i = 0; i < ResourceCount; i++) {
        const std::string name = "HouseGenerator/" + (FilePrefix + std::to_string(i));
        const auto file = Engine::Assets::Load<Engine::FileAsset>(name);
        if (!file) throw std::runtime_error("There is no resource " + name);
        std::istringstream stream(file->Text());
        Container.push_back(Load(stream));
    }
}

StructureData HouseGenerator::Load(std::istream& stream) {
    // The first number is skipped; SaveFile writes a 0 in its place.
    ReadNumber(stream);
    // The variables of one declaration are initialised from left to right, which keeps the reads
    // in the file's order. Arguments of a call would give no such guarantee.
    const int32_t door = ReadNumber(stream), x = ReadNumber(stream), y = ReadNumber(stream), z = ReadNumber(stream);
    auto isSide = [](int32_t size) { return size > 0 && size <= StructureData::LongestSide; };
    // Checked before the cast and before any cells are allocated; each side must be 1 to 255.
    if (door < 0 || door > static_cast<int32_t>(Direction::None) || !isSide(x) || !isSide(y) || !isSide(z))
        throw std::runtime_error("This is no structure");
    // Starts without slices and gains one per round, so a file that claims 255 x 255 x 255 cells
    // but ends early costs at most 65,025 cells beyond those it holds.
    Data house(0, 0, 0, static_cast<Direction>(door));
    for (int i = 0; i < x; i++) {  // a file's sizes don't decide how much memory is taken
        auto& slice = house.Blocks.emplace_back(y, std::vector<BlockData>(z));
        for (auto& row : slice) Read(stream, row.data(), row.size() * sizeof(BlockData));
    }
    return house;
}

StructureData HouseGenerator::LoadFile(const fs::path& file) {
    std::ifstream stream(file, std::ios::binary);
    if (!stream) throw std::runtime_error("Can't read " + file.string());
    return Load(stream);
}

void HouseGenerator::SaveFile(const Data& house, const fs::path& file) {
    std::ofstream stream(file, std::ios::binary);
    for (const int32_t number :
         {0, static_cast<int32_t>(house.DoorDirection), house.SizeX(), house.SizeY(), house.SizeZ()})
        WriteNumber(stream, number);
    for (const auto& slice : house.Blocks)
        for (const auto& row : slice)
            stream.write(reinterpret_cast<const char*>(row.data()),
                         static_cast<std::streamsize>(row.size() * sizeof(BlockData)));
    // Flushing brings out errors that were still waiting in the buffer, and a failed earlier write
    // leaves its mark on the stream, so one check covers them all.
    if (!stream.flush()) throw std::runtime_error("Can't write " + file.string());
}

void HouseGenerator::Load(const fs::path& folder) {
    // Collected apart, so that an unreadable file leaves the present set as it was.
    std::vector<Data> houses;
    for (const std::string& name : Engine::Folders::List(folder))
        if (name.starts_with(FilePrefix)) houses.push_back(LoadFile(folder / name));
    Container = std::move(houses);
}

void HouseGenerator::Save(const fs::path& folder) const {
    for (size_t i = 0; i < Container.size(); i++)
        SaveFile(Container[i], folder / (FilePrefix + std::to_string(i) + ".data"));
}

}  // namespace Vantor::Cubora
