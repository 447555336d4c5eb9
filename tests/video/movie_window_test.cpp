// Movies in their window on a virtual screen, beside the game's.
#include "video/movie_window.h"

#include <optional>

#include "gpu/game_window.h"
#include "kernel/files.h"
#include "kernel/kernel.h"
#include "support/film.h"
#include "support/guest_test.h"
#include "support/temporary_folder.h"
#include "support/virtual_display.h"

// After the others: its headers define names such as None.
#include "support/desktop.h"

namespace {

// Looks the window up by its title among the first nine SDL ids, and gives null while there is
// none. SDL does not reuse ids, so the range must cover every window the process has opened so
// far.
SDL_Window* movie_window() {
    for (u32 id = 1; id < 10; ++id) {
        SDL_Window* const window = SDL_GetWindowFromID(id);
        if (window && std::string_view(SDL_GetWindowTitle(window)) == "Velkin Run - Video") {
            return window;
        }
    }
    return nullptr;
}

// Only queues the event a click on the close button would cause, so the window goes later and
// callers have to wait for it.
void close(SDL_Window* window) {
    SDL_Event event = event_of(SDL_WINDOWEVENT);
    event.window.event = SDL_WINDOWEVENT_CLOSE;
    event.window.windowID = SDL_GetWindowID(window);
    SDL_PushEvent(&event);
}

/// Ends the process by closing the game's window.
void watch_movies(const std::string& folder) {
    const auto is_sun = [](u32 colour) { return (colour & 0xF0F0F0) == (film_sun & 0xF0F0F0); };
    const auto plays = [] { return video::is_playing(); };
    setenv("RECOMP_FB_WINDOW", "1", 1);
    video::watch_for_movies();
    unsetenv("RECOMP_FMV_HOST");
    // None of these three may start a movie: the first comes while the variable is unset, the
    // second has another extension, and the third has no name before the extension.
    kernel::file_opened(folder + "/short.wmv");
    setenv("RECOMP_FMV_HOST", "0", 1);  // any value will do
    kernel::file_opened(folder + "/short.thp");
    kernel::file_opened(".wmv");
    await("no movie plays", [&] { return !plays(); });

    using Clock = std::chrono::steady_clock;
    Clock::time_point begin = Clock::now();
    kernel::file_opened(folder + "/SHORT.WMV");
    await("the movie plays", plays);
    // A second movie is refused with -1 while one plays; the same call gives 0 further down, once
    // nothing plays.
    EXPECT_EQ(video::play_file(folder + "/long.wmv"), -1);
    await("the movie has a window", [] { return movie_window() != nullptr; });
    {
        Desktop desktop(movie_window());
        // The sun has to be seen on the left before the right, which shows that the picture moves.
        await("the sun is left", [&] { return is_sun(desktop.pixel(40, 100)); });
        await("the sun is right", [&] { return is_sun(desktop.pixel(600, 100)); });
        EXPECT_FALSE(is_sun(desktop.pixel(40, 100)));
    }
    // Returns only when the movie is over, hence no wait before the next check. The film lasts 2
    // seconds, and the limit of 1.5 leaves some slack.
    kernel::title_ends();
    EXPECT_FALSE(plays());
    const f64 seconds = std::chrono::duration<f64>(Clock::now() - begin).count();
    EXPECT_GT(seconds, 1.5);
    await("the window has gone", [] { return !movie_window(); });

    EXPECT_EQ(video::play_file(folder + "/long.wmv"), 0);
    await("the long movie has a window", [] { return movie_window() != nullptr; });
    close(movie_window());
    await("closing the window ends the movie", [&] { return !plays() && !movie_window(); });

    EXPECT_EQ(video::play_file(folder + "/long.wmv"), 0);
    await("it plays again", [] { return movie_window() != nullptr; });
    // A failed expectation here does not change the exit code of this process, so the missing line
    // is what tells the parent test.
    if (!testing::Test::HasFailure()) {
        std::fputs("All is as it should be\n", stderr);
    }
    close(gpu::game_window());
    // This never comes true; it keeps the function from returning before the closed window ends
    // the process.
    await("the program ends", [] { return false; });
}

class MovieWindow : public GuestTest {};

TEST_F(MovieWindow, PlaysBesideTheGameUntilItIsClosed) {
    const VirtualDisplay display;
    if (!std::getenv("DISPLAY")) {
        GTEST_SKIP() << "no X display";
    }
    // The windows' thread never ends: that needs another process, which begins this test once more.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    constexpr char films[] = "TEST_FILMS";
    std::optional<TemporaryFolder> folder;
    // The second process runs this test from the top and inherits the variable, so it uses the
    // films already made. The folder belongs to the first process alone, which removes it at the
    // end.
    if (!std::getenv(films)) {
        folder.emplace();
        make_film(folder->path / "SHORT.WMV", "320 240 25 2");
        make_film(folder->path / "long.wmv", "64 48 5 600");
        setenv(films, folder->path.c_str(), 1);
    }
    EXPECT_EXIT(watch_movies(std::getenv(films)), testing::ExitedWithCode(0),
                "waited .*for the video.*\n(.*\n)*.*should be\n(.*\n)*.*window closed");
    // A repeated run in this process would otherwise look for films in a folder that is gone.
    unsetenv(films);
}

}  // namespace
