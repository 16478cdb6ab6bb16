#pragma once
#include <fstream>

#include "common/PathHelper.h"
#include "engine/ui/Canvas.h"
#include "support/Pictures.h"
#include "support/PlayTest.h"

namespace Vantor::Cubora {

// Begins in the menu. What a tool made is opened in the real game and looked at.
class ToolTest : public PlayTest {
protected:
    ToolTest() : PlayTest(GameType::Creative, Pictures::Options(1280, 720)) {}
    void SetUp() override { StartProgram(SmallRenderDistance); }

    static void Enter(int worldId) {
        OpenWorld(worldId);
        EnterWorld();
        Until([] { return World().IsWorldBuilded(); });
    }
    static void Look(Engine::Vector3 from, Engine::Vector3 at, const std::string& name) {
        if (!Pictures::Folder()) return;
        Place(from, 0);
        Ticks(20);
        Until([] { return World().IsWorldBuilded() && MissingChunks() == 0; });
        LookAt(at);
        for (const auto& canvas : Engine::Scenes::FindAll<Engine::Canvas>()) canvas->SetEnabled(false);
        Pictures::Take(name);
    }

    // A new file of this run.
    static std::string WriteFile(const std::string& name, const std::string& content) {
        const std::string path = PathHelper::ApplicationTemporaryCachePath() + "/" + name;
        std::ofstream(path, std::ios::binary) << content;
        return path;
    }
};

}  // namespace Vantor::Cubora
