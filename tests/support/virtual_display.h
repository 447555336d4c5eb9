// A screen for tests that open windows on machines without one.
#pragma once

#include <csignal>
#include <cstdlib>
#include <string>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

/// Runs a virtual X display while it lives, unless there is a real one. Without either, windows cannot be opened.
class VirtualDisplay {
  public:
    VirtualDisplay() {
        int ends[2];
        if (std::getenv("DISPLAY") || pipe(ends) != 0) {
            return;
        }
        // The server chooses a free display and writes its number to the pipe when it is ready.
        std::string ready = std::to_string(ends[1]);
        const char* arguments[] = {"Xvfb", "-displayfd", ready.c_str(), "-screen", "0", "640x480x24", nullptr};
        if (posix_spawnp(&server_, "Xvfb", nullptr, nullptr, const_cast<char**>(arguments), environ) != 0) {
            server_ = 0;
        }
        close(ends[1]);
        char number[16] = {};
        if (read(ends[0], number, sizeof number - 1) > 0) {
            setenv("DISPLAY", std::string(":").append(std::to_string(std::atoi(number))).c_str(), 1);
        }
        close(ends[0]);
    }
    ~VirtualDisplay() {
        if (!server_) {
            return;
        }
        unsetenv("DISPLAY");
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
    }
    /// As when somebody logs out. False when the display is a real one.
    bool crash() const { return server_ && kill(server_, SIGKILL) == 0; }

    VirtualDisplay(const VirtualDisplay&) = delete;
    VirtualDisplay& operator=(const VirtualDisplay&) = delete;

  private:
    pid_t server_ = 0;
};
