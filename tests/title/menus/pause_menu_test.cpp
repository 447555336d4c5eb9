// The player pauses the game, goes through the menu with the program's own rows in it, and plays on.
#include "title/menus/pause_menu.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_stream.h"
#include "title/files/resource_cache.h"
#include "title/hero/hurt/health.h"
#include "title/hero/hurt/knock_down.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/presentation_scene.h"
#include "title/menus/credits_roll.h"
#include "title/menus/level_save_screen.h"
#include "title/progress/save_manager.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/text_font.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

#include "app/multiworld.h"
#include "app/pad_bindings.h"
#include "app/settings_rows.h"
#include "extras/menu_pages.h"
#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "support/input_test.h"

using namespace title;

namespace {

// Stands in for the loader of pictures: whatever the name, it hands out an empty record, so the
// menu loads without decoding any picture.
Ptr<void> load_picture(Ptr<char>) {
    return heap_new<TextureRecord>();
}
GUEST_FUNCTION(sub_001EE740, load_picture);

// Gives back the record that load_picture took from the heap.
void release_picture(Ptr<char>, Ptr<void> picture) {
    heap_free(picture);
}
GUEST_FUNCTION(sub_001EE750, release_picture);

// Opens the pause menu over a running game. Presses are written straight into the pad's controls
// instead of going through a recording, and the tests call the update functions themselves, so
// nothing moves between two calls.
class PauseMenuTest : public DrawingTestOn<DiscTest>, protected InputDesk {
  protected:
    static constexpr PadControl up = PadControl::up, down = PadControl::down, left = PadControl::left,
                                right = PadControl::right, confirm = PadControl::a, back = PadControl::b,
                                start = PadControl::start;

    void SetUp() override {
        DrawingTestOn::SetUp();
        start_resource_cache();
        // Registered before the menu is loaded, so that pictures with these extensions come from
        // the two functions above.
        for (const char* extension : {"tex", "tga"}) {
            resource_type_register(GuestText(extension), load_picture, release_picture);
        }
        *title_clock = title_timer_create(static_cast<f32>(*stopwatch_rate));
        (*title_clock)->is_frozen = true;  // however long a test takes
        *active_pad = *selected_pad = heap_new<InputDevice>();
        (*active_pad)->control_count = PadControl::count;
        (*active_pad)->controls = heap_new<InputControl>(PadControl::count);
        *menu_up_control = up;
        *menu_down_control = down;
        *menu_left_control = left;
        *menu_right_control = right;
        *confirm_control = confirm;
        *back_control = back;
        *pause_control = start;
        *hero_health_target = 100;
        *game_state = GameState::playing;
        // The menu is loaded while the game still counts as playing, and then paused over it, so
        // that playing is the state to go back to.
        pause_menu_load();
        game_state_set(GameState::paused);
        pause_menu_update();
        pause_menu_update();  // opens the travel page, if an earlier test asked for it
        // What the program's own pages remember outlives a test, so they are closed to let each
        // one begin in the list of rows.
        extras::menu_pages_close();
        ASSERT_EQ(*pause_page, PausePage::rows);
    }

    /// Runs the menu for a frame in which a button is pressed.
    static void press_menu(std::initializer_list<PadControl> controls, void (*update)() = pause_menu_update) {
        for (const PadControl control : controls) {
            (*active_pad)->controls[control].press = 1;
        }
        update();
        for (InputControl& control : items((*active_pad)->controls, PadControl::count)) {
            control.press = 0;
        }
    }

    // Puts the cursor on the row directly, so a test does not depend on the way there.
    static void choose(s32 row) {
        *pause_row = row;
        press_menu({confirm});
    }

    /// Without it, no text has vertices.
    void use_plain_font() {
        // The braces make a string of two bytes, 0 and 20, which stand in front of the 1200 equal
        // glyphs.
        std::string glyphs{0, 20};
        for (int code = 0; code < 1200; ++code) {
            append(glyphs, FontGlyph{10, 20, 0, 0});
        }
        write("plain.fnt", glyphs);
        text_set_font(text_font_load(GuestText("plain")));
    }

