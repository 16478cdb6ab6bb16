#include "world/persistence/SafeFile.h"

#include <fcntl.h>
#include <unistd.h>

#include <filesystem>
#include <fstream>
#include <system_error>

namespace Vantor::Cubora {

namespace fs = std::filesystem;

static void Step(const char* step) {
    if (SafeFile::BeforeStep) SafeFile::BeforeStep(step);
}

static void Check(bool done, const std::string& path) {
    if (!done) throw std::system_error(errno, std::generic_category(), path);
}

void SafeFile::Write(const std::string& path, std::span<const uint8_t> bytes) {
    std::string beside = path + ".new";
    int file = -1;
    try {
        Step("open");
        file = open(beside.c_str(), O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0644);
        Check(file >= 0, beside);
        Step("write");
        for (size_t done = 0; done < bytes.size();) {
            ssize_t written = write(file, bytes.data() + done, bytes.size() - done);
            if (written < 0 && errno == EINTR) continue;
            Check(written > 0, beside);
            done += static_cast<size_t>(written);
        }
        Step("flush");
        Check(fdatasync(file) == 0, beside);
        Step("close");
        Check(close(std::exchange(file, -1)) == 0, beside);
        Step("rename");
        Check(rename(beside.c_str(), path.c_str()) == 0, path);
    } catch (...) {
        if (file >= 0) close(file);
        unlink(beside.c_str());
        throw;
    }
}

std::vector<uint8_t> SafeFile::Read(const std::string& path, size_t limit) {
    std::ifstream file(path, std::ios::binary | std::ios::ate);
    Check(file.is_open(), path);
    auto size = static_cast<size_t>(file.tellg());
    if (size > limit) throw std::runtime_error("The file is too long: " + path);
    std::vector<uint8_t> bytes(size);
    file.seekg(0);
    file.read(reinterpret_cast<char*>(bytes.data()), static_cast<std::streamsize>(size));
    Check(static_cast<bool>(file), path);
    return bytes;
}

bool SafeFile::IsErrorOfSystem(const std::exception& error) {
    return dynamic_cast<const std::system_error*>(&error) || dynamic_cast<const std::bad_alloc*>(&error);
}

std::string SafeFile::AsidePath(const std::string& path) {
    std::string aside = path + ".bak.error";
    for (int i = 1; fs::exists(aside); i++) aside = path + ".bak.error" + std::to_string(i);
    return aside;
}

}  // namespace Vantor::Cubora
