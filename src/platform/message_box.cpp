// Shows message boxes from a program of their own, so that nobody who waits for the game waits for a click, and nothing
// that the game has opened is in the way.
#include "platform/message_box.h"

#include <SDL_messagebox.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <string_view>

namespace platform {

namespace {

constexpr char argument[] = "--message";

/// Lets go of all that the program has open: its locks, and the pipes of whoever reads its output.
void close_files() {
    close_range(0, ~0u, 0);
    open("/dev/null", O_RDWR);
    dup(0);
    dup(0);
}

}  // namespace

void show_message(const char* title, const char* text) {
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) {
        return;
    }
    if (fork() == 0) {
        setsid();
        close_files();
        execl("/proc/self/exe", "velkin-run", argument, title, text, nullptr);
        _exit(1);
    }
}

void show_message_before(const char* title, const char* text, const std::function<void()>& next) {
    if (fork() == 0) {
        setsid();
        close_files();
        show_message(title, text);
        wait(nullptr);
        next();
        _exit(0);
    }
}

bool is_started_for_message(int count, char** arguments) {
    if (count != 4 || std::string_view(arguments[1]) != argument) {
        return false;
    }
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, arguments[2], arguments[3], nullptr);
    return true;
}

}  // namespace platform
