// Shows message boxes from a process of their own, so that nobody who waits for the program waits for a click.
#include "platform/message_box.h"

#include <SDL_messagebox.h>
#include <fcntl.h>
#include <unistd.h>

#include <cstdlib>

namespace platform {

namespace {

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
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, title, text, nullptr);
        _exit(0);
    }
}

}  // namespace platform
