/*
 * Gathers lines in memory and appends them to a file on request. It has no lock, so threads
 * sharing a buffer must take turns.
 */
#include "frame/LogBuffer.h"

#include <fstream>
#include <stdexcept>

namespace Vantor::Cubora {

constexpr size_t MostBytes = 1 << 20;  // that wait; further lines are lost

void LogBuffer::AddLine(const std::string& line) {
    // The size is tested before adding, so the last line may pass the limit.
    if (_lines.size() < MostBytes) (_lines += line) += '\n';
}

void LogBuffer::AppendTo(const std::string& path) {
    std::ofstream file(path, std::ios::app);
    // Flushing first brings write errors to light before the lines are dropped.
    if (!(file << _lines << std::flush)) throw std::runtime_error("The log " + path + " can't be written");
    _lines.clear();
}

}  // namespace Vantor::Cubora
