// The menus over the picture, operated by keyboard, mouse and pad, each alone.
#include "app/settings_overlay.h"

#include <imgui.h>
#include <imgui_internal.h>

#include "app/menu_input.h"
#include "app/multiworld.h"
#include "support/input_test.h"
#include "support/virtual_pad.h"

namespace {

namespace key = platform::key;

// Plays the menus without a window: events go in through give, tap and click, time passes by
// frames, and the results are read from the settings or from the triangles that draw_ui returns.
class SettingsOverlayTest : public testing::Test, protected InputDesk {
  protected:
    static constexpr u32 width = 1280, height = 720;

    SettingsOverlayTest() {
        app::init_ui();
        // The pace note and a notice are drawn without any menu. Both are cleared, or is_drawn
        // would be true from the start.
        app::g_pace_note = 0;
        app::show_notice("");
        app::draw_ui(width, height);  // the first frame of a size has its letters made
    }
    ~SettingsOverlayTest() override {
        // The menu is state of the app and outlasts the fixture; one left open would be closed by
        // the F10 of the next test instead of opened.
        if (is_drawn()) {
            tap(key::F10);
        }
    }

    /// Whether the frame shows anything.
    static bool is_drawn() {
        // Asking takes a picture of 16 ms: the menus move on with each call, just as they do in
        // frames.
        now += std::chrono::milliseconds(16);
        return app::draw_ui(width, height);
    }
    static void frames(u32 count) {
        while (count-- > 0) {
            is_drawn();
        }
    }
    // An event goes both to the record of held keys and to the menus. Tests that call
    // ui_takes_event alone want its answer, whether the game is to be kept from the event.
    static void give(const platform::InputEvent& event) {
        app::take_input_event(event);
        app::ui_takes_event(event);
    }
    /// Presses and releases a key, each long enough to be seen.
    static void tap(u8 code) {
        give({Type::key_down, code});
        frames(1);
        give({Type::key_up, code});
        frames(5);
    }
    static void tap(VirtualPad& pad, SDL_GameControllerButton button) {
        pad.set(button, true);
        frames(1);
        pad.set(button, false);
        frames(2);
    }
    // The last argument is how far the mouse itself has moved. With 0 only the cursor has another
    // place, as when the window changes around it.
    static void point_at(f32 x, f32 y, s32 way = 1) {
        give({Type::mouse_moved, key::None, way, 0, static_cast<s32>(x), static_cast<s32>(y)});
    }
    static void click(f32 x, f32 y) {
        point_at(x, y);
        // The menus learn here what lies under the cursor, before the button goes down.
        frames(1);
        tap(key::Mouse1);
    }
    /// Where the picture shows a settings row lit up.
    static ImRect lit_row() {
        // Starts inside out, so the first corner that is added sets all four sides. If no row is
        // lit it stays that way. The rows are found by their colour among all corners drawn, which
        // needs an open menu, as draw_ui gives nothing otherwise.
        ImRect row(FLT_MAX, FLT_MAX, -FLT_MAX, -FLT_MAX);
        const ImU32 light = ImGui::GetColorU32(ImGuiCol_HeaderHovered);
        const ImDrawData& menus = *app::draw_ui(width, height);
        for (int i = 0; i < menus.CmdListsCount; ++i) {
            for (const ImDrawVert& corner : menus.CmdLists[i]->VtxBuffer) {
                if (corner.col == light) {
                    row.Add(corner.pos);
                }
            }
        }
        return row;
    }
};

TEST_F(SettingsOverlayTest, TheKeyboardAlone) {
    EXPECT_FALSE(is_drawn());
    EXPECT_TRUE(app::ui_takes_event({Type::key_down, key::F10}));
    EXPECT_TRUE(is_drawn());
    EXPECT_TRUE(app::menu_is_open);
    EXPECT_TRUE(app::ui_takes_event({Type::key_down, 'X'}));
    frames(3);

    // The display modes form a ring: windowed, borderless, fullscreen. Right goes one on, two
    // steps to the left go back over windowed to fullscreen, and Enter goes on to windowed again.
    tap(key::Right);  // the focus is on the first row
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    tap(key::Left);
    tap(key::Left);
    EXPECT_EQ(app::settings().display_mode, app::DisplayFullscreen);
    tap(key::Enter);
    EXPECT_EQ(app::settings().display_mode, app::DisplayWindowed);
    tap(key::PageDown);
    tap(key::Right);
    EXPECT_EQ(app::speaker_count(), 6);
    tap(key::PageUp);

    // The key that closes the menu does nothing in the game, however long it is held.
    give({Type::key_down, key::Escape});
    // 1.6 seconds with the key held: the menu has vanished from the picture at once but still
    // counts as open, so the game gets no keys until the release.
    frames(100);
    EXPECT_FALSE(is_drawn());
    EXPECT_TRUE(app::menu_is_open);
    give({Type::key_up, key::Escape});
    frames(5);
    EXPECT_FALSE(app::menu_is_open);
    EXPECT_FALSE(app::ui_takes_event({Type::key_down, key::Space}));
}

TEST_F(SettingsOverlayTest, OnlyWhatClosedTheMenuHasToBeReleased) {
    VirtualPad pad;
    // Once with the keyboard and once with the pad. W is held all the time and Space goes down
    // before the closing button comes up; neither may keep the menu open.
    for (const bool by_pad : {false, true}) {
        app::toggle_menu();
        frames(3);
        give({Type::key_down, 'W'});  // the player is about to go on
        by_pad ? pad.set(SDL_CONTROLLER_BUTTON_B, true) : give({Type::key_down, key::Escape});
        frames(10);
        EXPECT_TRUE(app::menu_is_open);
        give({Type::key_down, key::Space});
        by_pad ? pad.set(SDL_CONTROLLER_BUTTON_B, false) : give({Type::key_up, key::Escape});
        frames(5);
        EXPECT_FALSE(app::menu_is_open);
        give({Type::key_up, key::Space});
        frames(5);
    }
}

TEST_F(SettingsOverlayTest, TheGameSeesNothingOfAShortPressThatClosesTheMenu) {
    tap(key::F10);
    frames(3);
    give({Type::key_down, key::Escape});
    give({Type::key_up, key::Escape});
    // Press and release arrive before any picture. Keys are read every 4 ms, as the game might do
    // while the menu closes, because a short tap is otherwise remembered for a moment and would
    // come out in the game.
    while (app::menu_is_open) {
        now += std::chrono::milliseconds(4);
        app::read_keys();
        app::draw_ui(width, height);
    }
    EXPECT_FALSE(app::game_sees_key(key::Escape));
}

TEST_F(SettingsOverlayTest, OpensOnItsFirstRowAgainAndSeesTwoQuickPresses) {
    tap(key::F10);
    frames(3);
    // Leads away from the first row, and the mouse comes to lie over the menu. Neither may count
    // after the menu has been closed and opened again.
    tap(key::Down);
    give({.type = Type::mouse_moved, .cursor_x = width / 2, .cursor_y = height / 2});
    tap(key::F10);
    tap(key::F10);
    // Two presses with only a picture between the events. Both must count: from windowed over
    // borderless to fullscreen.
    for (const Type type : {Type::key_down, Type::key_up, Type::key_down, Type::key_up}) {
        give({type, key::Right});
        frames(1);
    }
    frames(10);
    EXPECT_EQ(app::settings().display_mode, app::DisplayFullscreen);
}

TEST_F(SettingsOverlayTest, AHeldKeyTakesOneStepWhereTheDisplayFollows) {
    tap(key::F10);
    frames(3);
    const auto hold_right = [] {
        give({Type::key_down, key::Right});
        // Nearly a second, long enough for a held key to repeat. The display mode must take a
        // single step nevertheless, while the field of view five rows below runs on past 105.
        frames(60);
        give({Type::key_up, key::Right});
        frames(5);
    };
    hold_right();
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    for (int row = 0; row < 5; ++row) {
        tap(key::Down);
    }
    hold_right();
    EXPECT_GT(app::settings().fov, 105u);
}

TEST_F(SettingsOverlayTest, AClickBesideTheMenuLeavesItToTheKeyboard) {
    tap(key::F10);
    frames(3);
    // A click on nothing must not take the focus away from the rows, nor from the pages, which the
    // second one checks.
    click(5, 5);
    tap(key::Right);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    click(5, 5);
    tap(key::PageDown);
    tap(key::Right);
    EXPECT_EQ(app::speaker_count(), 6);
    tap(key::PageUp);
}

TEST_F(SettingsOverlayTest, KeysChangeTheRowUnderTheMouse) {
    tap(key::F10);
    frames(3);
    // Goes down to the third row to learn where it is drawn, and back to the first.
    tap(key::Down);
    tap(key::Down);
    const ImRect aspect = lit_row();
    tap(key::Up);
    tap(key::Up);
    point_at(aspect.Min.x + 20, aspect.GetCenter().y, 0);  // the window has changed its size around the cursor
    frames(2);
    tap(key::Right);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    tap(key::Left);
    // One pixel of real motion gives the row to the mouse, and Enter then changes the aspect. The
    // same place without motion, above, left the keys to the first row.
    point_at(aspect.Min.x + 21, aspect.GetCenter().y);
    frames(2);
    tap(key::Enter);
    EXPECT_EQ(app::settings().aspect, app::Aspect16To9);
    tap(key::Up);
    tap(key::Up);
    // 22 pixels from the right edge is the arrow that goes one on. The click also takes the focus
    // from the first row, so Left afterwards undoes it in this row.
    click(aspect.Max.x - 22, aspect.GetCenter().y);
    EXPECT_EQ(app::settings().aspect, app::AspectStretch) << "by the arrow there";
    tap(key::Left);
    EXPECT_EQ(app::settings().aspect, app::Aspect16To9);
    EXPECT_EQ(app::settings().display_mode, app::DisplayWindowed);
}

TEST_F(SettingsOverlayTest, AStepChangesOneRowThoughOthersComeAndGo) {
    tap(key::F10);
    for (int page = 0; page < 4; ++page) {
        tap(key::PageDown);
    }
    const ImRect filter = lit_row();
    // One and a half heights below the lower edge is the middle of the second row after this one.
    // It comes to life as soon as a filter is chosen, and must not catch the second press: its
    // value stays at 100.
    point_at(filter.Min.x + 20, filter.Max.y + 1.5f * filter.GetHeight());  // its strength, which is greyed out
    frames(2);
    tap(key::Left);
    tap(key::Left);
    EXPECT_EQ(app::settings().colorblind, app::ColorBlindDeuteranopia);
    EXPECT_EQ(app::settings().colorblind_strength, 100u);
    for (int page = 0; page < 4; ++page) {
        tap(key::PageUp);
    }

    for (int row = 0; row < 16; ++row) {
        tap(key::Down);  // to the end, where the page is scrolled
    }
    // Ten rows up from the end lies the row whose rows below come and go. The page is scrolled, so
    // it would shift when it gets shorter; the second click at the same place must still hit the
    // same row.
    for (int row = 0; row < 10; ++row) {
        tap(key::Up);
    }
    const ImRect lines = lit_row();
    click(lines.Max.x - 22, lines.GetCenter().y);  // two rows below go away
    click(lines.Max.x - 22, lines.GetCenter().y);
    EXPECT_EQ(app::settings().internal_height, 720u);
}

TEST_F(SettingsOverlayTest, WhatTheWheelDidInTheGameIsOver) {
    tap(key::F10);
    point_at(width / 2, height / 2);
    frames(5);
    const auto scrolled = [] {
        f32 sum = 0;
        // The sum over all windows of ImGui, so the test need not know which of them scrolls.
        for (const ImGuiWindow* const part : ImGui::GetCurrentContext()->Windows) {
            sum += part->Scroll.y;
        }
        return sum;
    };
    const f32 before = scrolled();
    tap(key::F10);
    // Ten notches while the menu is closed. They must not be saved up and scroll the page when it
    // opens.
    give({.type = Type::wheel_turned, .y = -1200});
    tap(key::F10);
    EXPECT_EQ(scrolled(), before);
}

TEST_F(SettingsOverlayTest, KeysGoOnAmongTheRowsThatTheWheelShows) {
    tap(key::F10);
    tap(key::PageDown);
    tap(key::PageDown);
    const ImRect first = lit_row();
    // The cursor lies beside the rows, so the wheel scrolls the page without lighting a row of its
    // own.
    point_at(first.Max.x + 4, first.Max.y);  // the scroll bar
    frames(2);
    give({.type = Type::wheel_turned, .y = -1200});
    frames(3);
    // The first row has gone out of the picture, and the focus has to move to one that is seen.
    // The width tells a row from a tab. Otherwise Enter would switch off the controller unseen.
    EXPECT_EQ(lit_row().GetWidth(), first.GetWidth()) << "a row, and no tab";
    tap(key::Enter);
    EXPECT_TRUE(app::settings().controller) << "out of sight";
    tap(key::PageUp);
    tap(key::PageUp);
}

/// It presses where the mouse has not been before.
TEST_F(SettingsOverlayTest, AFingerOpensAPageByOneTap) {
    tap(key::F10);
    const ImRect row = lit_row();
    point_at(row.Min.x + 20, row.GetCenter().y);
    frames(2);
    const ImGuiTabBar& pages = *ImGui::GetCurrentContext()->TabBars.GetByIndex(0);
    // The second tab. Its offset counts from the left end of the bar, and half its width leads to
    // its middle.
    const ImGuiTabItem& audio = pages.Tabs[1];
    // No picture is drawn between this and the press, unlike in click: a finger arrives and
    // presses at the same moment.
    point_at(pages.BarRect.Min.x + audio.Offset + audio.Width / 2, pages.BarRect.GetCenter().y);
    tap(key::Mouse1);
    EXPECT_EQ(pages.SelectedTabId, audio.ID);
    tap(key::PageUp);
}

TEST_F(SettingsOverlayTest, AQuickClickCountsThoughTheMouseGoesOnAtOnce) {
    tap(key::F10);
    const ImRect row = lit_row();
    const f32 x = row.Max.x - 22, y = row.GetCenter().y;
    point_at(x, y);
    frames(2);
    give({Type::key_down, key::Mouse1});
    frames(6);
    give({Type::key_up, key::Mouse1});
    frames(1);
    // The cursor is far away one picture after the release. The click must still belong to the
    // arrow where it began.
    point_at(x, y + 200);
    frames(3);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
}

TEST_F(SettingsOverlayTest, EscapeClosesAListBeforeTheMenu) {
    tap(key::F10);
    tap(key::PageDown);
    tap(key::PageDown);
    for (int row = 0; row < 11; ++row) {
        tap(key::Down);
    }
    tap(key::Enter);  // the list of buttons
    tap(key::Down);
    tap(key::Enter);
    // An empty name with AnyPopup asks for any open list at all. The first Escape may close only
    // that and leave the menu.
    EXPECT_TRUE(ImGui::IsPopupOpen("", ImGuiPopupFlags_AnyPopup));
    tap(key::Escape);
    EXPECT_FALSE(ImGui::IsPopupOpen("", ImGuiPopupFlags_AnyPopup));
    EXPECT_TRUE(is_drawn());
    // Goes back to the heading and folds the buttons again before the pages are turned back.
    tap(key::Up);
    tap(key::Enter);  // it would stay unfolded
    tap(key::PageUp);
    tap(key::PageUp);
    tap(key::Escape);
    EXPECT_FALSE(is_drawn());
}

TEST_F(SettingsOverlayTest, ThePadAlone) {
    VirtualPad pad;
    app::toggle_menu();
    frames(3);
    tap(pad, SDL_CONTROLLER_BUTTON_DPAD_RIGHT);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    const auto push_stick = [&](s16 x, s16 y) {
        pad.set(SDL_CONTROLLER_AXIS_LEFTX, x);
        pad.set(SDL_CONTROLLER_AXIS_LEFTY, y);
        frames(2);
    };
    // Further down than to the side, as the stick of SDL counts downwards: the larger axis alone
    // decides, so the display mode stays. The step up after it returns to the first row.
    push_stick(-20000, 30000);
    push_stick(0, 0);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless) << "aslant, it only leads to the next row";
    tap(pad, SDL_CONTROLLER_BUTTON_DPAD_UP);
    // The stick moves between 17000 across with 15500 down and 16000 across with 16500 down, so
    // the larger axis changes each time. The direction taken first has to hold until the stick is
    // let go, or this would be several steps.
    for (const s16 tremble : {0, 1000, 0, 1000}) {
        push_stick(static_cast<s16>(17000 - tremble), static_cast<s16>(15500 + tremble));
    }
    push_stick(0, 0);
    EXPECT_EQ(app::settings().display_mode, app::DisplayFullscreen) << "one step, though the hand is not still";
    tap(pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT);
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless) << "and in the same row";
    tap(pad, SDL_CONTROLLER_BUTTON_RIGHTSHOULDER);
    tap(pad, SDL_CONTROLLER_BUTTON_A);
    EXPECT_EQ(app::speaker_count(), 6);
    tap(pad, SDL_CONTROLLER_BUTTON_LEFTSHOULDER);
    tap(pad, SDL_CONTROLLER_BUTTON_B);
    EXPECT_FALSE(is_drawn());
}