    /// The heights at which texts are drawn, each once. Every glyph is 20 high.
    std::vector<f32> draw() {
        renderer->vertices.clear();
        pause_menu_draw();
        std::vector<f32> heights;
        // Each glyph is a rectangle of six vertices, and its first vertex gives the height, to
        // which half of the 20 is added.
        for (std::size_t i = 0; i + 5 < renderer->vertices.size(); i += 6) {
            heights.push_back(renderer->vertices[i].position.y + 10);
        }
        // Equal neighbours are merged, so the glyphs of one line give one height: 90, 90, 118
        // becomes 90, 118.
        heights.erase(std::ranges::unique(heights).begin(), heights.end());
        return heights;
    }

    /// Presses a button of the pad while the menu waits for one to give to an input.
    static void give(app::PadInput button) {
        // Confirm makes the menu wait for a button. The reports that follow are nothing, the full
        // press, the release and one more, each 10 milliseconds after the last, and the empty
        // update at the end lets the menu take up the result.
        press_menu({confirm});
        for (const u8 pressure : {0, 255, 0, 0}) {  // it ends with the first report after the release
            app::PadInputs inputs{};
            inputs[button] = pressure;
            app::PadState pad{};
            app::set_inputs(pad, inputs);
            now += std::chrono::milliseconds(10);
            app::pad_capture_feed(pad);
        }
        press_menu({});
    }

    /// Saves the game from the menu in a place that lies some rows below the one that is offered first, and answers a
    /// question with its first answer. Returns how many presses of the confirm button it took.
    u32 save_game(u32 rows_below) {
        choose(save);
        EXPECT_EQ(*game_state, GameState::level_save);
        const auto press = [](std::initializer_list<PadControl> controls) {
            press_menu(controls, level_save_screen_update);
        };
        while (*save_state != SaveState::slots_are_read) {
            press({});
        }
        // The cursor starts on the place that is offered, so these presses count from there and
        // not from the top.
        for (u32 i = 0; i < rows_below; ++i) {
            press({down});
        }
        u32 presses = 0;
        // The first answer is taken each time. Ten presses are the limit, so a question that keeps
        // coming back makes the checks fail instead of looping for ever.
        for (; *game_state == GameState::level_save && presses < 10; ++presses) {
            press({confirm});
            // Updates until one leaves the state as it was, so that the next press meets a
            // question or message and not work in progress.
            for (SaveState before{}; std::exchange(before, *save_state) != *save_state;) {
                press({});
            }
        }
        EXPECT_EQ(*game_state, GameState::paused);
        return presses;
    }

