#pragma once

#include <filesystem>

#include "engine/core/Engine.h"

// The engine, for as long as this object lives.
struct Session {
    explicit Session(Engine::Options options = {}) {
        options.assets = SOURCE_ASSETS;
        options.data = std::filesystem::temp_directory_path() / "ironholm-bench";
        Engine::Start(options);
    }
    ~Session() { Engine::Stop(); }
};
