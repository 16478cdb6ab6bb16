#pragma once
#include <string>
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
    const char* arguments;  // by name; those in brackets may be left out, and "…" stands for any number
    void (*run)(const Arguments& arguments);
};

// What follows "--tool" on the program's command line; empty when it wasn't started for a tool.
Arguments Asked(const std::vector<std::string>& commandLine);
// In the started engine, before any scene. Returns the program's exit code.
int Run(const Arguments& asked);

// For tools that need the game's services: starts it until its menu is there.
void StartGame();

}  // namespace Vantor::Cubora::ToolCommands
