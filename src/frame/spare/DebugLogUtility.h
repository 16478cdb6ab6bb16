#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <string>

#include "shared/util/NamedEnum.h"

namespace Vantor::Cubora {

NAMED_ENUM(LogColor, int32_t, RED, GREEN, BLUE, BROWN, ORANGE, TEAL, YELLOW, BLACK)

// Coloured lines for who hunts a fault, with the file "DebugLog.txt" in the working folder. Main thread.
class DebugLogUtility {
public:
    static void Log(const std::string& log, LogColor color, bool writeToFile);
    // Throws when the file can't be written.
    static void WriteToFile();
};

}  // namespace Vantor::Cubora
