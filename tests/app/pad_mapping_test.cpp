// From the host pad, the keyboard and the mouse to what the game reads.
#include "app/pad_mapping.h"

#include "support/input_test.h"

using app::PadState, app::PadStick;
namespace key = platform::key;
using namespace std::chrono_literals;

class PadMappingTest : public testing::Test, protected InputDesk {
  protected:
    // This runs before the destructor of InputDesk. Sneaking and the motion of the mouse are kept
    // by the app, so without this last picture they would reach into the next test.
    ~PadMappingTest() override {
        settings.keys[app::KeySneak] = 'N';
        app::menu_is_open = true;
        map({});  // ends sneaking, as any new key does, and the mouse comes to rest
    }

    // Sends one picture through the mapping and returns what the game would read. The pad is a
    // copy, so a test can pass the same state again. A pad that does not lead gets nothing from
    // the keyboard.
    static PadState map(PadState pad, bool leads = true) {
        app::map_pad(leads, pad);
        return pad;
    }

    /// Reads some pictures more: a tap lasts for a moment, and so does the pause behind it.
    static void map_on(PadState pad = {}) {
        for (int picture = 0; picture < 3; ++picture) {
            now += 50ms;
            map(pad);
        }
    }

    // Binds the key to sneaking and lets the game see it down and up in two pictures, with no time
    // between them. The binding stays changed afterwards.
    static PadState tap(u8 sneak_key) {
        app::settings().keys[app::KeySneak] = sneak_key;
        press(sneak_key);
        map({});
        release(sneak_key);
        return map({});
    }

    // Builds the expected and the given pads alike: set_inputs fills in the input wherever
    // PadState keeps it, so whole states can be compared.
    static PadState held(app::PadInput input, u8 value = 255) {
        PadState pad{};
        app::PadInputs inputs{};
        inputs[input] = value;
        app::set_inputs(pad, inputs);
        return pad;
    }

    // A reference to the settings of the app: an assignment such as settings = {} resets them for
    // the code under test, too.
    app::Settings& settings = app::settings();
};

TEST_F(PadMappingTest, SticksHaveDeadZonesAndAResponse) {
    // Dead zone and response are per cent. What lies beyond the dead zone is stretched to the full
    // range: with 50, a tilt of 24575 is three quarters of the way, half of the rest, and gives
    // 16383. A response of 200 doubles 10000 to 20000. The result is limited to a circle, so a
    // full diagonal gives 32767 / 1.414 = 23170 on each axis.
    const struct {
        u32 dead_zone, response;
        PadStick in, out;
    } cases[] = {
        {0, 100, {20000, -10000}, {20000, -10000}},
        {50, 100, {16000, 0}, {0, 0}},
        {50, 100, {32767, 0}, {32767, 0}},
        {50, 100, {0, -24575}, {0, -16383}},
        {0, 200, {10000, 0}, {20000, 0}},
        {0, 200, {-32768, -32768}, {-23170, -23170}},
        {0, 25, {32767, 0}, {8192, 0}},
    };
    for (const auto& [dead_zone, response, in, out] : cases) {
        settings.deadzone_left = settings.deadzone_right = dead_zone;
        settings.sensitivity_left = settings.sensitivity_right = response;
        // The number is passed on as leads: 0 is a pad that does not lead and 3 one that does.
        // Both must get the same treatment.
        for (const u32 port : {0, 3}) {
            const PadState pad = map({.left = in, .right = in}, port);
            EXPECT_NEAR(pad.left.x, out.x, 1);
            EXPECT_NEAR(pad.left.y, out.y, 1);
            EXPECT_EQ(pad.right, pad.left);
        }
    }
    settings = {};
    settings.invert_camera_x = settings.invert_camera_y = true;
    // Both axes are turned round, and the diagonal is shortened to the circle as above.
    EXPECT_EQ(map({.right = {32767, -32767}}).right, (PadStick{-23170, 23170}));
}

TEST_F(PadMappingTest, InputsReadOtherButtons) {
    settings.pad_map[app::PadA] = app::PadB;
    settings.pad_map[app::PadB] = app::PadA;
    settings.pad_map[app::PadStart] = app::PadRightTrigger;
    // An exchanged input keeps its analog value: B pressed to 77 arrives as A pressed to 77.
    EXPECT_EQ(map(held(app::PadB, 77)), held(app::PadA, 77));
    // Start is a plain button and the trigger has a range, so a limit decides: 30 is not yet a
    // press, 31 is one.
    EXPECT_EQ(map(held(app::PadRightTrigger, 30)).buttons, 0);
    EXPECT_EQ(map(held(app::PadRightTrigger, 31)).buttons, 0x10);

    settings.pad_map[app::PadStart] = 99;  // as the last one
    // Start now reads the right thumb button, which also still works for itself: 0x10 + 0x80 =
    // 0x90.
    EXPECT_EQ(map(held(app::PadRightThumb)).buttons, 0x90);
}

