#include "engine/core/Engine.h"
#include "engine/core/Scenes.h"

int main(int argc, char** argv) {
    Engine::Start(
        {.mode = Engine::RunMode::Window, .assets = SOURCE_ASSETS, .arguments = {argv, argv + argc}, .sound = true});
    Engine::Scenes::Load(0);
    int code = Engine::Run();
    Engine::Stop();
    return code;
}
