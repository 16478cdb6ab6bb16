#pragma once
#include <cstdint>
#include <string>
#include <vector>

// Fixed at start; any thread.
namespace Engine {
struct Options;
}

namespace Engine::Folders {

// Before the start: takes the persistent folder for this process. False when another one keeps it for some seconds.
bool Claim(const Options& options);
const std::string& Persistent();
const std::string& Cache();
const std::string& ReadOnly();
int64_t FreeDiskMegabytes(const std::string& folder);
// Names of the files and folders inside, sorted; empty when it is missing.
std::vector<std::string> List(const std::string& folder);
}  // namespace Engine::Folders