TEST_F(PadMappingTest, ThePadCanBeSwitchedOff) {
    settings.keyboard_mouse = false;
    settings.background_input = false;
    EXPECT_NE(map(held(app::PadA)), PadState{});
    // Without the focus the pad counts only if background_input allows it. Switching the
    // controller off silences it in either case, and then the keys play although keyboard_mouse is
    // off.
    app::take_input_event({Type::focus_lost});
    EXPECT_EQ(map(held(app::PadA)), PadState{});
    settings.background_input = true;
    EXPECT_NE(map(held(app::PadA)), PadState{});
    settings.controller = false;
    EXPECT_EQ(map(held(app::PadA)), PadState{});
    app::take_input_event({Type::focus_gained});
    EXPECT_TRUE(app::keys_play()) << "or nobody would";
}

TEST_F(PadMappingTest, KeysPressButtonsAndMove) {
    press(key::Space);
    press('W');
    press('D');
    // The keys win over the stick, which points down and is ignored. W and D together give a
    // diagonal of full length, 23170 on each axis.
    PadState pad = map({.left = {-5000, -32767}});
    EXPECT_EQ(pad.analog[app::PadA], 255);
    EXPECT_EQ(pad.left, (PadStick{23170, 23170}));
    // Keys go to the leading pad only; the others would otherwise copy the player.
    EXPECT_EQ(map({}, false), PadState{});

    settings.move_mode = app::MoveWalk;
    // Walking tilts the stick to 54 per cent: 23170 * 0.54 is about 12511.
    EXPECT_EQ(map({}).left, (PadStick{12511, 12511}));
    press('S');
    press('A');
    EXPECT_EQ(map({.left = {0, -32767}}).left, (PadStick{0, -32767}));  // the keys cancel each other
    app::menu_is_open = true;
    EXPECT_EQ(map({}), PadState{});
}

TEST_F(PadMappingTest, TheGameSeesTheShortestTapOnce) {
    constexpr auto picture = 100ms;  // ten a second
    // The key is down for 12 ms only, between two pictures of the game, so the tap has to be
    // remembered until the next one.
    const auto tap_and_wait = [](std::chrono::milliseconds wait) {
        press(key::Space);
        now += 12ms;
        release(key::Space);
        now += wait;
    };
    // The picture comes 100 ms after the press and must show the button, and the one after it must
    // not.
    tap_and_wait(picture - 12ms);
    EXPECT_EQ(map({}), held(app::PadA));
    now += picture;
    EXPECT_EQ(map({}), PadState{});

    tap_and_wait(1s);
    EXPECT_EQ(map({}), PadState{}) << "the game was busy for too long";
    app::menu_is_open = true;
    tap_and_wait(picture - 12ms);
    // The tap was made while the menu was open. It must not come out in the game once the menu has
    // closed.
    map({});
    now += picture;
    app::menu_is_open = false;
    EXPECT_EQ(map({}), PadState{}) << "this was for another menu";
}

TEST_F(PadMappingTest, AStepOfTheGameSeesATapBeforeALongPicture) {
    constexpr auto step = 40ms;
    map({});
    press(key::Space);
    now += 5ms;  // too short for a step
    // This picture already shows the key, but only 5 ms after the press. The press must therefore
    // outlast the release and still be there in the picture 80 ms later, or the steps of the game
    // would run without having seen it.
    map({});
    release(key::Space);
    now += 2 * step;
    EXPECT_EQ(map({}), held(app::PadA));  // for the steps that make up for it
    now += step;
    EXPECT_EQ(map({}), PadState{});
}

TEST_F(PadMappingTest, AQuickHandIsSeenAtThirtyPicturesASecond) {
    constexpr auto picture = 33333us;
    u32 presses = 0;
    bool was_pressed = false;
    // Sixty pictures are two seconds. The key is down for one picture and up for two, which makes
    // 20 presses, and each needs a picture without the button after it, or two presses would melt
    // into one.
    for (int i = 0; i < 60; ++i) {
        now += picture;
        if (i % 3 == 0) {  // ten times a second
            press(key::Space);
        } else {
            release(key::Space);
        }
        const bool is_pressed = map({}) == held(app::PadA);
        // Counts the change from released to pressed, not the pictures in which the button is
        // down.
        presses += is_pressed && !was_pressed;
        was_pressed = is_pressed;
    }
    EXPECT_EQ(presses, 20u);
}

