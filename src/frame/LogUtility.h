#pragma once
#include <exception>
#include <string>

namespace Vantor::Cubora {

// Errors and events of the world being played, for a file in its folder: "time;kind;description;place;". Any thread.
class LogUtility {
public:
    // Names the file "ID.log". Until then it bears the id of the world being played.
    static void InitPath(const std::string& worldName, const std::string& worldId);  // spare
    // Goes out with the next write.
    static void Log(const std::exception& error, const std::string& description);  // spare
    // Every hundredth event writes what has gathered.
    static void Log(const std::string& eventName, const std::string& description);  // spare
    // Counts as an event; forced, it writes at once. Throws when the file can't be written, and keeps the lines.
    static void WriteToFile(bool forced);  // spare
};

}  // namespace Vantor::Cubora