TEST_F(SettingsOverlayTest, ABindingWaitsForItsKeyOnlyInSight) {
    VirtualPad pad;
    tap(key::F10);
    tap(key::PageDown);
    tap(key::PageDown);
    for (int row = 0; row < 18; ++row) {
        tap(key::Down);
    }
    tap(key::Right);  // unfolds the bindings
    tap(key::Down);
    // The pad starts the waiting, so no key of the keyboard is involved before the one that is to
    // be taken.
    const auto wait_for_key = [&] {
        tap(pad, SDL_CONTROLLER_BUTTON_A);
        EXPECT_EQ(app::key_capture_binding(), s32{app::PadA});
    };
    wait_for_key();
    tap(key::PageDown);
    EXPECT_EQ(app::settings().keys[app::PadA], key::PageDown) << "which turns no page now";
    wait_for_key();
    // B of the pad ends the waiting only; the menu needs another press to close.
    tap(pad, SDL_CONTROLLER_BUTTON_B);
    EXPECT_EQ(app::key_capture_binding(), -1);
    EXPECT_TRUE(is_drawn());
    wait_for_key();
    // Leaving the row and folding the list must end the waiting, or a later key would be bound to
    // a row that nobody sees. The page keys work again after it.
    tap(pad, SDL_CONTROLLER_BUTTON_DPAD_UP);
    tap(pad, SDL_CONTROLLER_BUTTON_DPAD_LEFT);  // folds them again
    EXPECT_EQ(app::key_capture_binding(), -1);
    tap(key::PageUp);
    tap(key::PageUp);
}

