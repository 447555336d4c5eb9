// The rows of the settings menus: what they show, and what a step changes.
#include "app/settings_rows.h"

#include "app/display_modes.h"
#include "support/input_test.h"

namespace {

using app::rows::Row;

// Checks the rows of the settings menus against the settings behind them. A test finds a row by
// its label, moves it with step() and compares the text the row then shows. All of this works on
// the one object that app::settings() hands out, so within a test a step starts from what the
// lines before it left.
class SettingsRowsTest : public testing::Test, protected InputDesk {
  protected:
    // Takes the first match in page order and passes over rows of other kinds with the same label.
    // An unknown label fails the test, but a reference must still be returned, so later checks
    // then speak of the first row of page 0.
    static const Row& row(const std::string& label) {
        for (u32 page = 0; page < app::rows::page_count; ++page) {
            for (const Row& each : app::rows::rows_of(page)) {
                if (each.label == label && each.kind == app::rows::Kind::setting) {
                    return each;
                }
            }
        }
        ADD_FAILURE() << "no page shows " << label;
        return app::rows::rows_of(0)[0];
    }
    static std::string value(const std::string& label) { return app::rows::value_text(row(label)); }
    static std::string step(const std::string& label, s32 way) {
        app::rows::take_step(row(label), way);
        return value(label);
    }
};

TEST_F(SettingsRowsTest, EverySettingCanBeChanged) {
    for (u32 page = 0; page < app::rows::page_count; ++page) {
        for (const Row& each : app::rows::rows_of(page)) {
            const std::string label = each.label;
            if (each.kind == app::rows::Kind::setting && label != "Resolution") {  // without a display there is one
                const std::string before = value(label);
                // The step down is tried only if the step up left the text as it was, so a setting
                // already at its upper end passes too.
                EXPECT_TRUE(step(label, 1) != before || step(label, -1) != before) << label;
            }
        }
    }
}

TEST_F(SettingsRowsTest, Values) {
    app::Settings& settings = app::settings();
    // 82 lies between two stops: a step goes to the next multiple of five, 85 or 80, not to 87 or
    // 77.
    settings.fov = 82;
    EXPECT_EQ(step("Field of view", 1), "85%");
    settings.fov = 82;
    EXPECT_EQ(step("Field of view", -1), "80%");
    // 80 is the lowest value, and a step down stays there instead of going round.
    EXPECT_EQ(step("Field of view", -1), "80%");
    settings.render_max_height = 0;
    EXPECT_EQ(value("Max render height"), "No limit");
    EXPECT_EQ(step("Max render height", 1), "120 lines");
    EXPECT_EQ(value("Sharpen"), "Off");
    settings.brightness = settings.deadzone_left = 0;
    EXPECT_EQ(value("Brightness"), "0");
    EXPECT_EQ(value("Left stick deadzone"), "0%");
    // 4 has no name of its own and shows as a bare number. A step down still finds Stereo, and the
    // next one goes round to 5.1 surround.
    settings.speakers = 4;
    EXPECT_EQ(value("Speakers"), "4");
    EXPECT_EQ(step("Speakers", -1), "Stereo");
    EXPECT_EQ(step("Speakers", -1), "5.1 surround");
    EXPECT_EQ(step("Sneak toggle button", 1), "A");
    EXPECT_EQ(step("Sneak toggle button", -1), "None");
    EXPECT_EQ(step("Sneak toggle button", -1), "RThumb");
    EXPECT_EQ(step("Display mode", -1), "Fullscreen");
    settings.width = 0;
    EXPECT_EQ(value("Resolution"), "Desktop");
}

TEST_F(SettingsRowsTest, APadAloneDoesNotSwitchItselfOff) {
    app::key_was_pressed = false;
    EXPECT_EQ(step("Use controller", 1), "On") << "nothing else could switch it on again";
    press(platform::key::Enter);
    EXPECT_EQ(step("Use controller", 1), "Off");
    // The row is at Off now, and switching on needs no key press.
    app::key_was_pressed = false;
    EXPECT_EQ(step("Use controller", 1), "On");
}

TEST_F(SettingsRowsTest, TheAspectWaitsForTheNextStart) {
    EXPECT_EQ(step("Aspect ratio", 1), "16:9 (next start)");
    EXPECT_EQ(app::boot_aspect(), app::Aspect4To3);
    step("Aspect ratio", -1);

    app::start_page_is_open = true;  // the game has not begun
    EXPECT_EQ(step("Aspect ratio", 1), "16:9");
    EXPECT_EQ(app::boot_aspect(), app::Aspect16To9);
    app::start_page_is_open = false;
    app::set_boot_aspect(app::Aspect4To3);
}

TEST_F(SettingsRowsTest, OffersTheSizesThatFit) {
    // 1600x900 comes twice but is offered once, and 320x240 is left out although it is 4:3.
    // 1280x1024 has neither shape, so only the stretched list can take it: 3 + 5 + 1 = 9 sizes.
    const platform::DisplaySizes display{{1920, 1080},
                                         {{1920, 1080}, {1600, 900}, {1600, 900}, {1280, 1024}, {320, 240}}};
    using Sizes = std::vector<platform::WindowSize>;
    EXPECT_EQ(app::window_sizes_of(app::Aspect16To9, display), (Sizes{{1920, 1080}, {1600, 900}, {1280, 720}}));
    EXPECT_EQ(app::window_sizes_of(app::Aspect4To3, display),
              (Sizes{{1440, 1080}, {1280, 960}, {1024, 768}, {800, 600}, {640, 480}}));
    EXPECT_EQ(app::window_sizes_of(app::AspectStretch, display).size(), 9u);
}

TEST_F(SettingsRowsTest, DefaultsOfAPageLeaveTheOthersAlone) {
    app::Settings& settings = app::settings();
    settings.fov = 120;
    settings.aspect = app::Aspect16To9;
    settings.width = 640;
    settings.keys[app::KeySneak] = 'X';
    settings.pad_map[app::PadA] = app::PadB;
    app::rows::set_defaults(0);
    EXPECT_EQ(settings.fov, 100u);
    EXPECT_EQ(settings.width, 1920u);
    EXPECT_EQ(settings.aspect, app::Aspect16To9);
    EXPECT_EQ(settings.keys[app::KeySneak], u32{'X'});
    // Asking also clears the request, so the check after the next set_defaults() sees only what
    // that call did.
    EXPECT_TRUE(app::take_display_request());
    app::rows::set_defaults(2);
    EXPECT_FALSE(app::take_display_request()) << "the window stays as it is";
    EXPECT_EQ(settings.keys[app::KeySneak], platform::key::CapsLock);
    EXPECT_EQ(settings.pad_map[app::PadA], app::PadA);
    app::rows::set_defaults(7);
}

TEST_F(SettingsRowsTest, HidesWhatMakesNoSense) {
    app::Settings& settings = app::settings();
    EXPECT_TRUE(app::rows::is_shown(row("Render scale")));
    settings.internal_height = 960;
    EXPECT_FALSE(app::rows::is_shown(row("Render scale")));
    EXPECT_FALSE(app::rows::is_shown(row("Cutscene bars (16:9)")));
    // Disabled is a separate answer from hidden: this one follows the bloom switch.
    EXPECT_FALSE(app::rows::is_enabled(row("Bloom strength")));
    settings.bloom = true;
    EXPECT_TRUE(app::rows::is_enabled(row("Bloom strength")));
    EXPECT_EQ(app::rows::help_line(row("Frame rate")), nullptr);
    settings.fps_limit = 144;
    EXPECT_NE(app::rows::help_line(row("Frame rate")), nullptr);
}

TEST_F(SettingsRowsTest, TheGamesMenusShowSomeOfThem) {
    constexpr struct {
        u32 page, count;
        const char *first, *last;
    } cases[] = {{0, 3, "Cutscene fast-forward", "Cutscene bars (16:9)"},
                 {1, 14, "Display mode", "FPS counter"},
                 {2, 13, "Use controller", "Movement keys pace"},
                 {3, 0, "", ""}};
    for (const auto& [page, count, first, last] : cases) {
        EXPECT_EQ(app::rows::game_row_count(page), count);
        EXPECT_STREQ(app::rows::game_row_label(page, 0), first);
        // Page 3 has no rows, and 0 - 1 in u32 would be 4294967295, so row 0 is asked for there.
        EXPECT_STREQ(app::rows::game_row_label(page, count ? count - 1 : 0), last);
        EXPECT_STREQ(app::rows::game_row_label(page, count), "");
        // This row number is one past the last: its label is empty, and a step on it has to be
        // tolerated.
        app::rows::game_row_step(page, count, 1);
    }
    app::rows::game_row_step(0, 1, -3);
    EXPECT_STREQ(app::rows::game_row_value(0, 1), "Off");
    EXPECT_FALSE(app::settings().intro_skip);
}

}  // namespace
