/*
 * Appends messages to a file whose path is taken from the environment once, at construction;
 * without a path, Log does nothing.
 */
#include "tools/spare/playtests/TestLogger.h"

#include <cstring>
#include <fstream>

#include "frame/DebugVantor.h"
#include "tools/spare/playtests/Arguments.h"

namespace Vantor::Cubora::PlayTests {

TestLogger::TestLogger() {
    if (const char* path = std::getenv("CUSTOM_LOG_FILE_PATH")) _filePath = Helper::FixArgsParam(path);
}

void TestLogger::Log(const std::string& msg) const {
    if (_filePath.empty()) return;
    std::ofstream file(_filePath, std::ios::app);
    // std::endl flushes, so a failed write shows in this very test.
    if (!(file << msg << std::endl))
        DebugVantor::LogWarning(std::string("Can't write log file:\n") + std::strerror(errno));
}

}  // namespace Vantor::Cubora::PlayTests