TEST_F(PadMappingTest, KeysLeadThroughTheGamesMenus) {
    const auto let_go = [](u8 code) {
        release(code);
        map_on();
    };
    // Both keys go down before the menu of the game opens. A key keeps the meaning it had when it
    // was pressed, so opening the menu must not turn a held Escape into its back button.
    press(key::Up);
    press(key::Escape);
    EXPECT_EQ(map({}).right.y, 32767) << "they play as they are bound";
    app::game_menu_back = app::PadB;
    EXPECT_EQ(map({}).buttons, held(app::PadStart).buttons) << "and go on so until they are released";
    let_go(key::Up);
    let_go(key::Escape);
    EXPECT_EQ(map({}), PadState{});

    const struct {
        u8 key;
        app::PadInput input;
    } cases[] = {{key::Up, app::PadUp},    {key::Right, app::PadRight}, {key::Enter, app::PadA},
                 {key::Escape, app::PadB}, {key::Mouse1, app::PadA},    {key::Mouse2, app::PadB}};
    // The reverse of the case above: each key goes down in the menu and keeps its menu button
    // after the menu has closed, until it is let go. Only then is the menu opened again for the
    // next case.
    for (const auto& [code, input] : cases) {
        press(code);
        EXPECT_EQ(map({}), held(input)) << input;
        app::game_menu_back = app::PadNone;
        EXPECT_EQ(map({}), held(input)) << "the menu has closed under the key";
        let_go(code);
        EXPECT_EQ(map({}), PadState{});
        app::game_menu_back = app::PadB;
    }
    app::game_menu_confirm = app::PadB;
    press(key::Enter);
    EXPECT_EQ(map({}), held(app::PadB)) << "where B confirms";
    let_go(key::Enter);
    app::game_menu_confirm = app::PadA;

    // A set of bits, one for each pad input. With that of X set, the left mouse button presses X
    // instead of the button that confirms.
    app::game_menu_extras = 1u << app::PadX;
    press(key::Mouse1);
    EXPECT_EQ(map({}), held(app::PadX)) << "this page asks for it";
    let_go(key::Mouse1);
    EXPECT_EQ(map({}), PadState{});
    app::game_menu_extras = 0;

    press(key::Alt);
    press(key::Enter);  // changes the window
    EXPECT_EQ(map({}), PadState{});
    let_go(key::Alt);
    let_go(key::Enter);

    // 360 in all are three notches, which arrive at once. They must be dealt out as three presses
    // with a pause after each, for which 20 pictures of 40 ms leave time enough.
    turn_wheel(-240);
    turn_wheel(-120);
    u32 rows = 0;
    bool was_pressed = false;
    for (int picture = 0; picture < 20; ++picture) {
        now += 40ms;
        const bool is_pressed = map({}) == held(app::PadDown);
        rows += is_pressed && !was_pressed;
        was_pressed = is_pressed;
    }
    EXPECT_EQ(rows, 3) << "one for each notch, however fast the wheel turns";

    app::game_menu_lies_across = true;
    // The same notch that leads down in a list leads to the right here. It must not change the
    // pace either, which the check of move_mode shows.
    turn_wheel(-120);
    EXPECT_EQ(map({}), held(app::PadRight)) << "the answers stand side by side";
    map_on();
    EXPECT_EQ(settings.move_mode, app::MoveRun);
    app::game_menu_back = app::PadNone;
}

