#pragma once
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/platform/Folders.h"

// Makes the test's data folder the working folder for as long as it lives.
class WorkingFolder {
public:
    WorkingFolder() { std::filesystem::current_path(Engine::Folders::Persistent()); }
    ~WorkingFolder() { std::filesystem::current_path(_before); }

private:
    const std::filesystem::path _before = std::filesystem::current_path();
};

inline std::string TextOf(const std::filesystem::path& file) {
    return (std::ostringstream() << std::ifstream(file).rdbuf()).str();
}
