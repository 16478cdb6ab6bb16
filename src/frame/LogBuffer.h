#pragma once
#include <string>

namespace Vantor::Cubora {

// Lines on their way to the end of a file.
class LogBuffer {
public:
    void AddLine(const std::string& line);
    // Throws when the file can't be written; the lines then wait for the next try.
    void AppendTo(const std::string& path);  // spare

private:
    std::string _lines;
};

}  // namespace Vantor::Cubora
