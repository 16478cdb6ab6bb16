#pragma once
#include <sys/types.h>

#include <cstdio>
#include <string>
#include <vector>

namespace Vantor::Cubora {

// A program of its own while it lives, and what it writes. Its complaints go to this program's console.
class ProgramOutput {
public:
    // The program, found as a shell finds it, and its arguments. Throws when it can't be started.
    explicit ProgramOutput(const std::vector<std::string>& command);
    ~ProgramOutput();
    ProgramOutput(const ProgramOutput&) = delete;
    ProgramOutput& operator=(const ProgramOutput&) = delete;

    std::FILE* Stream() const { return _stream; }

private:
    std::FILE* _stream = nullptr;
    pid_t _process = 0;
};

}  // namespace Vantor::Cubora
