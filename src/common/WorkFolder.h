#pragma once
#include <filesystem>

namespace Vantor::Cubora {

// Folders beside the worlds, for what takes a while. Nothing in them is ever listed, so that nobody meets half a world:
// what is made there is moved into its place in one step, and what a kill leaves there goes with the next start. Any
// thread.
struct WorkFolder {
    // The path of a new one, which doesn't exist yet.
    static std::filesystem::path New();
    // Moves a listed folder here first, which is one step too. Returns its new path.
    static std::filesystem::path TakeAway(const std::filesystem::path& folder);
    static void Delete(const std::filesystem::path& folder) { std::filesystem::remove_all(TakeAway(folder)); }
    // Of an earlier run. Before anything of this run is here.
    static void RemoveLeftovers();
};

}  // namespace Vantor::Cubora
