// The window's thread takes events, applies display modes and writes the title bar; other threads only leave notes.
#include "gpu/game_window.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <chrono>
#include <condition_variable>
#include <cstdio>
#include <cstdlib>
#include <functional>
#include <future>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>
#include <vector>

#include "app/keyboard_mouse.h"
#include "app/settings.h"
#include "app/settings_overlay.h"
#include "gpu/plain_frame.h"
#include "kernel/kernel.h"
#include "platform/switches.h"
#include "platform/window.h"
#include "runtime/crash.h"

namespace gpu {

namespace {

using Clock = std::chrono::steady_clock;
using std::chrono::milliseconds;

// One detached thread opens the window and then goes round a loop: it runs what others have asked
// for, takes events, shows a frame and renews the title bar. The public functions run on their
// callers' threads, where they read or set atomics, or take the lock to leave a note in the shared
// record for a later round. Requests for a display mode replace one another, while work on side
// windows queues up and runs in order. Callers that need a handle first wait until the opening has
// succeeded or failed. When the program ends, the same thread puts a changed display back.
constexpr milliseconds presenter_interval{2}, plain_interval{16}, title_interval{1000};

struct Display {
    app::DisplayMode mode;
    platform::WindowSize size;
};

// Goes from closed to opening and then to open or failed; another open_game_window turns failed
// into opening again. Waiting callers sleep until the phase is no longer opening, so run has to
// report a failure as well as a success.
enum class Phase : u8 { closed, opening, open, failed };

struct GameWindow {
    // Written before the phase leaves opening, so a caller that has waited for that finds the
    // final value here, null after a failure.
    std::atomic<SDL_Window*> handle = nullptr;
    std::atomic<bool (*)(const SDL_Event&)> hook = nullptr;
    std::array<std::atomic<bool>, 256> keys{};
    std::atomic<s32> frames = 0, draws = 0;
    std::atomic<bool> is_minimised = false;
    std::atomic<platform::RefreshRate> refresh_rate;
    std::atomic<bool> comes_to_front = false;
    std::atomic<bool> has_changed_display = false;  // to another mode
    std::atomic<bool> is_over = false;              // the program ends

    std::mutex lock;  // for the rest
    std::condition_variable changed;
    Phase phase = Phase::closed;
    bool display_asked = false;
    Display display{};
    platform::WindowSize framed_size{};  // that the player has chosen; the desktop may have given another one
    std::string title = "Velkin Run";
    int (*presenter)(SDL_Window*, const PresentInfo*) = nullptr;
    bool is_taken = false;                       // by a renderer on another thread
    std::vector<std::function<void()>> errands;  // of other threads, for the window's