TEST_F(PadMappingTest, TheMouseIsTheRightStick) {
    // A long rest first, so that no earlier motion is part of the speed measured below.
    now += 1s;
    map({});
    move_mouse(8, -4);
    now += 4ms;
    EXPECT_EQ(map({.right = {0, 32767}}).right, (PadStick{0, 32767}));  // too early to measure
    now += 4ms;
    // 8 pixels in 8 ms are 1000 a second. A steady hand would get half the stick for that; this
    // first picture shows 65 per cent of it, about 10650, and half as much upwards for the 4
    // pixels. The mouse counts downwards, the stick upwards, hence the change of sign.
    const PadState pad = map({.right = {0, 32767}});
    EXPECT_NEAR(pad.right.x, 32767 * 0.65 / 2, 1);  // 1000 pixels a second
    EXPECT_NEAR(pad.right.y, 32767 * 0.65 / 4, 1);

    settings.mouse_invert_y = true;
    now += 1ms;
    EXPECT_NEAR(map({}).right.y, -pad.right.y, 1);
    // After 48 ms without a report the mouse is at rest and the stick is centred.
    for (int i = 0; i < 6; ++i) {
        now += 8ms;
        map({});
    }
    EXPECT_EQ(map({}).right, PadStick{});
    press(key::Left);
    EXPECT_EQ(map({}).right, (PadStick{-32767, 0}));
    release(key::Left);
    now += 60ms;
    map({});
    // A few pixels after a rest do not take the camera from a pad stick that is fully tilted. With
    // the stick centred, or tilted by no more than 8000, the mouse does lead.
    move_mouse(3, 0);
    now += 16ms;
    EXPECT_EQ(map({.right = {0, 32767}}).right, (PadStick{0, 32767})) << "the table has been knocked";
    EXPECT_GT(map({}).right.x, 0);
    EXPECT_GT(map({.right = {-8000, 0}}).right.x, 0) << "a worn stick of a pad that lies there";

    // While the keys are switched off and a pad is there, motion is thrown away and not saved up;
    // 10000 pixels would otherwise swing the camera round when they are switched on.
    settings.keyboard_mouse = false;
    app::note_first_pad(true);
    move_mouse(10'000, 10'000);
    map({});
    now += 8ms;
    settings.keyboard_mouse = true;
    EXPECT_EQ(map({}).right, PadStick{}) << "the mouse has moved for somebody else";
}

TEST_F(PadMappingTest, AHandMayRestOnTheMouse) {
    settings.mouse_sensitivity = 10;
    const auto move = [](s32 way) {
        move_mouse(way, 0);
        now += 50ms;
        return map({}).right.x;
    };
    // Two pixels to and fro never add up to more than 2, and 1 + 1 after them makes 2 as well: no
    // turn. The next 2 in the same direction make 4, and from there on each slow move must count.
    for (int i = 0; i < 20; ++i) {
        ASSERT_EQ(move(i % 2 ? -2 : 2), 0) << "it trembles";
    }
    EXPECT_EQ(move(1), 0);
    EXPECT_EQ(move(1), 0);
    for (int i = 0; i < 20; ++i) {
        ASSERT_GT(move(2), 0) << "it moves the mouse slowly";
    }
}

TEST_F(PadMappingTest, AFlickOfTheMouseMayBeginJustBeforeAPicture) {
    const auto rest = [] {
        for (int i = 0; i < 10; ++i) {
            now += 50ms;
            map({});
        }
    };
    const auto move = [](s32 way) {
        now += 10ms;
        move_mouse(way, 0);
        now += 6ms;
        return map({}).right.x;
    };
    rest();
    // The measure for the check below: 20 pixels within one picture.
    const s16 turn = move(20);
    rest();
    // One pixel alone may be a tremble and is held back, but not lost: with the 19 that follow it
    // makes 20 and gives the same turn as the whole flick.
    EXPECT_EQ(move(1), 0);
    EXPECT_EQ(move(19), turn);
}

TEST_F(PadMappingTest, ASlowMouseMovesEvenlyOnFastScreens) {
    constexpr int report_time = 8, picture_time = 7;  // ms
    // The mouse reports 8 pixels every 8 ms, 1000 a second, while a picture comes every 7 ms. The
    // picture at 7 ms thus finds no new report. The tilt must stay at one half all the same; the
    // first 200 ms are left to the smoothing and are hardly checked.
    for (int time = 0; time < 500; ++time) {
        now += 1ms;
        if (time % report_time == 0) {
            move_mouse(0, -report_time);
        }
        if (time % picture_time == 0) {
            const s16 tilt = map({}).right.y;
            EXPECT_NEAR(tilt, 32767 / 2, time < 200 ? 32767 : 1) << "one push must not bring the camera nearer twice";
        }
    }
}

TEST_F(PadMappingTest, AKeyAndAButtonToggleSneaking) {
    settings.pad_sneak = app::PadB;
    settings.keys[app::KeySneak] = 'H';
    const PadState full{.left = {32767, 0}};
    // Key and button go down in the same picture and count as one press; two would switch sneaking
    // on and off again. The button is taken from the game, and the stick is cut to 44 per cent,
    // 14417.
    press('H');
    PadState both = held(app::PadB);
    both.left = full.left;
    const PadState sneaking = map(both);
    EXPECT_TRUE(app::sneak_is_on());
    EXPECT_EQ(sneaking.analog[app::PadB], 0);
    EXPECT_EQ(sneaking.left.x, 14417);
    map(both);
    EXPECT_TRUE(app::sneak_is_on());
    release('H');
    map_on(both);
    press('H');
    map(both);
    EXPECT_TRUE(app::sneak_is_on()) << "the button is still held";
    release('H');
    // The button is released only here. Its next press is a new one and switches sneaking off.
    map_on(full);
    EXPECT_TRUE(app::sneak_is_on());
    EXPECT_EQ(map(both).left.x, 32767);
    EXPECT_FALSE(app::sneak_is_on());
}

