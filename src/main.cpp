#include <SDL_messagebox.h>

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "engine/graphics/Graphics.h"
#include "engine/graphics/Texture.h"
#include "engine/platform/Folders.h"
#include "engine/resources/Assets.h"
#include "frame/DebugVantor.h"
#include "tools/commands/ToolCommands.h"

// -data FOLDER keeps worlds and settings there, so that two games can run at once. An invitation to a friend's world is
// followed. -log prints everything the game notes; -headless runs it without window, sound and pictures. --tool runs a
// developers' tool in place of the game.
int main(int count, char** arguments) {
    using Vantor::Cubora::DebugVantor;
    namespace Tools = Vantor::Cubora::ToolCommands;

    Engine::Options options{.assets = SOURCE_ASSETS, .arguments = {arguments, arguments + count}};
    auto asked = [&](const char* name) {
        return std::find(options.arguments.begin(), options.arguments.end(), name) != options.arguments.end();
    };
    if (auto data = std::ranges::find(options.arguments, "-data"); options.arguments.end() - data > 1)
        options.data = std::filesystem::absolute(data[1]).string();
    const Tools::Arguments tool = Tools::Asked(options.arguments);
    const bool headless = asked("-headless") || !tool.empty();
    options.sound = !headless;
    options.mode = headless ? Engine::RunMode::Headless : Engine::RunMode::Window;
    if (asked("-log")) DebugVantor::Level = DebugVantor::LogLevel::All;

    if (!Engine::Folders::Claim(options)) {
        constexpr const char* Reason =
            "Ironholm is running already. A second game needs a folder of its own: ./play -data FOLDER";
        std::fprintf(stderr, "%s\n", Reason);
        if (options.mode == Engine::RunMode::Window)
            SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, options.title.c_str(), Reason, nullptr);
        return 1;
    }

    Engine::Start(options);
    if (!tool.empty()) {
        int code = Tools::Run(tool);
        Engine::Stop();
        return code;
    }
    Engine::Graphics::SetIcon(Engine::Assets::Load<Engine::Texture>("UI/Menu/Icon")->Pixels());
    Engine::Scenes::Load(0);
    int code = Engine::Run();
    Engine::Stop();
    return code;
}