TEST_F(SettingsOverlayTest, AltEnterChangesTheWindow) {
    // Throws away a request left from before, so the one found below comes from the keys.
    app::take_display_request();
    give({Type::key_down, key::Alt});
    give({Type::key_down, key::Enter});
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
    EXPECT_TRUE(app::take_display_request());
    // From fullscreen the same keys lead to a window, not on to the next mode. Alt has been held
    // since the first press.
    app::settings().display_mode = app::DisplayFullscreen;
    give({Type::key_down, key::Enter});
    EXPECT_EQ(app::settings().display_mode, app::DisplayWindowed);
}

TEST_F(SettingsOverlayTest, TheStartPageWaitsForThePlayer) {
    app::open_start_page();
    frames(3);
    // Neither key may close this page, since the game has not been started yet.
    tap(key::F10);
    tap(key::Escape);
    EXPECT_TRUE(app::start_page_is_open);
    app::settings().aspect = app::Aspect16To9;
    // The cursor passes from 240 to 350 without any motion of the mouse itself. It must not draw
    // the focus away from the button that Enter presses below.
    for (s32 y = height / 3; y < s32{height} / 2; y += 10) {  // over the rows
        give({.type = Type::mouse_moved, .cursor_x = width / 2, .cursor_y = y});
        frames(1);
    }
    tap(key::Enter);  // "Start game" has the focus
    EXPECT_FALSE(app::start_page_is_open);
    // Starting the game hands over the aspect that was chosen on the page.
    EXPECT_EQ(app::boot_aspect(), app::Aspect16To9);
    app::set_boot_aspect(app::Aspect4To3);

    tap(key::F10);
    tap(key::Right);  // the options begin at their first row all the same
    EXPECT_EQ(app::settings().display_mode, app::DisplayBorderless);
}

