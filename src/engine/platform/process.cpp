#include "engine/platform/process.h"

#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <utility>

#include "engine/core/error.h"

extern char** environ;

namespace Engine {
namespace {

/// One of the program's two outputs on its way to a handler.
class Output {
public:
    Output(const Command::LineHandler& handler, int number) : _handler(handler), _number(number) {
        if (_handler && pipe2(_ends, O_CLOEXEC) != 0) throw Error("the program's output cannot be read");
    }
    ~Output() {
        CloseEnd(0);
        CloseEnd(1);
    }
    Output(const Output&) = delete;

    void Redirect(posix_spawn_file_actions_t& actions) const {
        if (_handler) posix_spawn_file_actions_adddup2(&actions, _ends[1], _number);
    }
    void CloseWritingEnd() { CloseEnd(1); }    // or it never comes to its end

    pollfd Wish() const { return {_ends[0], POLLIN, 0}; }    // none is -1, which poll passes over
    bool IsOpen() const { return _ends[0] >= 0; }
    void ReadPart() {
        char part[4096];
        const ssize_t count = read(_ends[0], part, sizeof part);
        if (count < 0 && errno == EINTR) return;
        if (count > 0) _rest.append(part, static_cast<std::size_t>(count));
        for (std::size_t end; (end = _rest.find('\n')) != std::string::npos; _rest.erase(0, end + 1))
            _handler(_rest.substr(0, end));
        if (count > 0) return;
        CloseEnd(0);
        if (!_rest.empty()) _handler(_rest);
    }

private:
    void CloseEnd(int end) {
        if (_ends[end] >= 0) close(_ends[end]);
        _ends[end] = -1;
    }

    const Command::LineHandler& _handler;
    int _number;
    int _ends[2] = {-1, -1};
    std::string _rest;    // a line that has not ended yet
};

pid_t Start(const Command& command, const Output& output, const Output& errors) {
    std::vector<char*> arguments{const_cast<char*>(command.Program.c_str())};
    for (const std::string& argument : command.Arguments) arguments.push_back(const_cast<char*>(argument.c_str()));
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    if (!command.Folder.empty()) posix_spawn_file_actions_addchdir_np(&actions, command.Folder.c_str());
    output.Redirect(actions);
    errors.Redirect(actions);
    pid_t process = 0;
    const int failure = posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&actions);
    if (failure != 0) throw Error(command.Program + " cannot be started: " + std::strerror(failure));
    return process;
}

/// The process is waited for also when a handler throws.
struct Ending {
    pid_t Process;
    int Status = 0;

    int Wait() {
        const pid_t process = std::exchange(Process, 0);
        while (process && waitpid(process, &Status, 0) < 0 && errno == EINTR) {
        }
        return WIFSIGNALED(Status) ? 128 + WTERMSIG(Status) : WEXITSTATUS(Status);
    }
    ~Ending() { Wait(); }
};

}    // namespace

int Command::Run() const {
    Ending process{0};    // goes last: a program that nobody reads any more must not wait for a reader
    Output output(OnOutput, STDOUT_FILENO), errors(OnError, STDERR_FILENO);
    process.Process = Start(*this, output, errors);
    output.CloseWritingEnd();
    errors.CloseWritingEnd();
    while (output.IsOpen() || errors.IsOpen()) {
        pollfd wishes[] = {output.Wish(), errors.Wish()};
        if (poll(wishes, 2, -1) < 0 && errno != EINTR) throw Error("the program's output cannot be awaited");
        if (wishes[0].revents) output.ReadPart();
        if (wishes[1].revents) errors.ReadPart();
    }
    return process.Wait();
}

}    // namespace Engine
