#include "tools/commands/ToolCommands.h"

#include <algorithm>
#include <cstdio>
#include <exception>

#include "common/PathHelper.h"
#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "frame/DebugVantor.h"
#include "frame/services/IServiceLocator.h"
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

namespace Vantor::Cubora::ToolCommands {

static constexpr Command Commands[] = {
    {"convert-blueprint", "PAGE [COMPASS]", BlueprintsConverter::Run},
    {"convert-world", "NAME PROGRAM ARGUMENTS…", Converter::Run},
    {"repack-worlds", "PACKS RESULTS", WorldRepacker::Run},
    {"creature-settings", "FILE EDITION FIELD VALUE", EntityDataCreator::Run},
    {"download-world", "SHARE WORLD", WorldDownloader::Run},
    {"export-structure", "WORLD FILE WIDTH HEIGHT DEPTH [X] [Y] [Z]", ExporterBlockData::RunExport},
    {"compile-structure", "FILE RESULT DOOR", ExporterBlockData::RunCompile},
    {"export-blocks", "WORLD FILE", BlockArray::RunExport},
    {"mesh-vertices", "MESH [X] [Y] [Z]", MeshVertices::Run},
    {"check-terrain", "", TerrainChecks::RunCheck},
    {"save-terrain", "FOLDER", TerrainChecks::RunSave},
    {"heap-dump", "WORLD", EngineHeapDump::Run},
};

static bool Fits(const Command& command, size_t count) {
    const std::string_view usage = command.arguments;
    const auto all = usage.empty() ? 0 : std::ranges::count(usage, ' ') + 1;
    const auto needed = all - std::ranges::count(usage, '[') - usage.ends_with("…");
    return count >= size_t(needed) && (count <= size_t(all) || usage.ends_with("…"));
}

Arguments Asked(const std::vector<std::string>& commandLine) {
    auto asked = std::ranges::find(commandLine, "--tool");
    if (asked == commandLine.end()) return {};
    if (++asked == commandLine.end()) return {"help"};
    return {asked, commandLine.end()};
}

int Run(const Arguments& asked) {
    DebugVantor::Level = DebugVantor::LogLevel::All;
    const auto command = std::ranges::find_if(Commands, [&](const Command& c) { return asked.front() == c.name; });
    if (command == std::end(Commands) || !Fits(*command, asked.size() - 1)) {
        for (const Command& known : Commands)
            std::fprintf(stderr, "./play --tool %s %s\n", known.name, known.arguments);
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

void StartGame() {
    Engine::Scenes::Load(0);
    while (!IServiceLocator::Instance() || !IServiceLocator::Instance()->MenuInjected()) {
        Engine::Step(0.02f);
        Engine::Settle();
    }
}

}  // namespace Vantor::Cubora::ToolCommands
