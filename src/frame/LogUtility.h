#pragma once
#include <exception>
#include <string>

namespace Vantor::Cubora {

// Errors and events of the world being played, for the file "ID.log" in its folder. Any thread.
class LogUtility {
public:
    static void Log(const std::exception& error, const std::string& description);
    // Every hundredth event writes what has gathered.
    static void Log(const std::string& eventName, const std::string& description);
    static void WriteToFile(bool forced);
};

}  // namespace Vantor::Cubora