    // Rows 0 to 9 are the game's, and the program adds 10 and 11 below them.
    static constexpr s32 save = 1, subtitles = 5, music = 7, quit = 9, settings = 10, desktop = 11;
};

TEST_F(PauseMenuTest, TheCursorGoesRoundThroughAllRows) {
    // Twelve rows in a circle: up from 0 gives 11 and down from 11 gives 0. The step between 9 and
    // 10 crosses from the game's rows to the added ones. With both directions pressed down wins,
    // so 3 leads to 4.
    const struct {
        s32 from;
        std::initializer_list<PadControl> pressed;
        s32 to;
    } moves[] = {{0, {down}, 1},         {0, {up}, desktop},   {quit, {down}, settings},
                 {settings, {up}, quit}, {desktop, {down}, 0}, {3, {up, down}, 4}};
    for (const auto& [from, pressed, to] : moves) {
        *pause_row = from;
        press_menu(pressed);
        EXPECT_EQ(*pause_row, to) << "from " << from;
    }
    *hero_health_target = 0;  // nobody saves a lost game
    *pause_row = 0;
    // With no health left, row 1 for saving is passed over in both directions.
    press_menu({down});
    EXPECT_EQ(*pause_row, 2);
    press_menu({up});
    EXPECT_EQ(*pause_row, 0);
}

TEST_F(PauseMenuTest, RowsComeUpHoweverManyStepsAPictureTakes) {
    pause_row_colours[3].w = 0;
    *pause_time = 1;
    // The clock now stands at 3 seconds while the menu's own time is 1, so two seconds are waiting
    // to be used. The first of the three updates uses them up, and the two after it, with no time
    // of their own, must not lose the row's progress.
    title_timer_set(*title_clock, 3 * *stopwatch_rate);
    for (int step = 0; step < 3; ++step) {
        press_menu({});  // no time passes between them
    }
    draw();
    EXPECT_GT(pause_row_colours[3].w, 0.9f);
}

TEST_F(PauseMenuTest, PlayGoesOnAfterTheMenu) {
    choose(0);
    EXPECT_FALSE(pause_menu_take_finished());
    // Choosing the first row closes the menu one update later, not at once. Asking whether it has
    // finished also clears the answer, so the second question gets no.
    press_menu({});
    EXPECT_TRUE(pause_menu_take_finished());
    EXPECT_FALSE(pause_menu_take_finished());
    game_state_restore();
    EXPECT_EQ(*game_state, GameState::playing);

    game_state_set(GameState::paused);
    press_menu({});
    // The pause button closes the menu too, but after a delay. Setting the delay to 0 spares the
    // test from waiting for it.
    press_menu({start});
    EXPECT_EQ(*pause_page, PausePage::closing_soon);
    *pause_close_delay = 0;
    press_menu({});
    press_menu({});
    EXPECT_TRUE(pause_menu_take_finished());
}

TEST_F(PauseMenuTest, AScreenOverTheMenuLeadsBackToPlay) {
    // The game is already paused here, so this screen is set over a menu. However the states are
    // stacked, the one restored in the end must be playing and not one of the menus.
    game_state_set(GameState::level_save);
    game_state_restore();
    game_state_set(GameState::paused);
    game_state_restore();
    EXPECT_EQ(*game_state, GameState::playing);

    *knock_down_state = KnockDownState::darkening;
    // The request is refused and the state stays as it was.
    game_state_set(GameState::paused);
    EXPECT_EQ(*game_state, GameState::playing) << "nobody pauses while the hero is brought back";
}

TEST_F(PauseMenuTest, OptionsAndSoundLevelsChange) {
    *music_sounds = sound_group_create();
    player_options->has_subtitles = false;
    choose(subtitles);
    EXPECT_TRUE(player_options->has_subtitles);

    player_options->music_level = 0.95f;
    *pause_row = music;
    // Twelve presses cover the way from 1 to 0.1, so a step is at least 0.075. From 0.95 there is
    // no room for a whole one, and the level must stop at exactly 1.
    press_menu({right});
    EXPECT_EQ(player_options->music_level, 1);
    for (int i = 0; i < 12; ++i) {
        press_menu({left});
    }
    EXPECT_FLOAT_EQ(player_options->music_level, 0.1f);
    EXPECT_FLOAT_EQ(static_cast<f32>(sound_group_get_volume(*music_sounds)), 0.1f);
}

TEST_F(PauseMenuTest, GamesAreSavedInTheirPlace) {
    constexpr u32 without_question = 2, with_question = 3;  // the last press is for the message that it is done
    *title_clock = title_timer_create(1e5f);                // which need not be read
    save_manager_create();
    // No place is the game's own yet, so the first is offered, and one below it is place 1.
    EXPECT_EQ(save_game(1), without_question);
    EXPECT_EQ(*current_save_slot, 1);
    EXPECT_EQ(save_game(0), without_question) << "the game's own place is offered, and written over";
    // Counted from the game's own place 1, one below is place 2, which is still empty, so there is
    // no question.
    EXPECT_EQ(save_game(1), without_question);
    EXPECT_EQ(*current_save_slot, 2);
    *current_save_slot = 0;
    // The game now belongs to place 0, and one below lies place 1 with a game that is not its own.
    // That brings the question, and with it the third press.
    EXPECT_EQ(save_game(1), with_question) << "another game would be lost";
    EXPECT_EQ(*current_save_slot, 1);

    choose(save);
    while (*save_state != SaveState::slots_are_read) {
        press_menu({}, level_save_screen_update);
    }
    // Back leaves the screen, and it takes one more update until the game is in the paused state
    // again.
    press_menu({back}, level_save_screen_update);
    press_menu({}, level_save_screen_update);
    EXPECT_EQ(*game_state, GameState::paused) << "without saving";
}

TEST_F(PauseMenuTest, QuittingAsksFirst) {
    // The confirm that answers the question must not also reach the list, where the cursor is
    // still on this row and would bring the question up again. The empty update gives it the
    // chance to go wrong.
    choose(quit);
    EXPECT_EQ(*pause_page, PausePage::question);
    press_menu({confirm});
    EXPECT_EQ(*pause_page, PausePage::rows) << "the answer is no at first, and chooses nothing in the list";
    press_menu({});
    EXPECT_EQ(*pause_page, PausePage::rows);
    choose(quit);
    // Up moves from no to yes, and now the confirm asks for the main menu and closes the pause
    // menu.
    press_menu({up});
    press_menu({confirm});
    EXPECT_EQ(*requested_level, Level::frontend);
    EXPECT_EQ(*pause_page, PausePage::closing);
}

TEST_F(PauseMenuTest, EscapeLeadsBackFromEveryScreen) {
    // A set with one bit for each button. The way back, by contrast, is the number of a single
    // input.
    constexpr u32 spell_buttons = 1u << app::PadX | 1u << app::PadY | 1u << app::PadB;
    // While playing there is no menu, so there is nothing to go back from. In the collectibles the
    // way back is the same on all three pages, but the album has no use for the spell buttons.
    const struct {
        GameState state;
        u32 way_back, extras;
        CollectiblesState page = CollectiblesState::held_items;
    } cases[] = {
        {GameState::paused, app::PadStart, 0},
        {GameState::level_save, app::PadB, 0},
        {GameState::collectibles, app::PadBack, spell_buttons},
        {GameState::collectibles, app::PadBack, spell_buttons, CollectiblesState::spell_book},
        {GameState::collectibles, app::PadBack, 0, CollectiblesState::card_album},
        {GameState::playing, app::PadNone, 0},
    };
    for (const auto& [state, way_back, extras, page] : cases) {
        *game_state = state;
        *collectibles_state = page;
        EXPECT_EQ(extras::menu_find_back_input(), way_back) << "in state " << state;
        EXPECT_EQ(extras::menu_find_extra_inputs(), extras) << "in state " << state;
        EXPECT_FALSE(extras::menu_lies_across());
    }
    *game_state = GameState::collectibles;
    *collectibles_state = CollectiblesState::card_album;
    *presentation_step = PresentationStep::asking_to_trade;
    EXPECT_TRUE(extras::menu_lies_across()) << "yes and no";
    *roll_lines = heap_new<Ptr<char>>();
    // The state still says collectibles, but once the credits have lines they come first.
    EXPECT_EQ(extras::menu_find_back_input(), app::PadA) << "the credits";
}

TEST_F(PauseMenuTest, KeysFollowTheButtonsOfTheRegion) {
    // Where b confirms, the save screen swaps the two buttons. The quest notice has one button for
    // both. The collectibles pay no heed to the layout and keep A and Back.
    const struct {
        PadControl confirm;
        GameState state;
        u32 enter, escape;
    } cases[] = {
        {PadControl::a, GameState::level_save, app::PadA, app::PadB},
        {PadControl::b, GameState::level_save, app::PadB, app::PadA},
        {PadControl::b, GameState::quest_notice, app::PadB, app::PadB},
        {PadControl::b, GameState::collectibles, app::PadA, app::PadBack},
    };
    for (const auto& one : cases) {
        *confirm_control = one.confirm;
        *game_state = one.state;
        EXPECT_EQ(extras::menu_find_confirm_input(), one.enter) << "in state " << one.state;
        EXPECT_EQ(extras::menu_find_back_input(), one.escape) << "in state " << one.state;
    }
}

TEST_F(PauseMenuTest, OwnRowsStandBelowTheGames) {
    // Points at the game's own constant for the distance between rows, so the check below sees
    // whether it holds its old value after drawing.
    constexpr Ptr<const f32> row_height{0x1FB530};
    use_plain_font();
    for (const PausePage page : {PausePage::rows, PausePage::closing_soon}) {
        *pause_page = page;
        const std::vector<f32> rows = draw();
        // Twelve rows have to fit above the hint. At 28 apart the last is at 90 + 28 * 11 = 398,
        // above the hint at 430; at the game's 32 it would be at 442, below it.
        for (s32 row = 0; row <= desktop; ++row) {
            EXPECT_TRUE(std::ranges::count(rows, static_cast<f32>(90 + 28 * row))) << row << " on page " << page;
        }
        EXPECT_TRUE(std::ranges::count(rows, 430.0f)) << "the hint makes room for the added rows";
    }
    *pause_page = PausePage::rows;
    EXPECT_EQ(*row_height, 32) << "the game's constant is as before";

    pause_menu_reset_colours();
    // Right after the reset everything is transparent, whether the cursor is on the first of the
    // game's rows or on the last added one. A row that ignored the reset would show up here.
    for (const s32 row : {0, s32{desktop}}) {
        *pause_row = row;
        draw();
        for (const BatchVertex& vertex : renderer->vertices) {
            EXPECT_EQ(vertex.colour >> 24, 0u) << "all comes up together, also at " << vertex.position.y;
        }
    }

    renderer->vertices.clear();
    // The pen stands where the bean display writes, a little below the hint.
    text_set_pen(320, 440);
    text_layout_draw_formatted(GuestText("bean"));
    EXPECT_TRUE(renderer->vertices.empty()) << "the menu's hint stands where the display names the last bean";
}

// The program's own pages

TEST_F(PauseMenuTest, SettingsAreAPageOfTheMenu) {
    // The numbers of the pages, as the list of settings orders them.
    constexpr u32 gameplay = 0, graphics = 1;
    const auto value = [](u32 page, u32 row) { return std::string(app::rows::game_row_value(page, row)); };
    const std::string first = value(graphics, 0), second = value(graphics, 1);
    choose(settings);
    ASSERT_EQ(*pause_page, PausePage::settings);
    press_menu({down});
    press_menu({confirm});  // graphics
    // Right steps the value on. With left and right together left counts, so the next press brings
    // back the first value.
    press_menu({right});
    const std::string changed = value(graphics, 0);
    EXPECT_NE(changed, first);
    press_menu({left, right});
    EXPECT_EQ(value(graphics, 0), first);
    press_menu({up});  // from the first row to the last
    press_menu({down});
    // Confirm does to a value what right does, so the result is the same as after the first press
    // of right.
    press_menu({confirm});
    EXPECT_EQ(value(graphics, 0), changed);
    press_menu({left});

    // Down leads to the second row, and the right pressed with it must not change that row's
    // value.
    press_menu({down, right});
    EXPECT_EQ(value(graphics, 1), second) << "a stick pushed aslant only leads there";
    press_menu({up});
    press_menu({back});
    press_menu({confirm});  // the cursor is on graphics again
    press_menu({right});
    EXPECT_EQ(value(graphics, 0), changed);
    press_menu({left});
    press_menu({back});
    press_menu({up});
    press_menu({confirm});
    const std::string gameplay_value = value(gameplay, 0);
    press_menu({right});
    EXPECT_NE(value(gameplay, 0), gameplay_value);
    press_menu({left});

    // The first back leads from the page to the list of pages, the second from there to the pause
    // menu, with the cursor on the row it was left from.
    press_menu({back});
    press_menu({back});
    EXPECT_EQ(*pause_page, PausePage::rows);
    EXPECT_EQ(*pause_row, settings);
    press_menu({confirm});
    press_menu({start});
    EXPECT_EQ(*pause_page, PausePage::closing_soon) << "the pause button closes everything";
}

TEST_F(PauseMenuTest, ButtonsMoveToOtherInputs) {
    choose(settings);
    // Up from the first page goes round to the last, which is the controls.
    press_menu({up});
    press_menu({confirm});
    press_menu({confirm});  // controls, then button mapping, whose first input is A
    use_plain_font();
    // Draws and looks for a vertex whose red, the third byte from below, is above 220 of 255.
    const auto has_lit_row = [&] {
        draw();
        return std::ranges::any_of(renderer->vertices, [](const BatchVertex& vertex) {
            constexpr u32 bright = 220;
            return (vertex.colour >> 16 & 255) > bright;  // only such a row has much red
        });
    };
    // A row lights up bit by bit with each picture, so it is given 100 of them before it is looked
    // at.
    for (int frame = 0; frame < 100; ++frame) {
        draw();
    }
    EXPECT_TRUE(has_lit_row());
    give(app::PadX);
    EXPECT_FALSE(has_lit_row()) << "the question stands where the lit row was";
    press_menu({confirm});
    EXPECT_EQ(app::pad_map_get(app::PadA), app::PadA) << "X has its input already, and the answer is no at first";

    // The same again, but up moves to yes. The two inputs change places, so that X does not end up
    // with two and A with none.
    give(app::PadX);
    press_menu({up});
    press_menu({confirm});
    EXPECT_EQ(app::pad_map_get(app::PadA), app::PadX);
    EXPECT_EQ(app::pad_map_get(app::PadX), app::PadA);
}

TEST_F(PauseMenuTest, TravelIsForgottenWhenTheMenuDoesNotOpen) {
    for (const bool opens_at_once : {true, false}) {
        *pause_page = PausePage::rows;
        extras::menu_pages_open_travel_soon();
        // After 200 milliseconds the request still counts, and the next update opens the page.
        // After 5 seconds it has lapsed, and the menu stays in its rows.
        now += opens_at_once ? std::chrono::milliseconds(200) : std::chrono::seconds(5);
        press_menu({});
        EXPECT_EQ(*pause_page == PausePage::settings, opens_at_once);
    }
}

TEST_F(PauseMenuTest, TravelLeadsOutOfTheMenu) {
    // Static, because functions without captures have to write to it. It is set anew below, as a
    // static keeps its value if the test runs again.
    static s32 chosen;
    chosen = -1;
    const auto is_there = std::exchange(app::multiworld_is_enabled, [] { return true; });
    // The program's functions are swapped for these, which offer three places, and the old ones
    // are kept to be put back at the end. An index past the last place returns false and leaves
    // the entry untouched.
    const auto entry = std::exchange(app::read_travel_entry, [](u32 index, app::TravelEntry& out) {
        constexpr app::TravelEntry places[] = {
            {"Locked tower", 8, false, false}, {"Harbour", 9, false, true}, {"Hall", 10, false, true}};
        if (index < std::size(places)) {
            out = places[index];
        }
        return index < std::size(places);
    });
    const auto request = std::exchange(app::request_travel, [](u32 index) { chosen = static_cast<s32>(index); });
    // Confirming the row opens the list with the cursor on the first place, index 0, which is
    // locked, so confirming there asks for nothing.
    choose(10);
    press_menu({confirm});
    EXPECT_EQ(chosen, -1) << "it is locked";
    // The harbour has index 1 and is open. Choosing it closes the menu at once, without an update
    // in between.
    press_menu({down});
    press_menu({confirm});
    EXPECT_EQ(chosen, 1);
    EXPECT_TRUE(pause_menu_take_finished());
    // These are shared by the whole program, so without this later tests would still see the three
    // places.
    app::multiworld_is_enabled = is_there;
    app::read_travel_entry = entry;
    app::request_travel = request;
}

}  // namespace
