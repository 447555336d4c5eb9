// Shows message boxes from a program of their own, so that nobody who waits for the game waits for a click, and nothing
// that the game has opened is in the way.
#include "platform/message_box.h"

#include <SDL_hints.h>
#include <SDL_messagebox.h>
#include <fcntl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <string>
#include <string_view>
#include <thread>

#include "guest/types.h"
#include "platform/pads.h"
#include "platform/sdl.h"

namespace platform {

namespace {

constexpr char argument[] = "--message";

/// Lets go of all that the program has open: its locks, and the pipes of whoever reads its output. Hears signals that
/// the program has handled elsewhere.
void part_from_program() {
    setsid();
    close_range(0, ~0u, 0);
    open("/dev/null", O_RDWR);
    dup2(0, STDOUT_FILENO);
    dup2(0, STDERR_FILENO);
    sigset_t none;
    sigemptyset(&none);
    sigprocmask(SIG_SETMASK, &none, nullptr);
}

/// Who sits on the sofa has neither key nor mouse to close a message with.
void close_by_pad(const std::stop_token& is_closed) {
    using namespace std::chrono;
    constexpr milliseconds interval{20}, unseen{2000};  // he may still be pressing what he did before it came
    const steady_clock::time_point begin = steady_clock::now();
    sdl_set_hint(SDL_HINT_JOYSTICK_HIDAPI, false);  // or pads would be set up anew below the game that they play
    while (!is_closed.stop_requested()) {
        if (a_button_is_new() && steady_clock::now() - begin > unseen) {
            kill(0, SIGTERM);  // also the program that shows the message on some desktops
        }
        std::this_thread::sleep_for(interval);
    }
}

}  // namespace

void show_message(const char* title, const char* text) {
    if (!std::getenv("DISPLAY") && !std::getenv("WAYLAND_DISPLAY")) {
        return;
    }
    if (_Fork() == 0) {  // unlike fork, this waits for no lock that a crashed thread may hold
        part_from_program();
        execl("/proc/self/exe", "velkin-run", argument, title, text, nullptr);
        _exit(1);
    }
}

void show_message_before(const char* title, const char* text, const std::function<void()>& next) {
    if (fork() == 0) {
        part_from_program();
        show_message(title, text);
        wait(nullptr);
        next();
        _exit(0);
    }
}

std::string broken_into_lines(std::string_view text) {
    constexpr u32 longest = 80;  // letters
    std::string lines;
    u32 letters = 0;  // of the line
    for (std::string_view::size_type begin = 0; begin < text.size();) {
        const auto end = std::min(text.find_first_of(" \n", begin), text.size() - 1) + 1;
        const std::string_view word = text.substr(begin, end - begin);           // with what follows it
        const auto is_letter = [](char byte) { return (byte & 0xC0) != 0x80; };  // not the rest of one in UTF-8
        const u32 length = static_cast<u32>(std::ranges::count_if(word, is_letter));
        if (letters != 0 && letters + length > longest + 1) {
            lines.back() = '\n';
            letters = 0;
        }
        lines += word;
        letters = word.ends_with('\n') ? 0 : letters + length;
        begin = end;
    }
    return lines;
}

bool is_started_for_message(int count, char** arguments) {
    if (count != 4 || std::string_view(arguments[1]) != argument) {
        return false;
    }
    const std::string text = broken_into_lines(arguments[3]);
    const std::jthread pads(close_by_pad);
    SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_INFORMATION, arguments[2], text.c_str(), nullptr);
    return true;
}

}  // namespace platform
