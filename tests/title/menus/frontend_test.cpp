// The menus before a level, as a player goes through them with the pad, on the sample's own texts and pictures.
#include "title/menus/frontend_state.h"

#include "app/menu_state.h"
#include "app/settings_rows.h"
#include "extras/menu_pages.h"
#include "hle/movie_decoder_calls.h"
#include "support/disc_test.h"
#include "support/drawing_test.h"
#include "title/cutscenes/movie_player.h"
#include "title/drawing/texture_file.h"
#include "title/files/resource_cache.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/bonus_choice_page.h"
#include "title/menus/frontend_page.h"
#include "title/menus/language_choice_page.h"
#include "title/menus/main_menu_page.h"
#include "title/menus/opening_sequence.h"
#include "title/menus/options_page.h"
#include "title/menus/picture_gallery_page.h"
#include "title/menus/question_box.h"
#include "title/menus/saved_games_page.h"
#include "title/menus/sparkle_field.h"
#include "title/progress/progress_block.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_record.h"
#include "title/sound/sound_voice.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

using namespace title;

namespace {

// Drives the menus through a pad whose input is written anew for each frame. SetUp builds what the
// menus need, enters the frontend and waits for its first fade; TearDown leaves the frontend
// again. Tests then check the menus' shared variables, so a test that sets one directly skips
// whatever normally happens on the way there.
class FrontendTest : public DrawingTestOn<DiscTest> {
  protected:
    static constexpr f64 frame_time = 1 / 60.0;  // seconds

    using Controls = std::initializer_list<Ptr<PadControl>>;

    // The order matters. The base class prepares the folder that the archive is copied into, and
    // settle at the end runs whole frames, which write into the pad's recording and read the
    // clock, so the pad and the timer must exist by then.
    void SetUp() override {
        DrawingTestOn::SetUp();
        std::filesystem::create_directories(folder + "/archives");
        write("archives/menus.arc", read_sample("../game/archives/menus.arc"));
        start_resource_cache();
        texture_file_register();
        string_table_reset_list();
        *title_clock = title_timer_create(static_cast<f32>(*stopwatch_rate));
        (*title_clock)->is_frozen = true;  // however long a test takes
        for (const Ptr<Ptr<SoundGroup>> group : {music_sounds, effect_sounds, speech_sounds}) {
            *group = sound_group_create();
        }
        plug_in_pad();
        save_manager_create();
        frontend_state_reset_options();
        *requested_level = *current_level = Level::frontend;
        frontend_state_enter();
        settle();
    }

    void TearDown() override {
        frontend_state_exit();
        DrawingTestOn::TearDown();
    }

    /// It plays what the test has recorded.
    static void plug_in_pad() {
        // Room for exactly one frame: a mask of buttons in 4 bytes, then one f32 for each control.
        constexpr u32 recording_size = 4 * (PadControl::count + 1);
        const Ptr<InputDevice> pad = pad_controllers[0] = heap_new<InputDevice>();
        pad->flags = InputDevice::is_connected | InputDevice::plays_recording;
        pad->control_count = PadControl::count;
        pad->controls = heap_new<InputControl>(PadControl::count);
        pad->recording = heap_new<u8>(recording_size);
        pad->recording_capacity = recording_size;
        *active_port = 0;
        active_pad_set_button_layout();
    }

    /// One frame, in which the player holds these buttons.
    static void run_frame(Controls held = {}) {
        // The controls are pointers to the current button layout, so the bit for each button is
        // looked up when the frame runs. Control number 3, for example, sets bit 3, which is 8.
        const Ptr<InputDevice> pad = pad_controllers[0];
        u32 mask = 0;
        for (const Ptr<PadControl> control : held) {
            mask |= 1u << *control;
        }
        // Back to the start, because the recording holds a single frame that is overwritten and
        // read again each time.
        pad->recording_offset = 0;
        *pad->recording.as<u32>() = mask;
        // All controls get the full value 1, held or not. What differs between two frames is the
        // mask.
        std::ranges::fill(items((pad->recording + 4).as<f32>(), pad->control_count), 1.0f);
        // Time moves before the input is read, so the page sees a whole frame behind it when it
        // handles the buttons.
        pass(frame_time);
        frontend_page_input();
    }

