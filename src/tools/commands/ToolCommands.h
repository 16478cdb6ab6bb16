#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

// The developers' tools, without a window; docs/tools.md tells of each.
//
//     ./play --tool NAME ARGUMENTS…
//
// A tool finds its files by its arguments, overwrites nothing, and prints what it wrote. What it throws is printed too,
// and ends the program with 1.
namespace Vantor::Cubora::ToolCommands {

using Arguments = std::vector<std::string>;

struct Command {
    const char* name;
    const char* arguments;  // by name; those in brackets may be left out together, and "…" stands for any number
    void (*run)(const Arguments& arguments);
};

// What follows "--tool" on the program's command line; empty when it wasn't started for a tool.
Arguments Asked(const std::vector<std::string>& commandLine);
// In the started engine, before any scene. Returns the program's exit code.
int Run(const Arguments& asked);

// Throws when something is there already. Asked before the work, since a tool overwrites nothing.
void ExpectNothingAt(const std::filesystem::path& path);
// The whole file or none of it.
void WriteFile(const std::filesystem::path& path, std::string_view content);

}  // namespace Vantor::Cubora::ToolCommands
