#pragma once

#include <csignal>
#include <cstdio>
#include <filesystem>
#include <string>

// The relay as a program of its own, which lies next to this one.
class RelayProgram {
public:
    // The command's output begins with the number of its process.
    static FILE* Run(const std::string& arguments) {
        const auto folder = std::filesystem::read_symlink("/proc/self/exe").parent_path();
        return popen(("echo $$; exec " + (folder / "relay").string() + " " + arguments + " 2>&1").c_str(), "r");
    }

    RelayProgram() : _output(Run("0")) {
        if (std::fscanf(_output, "%d Listening on port %d", &Process, &Port) != 2) std::abort();
    }
    ~RelayProgram() { Stop(); }

    // Returns how it ended.
    int Stop() {
        if (!_output) return 0;
        kill(Process, SIGTERM);
        return pclose(std::exchange(_output, nullptr));
    }

    int Process = 0;
    int Port = 0;

private:
    FILE* _output;
};