TEST_F(SettingsOverlayTest, TheMenusFitInNarrowWindows) {
    constexpr std::pair upright_screen(1080u, 1920u), narrow_window(400u, 900u);
    tap(key::F10);
    for (const auto& [across, down] : {upright_screen, narrow_window}) {
        f32 right = 0;
        // The layout settles over a few frames after the size has changed. The edge is measured
        // anew in each, so only the last one counts.
        for (u32 frame = 0; frame < 3; ++frame) {
            ImDrawData* const menus = app::draw_ui(across, down);
            ASSERT_TRUE(menus);
            right = 0;
            for (int i = 0; i < menus->CmdListsCount; ++i) {
                for (const ImDrawVert& corner : menus->CmdLists[i]->VtxBuffer) {
                    right = std::max(right, corner.pos.x);
                }
            }
        }
        EXPECT_LE(right, across);
    }
}

TEST_F(SettingsOverlayTest, LettersAreThereBeforeAnybodyReadsThem) {
    EXPECT_FALSE(is_drawn());
    // A new size returns a frame though no menu is open, because its letters have to be made; the
    // second of the same size returns none. The old size is new again after that.
    EXPECT_TRUE(app::draw_ui(3 * width, 3 * height));
    EXPECT_FALSE(app::draw_ui(3 * width, 3 * height));
    EXPECT_TRUE(is_drawn()) << "they are small again";
}

