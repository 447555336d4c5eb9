// Key names, held keys, the wheel, and keys for bindings.
#include "app/keyboard_mouse.h"

#include "app/key_names.h"
#include "support/input_test.h"
#include "support/settings_file.h"

namespace key = platform::key;

TEST(KeyNameTest, NamesAndCodesAgree) {
    // Every code must give its name, and both spellings must give the code again: case does not
    // matter, and numbers may have leading zeros, as in "f01" and "0x000e2". A key without a name
    // of its own is called by its code in hex, such as 226 by "0xE2".
    const struct {
        s32 code;
        const char *name, *other_name;
    } cases[] = {{0, "none", ""},          {27, "Escape", "ESCAPE"}, {81, "Q", "q"},          {'7', "7", "7"},
                 {96, "Num0", "num0"},     {112, "F1", "f01"},       {123, "F12", "f12"},     {135, "F24", "F24"},
                 {0xFA, "0xFA", "0Xfa"},   {222, "Quote", "quote"},  {1, "Mouse1", "0x1"},    {13, "Enter", "0x0D"},
                 {226, "0xE2", "0x000e2"}, {105, "Num9", "num9"},    {144, "NumLock", "0x90"}};
    for (const auto& [code, name, other_name] : cases) {
        EXPECT_STREQ(app::name_of_key(static_cast<u32>(code)), name);
        EXPECT_EQ(app::key_of_name(name), code) << name;
        EXPECT_EQ(app::key_of_name(other_name), code) << other_name;
    }
    // These are refused with -1, for instance 0x100, which is 256 and no longer fits a byte. The
    // one exception is "0", the digit key, whose code is 48 and not 0.
    for (const char* name : {"F25", "F0", "0x100", "0x", "0", "#", "Mouse6", "F1x", "Spac"}) {
        EXPECT_EQ(app::key_of_name(name), name == std::string("0") ? '0' : -1) << name;
    }
    EXPECT_EQ(app::key_of_name(nullptr), 0);
}

class KeyboardMouseTest : public testing::Test, protected InputDesk {};

TEST_F(KeyboardMouseTest, KeysAreHeldWhileTheWindowHasTheFocus) {
    // W goes down and up before anybody asks, and must be reported once all the same. After 50 ms
    // that tap is over, while the mouse button, which was not released, is still held.
    press('W');
    press(key::Mouse1);
    release('W');
    EXPECT_TRUE(app::key_is_down('W')) << "nobody has looked yet";
    now += std::chrono::milliseconds(50);
    EXPECT_FALSE(app::key_is_down('W'));
    EXPECT_TRUE(app::key_is_down(key::Mouse1));
    // A code above 255 must not wrap around to the key in its low byte.
    EXPECT_FALSE(app::key_is_down(256 + key::Mouse1));
    EXPECT_TRUE(app::keys_play());

    // Losing the focus drops the held keys and also the motion that nobody has fetched yet;
    // otherwise both would act when the player comes back.
    move_mouse(3, 4);
    app::take_input_event({Type::focus_lost});
    EXPECT_FALSE(app::key_is_down(key::Mouse1));
    EXPECT_EQ(app::take_mouse_motion().x, 0);
    EXPECT_FALSE(app::keys_play());
}

TEST_F(KeyboardMouseTest, TheKeyboardPlaysWhenThereIsNoPad) {
    app::settings().keyboard_mouse = false;
    app::note_first_pad(true);
    EXPECT_FALSE(app::keys_play());
    app::note_first_pad(false);
    EXPECT_TRUE(app::keys_play());
    turn_wheel(-120);
    EXPECT_EQ(app::settings().move_mode, app::MoveWalk) << "so does the mouse";
    app::menu_is_open = true;
    EXPECT_FALSE(app::keys_play());
    app::note_first_pad(true);
}

TEST_F(KeyboardMouseTest, TheWheelStepsThePaceByWholeNotches) {
    const SettingsFile file;
    // A notch is 120. Two halves make the first step down; 500 is four notches with 20 left over,
    // and the pace stops at running however many follow.
    turn_wheel(-60);
    EXPECT_EQ(app::settings().move_mode, app::MoveRun);
    turn_wheel(-60);
    EXPECT_EQ(app::settings().move_mode, app::MoveWalk);
    EXPECT_EQ(file.line("move_mode"), "move_mode = 1");
    turn_wheel(500);
    EXPECT_EQ(app::settings().move_mode, app::MoveRun);
    EXPECT_EQ(file.line("move_mode"), "move_mode = 2");
    // With the file gone, its absence afterwards shows that a notch without effect writes no
    // settings.
    file.remove();
    turn_wheel(100);  // with the 20 left over one more notch, which changes nothing
    EXPECT_FALSE(std::filesystem::exists(file.path));

    app::menu_is_open = true;
    turn_wheel(-240);
    EXPECT_EQ(app::settings().move_mode, app::MoveRun);
}

TEST_F(KeyboardMouseTest, ThePlayerChoosesAKeyForABinding) {
    u32 chosen = 99;
    app::key_capture_start(app::KeySneak);
    EXPECT_EQ(app::key_capture_binding(), app::KeySneak);
    // F10 is not taken and does not end the waiting either: the mouse button after it is still
    // accepted. Taking the key ends the capture, so K goes nowhere.
    press(key::F10);
    EXPECT_FALSE(app::key_capture_take(chosen));
    press(key::Mouse4);
    EXPECT_TRUE(app::key_capture_take(chosen));
    EXPECT_EQ(chosen, key::Mouse4);
    EXPECT_EQ(app::key_capture_binding(), -1);
    press('K');
    EXPECT_FALSE(app::key_capture_take(chosen));

    // Escape clears a binding, which is reported as key 0. For PadStart it is taken as a key like
    // others.
    app::key_capture_start(app::KeySneak);
    press(key::Escape);
    EXPECT_TRUE(app::key_capture_take(chosen));
    EXPECT_EQ(chosen, 0u);
    app::key_capture_start(app::PadStart);
    press(key::Escape);
    EXPECT_TRUE(app::key_capture_take(chosen));
    EXPECT_EQ(chosen, key::Escape) << "or nothing would open the pause menu";

    app::key_capture_start(app::KeySneak);
    press('K');
    app::key_capture_cancel();
    EXPECT_FALSE(app::key_capture_take(chosen));

    app::key_capture_start(app::KeySneak);
    app::take_input_event({Type::focus_lost});
    app::take_input_event({Type::focus_gained});
    press(key::Mouse1);
    EXPECT_FALSE(app::key_capture_take(chosen)) << "it only led back to the window";

    app::key_capture_start(app::KeySneak);
    // Alt counts only when it is released with no other key in between. Enter spoils the first
    // try, so Alt has to be pressed and released once more.
    press(key::LeftSystem);
    press(key::Alt);
    EXPECT_FALSE(app::key_capture_take(chosen)) << "Tab may follow";
    press(key::Enter);
    release(key::Alt);
    EXPECT_FALSE(app::key_capture_take(chosen)) << "it has changed the window";
    press(key::Alt);
    release(key::Alt);
    EXPECT_TRUE(app::key_capture_take(chosen));
    EXPECT_EQ(chosen, key::Alt);
}
