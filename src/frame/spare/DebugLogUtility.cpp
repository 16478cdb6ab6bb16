/*
 * Sends a line to the log in a colour tag and, on request, appends it untagged to a file through a
 * shared buffer.
 */
#include "frame/spare/DebugLogUtility.h"

#include <fmt/format.h>

#include "engine/text/LowerCase.h"
#include "frame/DebugVantor.h"
#include "frame/LogBuffer.h"
#include "shared/util/EnumNames.h"

namespace Vantor::Cubora {

static LogBuffer Buffer;

void DebugLogUtility::Log(const std::string& log, LogColor color, bool writeToFile) {
    // RED and "x" give "<color=red>x</color>".
    DebugVantor::Log(fmt::format("<color={}>{}</color>", Engine::LowerCase(Orbweave::ToString(color)), log));
    if (!writeToFile) return;
    Buffer.AddLine(log);
    WriteToFile();
}

void DebugLogUtility::WriteToFile() {
    Buffer.AppendTo("DebugLog.txt");
}

}  // namespace Vantor::Cubora