TEST_F(SettingsOverlayTest, ANoticeShowsForAWhile) {
    app::show_notice("Look here.");
    // The time of a notice starts with the first picture that shows it, not with the call: half a
    // minute of loading takes nothing from it, and 12 seconds after that picture it is gone.
    now += std::chrono::seconds(30);  // until the first picture
    EXPECT_TRUE(is_drawn());
    now += std::chrono::seconds(12);
    EXPECT_FALSE(is_drawn());
}

TEST_F(SettingsOverlayTest, NoNoticeIsLostBeforeTheFirstPicture) {
    const auto count_corners = [] { return app::draw_ui(width, height)->TotalVtxCount; };
    app::show_notice("One.");
    // The corners drawn tell how much text there is. Both notices have four letters, so one of
    // them gives the same count whichever it is.
    const int one = count_corners();
    // The first notice has been seen, so the second takes its place. Two that come before any
    // picture are shown together, hence twice the corners.
    app::show_notice("Two.");
    EXPECT_EQ(count_corners(), one);
    app::show_notice("One.");
    app::show_notice("Two.");
    EXPECT_EQ(count_corners(), 2 * one);
    app::show_notice("");
}

TEST_F(SettingsOverlayTest, TheTravelWindowOffersOpenPlaces) {
    // Static, so that the lambdas below can reach it without a capture. 99 is the number of no
    // place and means that nobody has travelled.
    static u32 travelled;
    travelled = 99;
    const auto no_entries = app::read_travel_entry;
    const auto no_travel = app::request_travel;
    app::read_travel_entry = [](u32 index, app::TravelEntry& entry) {
        constexpr app::TravelEntry places[] = {
            {"First day", 1, false, true}, {"The lake", 1, true, false}, {"Second day", 2, false, true}};
        // Past the end it returns false and leaves the entry alone; otherwise the comma copies the
        // place first and then gives true.
        return index < std::size(places) && (entry = places[index], true);
    };
    app::request_travel = [](u32 index) { travelled = index; };
    app::toggle_travel();
    frames(3);
    // The focus begins one step above the places, so Enter travels nowhere. Two steps down lead to
    // the lake, which is locked, and a third to the second day, number 2.
    tap(key::Enter);
    EXPECT_EQ(travelled, 99u);
    tap(key::Down);
    tap(key::Down);
    tap(key::Enter);
    EXPECT_EQ(travelled, 99u) << "it is locked";
    tap(key::Down);
    tap(key::Enter);
    EXPECT_EQ(travelled, 2u);
    EXPECT_FALSE(is_drawn());

    // A tool that presses buttons in the game is obeyed here, too.
    static u16 tool_buttons;
    static u8 tool_a;
    const auto no_tool = app::read_game_pad;
    app::read_game_pad = [](u16& buttons, u8& a, u8&) { buttons = tool_buttons, a = tool_a; };
    app::toggle_travel();
    frames(3);
    tool_buttons = 2;  // down
    // Down is held for about a second and may count only once: the focus goes from above the list
    // to the first day, number 0, where the button then travels.
    frames(60);
    tool_buttons = 0;
    tool_a = 255;
    frames(2);
    EXPECT_EQ(travelled, 0u) << "one press is one step, from the begin on";
    tool_a = 0;
    app::read_game_pad = no_tool;

    // The exchange keeps the old function. All the hooks replaced here belong to the app and have
    // to be put back before the test ends.
    const auto can_travel = std::exchange(app::player_can_travel, [] { return false; });
    travelled = 99;
    app::toggle_travel();
    frames(3);
    tap(key::Down);
    tap(key::Enter);
    EXPECT_EQ(travelled, 99u) << "nobody would make the journey before a level begins";
    tap(key::Escape);
    app::player_can_travel = can_travel;
    app::read_travel_entry = no_entries;
    app::request_travel = no_travel;
}

}  // namespace
