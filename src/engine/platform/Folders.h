#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <vector>

// Fixed at start; any thread.
namespace Engine {
struct Options;
}

namespace Engine::Folders {

// Before the start: takes the persistent folder for this process. False when another game is played there. One that
// was closed may still be saving; that is waited for, and told when it takes longer.
bool Claim(const Options& options, const std::function<void()>& onLongWait);
// Beside the persistent folder, for somebody who plays on this computer at the same time.
std::string OfPlayer(int number, const Options& options);
// From now on this process only saves.
void BeginToLeave();
const std::string& Persistent();
const std::string& Cache();
const std::string& ReadOnly();
int64_t FreeDiskMegabytes(const std::string& folder);
// Names of the files and folders inside, sorted; empty when it is missing.
std::vector<std::string> List(const std::string& folder);
}  // namespace Engine::Folders
