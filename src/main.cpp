#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"
#include "frame/DebugVantor.h"

// -log prints everything the game notes; -headless runs it without window, sound and pictures.
int main(int count, char** arguments) {
    using Vantor::Cubora::DebugVantor;

    Engine::Options options{.assets = SOURCE_ASSETS, .arguments = {arguments, arguments + count}};
    auto asked = [&](const char* name) {
        return std::find(options.arguments.begin(), options.arguments.end(), name) != options.arguments.end();
    };
    options.sound = !asked("-headless");
    options.mode = asked("-headless") ? Engine::RunMode::Headless : Engine::RunMode::Window;
    if (asked("-log")) DebugVantor::Level = DebugVantor::LogLevel::All;

    Engine::Start(options);
    Engine::Scenes::Load(0);
    int code = Engine::Run();
    Engine::Stop();
    return code;
}
