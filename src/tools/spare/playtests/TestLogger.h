#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

namespace Vantor::Cubora::PlayTests {

// Appends a run's lines to the file that CUSTOM_LOG_FILE_PATH names, if it names one.
class TestLogger {
public:
    TestLogger();
    void Log(const std::string& msg) const;

private:
    std::string _filePath;
};

}  // namespace Vantor::Cubora::PlayTests
