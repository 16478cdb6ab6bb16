#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <source_location>
#include <string>

namespace Vantor::Cubora {

// A log whose lines begin with the name of the class that made it.
class VantorLogger {
public:
    explicit VantorLogger(std::source_location creator = std::source_location::current());

    void Log(const std::string& message) const;
    // The exception being handled.
    void LogException() const;
    const std::string& ClassPrefix() const { return _classPrefix; }

private:
    std::string _classPrefix;
};

}  // namespace Vantor::Cubora
