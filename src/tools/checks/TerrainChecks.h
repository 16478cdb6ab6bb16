#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Whether the terrain generator still makes the land that players have: some columns and the liquids around the origin
// of one world, against copies among the resources.
namespace Vantor::Cubora::TerrainChecks {

constexpr int64_t Seed = 63;

// In that world, with the land around its origin loaded.
bool Check();
// The copies as they are now, into a folder.
void Save(const std::string& folder);

// --- Developers' commands
void RunCheck(const std::vector<std::string>& arguments);
void RunSave(const std::vector<std::string>& arguments);

}  // namespace Vantor::Cubora::TerrainChecks