    std::unordered_map<SDL_Window*, void (*)()> side_windows;  // with what closes them; only for the window's thread
};

// Never destroyed: its thread may still run when the program ends.
GameWindow& window = *new GameWindow;

void run();
bool has_presenter();
void set_phase(Phase phase);
void run_errands();
void apply_display();
void restore_display();
void have_display_restored();
void take_event(const SDL_Event& event);
void show_frame();
void dump_frame();
void show_title();
std::string utf8(std::u16string_view text);

}  // namespace

bool open_game_window() {
    if (!platform::is_switched_on("RECOMP_FB_WINDOW")) {
        return false;
    }
    // Test and change of the phase share one lock, so two callers cannot both start a thread. The
    // result says that a window is wanted, not that it is open yet.
    const std::scoped_lock guard(window.lock);
    if (window.phase == Phase::closed || window.phase == Phase::failed) {
        window.phase = Phase::opening;
        std::thread(run).detach();
    }
    return true;
}

SDL_Window* take_game_window() {
    if (!open_game_window()) {
        return nullptr;
    }
    std::unique_lock guard(window.lock);
    // The wait gives the lock back while it sleeps; set_phase needs it to report the outcome.
    window.changed.wait(guard, [] { return window.phase != Phase::opening; });
    window.is_taken = true;
    plain_frame_leave(true);
    return window.handle;
}

bool game_window_is_taken() {
    const std::scoped_lock guard(window.lock);
    return window.is_taken;
}

SDL_Window* open_side_window(const platform::WindowOptions& options, void (*closed)()) {
    if (!open_game_window()) {
        return nullptr;
    }
    std::promise<SDL_Window*> opened;
    {
        std::unique_lock guard(window.lock);
        window.changed.wait(guard, [] { return window.phase != Phase::opening; });
        if (!window.handle) {
            return nullptr;
        }
        // The errand refers to locals of this function. That holds because the caller stays here
        // until the promise is fulfilled, which also means that the caller must not be the
        // window's thread itself.
        window.errands.push_back([&] {
            SDL_Window* const handle = platform::window_open(options);
            if (handle) {
                window.side_windows[handle] = closed;
            }
            opened.set_value(handle);
        });
    }
    // The lock is released by now: run_errands needs it to fetch the errand that this waits for.
    return opened.get_future().get();
}

void close_side_window(SDL_Window* handle) {
    const std::scoped_lock guard(window.lock);
    // The window leaves the map before it is closed, so the map keeps no handle of a closed
    // window. An errand to open that was queued earlier still runs first.
    window.errands.push_back([handle] {
        window.side_windows.erase(handle);
        platform::window_close(handle);
    });
}

void bring_game_window_to_front() {
    window.comes_to_front = true;
}

SDL_Window* game_window() {
    return window.handle;
}

void game_window_set_display(s32 mode, s32 width, s32 height) {
    const std::scoped_lock guard(window.lock);
    // Overwrites a request that has not been applied yet, so of two in one round just the later
    // takes effect. One made before the window is open waits for the first round.
    window.display = {static_cast<app::DisplayMode>(mode), {width, height}};
    window.display_asked = true;
}

void game_window_set_title(const char16_t* text, s32 limit) {
    constexpr s32 most = 47;
    if (limit < 1) {
        return;
    }
    // The conversion happens before the lock is taken, which keeps the lock short. The limit
    // counts UTF-16 units, so a character made of a surrogate pair uses up two of them.
    std::string title = utf8(std::u16string_view(text).substr(0, static_cast<size_t>(std::min(limit, most))));
    const std::scoped_lock guard(window.lock);
    window.title = std::move(title);
}

void game_window_count_frame(s32 draws) {
    kernel::title_shows_pictures = true;
    ++window.frames;
    window.draws = draws;
}

bool game_window_is_minimised() {
    return window.is_minimised;
}

platform::RefreshRate game_window_refresh_rate() {
    return window.refresh_rate;
}

bool game_window_key_is_down(u32 key) {
    return key < window.keys.size() && window.keys[key];
}

void game_window_set_event_hook(bool (*hook)(const SDL_Event& event)) {
    window.hook = hook;
}

void game_window_set_presenter(int (*presenter)(SDL_Window* window, const PresentInfo* info)) {
    // show_frame holds this lock while it calls the presenter. Once this function returns, the
    // previous presenter is therefore no longer running and will not be called again.
    const std::scoped_lock guard(window.lock);
    window.presenter = presenter;
    plain_frame_leave(false);
}

namespace {

// Tells have_display_restored whether it runs on the thread that it would otherwise wait for.
thread_local bool is_window_thread = false;

/// The window's thread.
void run() {
    is_window_thread = true;
    const app::Settings& settings = app::settings();
    window.framed_size = {static_cast<s32>(settings.width), static_cast<s32>(settings.height)};
    window.handle = platform::window_open({.title = window.title.c_str(),
                                           .size = window.framed_size,
                                           .in_background = platform::is_switched_on("RECOMP_NO_ACTIVATE")});
    if (!window.handle) {
        std::fprintf(stderr, "  [FBWIN] the game window cannot be opened: %s\n", platform::last_window_error());
        return set_phase(Phase::failed);
    }
    std::fprintf(stderr, "  [FBWIN] framebuffer window open (%ux%u)\n", frame_width, frame_height);
    if (settings.display_mode != app::DisplayWindowed) {
        app::apply_display();
    }
    set_phase(Phase::open);
    kernel::at_end(have_display_restored);
    runtime::after_crash_report = have_display_restored;
    while (!window.is_over) {
        run_errands();
        apply_display();
        // Reads and clears the wish in one step, so a wish that arrives meanwhile is kept for the
        // next round.
        if (window.comes_to_front.exchange(false)) {
            platform::window_to_front(window.handle);
        }
        platform::window_take_events(has_presenter() ? presenter_interval : plain_interval, take_event);
        window.is_minimised = platform::window_is_minimised(window.handle);
        window.refresh_rate = platform::window_refresh_rate(window.handle);
        platform::window_hold_cursor(window.handle, app::keys_play());
        platform::window_show_cursor(app::ui_shows_cursor());
        show_frame();
        dump_frame();
        show_title();
    }
    restore_display();
}

bool has_presenter() {
    const std::scoped_lock guard(window.lock);
    return window.presenter != nullptr;
}

void set_phase(Phase phase) {
    const std::scoped_lock guard(window.lock);
    window.phase = phase;
    window.changed.notify_all();
}

void run_errands() {
    std::vector<std::function<void()>> errands;
    {
        const std::scoped_lock guard(window.lock);
        // Taking the whole list at once lets the errands run without the lock, so they may
        // themselves call functions that need it. What is added meanwhile waits for the next
        // round.
        errands.swap(window.errands);
    }
    for (const std::function<void()>& errand : errands) {
        errand();
    }
}

void restore_display() {
    if (window.has_changed_display) {
        platform::window_restore_display(window.handle);
        // Cleared after the display is back, since have_display_restored on another thread takes
        // this as the sign that the program may end.
        window.has_changed_display = false;
    }
}

/// Called by the thread that ends the program. It may hold any lock, and must not wait for ever.
void have_display_restored() {
    // Some displays need a second for each step to another mode, and stay dark when the program ends between two.
    constexpr milliseconds patience{3000}, interval{1};
    window.is_over = true;
    if (is_window_thread) {
        return restore_display();
    }
    // Uses atomics instead of the lock, which the calling thread may hold already. The time is
    // counted in sleeps, 3000 of at least 1 ms each, so the real wait can be somewhat longer than
    // three seconds.
    for (milliseconds time{}; window.has_changed_display && time < patience; time += interval) {
        std::this_thread::sleep_for(interval);
    }
}

/// Brings the window into the display mode that was asked for last.
void apply_display() {
    // The requests stay where they are and are applied in the first round that finds the window no
    // longer minimised.
    if (window.is_minimised) {
        return;  // the desktop would forget about it
    }
    if (app::take_display_request()) {
        // The settings' lock comes before the window's, which game_window_set_display takes; a
        // thread that holds the window's lock must not wait for this one. The settings replace a
        // size that another thread has asked for but not yet got.
        const std::scoped_lock guard(app::ui_lock());
        const app::Settings& settings = app::settings();
        game_window_set_display(settings.display_mode, static_cast<s32>(settings.width),
                                static_cast<s32>(settings.height));
    }
    Display display;
    {
        const std::scoped_lock guard(window.lock);
        if (!std::exchange(window.display_asked, false)) {
            return;
        }
        display = window.display;
    }
    platform::WindowSize& size = display.size;
    const char* word = "windowed";
    switch (display.mode) {
        case app::DisplayBorderless:
            word = "borderless";
            platform::window_set_fullscreen(window.handle);
            break;
        case app::DisplayFullscreen:
            word = "fullscreen";
            // Set before the switch begins, so that a thread ending the program in the middle of
            // it already knows to wait. With a width of 0 the desktop's own mode stays and there
            // is nothing to put back.
            window.has_changed_display = size.width > 0;
            if (!platform::window_set_fullscreen(window.handle, size)) {
                std::fprintf(stderr, "  [FBWIN] %dx%d not available on %s, desktop mode kept\n", size.width,
                             size.height, platform::window_display_name(window.handle));
            }
            break;
        default:
            platform::window_leave_fullscreen(window.handle);
            // Compares with the size last asked for, not with the real one. If 1280x720 was asked
            // for and the desktop gave less, asking for 1280x720 again leaves the window as it is.
            if (std::exchange(window.framed_size, size) != size) {
                platform::window_resize(window.handle, size);
            }
            break;
    }
    std::fprintf(stderr, "  [FBWIN] display %s %dx%d\n", word, size.width, size.height);
}

void trace_key(u32 key) {
    static const bool is_traced = platform::is_switched_on("RECOMP_KEY_TRACE");
    static u32 lines_left = 40;
    if (is_traced && lines_left > 0) {
        --lines_left;
        std::fprintf(stderr, "  [KEY] down vk=0x%02X\n", key);
    }
}

void take_event(const SDL_Event& event) {
    // Side windows are sorted out first, so neither the game's input nor the hook hears of them.
    // Their callback may use close_side_window, which just queues an errand and leaves the map
    // alone while the iterator is in use.
    if (const auto side = window.side_windows.find(platform::window_of_event(event));
        side != window.side_windows.end()) {
        if (platform::window_is_closed_by(event)) {
            side->second();
        }
        return;
    }
    platform::InputEvent input;
    const bool is_input = platform::read_input_event(event, input);
    if (is_input) {
        app::take_input_event(input);
    }
    // A hook that returns true also keeps the event from the key table and from the closing of the
    // game below. The lock is not held here, so the hook may call functions that take it.
    if (const auto hook = window.hook.load(); hook && hook(event)) {
        return;
    }

    if (is_input) {
        using Type = platform::InputEvent::Type;
        // Keys let go while another window has the keyboard send no release here, and would
        // otherwise count as held.
        if (input.type == Type::focus_lost) {
            std::ranges::fill(window.keys, false);
        }
        if (input.type == Type::key_down || input.type == Type::key_up) {
            window.keys[input.key] = input.type == Type::key_down;
        }
        if (input.type == Type::key_down) {
            trace_key(input.key);
        }
    }
    if (platform::window_is_closed_by(event)) {
        std::fprintf(stderr, "[EXIT] game window closed (Alt+F4 / close button)\n");
        kernel::end_program(0);
    }
}

void call_presenter(const PresentInfo* info, void*) {
    window.presenter(window.handle, info);
}

void show_frame() {
    // Held during the whole call, so a presenter must not call functions of this file that take
    // the lock: it is not recursive. Without a presenter, a window that has been taken gets
    // nothing from here.
    const std::scoped_lock guard(window.lock);
    if (window.presenter) {
        overlay_read(call_presenter, nullptr);
    } else if (!window.is_taken) {
        plain_frame_show(window.handle);
    }
}

/// Writes the frame to a file when the environment asks for that: every so many rounds of the window's thread, or once.
void dump_frame() {
    static const char* const path = std::getenv("RECOMP_FB_DUMP");
    static const char* const interval_text = std::getenv("RECOMP_FB_WINDOW_DUMP_EVERY");
    static const s32 interval = interval_text ? std::atoi(interval_text) : 0;
    constexpr s32 only_round = 600;
    static s32 round = 0;
    ++round;
    // An interval of 100 writes in rounds 100, 200 and so on, over the same file each time.
    // Without a positive interval the frame is written once, in round 600.
    if (path && (interval > 0 ? round % interval == 0 : round == only_round)) {
        frame_save(path);
    }
}

void show_title() {
    static Clock::time_point last_time;
    static s32 last_frames = 0;
    const Clock::time_point now = Clock::now();
    const auto elapsed = now - last_time;
    if (elapsed < title_interval) {
        return;
    }
    const s32 frames = window.frames;
    const bool is_first = last_time == Clock::time_point{};
    // Divides by the time that really passed, not by the nominal second: 90 frames in 1.5 s give
    // 60.0. The first call has no earlier time to compare with and shows 0.
    const f64 rate = is_first ? 0 : (frames - last_frames) / std::chrono::duration<f64>(elapsed).count();
    last_time = now;
    last_frames = frames;

    // A title set by the game has at most 47 units of up to 3 bytes, 141 in all, which leaves room
    // for the numbers; snprintf would cut anything longer.
    char line[256];
    {
        const std::scoped_lock guard(window.lock);
        std::snprintf(line, sizeof(line), "%s | FPS: %.1f | draws: %d", window.title.c_str(), rate,
                      window.draws.load());
    }
    platform::window_set_title(window.handle, line);
}

std::string utf8(std::u16string_view text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        u32 letter = text[i];
        // Each half of a pair carries ten bits: D83D DE00 gives 0x3D << 10 | 0x200 = 0xF600, and
        // with 0x10000 added U+1F600. Reading the second half advances i, so the loop does not see
        // it again.
        const bool is_pair = (letter & 0xFC00) == 0xD800 && i + 1 < text.size() && (text[i + 1] & 0xFC00) == 0xDC00;
        if (is_pair) {
            letter = 0x10000 + ((letter & 0x3FF) << 10 | (text[++i] & 0x3FF));
        }
        // Appends six bits as a continuation byte. U+00E9 becomes C3 from its upper bits and A9
        // from follow(0).
        const auto follow = [&](u32 shift) { result += static_cast<char>(0x80 | (letter >> shift & 0x3F)); };
        if (letter < 0x80) {
            result += static_cast<char>(letter);
        } else if (letter < 0x800) {
            result += static_cast<char>(0xC0 | letter >> 6);
            follow(0);
        } else if (letter < 0x10000) {
            result += static_cast<char>(0xE0 | letter >> 12);
            follow(6);
            follow(0);
        } else {
            result += static_cast<char>(0xF0 | letter >> 18);
            follow(12);
            follow(6);
            follow(0);
        }
    }
    return result;
}

}  // namespace

}  // namespace gpu
