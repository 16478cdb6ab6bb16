/*
 * Picks a developers' tool by its name and runs it with the rest of the command line. Asked cuts
 * out the words after "--tool", and Run looks the first one up in Commands, has Fits compare the
 * number of the others with the usage text, and turns the outcome into an exit code: 0 for done, 1
 * for an exception, 2 for a wrong call. The two helpers at the end are for tools that write files.
 */
#include "tools/commands/ToolCommands.h"

#include <algorithm>
#include <cstdio>
#include <exception>

#include "common/PathHelper.h"
#include "frame/DebugVantor.h"
#include "tools/checks/TerrainChecks.h"
#include "tools/converter/BlueprintsConverter.h"
#include "tools/converter/Converter.h"
#include "tools/converter/EntityDataCreator.h"
#include "tools/converter/WorldDownloader.h"
#include "tools/converter/WorldRepacker.h"
#include "tools/heap/EngineHeapDump.h"
#include "tools/scenes/BlockArray.h"
#include "tools/scenes/MeshVertices.h"
#include "tools/structures/ExporterBlockData.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora::ToolCommands {

// The second text is more than help: Fits counts its words, so it must name exactly the arguments
// that the tool takes, parted by single spaces.
static constexpr Command Commands[] = {
    {"convert-blueprint", "PAGE [COMPASS]", BlueprintsConverter::Run},
    {"convert-world", "NAME PROGRAM ARGUMENTS…", Converter::Run},
    {"repack-worlds", "PACKS RESULTS", WorldRepacker::Run},
    {"creature-settings", "FILE EDITION FIELD VALUE", EntityDataCreator::Run},
    {"download-world", "SHARE WORLD", WorldDownloader::Run},
    {"export-structure", "WORLD FILE WIDTH HEIGHT DEPTH [X Y Z]", ExporterBlockData::RunExport},
    {"compile-structure", "FILE RESULT DOOR", ExporterBlockData::RunCompile},
    {"export-blocks", "WORLD FILE", BlockArray::RunExport},
    {"mesh-vertices", "MESH [X Y Z]", MeshVertices::Run},
    {"check-terrain", "", TerrainChecks::RunCheck},
    {"save-terrain", "FOLDER", TerrainChecks::RunSave},
    {"heap-dump", "WORLD", EngineHeapDump::Run},
    {"heap-hierarchies", "WORLD", EngineHeapDump::RunHierarchies},
};

static size_t WordsOf(std::string_view usage) {
    return usage.empty() ? 0 : size_t(std::ranges::count(usage, ' ')) + 1;
}

// "WORLD FILE WIDTH HEIGHT DEPTH [X Y Z]" takes 8 arguments or 5, but not 6 or 7: what is in
// brackets comes whole or not at all. With "…" the last word may stand for none, so "NAME PROGRAM
// ARGUMENTS…" needs at least 2. Tools rely on this when they index their arguments.
static bool Fits(const Command& command, size_t count) {
    const std::string_view usage = command.arguments;
    if (usage.ends_with("…")) return count + 1 >= WordsOf(usage);
    return count == WordsOf(usage) || count == WordsOf(usage.substr(0, usage.find(" [")));
}

static void ShowUsage(const Command& command) {
    std::fprintf(stderr, "./play --tool %s %s\n", command.name, command.arguments);
}

Arguments Asked(const std::vector<std::string>& commandLine) {
    auto asked = std::ranges::find(commandLine, "--tool");
    if (asked == commandLine.end()) return {};
    // No command has this name, so Run lists them all.
    if (++asked == commandLine.end()) return {"help"};
    return {asked, commandLine.end()};
}

// Needs at least one word, since it reads the front: an empty result of Asked must not come here.
int Run(const Arguments& asked) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    const auto command = std::ranges::find_if(Commands, [&](const Command& c) { return asked.front() == c.name; });
    if (command == std::end(Commands)) {
        std::ranges::for_each(Commands, ShowUsage);
        return 2;
    }
    if (!Fits(*command, asked.size() - 1)) {
        ShowUsage(*command);
        return 2;
    }
    try {
        PathHelper::InitFromMainThread();
        command->run({asked.begin() + 1, asked.end()});
        return 0;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", command->name, error.what());
        return 1;
    }
}

void ExpectNothingAt(const std::filesystem::path& path) {
    if (std::filesystem::exists(path)) throw std::runtime_error("It is there already: " + path.string());
}

void WriteFile(const std::filesystem::path& path, std::string_view content) {
    SafeFile::Write(path, {reinterpret_cast<const uint8_t*>(content.data()), content.size()});
}

}  // namespace Vantor::Cubora::ToolCommands
