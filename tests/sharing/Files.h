/*
 * Lets tests handle files as whole strings of bytes, and makes two kinds of content for them: an
 * entry of a volume's map and a small PNG. Everything is opened as binary, so what Put writes is
 * what Get and In read back.
 */
#pragma once
#include <filesystem>
#include <fstream>
#include <map>
#include <string>

#include "engine/graphics/Picture.h"
#include "shared/util/Encryption.h"

namespace fs = std::filesystem;

// Files as texts.
namespace Files {

using Folder = std::map<std::string, std::string>;

inline void Put(const fs::path& path, const std::string& content) {
    fs::create_directories(path.parent_path());
    std::ofstream(path, std::ios::binary) << content;
}

inline std::string Get(const fs::path& path) {
    std::ifstream file(path, std::ios::binary);
    return {std::istreambuf_iterator<char>(file), {}};
}

// Without those of its folders.
inline Folder In(const fs::path& folder) {
    Folder files;
    for (const auto& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file()) files[entry.path().filename()] = Get(entry.path());
    return files;
}

// Of a volume's map.
inline std::string MapEntry(const std::string& name, const std::string& content) {
    const auto digest = Vantor::Orbweave::Encryption::GetDigest(content);
    // The length takes one byte, so a name may have 255 bytes at most.
    std::string entry = char(name.size()) + name;
    // Low byte first, whatever the machine's own order: a size of 5 becomes the bytes 5, 0, 0, 0.
    for (int shift : {0, 8, 16, 24}) entry += char(content.size() >> shift);
    return entry.append(digest.begin(), digest.end());
}

inline std::string Picture(int width, Engine::Color32 colour = {90, 160, 70, 255}) {
    const std::vector<uint8_t> file = Engine::EncodePng(Engine::Picture(width, 4, colour));
    return {file.begin(), file.end()};
}

}  // namespace Files
