/*
 * Starts a child process whose standard output is the write end of a pipe, and gives its owner the
 * read end as a stdio stream. The destructor closes the stream, kills the child and reaps it.
 */
#include "tools/converter/ProgramOutput.h"

#include <fcntl.h>
#include <signal.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <system_error>

namespace Vantor::Cubora {

ProgramOutput::ProgramOutput(const std::vector<std::string>& command) {
    int ends[2];
    if (pipe2(ends, O_CLOEXEC) != 0) throw std::system_error(errno, std::generic_category(), "pipe");
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    std::vector<char*> arguments;
    for (const std::string& argument : command) arguments.push_back(const_cast<char*>(argument.c_str()));
    arguments.push_back(nullptr);
    const int error = posix_spawnp(&_process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    // The child holds its own copy. While this one was open too, a reader would wait for ever
    // instead of seeing the end.
    close(ends[1]);
    if (error) {
        close(ends[0]);
        throw std::system_error(error, std::generic_category(), command.front());
    }
    _stream = fdopen(ends[0], "rb");
}

ProgramOutput::~ProgramOutput() {
    std::fclose(_stream);
    // A child that has already exited keeps its process number until waitpid, so the signal can't
    // reach a stranger.
    kill(_process, SIGKILL);
    waitpid(_process, nullptr, 0);
}

}  // namespace Vantor::Cubora
