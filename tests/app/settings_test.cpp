// The settings file: what it says, who else changes it, and what becomes of a damaged one.
#include "app/settings.h"

#include <algorithm>
#include <cstdlib>
#include <future>
#include <random>
#include <vector>

#include "app/settings_file.h"
#include "support/input_test.h"
#include "support/settings_file.h"

namespace {

// Follows the settings from the text of a file into app::settings() and back to the disk. A test
// puts a SettingsFile in place, looks at the settings it gave, then changes either side and lets
// save_settings() or poll_settings() bring them together. Writing is a queue of its own, which
// runtime::finish_writing() waits for, and time is a clock that the tests move by hand. The
// environment, the log and the rights of the file are shared with the whole process or disk, so
// tests that touch them keep to a strict order.
class SettingsTest : public testing::Test, protected InputDesk {
  protected:
    /// Lets the program look at the file again.
    static void poll() {
        // The clock moves first, so that a poll that goes by the time is due.
        now += std::chrono::seconds(1);
        app::poll_settings();
        // A poll may lead to writing; waiting here leaves the file settled for the checks that
        // follow.
        runtime::finish_writing();
    }
};

// The name must be one of setting_keys(), because the result of the search is dereferenced without
// a look at the end.
const app::SettingKey& key_of(std::string_view name) {
    return *std::ranges::find(app::setting_keys(), name, &app::SettingKey::name);
}

TEST_F(SettingsTest, TheFirstStartWritesAFileOfAllSettings) {
    // Capturing has to begin before the file object is built, as that is when the line about the
    // new file is logged.
    testing::internal::CaptureStderr();
    const SettingsFile file;
    EXPECT_TRUE(testing::internal::GetCapturedStderr().ends_with(file.path.string() + " (new, defaults)\n"));
    const std::string text = file.read();
    EXPECT_TRUE(text.starts_with("# Corvel Quennick and the Aurelith's Doraz (velkinrun) settings"));
    EXPECT_NE(text.find("\n\n# field of view, % of the game's\nfov = 100\n\n"), text.npos);
    EXPECT_NE(text.find("\nkey_a = 'Space'\nkey_b = 'E'\n"), text.npos);
    EXPECT_TRUE(text.ends_with("\npad_sneak = 'none'\n"));
}

TEST_F(SettingsTest, DefaultKeysLieUnderTheSameFingersOnEachKeyboard) {
    auto& keys = app::settings().keys;
    // Gives the letter that a French keyboard has in the place of an English one: W becomes Z, and
    // A and Q change places. Other codes pass through, which is why Escape stays.
    const auto french = [](u8 code) {
        return code == 'W' ? u8{'Z'} : code == 'A' ? u8{'Q'} : code == 'Q' ? u8{'A'} : code;
    };
    app::set_default_keys(french);
    EXPECT_EQ(keys[app::KeyMoveForward], 'Z') << "French";
    EXPECT_EQ(keys[app::KeyMoveLeft], 'Q');
    EXPECT_EQ(keys[app::PadWhite], 'A');
    EXPECT_EQ(keys[app::PadStart], platform::key::Escape);
    // D would become E here, but E is already the default of another key, so the move right keeps
    // D.
    app::set_default_keys([](u8 code) { return code == 'D' ? u8{'E'} : code; });
    EXPECT_EQ(keys[app::KeyMoveRight], 'D') << "no key does two things";

    app::set_default_keys(french);
    // The keys are still the untouched French defaults, so they are replaced by those of the
    // present keyboard. Further down a single key set to F is enough to keep the whole set.
    app::meet_keyboard();
    EXPECT_EQ(keys[app::KeyMoveForward], 'W') << "the player has changed to an English one";
    app::set_default_keys(french);
    keys[app::PadA] = 'F';
    app::meet_keyboard();
    EXPECT_EQ(keys[app::KeyMoveForward], 'Z') << "he has chosen keys";
}

TEST_F(SettingsTest, ReadsValuesAsPlayersWriteThem) {
    // Numbers out of range go to the nearest limit, so 70 gives 80, and the twenty nines give 130.
    // Hexadecimal is read, and digits count up to the first other character: 110abc is 110, while
    // abc has none and leaves 100.
    constexpr struct {
        const char* name;
        const char* line;  // behind the name
        const char* value;
    } cases[] = {
        {"fov", " = 90", "90"},
        {"fov", "=-5", "130"},
        {"fov", "= 70 # narrow", "80"},
        {"fov", "= 0x64", "100"},
        {"fov", "= 99999999999999999999", "130"},
        {"fov", "= 110abc", "110"},
        {"fov", "= abc", "100"},
        {"vsync", "= false\r", "false"},
        {"vsync", "= 0", "false"},
        {"vsync", "= False", "true"},
        {"aspect", "= '16:9'", "'16:9'"},
        {"aspect", "= \"16:9\"", "'16:9'"},
        {"aspect", "= STRETCH", "'stretch'"},
        {"display_mode", "= borderless # covers all", "'borderless'"},
        {"display_mode", "= 'borderless' # covers all", "'windowed'"},
        {"fps_limit", "= 144", "144"},
        {"fps_limit", "= 60", "0"},
        {"fps_limit", "= 1000", "0"},
        {"fps_limit", "= 'Unlocked'", "'unlocked'"},
        {"pad_a", "= rthumb", "'RThumb'"},
        {"pad_a", "= none", "'A'"},
        {"pad_sneak", "= LT", "'LT'"},
        {"pad_sneak", "= None", "'none'"},
        {"key_start", "= f12", "'F12'"},
        {"key_start", "=", "'none'"},
        {"key_start", "= Hyper", "'Escape'"},
    };
    for (const auto& [name, line, value] : cases) {
        // The two lines in front are no valid settings and must not stop the reading. Each case
        // starts from the defaults again: abc gives 100, not the 110 of the case before it.
        const SettingsFile file(std::string("no setting\n unknown = 5\n") + name + line + "\n");
        EXPECT_EQ(app::format_setting(app::settings(), key_of(name)), value) << name << line;
    }
}

TEST_F(SettingsTest, NamesAWrongValueInTheLog) {
    testing::internal::CaptureStderr();
    // The second fov is wrong, so the 110 of the line above it stays, not the default of 100. The
    // width behind it is still read.
    const SettingsFile file("fov = 110\nfov = 'wide'\nwidth = 800\n");
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_NE(log.find("fov = 'wide' not understood, kept 110\n"), log.npos) << log;
    EXPECT_EQ(app::settings().width, 800u);
}

TEST_F(SettingsTest, TheEnvironmentWinsAndStaysOutOfTheFile) {
    // The variables must be set before the file is loaded. They are removed straight after, yet
    // their values go on ruling this run, as the later poll shows.
    setenv("RECOMP_FOV", "120", 1);
    // One variable sets two settings, and each is limited by itself: 800 is taken, 99999 becomes
    // 16384.
    setenv("RECOMP_WINDOW_SIZE", "800x99999", 1);
    const SettingsFile file("fov = 90\nwidth = 1000\nheight = 700\n");
    unsetenv("RECOMP_FOV");
    unsetenv("RECOMP_WINDOW_SIZE");
    app::Settings& settings = app::settings();
    EXPECT_EQ(settings.fov, 120u);
    EXPECT_EQ(settings.width, 800u);
    EXPECT_EQ(settings.height, 16384u);

    settings.sharpen = 20;
    app::save_settings();
    // The file keeps its own 90, not the 120 in use; only the sharpening that was really changed
    // is written.
    EXPECT_EQ(file.line("fov"), "fov = 90");
    EXPECT_EQ(file.line("width"), "width = 1000");
    EXPECT_EQ(file.line("sharpen"), "sharpen = 20");
    file.write("fov = 95\nheight = 600\nsharpen = 40\n");
    poll();
    EXPECT_EQ(settings.fov, 120u);
    EXPECT_EQ(settings.height, 16384u);
    EXPECT_EQ(settings.sharpen, 40u);
}

TEST_F(SettingsTest, TakesOverWhatOthersWrite) {
    const SettingsFile file("brightness = 60\ncontrast = 70\n");
    app::Settings& settings = app::settings();
    poll();
    // Takes away any request left from loading, so that the one checked below comes from the new
    // width and aspect.
    app::take_display_request();

    file.write("brightness = 65\nwidth = 1280\naspect = stretch\n");
    poll();
    EXPECT_EQ(settings.brightness, 65u);
    EXPECT_EQ(settings.contrast, 70u) << "the line is gone, the setting stays";
    EXPECT_EQ(settings.aspect, app::AspectStretch);
    EXPECT_EQ(app::boot_aspect(), app::Aspect4To3) << "until the next start";
    EXPECT_TRUE(app::take_display_request());

    // Somebody edits the file while the player changes something else: both are kept.
    file.write("brightness = 5\nbloom = true\n");
    // There is no poll between the edit and the saving, so save_settings() itself has to take in
    // the foreign lines before it writes.
    settings.contrast = 15;
    app::save_settings();
    EXPECT_EQ(file.line("bloom"), "bloom = true");
    EXPECT_EQ(settings.brightness, 5u);
    EXPECT_EQ(file.line("contrast"), "contrast = 15");

    testing::internal::CaptureStderr();
    poll();
    EXPECT_EQ(testing::internal::GetCapturedStderr(), "") << "its own writing is no news";
    // A missing file is no reason to go back to defaults: the contrast stays at 15.
    file.remove();
    poll();
    EXPECT_EQ(settings.contrast, 15u);
}

TEST_F(SettingsTest, NoPictureWaitsForTheDisk) {
    const SettingsFile file("fov = 90\n");
    std::promise<void> disk;
    // This job holds up the writing queue until the promise is kept, so the saving below stays
    // waiting behind it.
    runtime::write_later([&] { disk.get_future().wait(); });
    app::settings().fov = 95;
    app::save_settings();
    now += std::chrono::seconds(1);
    // The fixture's poll() would wait for the queue and never return, as the disk is released only
    // further down. The poll must not read the old 90 back over the 95 either.
    app::poll_settings();
    EXPECT_EQ(app::settings().fov, 95u);
    EXPECT_EQ(std::filesystem::file_size(file.path), 9u) << "still the old one";
    disk.set_value();
    EXPECT_EQ(file.line("fov"), "fov = 95");
}

TEST_F(SettingsTest, ASlowDiskGetsManyChangesAtOnce) {
    const SettingsFile file("fov = 90\n");
    std::promise<void> disk;
    runtime::write_later([&] { disk.get_future().wait(); });
    // Saves nine times, for 91 to 99, and leaves the loop with 100, which is not saved yet.
    for (app::settings().fov = 91; app::settings().fov < 100; ++app::settings().fov) {
        app::save_settings();
    }
    // The rights are taken away while the queue is held, so a failed attempt gives one log line,
    // and a single line proves that the nine savings became one write.
    std::filesystem::permissions(file.path, std::filesystem::perms::owner_read);  // each attempt is logged
    testing::internal::CaptureStderr();
    disk.set_value();
    runtime::finish_writing();
    const std::string log = testing::internal::GetCapturedStderr();
    EXPECT_EQ(std::ranges::count(log, '\n'), 1) << log;
    std::filesystem::permissions(file.path, std::filesystem::perms::owner_all);
    app::save_settings();
    EXPECT_EQ(file.line("fov"), "fov = 100");
}

TEST_F(SettingsTest, KeepsTheOldFileWhenTheNewOneCannotBeWritten) {
    const SettingsFile file("fov = 90\n");
    // The new text goes into this draft beside the file first. A directory of the same name makes
    // that fail, and the old file stays whole.
    const std::filesystem::path draft = file.path.string() + ".tmp";
    std::filesystem::create_directory(draft);
    app::settings().fov = 95;
    app::save_settings();
    EXPECT_EQ(file.read(), "fov = 90\n");
    std::filesystem::remove(draft);
    // Removing the obstacle is not enough: the answer stays false until a saving succeeds.
    EXPECT_FALSE(app::settings_are_kept());

    using std::filesystem::perms;
    // On POSIX systems a rename over a file does not need write permission on that file, so a
    // draft alone would not respect this wish.
    std::filesystem::permissions(file.path, perms::owner_read);
    app::save_settings();
    EXPECT_EQ(file.read(), "fov = 90\n") << "its owner wants it to stay so";
    EXPECT_FALSE(app::settings_are_kept());

    std::filesystem::permissions(file.path, perms::owner_read | perms::owner_write);
    app::save_settings();
    EXPECT_EQ(file.line("fov"), "fov = 95");
    EXPECT_TRUE(app::settings_are_kept());
    EXPECT_FALSE(std::filesystem::exists(draft));
}

/// Does one of many things to a line that a full disk, a bad editor or a cat on the keyboard may do.
std::string damaged(std::string line, std::mt19937& random) {
    // The limit must not be 0, as it divides. The lines passed in hold at least a name and an
    // equals sign.
    const auto below = [&](size_t limit) { return static_cast<size_t>(random()) % limit; };
    switch (below(8)) {
        case 0:
            line.resize(below(line.size()));
            break;
        case 1:
            // The set top bit makes this a byte outside ASCII.
            line[below(line.size())] = static_cast<char>(random() | 0x80);
            break;
        case 2:
            line.insert(below(line.size()), below(5000), static_cast<char>(random()));
            break;
        case 3:
            line.assign(below(300), '\0');
            break;
        case 4:
            line.replace(line.find('=') + 1, line.npos, " = '#\"%s%n");
            break;
        case 5:
            // Two 32-bit numbers side by side have up to 20 digits, which can be more than 64 bits
            // hold.
            line.replace(line.find('=') + 1, line.npos, std::to_string(random()) + std::to_string(random()));
            break;
        case 6:
            // The generator is passed by value, so the caller's does not move on here.
            std::ranges::generate(line, random);
            break;
        default:
            line.clear();
    }
    // A line break made by the damage would split the line, and its rest could pass for a setting
    // of its own and spoil a sound one.
    std::ranges::replace(line, '\n', '\r');
    return line;
}

TEST_F(SettingsTest, DamageLosesNoOtherSettings) {
    constexpr u32 files = 500;
    // The fixed seed gives the same damage in each run, so a failure can be repeated.
    std::mt19937 random(1);
    app::Settings wanted;
    for (const app::SettingKey& key : app::setting_keys()) {  // others than at first
        const bool was_on = app::format_setting(wanted, key) == "true";
        // Each setting is offered all seven values and keeps the last one it understands; for a
        // switch that is the opposite of its start.
        for (const char* value : {"Y", "tritanopia", "stretch", "fullscreen", "30", "31", was_on ? "false" : "true"}) {
            app::parse_setting(wanted, key, value);
        }
    }

    testing::internal::CaptureStderr();
    for (u32 i = 0; i < files; ++i) {
        std::string text;
        // Only the undamaged settings are compared, as a damaged line may leave its own setting at
        // some other value.
        std::vector<const app::SettingKey*> sound;
        for (const app::SettingKey& key : app::setting_keys()) {
            std::string line = std::string(key.name) + " = " + app::format_setting(wanted, key);
            if (random() % 6 == 0) {
                line = damaged(line, random);
            } else {
                sound.push_back(&key);
            }
            text += line + "\n";
        }
        const SettingsFile file(text);
        for (const app::SettingKey* const key : sound) {
            ASSERT_EQ(app::format_setting(app::settings(), *key), app::format_setting(wanted, *key))
                << key->name << " in file " << i;
        }
    }
    // Throws away the many complaints about damaged lines, which would otherwise fill the test's
    // output.
    testing::internal::GetCapturedStderr();
}

}  // namespace
