#pragma once
#include <filesystem>
#include <iosfwd>

#include "tools/structures/BaseGenerator.h"

namespace Vantor::Cubora {

// The houses that come with the game, and their files: little-endian numbers of four bytes (0, the door's side and
// three sizes), then the eight bytes of each cell, z fastest and x slowest.
class HouseGenerator : public BaseGenerator {
public:
    static constexpr int ResourceCount = 6;
    static constexpr const char* FilePrefix = "HouseGenerator_";

    HouseGenerator();

    // Throws unless a whole house is there.
    static Data Load(std::istream& stream);                   // spare
    static Data LoadFile(const std::filesystem::path& file);  // spare
    static void SaveFile(const Data& house, const std::filesystem::path& file);

    // Those of a folder in place of these, in the order of their names.
    void Load(const std::filesystem::path& folder);        // spare
    void Save(const std::filesystem::path& folder) const;  // spare
};

}  // namespace Vantor::Cubora
