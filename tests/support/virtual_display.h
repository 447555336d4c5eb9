// A screen for tests that open windows. No test ever uses the desktop of whoever runs it.
#pragma once

#include <csignal>
#include <cstdlib>
#include <string>

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

/// For main: from now on there is no display but those below.
inline void leave_the_desktop() {
    if (!std::getenv("VIRTUAL_DISPLAY")) {  // or this is a test's child, which shares its display
        unsetenv("DISPLAY");
        unsetenv("WAYLAND_DISPLAY");
    }
}

/// Runs a virtual X display while it lives. Where that is not possible, windows cannot be opened.
class VirtualDisplay {
  public:
    explicit VirtualDisplay(const char* size = "640x480x24") {
        int ends[2];
        if (std::getenv("DISPLAY") || pipe(ends) != 0) {
            return;
        }
        // The server chooses a free display and writes its number to the pipe when it is ready.
        std::string ready = std::to_string(ends[1]);
        const char* arguments[] = {"Xvfb", "-displayfd", ready.c_str(), "-screen", "0", size, nullptr};
        if (posix_spawnp(&server_, "Xvfb", nullptr, nullptr, const_cast<char**>(arguments), environ) != 0) {
            server_ = 0;
        }
        close(ends[1]);
        char number[16] = {};
        if (read(ends[0], number, sizeof number - 1) > 0) {
            setenv("DISPLAY", std::string(":").append(std::to_string(std::atoi(number))).c_str(), 1);
            setenv("VIRTUAL_DISPLAY", "1", 1);
        }
        close(ends[0]);
    }
    ~VirtualDisplay() {
        if (!server_) {
            return;
        }
        unsetenv("DISPLAY");
        unsetenv("VIRTUAL_DISPLAY");
        kill(server_, SIGTERM);
        waitpid(server_, nullptr, 0);
    }
    /// As when somebody logs out.
    bool crash() const { return server_ && kill(server_, SIGKILL) == 0; }

    VirtualDisplay(const VirtualDisplay&) = delete;
    VirtualDisplay& operator=(const VirtualDisplay&) = delete;

  private:
    pid_t server_ = 0;
};
