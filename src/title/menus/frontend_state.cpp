// What all pages need is loaded when the frontend is entered, and goes when it is left. The main menu runs inside the
// movie behind it: the movie player calls it for each frame.
#include "title/menus/frontend_state.h"

#include <algorithm>
#include <cstdio>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/cutscenes/movie_player.h"
#include "title/drawing/render_device.h"
#include "title/effects/placed_sparkles.h"
#include "title/files/archive_file.h"
#include "title/files/archive_list.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/credits_roll.h"
#include "title/menus/frontend_page.h"
#include "title/menus/language_choice_page.h"
#include "title/menus/opening_sequence.h"
#include "title/menus/picture_gallery_page.h"
#include "title/menus/save_space_screen.h"
#include "title/menus/sparkle_field.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/sound/speech.h"
#include "title/system/engine_config.h"
#include "title/system/extras.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/platform_text.h"
#include "title/text/string_table.h"
#include "title/text/text_font.h"

namespace title {

namespace {

// Loads what the menu pages share, runs the frontend frame by frame and releases it all again.
// frontend_state_enter_unhooked fills the pictures, sounds, font and texts, and
// frontend_state_exit undoes this. In between, update looks at *frontend_page and runs the main
// menu inside its movie, a movie page, or a plain page with a frame of its own. The movie player
// calls back until a callback returns true, and *movies_go_on then tells the caller whether the
// movies are to follow one another or the player has stepped in.
constexpr u32 frontend_tag = 1;  // of the frontend's memory
constexpr u32 language_count = 17, row_count = 7;

constexpr Ptr<char> language_picture_names[language_count] = {
    Text{0x1FBC10, "menus\\english.tga"}, Text{0x1FBC30, "menus\\german.tga"},  Text{0x1FBBF0, "menus\\english.tga"},
    Text{0x1FBBD0, "menus\\english.tga"}, Text{0x1FBBB4, "menus\\english.tga"}, Text{0x1FBB94, "menus\\english.tga"},
    Text{0x1FBB78, "menus\\english.tga"}, Text{0x1FBB58, "menus\\english.tga"}, Text{0x1FBB38, "menus\\english.tga"},
    Text{0x1FBB18, "menus\\english.tga"}, Text{0x1FBAF8, "menus\\english.tga"}, Text{0x1FBADC, "menus\\english.tga"},
    Text{0x1FBABC, "menus\\english.tga"}, Text{0x1FBC50, "menus\\english.tga"}, Text{0x1FBC50, "menus\\english.tga"},
    Text{0x1FBC50, "menus\\english.tga"}, Text{0x1FBC30, "menus\\german.tga"},
};

/// Notes a file's name where the game keeps it.
void set_name(Ptr<char> file, const char* name) {
    constexpr std::size_t size = 48;
    // At most 47 characters are kept and the end mark is always written. The name is passed as an
    // argument, so a percent sign in it does no harm. The target must have room for 48 entries.
    std::snprintf(file.get(), size, "%s", name);
}

constexpr Ptr<char> buttons_file{0x3247CC};       // 48 entries
constexpr Ptr<char> left_button_file{0x324458};   // 48 entries
constexpr Ptr<char> right_button_file{0x3244E4};  // 48 entries

/// Pictures of the pad's buttons are those of the platform.
void name_button_pictures() {
    constexpr Ptr<const u32> button_picture_cases{0x23488}, gallery_button_cases{0x23498};
    constexpr Text buttons_name_3{0x1FBA1C, "menus\\buttons.tga"};  // buttons of a pad; by platform
    constexpr Ptr<char> button_names[] = {Text{0x1FBA58, "menus\\buttons.tga"}, Text{0x1FBA38, "menus\\buttons.tga"},
                                          buttons_name_3};
    const Ptr<char> buttons = platform_text_choose(button_names, button_picture_cases);
    // When no entry fits the platform the choice is null, and the third name serves instead.
    set_name(buttons_file, (buttons ? buttons : buttons_name_3).get());
    // A null choice leaves both file names as they were. The right name is picked with the same
    // cases as the left one, so the two belong to the same platform.
    if (const Ptr<char> left = platform_text_choose(left_button_names, gallery_button_cases)) {
        set_name(left_button_file, left.get());
        set_name(right_button_file, platform_text_choose(right_button_names, gallery_button_cases).get());
    }
}

constexpr Ptr<char> backdrop_file{0x324740};     // 48 entries
constexpr Ptr<char> undrawn_file{0x324858};      // 48 entries
constexpr Ptr<char> sparkle_file{0x324A84};      // 48 entries
constexpr Ptr<char> left_arrow_file{0x324570};   // 48 entries
constexpr Ptr<char> right_arrow_file{0x3245FC};  // 48 entries

// Must run before load_pictures, which reads these names from the same places. The sliders are
// missing here because their names are fixed texts.
void name_pictures() {
    // A number beyond the table counts as language 0: 16 stays 16, but 17 becomes 0. Without this
    // logo_names would be read past its end.
    const u32 language = *game_language < language_count ? *game_language : 0;
    set_name(backdrop_file, Text{0x1FBA9C, "menus\\backdrop.tga"}.get());
    set_name(undrawn_file, Text{0x1FBA88, "menus\\still.tga"}.get());
    set_name(sparkle_file, sparkle_name.get());
    set_name(logo_file, format_message(logo_format, {logo_names[language]}).c_str());
    name_button_pictures();
    set_name(left_arrow_file, left_arrow_name.get());
    set_name(right_arrow_file, right_arrow_name.get());
}

constexpr Ptr<FrontendPicture> undrawn_picture{0x3247FC};  // loaded with the others, but nothing draws it

void load_pictures() {
    // Pairs each picture with the place of its file name. A picture added here needs its name set
    // in name_pictures, unless the name is fixed, and its release in frontend_state_exit.
    constexpr struct {
        Ptr<FrontendPicture> picture;
        Ptr<char> name;
    } pictures[] = {
        {left_button_picture, left_button_file},
        {right_button_picture, right_button_file},
        {left_arrow_picture, left_arrow_file},
        {right_arrow_picture, right_arrow_file},
        {backdrop_picture, backdrop_file},
        {buttons_picture, buttons_file},
        {undrawn_picture, undrawn_file},
        {logo_picture, logo_file},
        {sparkle_picture, sparkle_file},
        {first_slider_picture, first_slider_name},
        {second_slider_picture, second_slider_name},
    };
    // Lives until the function returns, and so spans all the loads below.
    const TemporaryMemory memory;
    for (const auto& [picture, name] : pictures) {
        frontend_picture_load(picture, name);
    }
    // These hide what lies behind them.
    for (const Ptr<FrontendPicture> picture : {backdrop_picture, buttons_picture, undrawn_picture}) {
        picture->material.source_blend = MaterialBlock::in_full;
        picture->material.destination_blend = MaterialBlock::not_at_all;
    }
    backdrop_picture->material.depth_comparison = buttons_picture->material.depth_comparison = 0;
    // This picture is drawn without blending, so its alpha can only show through the alpha test,
    // which drops whole pixels.
    buttons_picture->material.has_alpha_test = true;
    for (const Ptr<FrontendPicture> picture : {first_slider_picture, second_slider_picture}) {
        picture->material.colours = picture->material.alphas = MaterialBlock::texture_alone;
    }
}

constexpr Array<Ptr<ResourceRecord>, 4> menu_sound_files{0x322DB8};  // of menu_sounds
constexpr Array<const Ptr<char>, 4> menu_sound_names{0x21102C};      // in the order of menu_sounds
constexpr Array<Ptr<SoundSample>, 4> menu_sound_samples{0x325390};   // data of menu_sound_files

// The four arrays run in step: entry i of the names gives entry i of the files, the samples and
// the voices.
void load_sounds() {
    for (int i = 0; i < menu_sounds.size(); ++i) {
        menu_sound_files[i] = resource_acquire(menu_sound_names[i]);
        menu_sound_samples[i] = resource_fetch(menu_sound_files[i]).as<SoundSample>();
        // A sample that could not be fetched leaves a null voice, which release_sounds passes
        // over. The file itself is still released there.
        menu_sounds[i] = menu_sound_samples[i] ? sound_voice_create_2d(menu_sound_samples[i], 0) : nullptr;
        if (menu_sounds[i]) {
            sound_voice_set_group(menu_sounds[i], *effect_sounds);
        }
    }
}

void release_sounds() {
    for (int i = 0; i < menu_sounds.size(); ++i) {
        if (menu_sounds[i]) {
            // The voice goes before its file, because it was created on the sample that was
            // fetched from that file.
            sound_voice_destroy(menu_sounds[i]);
            menu_sounds[i] = nullptr;
        }
        held_file_release(menu_sound_files + i);
    }
}

constexpr Array<Ptr<SceneFrame>, 3> frontend_frames{held<0x324B6C>};  // released with the frontend; nothing makes them

// Sets the state that one visit to the frontend could leave behind for the next: row, pulse, fade,
// page, pending language and row sizes.
void reset_pages() {
    *frontend_row = 0;
    *frontend_pulse = 0;
    *frontend_pulse_direction = 1;
    *frontend_repeat_time = 0;
    *frontend_fade = 0;
    *frontend_fades_in = true;
    // frontend_state_exit destroys each frame that is not null, so the entries must not keep old
    // pointers.
    std::ranges::fill(frontend_frames, nullptr);
    *frontend_page = *must_choose_language ? FrontendPage::languages : *first_frontend_page;
    if (*must_choose_language) {
        // Opening notes the player's present language, to which the back button returns, and
        // prepares the list of languages. The pending language is cleared after this, so the page
        // starts with nothing chosen.
        language_choice_page_open();
    }
    *pending_language = -1;
    std::ranges::fill(row_scales.first(row_count), 1.0f);
    *frontend_exit = 0;
    *frontend_music = nullptr;
}

}  // namespace

constexpr Ptr<f32> frontend_brightness{0x325388};       // 1 to 10; nothing shows it
constexpr Ptr<f32> frontend_brightness_goal{0x32538C};  // -1: falling to 1
constexpr Ptr<u32> previous_presentation{0x322DB4};     // presentation before the frontend was entered

void frontend_state_enter_unhooked() {
    frame_clock_set_rate(1);
    constexpr Number full_brightness{0x1FAC6C, 10};
    *frontend_brightness = full_brightness;
    *frontend_brightness_goal = -1;
    *frontend_pad = nullptr;
    // Pushed before the first load and popped as the last step of frontend_state_exit, so that
    // loads and releases both lie between the two. The pair must stay balanced.
    heap_tag_push(frontend_tag);
    // Mounted before the pictures and sounds are asked for. The exit unmounts it only after they
    // have been released.
    archive_list_mount(frontend_archive_name, empty_text);
    speech_load();
    // Several languages share a picture name, such as 13, 14 and 15. Each entry is still acquired
    // on its own, which matches the exit, where each entry is released on its own.
    for (u32 i = 0; i < language_count; ++i) {
        language_pictures[i] = resource_acquire(language_picture_names[i]);
    }
    // Comes after the loop above, because opening the language page prepares the pictures that the
    // loop acquires.
    reset_pages();
    name_pictures();
    load_pictures();
    load_sounds();
    *frontend_font = game_text_load_font(2, frontend_text_name);
    // A missing font is reported here, yet the loading goes on. The exit tests both font and texts
    // for null before it releases them.
    if (!*frontend_font) {
        archive_file_tell_missing();
    }
    *frontend_texts = game_text_load_table(frontend_text_name);
    sparkle_field_reset();
    *previous_presentation = engine_config->presentation;
    // The old value has to be saved before this line: frontend_state_exit puts it back, and a
    // later save would keep the 1.
    engine_config->presentation = 1;
    *resumed_save_point = 0;
    *frontend_time = -1;
}

GUEST_FUNCTION(sub_0001C060, frontend_state_exit);
void frontend_state_exit() {
    // Comes first, so that drawing still under way is done with the pictures before they are
    // released.
    render_device_finish();
    for (Ptr<ResourceRecord>& picture : language_pictures) {
        resource_release(picture);
        // Cleared because language_choice_page_close looks through the same entries and passes
        // over those that are null.
        picture = nullptr;
    }
    // Eleven of these come from the table in load_pictures. gallery_picture is not loaded there
    // but is given back here all the same.
    for (const Ptr<FrontendPicture> picture :
         {gallery_picture, left_button_picture, right_button_picture, right_arrow_picture, left_arrow_picture,
          backdrop_picture, buttons_picture, undrawn_picture, logo_picture, sparkle_picture, first_slider_picture,
          second_slider_picture}) {
        frontend_picture_release(picture);
    }
    release_sounds();
    speech_release();
    archive_list_unmount(empty_text);
    for (Ptr<SceneFrame>& frame : frontend_frames) {
        if (frame) {
            scene_frame_destroy(frame);
            frame = nullptr;
        }
    }
    // Font and texts are set to null once released, so a second exit would not release them twice.
    if (*frontend_font) {
        text_font_release(*frontend_font);
        *frontend_font = nullptr;
    }
    if (*frontend_texts) {
        string_table_destroy(*frontend_texts);
        *frontend_texts = nullptr;
    }
    engine_config->presentation = *previous_presentation;
    heap_tag_pop();
}

static bool pad_is_touched() {
    const auto is_pressed = [](const InputControl& control) { return control.press != 0; };
    // The steps are tested without regard to the pad. The controls are looked at only when there
    // is one, and only the first control_count of them.
    return *frontend_horizontal_step || *frontend_vertical_step ||
           (*frontend_pad &&
            std::ranges::any_of(items((*frontend_pad)->controls, (*frontend_pad)->control_count), is_pressed));
}

constexpr Ptr<f32> last_menu_input_time{0x325384};  // seconds of the background movie
constexpr Ptr<b8> movies_go_on{0x3253A4};           // nobody has touched the pad: the movies follow one another

GUEST_FUNCTION(sub_00023BD0, frontend_state_step_movie);
// Does for one movie frame what run_page does for a plain page: sound, speech, input and drawing.
// It opens no render frame of its own, since it is called while the movie player is at work.
bool frontend_state_step_movie() {
    constexpr Number longest_wait{0x1FBC88, 30};  // seconds
    const f32 now = static_cast<f32>(title_clock_seconds());
    sound_voice_update_all();
    speech_update();
    frontend_page_input();
    frontend_page_draw(false);

    // The wait starts anew with each touch and while the program's own menu is open. A clock that
    // has gone back also restarts it; otherwise an old, larger time could hold the wait up for
    // long.
    if (now < *last_menu_input_time || pad_is_touched() || program_menu_is_open()) {
        *last_menu_input_time = now;
    }
    // With the last input at second 12 the movies take over after second 42. If no movie is
    // showing, the menu stays, however long the wait.
    if (now > *last_menu_input_time + longest_wait && movie_player_is_showing()) {
        *movies_go_on = true;
        return true;
    }
    // The player has left when the page is no longer the main menu, or when another level is asked
    // for. *movies_go_on is still false then, so run_main_menu keeps the page that the input
    // chose.
    return *frontend_page != FrontendPage::main_menu || *requested_level != *current_level;
}

GUEST_FUNCTION(sub_0001C330, frontend_state_test_movie_skip);
bool frontend_state_test_movie_skip() {
    *frontend_pad = active_pad_update();
    // The pad is read just before this, because no page input runs during these movies. A film
    // that can't be shown counts like a confirm, so that the frontend goes on to the main menu and
    // doesn't try one film after another.
    if (frontend_page_read_pad().confirm || !movie_player_is_showing()) {
        *movies_go_on = false;
        return true;
    }
    return false;
}

GUEST_FUNCTION(sub_0001C050, frontend_state_set_resumed);
void frontend_state_set_resumed(u8 value) {
    *game_was_resumed = value;
}

GUEST_FUNCTION(sub_0001C370, frontend_state_get_resumed);
bool frontend_state_get_resumed() {
    return *game_was_resumed;
}

GUEST_FUNCTION(sub_0001D120, frontend_state_reset_options);
// The whole record is assigned, so members that are not named here, the language among them,
// return to their defaults too.
void frontend_state_reset_options() {
    *player_options = {
        .first_switch = true,
        .camera_stick_is_plain = true,
        .has_vibration = true,
        .has_subtitles = true,
        .music_level = 1,
        .effects_level = 1,
        .speech_level = 1,
    };
}

// ---- A frame: which movies follow one another, only the game's own code knows ----

namespace {

constexpr Ptr<char> menu_movie{0x1FBE00};  // runs behind the main menu

/// The main menu runs until the player leaves it. Without its movie it runs for one frame.
void run_main_menu() {
    *movies_go_on = false;
    // A fade-in means that the menu has just been reached, so the wait starts now. After a movie
    // page the last input can be more than 30 seconds old, and the menu would otherwise give way
    // to the movies at once.
    if (*frontend_fades_in) {
        *last_menu_input_time = static_cast<f32>(title_clock_seconds());
    }
    movie_player_play(menu_movie, 0, 0, frontend_state_step_movie);
    // Only the long wait in frontend_state_step_movie sets this flag, as it is cleared before the
    // movie starts.
    if (*movies_go_on) {
        *frontend_page = FrontendPage::first_movie;
    }
}

enum MoviePage : u32 { by_language = 7, second_by_language = 8, second_opening = 9 };

constexpr Ptr<char> page_10_movie{0x1FBD34};

/// Languages 2 to 7 have movies of their own, whose names only the game's own code knows.
std::string name_of_movie(u32 page) {
    // The result is an index into the movie names: language 5 takes entry 5, while 0, 1 and 16
    // take entry 0.
    const u32 movie = *game_language >= 2 && *game_language <= 7 ? *game_language : 0;
    switch (page) {
        case by_language:
            return format_message(opening_movie_format, {opening_movie_names + movie});
        case second_by_language:
            return single_movie_names[movie];
        case second_opening:
            return second_opening_movie.get();
        default:
            return page_10_movie.get();
    }
}

/// One movie after the other, of which the last plays again and again, until the player confirms.
void run_movie_page() {
    *movies_go_on = true;
    const FrontendPage page = *frontend_page;
    movie_player_play(GuestText(name_of_movie(page)), 0, 0, frontend_state_test_movie_skip);
    // Page 7 leads to 8 and 8 to 9, while 9 and 10 stay as they are and so repeat. The number is
    // used only if the callback has left *movies_go_on set, that is, if the movie ran out by
    // itself.
    const FrontendPage next = u32{page} < second_opening ? static_cast<FrontendPage>(page + 1) : page;
    *frontend_page = *movies_go_on ? next : FrontendPage::main_menu;
    *frontend_fade = 0;
    *frontend_fades_in = true;
}

// For pages without a movie behind them. No movie player is at work here, so the page begins and
// ends its render frame itself, on black.
void run_page() {
    constexpr Vec4 black{0, 0, 0, 1};
    render_frame_begin(&black, nullptr);
    frontend_page_input();
    frontend_page_draw(false);
    render_frame_end();
}

void update() {
    if (*frontend_page == FrontendPage::main_menu) {
        run_main_menu();
    } else if (*frontend_page >= FrontendPage::first_movie && *frontend_page <= FrontendPage::last_movie) {
        run_movie_page();
    } else {
        run_page();
    }
    // frontend_state_step_movie makes the same two calls for each frame of the menu's movie. These
    // serve the other pages, and run once after a movie has ended.
    sound_voice_update_all();
    speech_update();
    // Runs once a level other than the current one has been asked for, whichever page did it. The
    // first cutscene is the exception and starts without this screen.
    if (*requested_level != *current_level && *requested_level != Level::first_cutscene) {
        save_space_screen_run();
    }
}
GUEST_SUBSTITUTE(sub_00023D50, update);

}  // namespace

}  // namespace title