    // The second frame holds nothing. Without that release, two presses of the same button in a
    // row would look like one long press.
    static void press(Ptr<PadControl> control) {
        run_frame({control});
        run_frame();
    }

    // While the clock is frozen, time moves when this is called. The seconds are added to the
    // present reading and the sum is rounded to the nearest tick. A negative number sets the clock
    // back, which PagesMoveAsFastAtAnyFrameRate makes use of.
    static void pass(f64 seconds) {
        title_timer_set(*title_clock,
                        static_cast<u32>(std::lround((title_clock_seconds() + seconds) * *stopwatch_rate)));
    }

    /// Until the page has faded in, or the frontend is left.
    static void settle() {
        // At most 100 frames, about 1.7 seconds, so that a fade that does not end makes a check
        // fail instead of hanging the test.
        for (int i = 0; i < 100 && (*frontend_fades_in || *frontend_fades_out); ++i) {
            run_frame();
        }
    }

    /// Until it asks the player something, or has done what he wanted.
    static void wait_for_save_machine() {
        // Runs frames until one leaves the state as it was. The exchange stores the present state
        // and hands back the one before it. If the states seen are A, B, B, two frames run, and
        // the loop stops at the second B.
        for (SaveState before{}; std::exchange(before, *save_state) != *save_state;) {
            run_frame();
        }
    }

    // Saves by driving the save machine directly, without the pad or a page. The slot can be
    // picked once the slots have been read, so the first loop must finish before the pick. Neither
    // loop has a limit: each ends when its state is reached.
    static void save_game(u32 slot) {
        save_manager_request_save();
        while (save_machine_update() != SaveState::slots_are_read) {
        }
        save_manager_pick_slot_in_level(slot, true);
        while (save_machine_update() != SaveState::saved) {
        }
    }