TEST_F(PadMappingTest, NobodySneaksThroughMenus) {
    settings.pad_sneak = app::PadB;
    settings.move_mode = app::MoveSneak;
    map({});
    map(held(app::PadB));
    press('W');
    const PadStick slow = map({}).left;
    // W was already held when the menu opened, so it keeps its slow tilt. After a release, a new
    // press in the menu gives the full tilt, also past a stick that does not centre.
    app::game_menu_back = app::PadB;
    EXPECT_EQ(map({}).left, slow) << "the push with which he came shall lead to no other row";
    release('W');
    map_on({.left = {8000, 0}});  // a worn stick
    press('W');
    EXPECT_EQ(map({}).left, (PadStick{0, 32767})) << "a slow stick would lead to no other row";
    settings.sensitivity_left = 50;
    // In a menu the response is left out as well: a setting of 50 does not halve the tilt, not
    // even for a pad that does not lead. The button for sneaking goes through to the game there.
    EXPECT_EQ(map({.left = {32767, 0}}, false).left, (PadStick{32767, 0}));
    EXPECT_EQ(map(held(app::PadB)).analog[app::PadB], 255);
    settings.sensitivity_left = 100;
    app::game_menu_back = app::PadNone;
    EXPECT_EQ(map(held(app::PadB)).left, slow);
    // Without this the comparisons with slow would also hold if nothing had been slowed.
    EXPECT_LT(slow.y, 32767);
}

TEST_F(PadMappingTest, AFlightFollowsTheWholeStickAlsoWhenTheHeroSneaks) {
    settings.move_mode = app::MoveSneak;
    press('W');
    const PadStick slow = map({}).left;
    // While the hero does not walk, the slow pace of the keys and the sneaking of the pad are both
    // suspended, not ended: when he walks again, the full stick is slowed as before.
    app::hero_walks = false;
    const PadState full{.left = {0, 32767}};
    EXPECT_EQ(map({}).left, full.left);
    release('W');
    tap('H');
    ASSERT_TRUE(app::sneak_is_on());
    EXPECT_EQ(map(full).left, full.left);
    app::hero_walks = true;
    EXPECT_EQ(map(full).left, slow);
    EXPECT_LT(slow.y, full.left.y);
}

TEST_F(PadMappingTest, NobodySneaksForEver) {
    // Sets both settings that the checks below take away, then presses and releases the button
    // once. The empty picture before it makes sure that this is a new press.
    const auto sneak = [&] {
        settings.pad_sneak = app::PadB;
        settings.keyboard_mouse = true;
        map({});
        map(held(app::PadB));
        map({});
        return app::sneak_is_on();
    };
    EXPECT_TRUE(sneak());
    // Sneaking ends with the button that switches it, and likewise when the keyboard is switched
    // off while a pad is there.
    settings.pad_sneak = app::PadNone;
    map({});
    EXPECT_FALSE(app::sneak_is_on());
    EXPECT_TRUE(sneak());
    settings.keyboard_mouse = false;
    app::note_first_pad(true);
    map({});
    EXPECT_FALSE(app::sneak_is_on());
}

TEST_F(PadMappingTest, RumbleIsScaled) {
    const auto scale = [] {
        u16 left = 65535, right = 1000;
        app::scale_rumble(left, right);
        return std::pair<u32, u32>(left, right);
    };
    settings.vibration_strength = 50;
    app::pad_was_used_last = true;
    // Half of 65535 is rounded down to 32767.
    EXPECT_EQ(scale(), std::pair(32767u, 500u));
    press(platform::key::Mouse1);
    EXPECT_EQ(scale(), std::pair(0u, 0u)) << "the pad lies on the table";
    app::pad_was_used_last = true;
    settings.vibration_strength = 1000;
    // A strength above 100 counts as 100: the rumble is never made stronger than the game wants
    // it.
    EXPECT_EQ(scale(), std::pair(65535u, 1000u));
    settings.vibration = false;
    EXPECT_EQ(scale(), std::pair(0u, 0u));
}
