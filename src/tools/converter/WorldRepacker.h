#pragma once
#include <filesystem>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// Makes new packs of shared worlds of older versions: the record is written anew, without players, and with a place to
// begin that was chosen for the world.
//
//     ./play --tool repack-worlds PACKS RESULTS
class WorldRepacker {
public:
    // Each folder in the first one is a pack; the second gets a folder of the same name, unless it has one. A pack that
    // fails is named and left out, and makes this throw in the end.
    static void Run(const std::vector<std::string>& arguments);
    // Throws for a pack that is damaged or whose name isn't known, and when the result is there already. A failure
    // leaves nothing.
    static void Convert(const std::filesystem::path& pack, const std::filesystem::path& result);
};

}  // namespace Vantor::Cubora