    // Goes straight to a page and waits until it has faded in. A failed assertion here ends this
    // helper but not the test that called it.
    static void open(FrontendPage page) {
        frontend_page_change(page);
        settle();
        ASSERT_EQ(*frontend_page, page);
    }
};

TEST_F(FrontendTest, MainMenuLeadsToThePagesAndIntoANewGame) {
    ASSERT_EQ(*frontend_page, FrontendPage::main_menu);
    // Values that a new game must clear. They differ from the 0 and -1 expected at the end, so a
    // reset that does not happen is noticed.
    player_progress->bean_count = 7;
    *current_save_slot = *current_save_device = 0;
    // The cursor goes round: up from row 0 leads to 5, the last of six rows, and down leads back
    // to 0.
    press(menu_up_control);
    EXPECT_EQ(*frontend_row, 5) << "the program's own rows stand last";
    press(menu_down_control);
    EXPECT_EQ(*frontend_row, 0);
    run_frame({menu_down_control, menu_up_control});
    run_frame();
    EXPECT_EQ(*frontend_row, 1) << "down counts when both are pressed";

    // The cursor goes from 1 to 2, and row 2 is confirmed. The up and the second confirm fall into
    // the fade and must not replace the page already chosen.
    press(menu_down_control);
    run_frame({confirm_control});
    run_frame();
    press(menu_up_control);
    press(confirm_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::options) << "what was chosen before it faded";
    press(back_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::main_menu);
    EXPECT_EQ(*frontend_row, 0);

    // Row 0 starts a new game. The page becomes left, and the requested level tells where the
    // player goes next.
    press(confirm_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::left);
    EXPECT_EQ(*requested_level, Level::day_0);
    EXPECT_EQ(player_progress->bean_count, 0);
    EXPECT_EQ(*current_save_slot, -1) << "it must not replace the old one without a question";
    EXPECT_EQ(*current_save_device, -1);
    EXPECT_FALSE(frontend_state_get_resumed());
}

TEST_F(FrontendTest, SettingsOpenOverTheMainMenu) {
    // Reads the text of the first row on the first settings page afresh at each call, so a change
    // shows as a different string.
    const auto first_value = [] { return std::string(app::rows::game_row_value(0, 0)); };
    const std::string before = first_value();
    *frontend_row = 3;
    press(menu_down_control);
    press(confirm_control);  // settings, then gameplay
    press(confirm_control);
    press(menu_right_control);
    EXPECT_NE(first_value(), before);
    press(menu_left_control);
    EXPECT_EQ(first_value(), before);

    press(back_control);
    press(back_control);
    EXPECT_EQ(*frontend_row, 4);
    // Row 5 asks a question before it acts. The first confirm brings up the question and the
    // second gives the answer that is highlighted at first. The up that follows shows that the
    // cursor is back in the list on row 5.
    press(menu_down_control);
    press(confirm_control);
    press(confirm_control);
    EXPECT_EQ(*frontend_page, FrontendPage::main_menu) << "the answer is no at first";
    press(menu_up_control);
    EXPECT_EQ(*frontend_row, 4);
}

TEST_F(FrontendTest, OptionsCountAtOnceAndCanBeUndone) {
    *previous_options = *player_options;
    open(FrontendPage::options);
    const PlayerOptions before = *player_options;
    *frontend_row = 4;
    // Row 4 switches the subtitles, and the change is in the player's options at once, before
    // anything is confirmed.
    press(confirm_control);
    EXPECT_FALSE(player_options->has_subtitles);
    press(menu_down_control);
    // The level starts at 1 and falls by 0.025 a frame, so 8 frames take off 0.2 and leave 0.8.
    // Right is held too and must have no effect.
    for (int i = 0; i < 8; ++i) {
        run_frame({menu_left_control, menu_right_control});
    }
    EXPECT_NEAR(player_options->music_level, 0.8f, 0.01) << "left counts when both are held";
    EXPECT_FLOAT_EQ(sound_group_get_volume(*music_sounds), player_options->music_level);
    // 100 frames would take off 2.5, far more than there is, so this reaches the lower limit of
    // 0.1.
    for (int i = 0; i < 100; ++i) {
        run_frame({menu_left_control});
    }
    EXPECT_FLOAT_EQ(player_options->music_level, 0.1f);

    // The first round keeps the changes and the second undoes them. The options to return to are
    // still those from before the test, so the second round brings back the volume of 1 although
    // the first had kept 0.1.
    for (const bool undoes : {false, true}) {
        open(FrontendPage::options);
        press(back_control);
        settle();
        ASSERT_EQ(*frontend_page, FrontendPage::keep_options);
        *prompt_choice = 2;  // as the page of saved games can leave it
        // Right moves to the second answer, which undoes. Without it the first answer counts, even
        // though the choice was left at 2, a value this question has no answer for.
        if (undoes) {
            press(menu_right_control);
        }
        press(confirm_control);
        settle();
        EXPECT_EQ(*frontend_page, FrontendPage::main_menu);
        EXPECT_EQ(player_options->has_subtitles, undoes && before.has_subtitles);
        EXPECT_FLOAT_EQ(sound_group_get_volume(*music_sounds), undoes ? 1 : 0.1f);
    }
}

TEST_F(FrontendTest, LanguageChangesTextsAndCanBeLeftAsItWas) {
    open(FrontendPage::languages);
    ASSERT_EQ(*offered_language_count, 2);
    // With two languages on offer, up from the first goes round to the second, which is language
    // 1.
    press(menu_up_control);
    press(confirm_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::main_menu);
    EXPECT_STREQ(game_text_find(GuestText("languages")).get(), "Sprache");
    EXPECT_EQ(player_options->language, 1u);

    // The list opens on the language in use. Down moves away from it, but back takes nothing over,
    // so both the game and the options stay at 1.
    open(FrontendPage::languages);
    press(menu_down_control);
    press(back_control);
    settle();
    EXPECT_EQ(*game_language, 1u);
    EXPECT_EQ(player_options->language, 1u);

    *must_choose_language = true;
    open(FrontendPage::languages);
    press(back_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::languages) << "he must choose one";
    press(confirm_control);
    settle();
    EXPECT_EQ(*requested_level, Level::opening);
    EXPECT_FALSE(*must_choose_language);
    *offered_language_count = 0;
    *frontend_page = FrontendPage::languages;
    // With no language on offer there is no row to go round to, so the cursor must stay where the
    // last choice left it.
    press(menu_up_control);
    EXPECT_EQ(*language_row, 1) << "there is none to go to";
}

// Up puts the cursor on another row and back starts the fade. The confirm and the second back
// arrive while the page is still fading, and neither may choose that row or lead anywhere else.
TEST_F(FrontendTest, WhoHasGoneBackChoosesNothingWhileThePageFades) {
    for (const FrontendPage page : {FrontendPage::languages, FrontendPage::bonus}) {
        const u32 language = *game_language;
        open(page);
        press(menu_up_control);
        press(back_control);
        press(confirm_control);
        press(back_control);
        settle();
        EXPECT_EQ(*frontend_page, FrontendPage::main_menu) << "from page " << page;
        EXPECT_EQ(*game_language, language);
    }
}

TEST_F(FrontendTest, GalleryOpensWithTheCards) {
    u32 cards = 100;
    // With one each of 100 cards the gallery is still closed, so the cursor skips row 1: down goes
    // from 0 to 2 and up returns to 0.
    std::fill_n(player_progress->card_counts, cards, s16{1});
    open(FrontendPage::bonus);
    press(menu_down_control);
    EXPECT_EQ(*bonus_row, 2);
    press(menu_up_control);
    EXPECT_EQ(*bonus_row, 0);
    // Index 100 is the 101st card, and it opens row 1 while the page is already showing.
    player_progress->card_counts[cards++] = 1;
    press(menu_down_control);
    ASSERT_EQ(*bonus_row, 1);
    press(confirm_control);
    settle();
    ASSERT_EQ(*frontend_page, FrontendPage::gallery);
    const auto shown = [] { return std::string(gallery_picture->file->name.get()); };
    EXPECT_EQ(shown(), "menus\\gallery0.tga");
    // The pictures go round as well: before number 0 comes number 3, and after number 3 comes
    // number 0.
    press(previous_page_control);
    EXPECT_EQ(shown(), "menus\\gallery3.tga");
    press(next_page_control);
    EXPECT_EQ(shown(), "menus\\gallery0.tga");
    press(back_control);
    settle();
    EXPECT_EQ(*frontend_page, FrontendPage::bonus);
    EXPECT_EQ(*bonus_row, 0);
}

TEST_F(FrontendTest, SavedGamesAreLoadedAndDeleted) {
    *title_clock = title_timer_create(1e5f);  // messages need not be read
    const auto save = [](u32 slot, s16 beans) {
        player_progress->bean_count = beans;
        player_progress->level = Level::day_2;
        player_progress->save_point = 3;
        save_game(slot);
    };
    save(0, 10);
    save(2, 30);
    // Cleared so that the 30 beans at the end can come from nowhere but the loaded game.
    player_progress->bean_count = 0;

    const auto open_slots = [&] {
        open(FrontendPage::main_menu);
        press(menu_down_control);
        press(confirm_control);
        settle();
        wait_for_save_machine();
        EXPECT_EQ(*save_state, SaveState::slots_are_read);
    };
    open_slots();
    // Slot 1 was not saved to, so confirming it brings a message, which the next confirm takes
    // away. Slot 0 holds a game, and its second answer, reached with down, leads to deletion.
    press(menu_down_control);
    press(confirm_control);
    EXPECT_EQ(*save_state, SaveState::slot_is_empty);
    press(confirm_control);
    press(menu_up_control);
    press(confirm_control);
    press(menu_down_control);
    // Confirm is held for five frames. It counts in the first one alone; otherwise it would also
    // answer the question about deleting, whose first answer is yes.
    for (int frame = 0; frame < 5; ++frame) {
        run_frame({confirm_control});
    }
    run_frame();
    EXPECT_EQ(*save_state, SaveState::deletion_is_wanted) << "a long press answers one question";
    press(back_control);
    EXPECT_EQ(*save_state, SaveState::deletion_is_wanted) << "only an answer leads on";
    press(menu_down_control);
    // Confirm and up arrive in the same frame. The answer highlighted before that frame counts,
    // which is the second, and so the game is not deleted.
    run_frame({confirm_control, menu_up_control});
    run_frame();
    EXPECT_EQ(*save_state, SaveState::slots_are_shown) << "he has seen the second answer highlighted";
    press(confirm_control);
    press(menu_down_control);
    press(confirm_control);
    press(confirm_control);
    wait_for_save_machine();
    EXPECT_EQ(*save_state, SaveState::deleted);
    press(confirm_control);
    wait_for_save_machine();
    EXPECT_EQ((*save_slots)[0].time_text[0], '\0');

    // Slot 2 holds the game with 30 beans. The two confirms that follow choose the slot and then
    // its first answer, which loads it.
    press(menu_down_control);
    press(menu_down_control);
    press(menu_down_control);
    EXPECT_EQ(*save_slot_row, 2);
    press(confirm_control);
    press(confirm_control);
    wait_for_save_machine();
    settle();
    EXPECT_EQ(*requested_level, Level::day_2);
    EXPECT_EQ(player_progress->bean_count, 30) << "the game goes on where it was saved";
    EXPECT_EQ(player_progress->save_point, 3);
    EXPECT_TRUE(frontend_state_get_resumed());
}

TEST_F(FrontendTest, GoesOnWithoutMovies) {
    frontend_state_update();
    run_frame({menu_down_control});
    EXPECT_EQ(*frontend_row, 1);
    EXPECT_FALSE(renderer->vertices.empty());
    *frontend_page = FrontendPage::first_movie;
    frontend_state_update();
    EXPECT_EQ(*frontend_page, FrontendPage::main_menu);
    settle();
    // No movie can be played here, so even 100 seconds without input must leave the player in the
    // main menu.
    pass(100);
    frontend_state_update();
    EXPECT_EQ(*frontend_page, FrontendPage::main_menu) << "there is nothing to show to who does nothing";
}

TEST_F(FrontendTest, MoviesFollowWhoLeavesTheMenuAloneButNotWhoReadsTheSettings) {
    constexpr int whole_movie = 10;
    int frames = 0;
    // The decoder is replaced by one that yields no pictures but counts its frames. The handle
    // only has to differ from null, as none of these functions reads through it.
    stand_in(hle::xmv_decoder_open, [](u32, Ptr<char>, Ptr<void>& decoder) {
        decoder = Ptr<void>{1};
        return 0;
    });
    stand_in(hle::xmv_decoder_close, [](Ptr<void>) {});
    stand_in(hle::xmv_decoder_get_information,
             [](Ptr<void>, hle::MovieInformation& movie) { movie.width = movie.height = 64; });
    stand_in(hle::xmv_decoder_frame_step, [&](Ptr<void>, Ptr<void>, u32& status, u32) {
        // Each frame takes 5 seconds, so a whole movie of 10 frames lasts 50, long enough for a
        // player to count as idle. The tenth call reports the last frame.
        pass(5);
        status = ++frames < whole_movie ? 1u : u32{hle::MovieStatuses::last_frame};
        return 0;
    });
    // Returns how many frames were played. Fewer than 10 mean that the step function ended the
    // movie early because the player had been idle too long; exactly 10 mean that waiting was not
    // held against him.
    const auto watch = [&] {
        frames = 0;
        movie_player_play(GuestText("movies/menu.thp"), 0, 0, frontend_state_step_movie);
        return frames;
    };
    EXPECT_LT(watch(), whole_movie);
    app::menu_is_open = true;
    EXPECT_EQ(watch(), whole_movie);
    app::menu_is_open = false;

    *frontend_row = 4;
    press(confirm_control);
    EXPECT_EQ(watch(), whole_movie);
    press(back_control);
    EXPECT_LT(watch(), whole_movie);

    EXPECT_EQ(extras::menu_find_back_input(), app::PadB);
    *frontend_page = FrontendPage::last_movie;
    EXPECT_EQ(extras::menu_find_back_input(), app::PadA) << "it ends the movies";
}

TEST_F(FrontendTest, EveryPageDrawsItself) {
    std::set<std::size_t> sizes;
    for (u32 page = FrontendPage::options; page <= FrontendPage::bonus; ++page) {
        *frontend_page = static_cast<FrontendPage>(page);
        // The page is set directly here, without a change of page, so the list of languages is
        // opened by hand before it is drawn.
        if (page == FrontendPage::languages) {
            language_choice_page_open();
        }
        renderer->vertices.clear();
        frontend_page_draw(true);
        // Six vertices make a rectangle, so each page must draw at least three. The last one drawn
        // is the fade, which has to be wholly transparent by now.
        ASSERT_GE(renderer->vertices.size(), 18u) << page;
        EXPECT_EQ(renderer->vertices.back().colour, 0u) << "the fade is over";
        sizes.insert(renderer->vertices.size());
    }
    EXPECT_EQ(sizes.size(), 7u);
}

TEST_F(FrontendTest, RowsOfTheMainMenuComeUpTogether) {
    // Runs one frame, draws the menu and counts the vertices at the height of the rows whose
    // opacity, the top byte of the colour, is above 50 of 255. As each call takes a frame, calling
    // it in a loop also lets the rows come up.
    const auto count_shown = [&] {
        run_frame();
        renderer->vertices.clear();
        main_menu_page_draw();
        return std::ranges::count_if(renderer->vertices, [](const BatchVertex& vertex) {
            return vertex.position.y > 290 && vertex.position.y < 410 && vertex.colour >> 24 > 50;
        });
    };
    frontend_page_reset_rows();
    EXPECT_EQ(count_shown(), 0);
    for (int frame = 0; frame < 30; ++frame) {
        count_shown();
    }
    EXPECT_GT(count_shown(), 0);
}

TEST_F(FrontendTest, HeldDirectionCountsEveryHalfSecond) {
    InputControl& stick = pad_controllers[0]->controls[*menu_vertical_control];
    stick.press_threshold = 0.5f;
    pass(1);
    run_frame();
    std::string steps;
    for (int i = 0; i < 12; ++i) {
        // Together with the sixtieth of a second in run_frame this makes 0.11 seconds a round. The
        // step at round 0 is followed by one at round 5, because 4 rounds are 0.44 seconds and 5
        // are 0.55, the first to pass half a second.
        pass(0.11 - frame_time);
        run_frame({menu_vertical_control});
        steps += *frontend_vertical_step ? '1' : '0';
    }
    EXPECT_EQ(steps, "100001000010");
}

TEST_F(FrontendTest, QuestionIsNarrowedUntilItFits) {
    const GuestText message("50% sure?"), brief("yes"), wide(std::string(60, 'w'));
    // Draws the question and returns the horizontal scale it settled on. Null stands for a
    // question without a second answer.
    const auto scale_of = [&](Ptr<char> answer) {
        question_box_draw(message, brief, answer, nullptr, 0, 0);
        return *text_scale_x;
    };
    EXPECT_EQ(scale_of(brief), 1);
    EXPECT_EQ(scale_of(nullptr), 1);
    const f32 narrow = scale_of(wide);
    EXPECT_LT(narrow, 1);
    // The two answers share one line, joined by a slash. At the scale found they fit into 480, and
    // at 0.05 more they do not, so the text is made no narrower than it needs to be.
    text_set_scale_x(narrow);
    EXPECT_LE(text_layout_measure_width(GuestText("yes / " + std::string(60, 'w'))), 480);
    text_set_scale_x(narrow + 0.05f);
    EXPECT_GT(text_layout_measure_width(GuestText("yes / " + std::string(60, 'w'))), 480);
    EXPECT_EQ(*text_window_width, 640);
}

TEST_F(FrontendTest, PagesMoveAsFastAtAnyFrameRate) {
    open(FrontendPage::options);
    *frontend_row = 5;
    for (int frame = 0; frame < 10; ++frame) {
        // This and run_frame add up to a thirtieth of a second. Ten such frames last as long as 20
        // at 60 a second, and 20 times 0.025 takes the level from 1 to 0.5.
        pass(frame_time);  // 30 in a second
        run_frame({menu_left_control});
    }
    EXPECT_NEAR(player_options->music_level, 0.5f, 0.03f) << "as in 20 frames of the console";

    // Lets a tenth of a second pass at the given rate, 24 frames at 240 or 6 at 60, and returns
    // how far a row's colour has come. At 240 the added time is negative, 1/240 - 1/60, which
    // together with run_frame leaves 1/240.
    const auto light_up = [](int rate) {
        frontend_page_reset_rows();
        for (int frame = 0; frame < rate / 10; ++frame) {
            pass(1.0 / rate - frame_time);
            run_frame();
            frontend_page_draw(false);
        }
        return row_goal_colours[1].y;
    };
    EXPECT_NEAR(light_up(240), light_up(60), 0.01f);
}

TEST_F(FrontendTest, SparklesComeBack) {
    *frontend_frame_time = 0;  // the first frame, which counts as a whole one
    SparkleField& field = *page_sparkles;
    field.sizes[0] = field.sizes[1] = 10;
    // One step of 1 takes either sparkle from -9.5 to -10.5, past its own size of 10 and so wholly
    // off the picture. The first returns at the right edge, 640, and the second at the bottom,
    // 480, at some place across the width.
    field.velocities[0] = {-1, 0};
    field.positions[0] = {-9.5f, 100};
    field.velocities[1] = {0, -1};
    field.positions[1] = {5, -9.5f};
    sparkle_field_update();
    EXPECT_EQ(field.positions[0].x, 640);
    EXPECT_EQ(field.positions[1].y, 480);
    EXPECT_GE(field.positions[1].x, -10);
    EXPECT_LT(field.positions[1].x, 650);
}

// Swaps the frontend for the opening sequence. TearDown enters the frontend once more, because the
// base class is going to leave it and must find it entered.
class OpeningTest : public FrontendTest {
  protected:
    void SetUp() override {
        FrontendTest::SetUp();
        frontend_state_exit();
        opening_sequence_enter();
    }
    void TearDown() override {
        opening_sequence_exit();
        frontend_state_enter();
        FrontendTest::TearDown();
    }
};

TEST_F(OpeningTest, TakesTheLanguageOfTheConsole) {
    const u32 language = player_options->language, region = *console_language;
    // Setting 1 gives language 1 and setting 2 gives 0. For setting 6 the expected 7 is the number
    // the options were given just before.
    for (const auto& [setting, expected] : {std::pair{1u, 1u}, {2u, 0u}, {6u, 7u}}) {
        *console_language = setting;
        player_options->language = 7;
        *opening_step = OpeningStep::language;
        opening_sequence_update();
        EXPECT_EQ(*game_language, expected) << setting;
        EXPECT_EQ(*opening_step, OpeningStep::first_movie);
        EXPECT_TRUE(*frontend_texts);
    }
    *console_language = region;
    *game_language = player_options->language = language;
}

TEST_F(OpeningTest, LeadsToTheMenus) {
    EXPECT_TRUE(*title_texture && *still_texture);
    // One update leads from each movie to the next step, as there is nothing to play. The title
    // picture stays until about five seconds have passed, and the update after that asks for the
    // first cutscene.
    for (const OpeningStep step : {OpeningStep::first_movie, OpeningStep::second_movie, OpeningStep::title_picture}) {
        EXPECT_EQ(*opening_step, step);
        opening_sequence_update();
        if (step == OpeningStep::title_picture) {
            EXPECT_EQ(*opening_step, step) << "the player sees it";
            pass(5.1);
            opening_sequence_update();
        }
    }
    EXPECT_EQ(*requested_level, Level::first_cutscene);
    // Language 40 is far beyond those on offer and must lead to the menus just as 0 does.
    for (const u32 language : {0u, 40u}) {
        *game_language = language;
        *requested_level = Level::first_cutscene;
        opening_sequence_update_movie();
        EXPECT_EQ(*requested_level, Level::frontend);
    }
    *game_language = 0;
}

}  // namespace
