// The rows of the settings menus: what they show, and what a step changes.
#include "app/settings_rows.h"

#include "app/display_modes.h"
#include "support/input_test.h"

namespace {

using app::rows::Id;
using app::rows::Row;

class SettingsRowsTest : public testing::Test, protected InputDesk {
  protected:
    static const Row& row(Id id) {
        for (u32 page = 0; page < app::rows::page_count; ++page) {
            for (const Row& each : app::rows::rows_of(page)) {
                if (each.id == id) {
                    return each;
                }
            }
        }
        ADD_FAILURE() << "no page shows setting " << static_cast<s32>(id) << " of app/settings_rows.h";
        static constexpr Row missing{app::rows::Kind::heading, Id::none, ""};
        return missing;
    }
    static std::string value(Id id) { return app::rows::value_text(row(id)); }
    static std::string step(Id id, s32 way) {
        app::rows::take_step(row(id), way);
        return value(id);
    }
};

TEST_F(SettingsRowsTest, EverySettingCanBeChanged) {
    for (s32 id = 0; id < static_cast<s32>(Id::count); ++id) {
        const Id each = static_cast<Id>(id);
        const std::string before = value(each);
        EXPECT_NE(before, "") << row(each).label;
        if (each != Id::resolution) {  // without a display there is one
            EXPECT_TRUE(step(each, 1) != before || step(each, -1) != before) << row(each).label;
        }
    }
}

TEST_F(SettingsRowsTest, Values) {
    app::Settings& settings = app::settings();
    settings.fov = 82;
    EXPECT_EQ(step(Id::field_of_view, 1), "85%");
    settings.fov = 82;
    EXPECT_EQ(step(Id::field_of_view, -1), "80%");
    EXPECT_EQ(step(Id::field_of_view, -1), "80%");
    settings.render_max_height = 0;
    EXPECT_EQ(value(Id::max_render_height), "No limit");
    EXPECT_EQ(step(Id::max_render_height, 1), "120 lines");
    EXPECT_EQ(value(Id::sharpen), "Off");
    settings.brightness = settings.deadzone_left = 0;
    EXPECT_EQ(value(Id::brightness), "0");
    EXPECT_EQ(value(Id::deadzone_left), "0%");
    settings.speakers = 4;
    EXPECT_EQ(value(Id::speakers), "4");
    EXPECT_EQ(step(Id::speakers, -1), "Stereo");
    EXPECT_EQ(step(Id::speakers, -1), "5.1 surround");
    EXPECT_EQ(step(Id::pad_sneak, 1), "A");
    EXPECT_EQ(step(Id::pad_sneak, -1), "None");
    EXPECT_EQ(step(Id::pad_sneak, -1), "RThumb");
    EXPECT_EQ(step(Id::display_mode, -1), "Fullscreen");
    settings.width = 0;
    EXPECT_EQ(value(Id::resolution), "Desktop");
}

TEST_F(SettingsRowsTest, TheAspectWaitsForTheNextStart) {
    EXPECT_EQ(step(Id::aspect, 1), "16:9 (next start)");
    EXPECT_EQ(app::boot_aspect(), app::Aspect4To3);
    step(Id::aspect, -1);

    app::start_page_is_open = true;  // the game has not begun
    EXPECT_EQ(step(Id::aspect, 1), "16:9");
    EXPECT_EQ(app::boot_aspect(), app::Aspect16To9);
    app::start_page_is_open = false;
    app::set_boot_aspect(app::Aspect4To3);
}

TEST_F(SettingsRowsTest, OffersTheSizesThatFit) {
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
    app::rows::set_defaults(2);
    EXPECT_EQ(settings.keys[app::KeySneak], platform::key::CapsLock);
    EXPECT_EQ(settings.pad_map[app::PadA], app::PadA);
    app::rows::set_defaults(7);
}

TEST_F(SettingsRowsTest, HidesWhatMakesNoSense) {
    app::Settings& settings = app::settings();
    EXPECT_TRUE(app::rows::is_shown(row(Id::render_scale)));
    settings.internal_height = 960;
    EXPECT_FALSE(app::rows::is_shown(row(Id::render_scale)));
    EXPECT_FALSE(app::rows::is_shown(row(Id::cutscene_bars)));
    EXPECT_FALSE(app::rows::is_enabled(row(Id::bloom_strength)));
    settings.bloom = true;
    EXPECT_TRUE(app::rows::is_enabled(row(Id::bloom_strength)));
    EXPECT_EQ(app::rows::help_line(row(Id::frame_rate)), nullptr);
    settings.fps_limit = 144;
    EXPECT_NE(app::rows::help_line(row(Id::frame_rate)), nullptr);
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
        EXPECT_STREQ(app::rows::game_row_label(page, count ? count - 1 : 0), last);
        EXPECT_STREQ(app::rows::game_row_label(page, count), "");
        app::rows::game_row_step(page, count, 1);
    }
    app::rows::game_row_step(0, 1, -3);
    EXPECT_STREQ(app::rows::game_row_value(0, 1), "Off");
    EXPECT_FALSE(app::settings().intro_skip);
}

}  // namespace
