// The screen has a frame loop of its own. When there is room for the saved games, it ends before it shows anything.
#include "title/menus/save_space_screen.h"

#include <array>

#include "hle/system_calls.h"
#include "title/drawing/render_device.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/choice_panel.h"
#include "title/menus/menu_input.h"
#include "title/models/model_mesh.h"
#include "title/progress/save_file.h"
#include "title/progress/save_machine.h"
#include "title/progress/save_manager.h"
#include "title/progress/save_record.h"
#include "title/scene/scene_draw_list.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/title_timer.h"
#include "title/text/game_text.h"
#include "title/text/platform_text.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Checks for room for three save records with a state machine inside its own frame loop. In each
// frame the update reads the pad and runs the case that the title's table gives for
// save_space_state, and then the draw call picks the message for the resulting state. Cases move
// on through change_to, which stores the next state or, for leave, raises the flag that ends the
// loop. The state lives at fixed addresses and outlasts a run, so save_space_screen_run resets it
// and loads the picture before the first update.
constexpr u32 all_slots_size = 3 * sizeof(SaveRecord);

/// What the screen does or asks. Which case each state runs, only the image tells: where nothing else does, the names
/// follow the sample.
enum State : u32 {
    starting = 0,
    device_is_found = 1,
    checking_space = 2,
    space_is_missing = 3,  // the player makes some, looks again, or goes on without
    device_is_missing = 4,
    device_is_found_later = 5,
    device_is_back = 6,
    looking_for_device = 7,
    device_fails = 10,
    checking_space_later = 12,
    offering_dashboard = 14,  // where he can delete what he has
    preparing_device = 15,
    deleted = 16,
    offering_dashboard_for_device = 18,
    device_is_prepared = 20,
    device_is_found_again = 21,
    looking_again = 22,
    checking_space_again = 23,
    leave = 26,  // no state: the screen ends
};

// Leave doubles as the number of states: the table has 26 entries, for states 0 to 25. A new state
// must stay below it.
constexpr Array<const u32, leave> save_space_entries{0x51B50};  // by state
constexpr Array<const u32, 6> save_space_query_entries{0x51BB8};
constexpr Array<const u8, 15> save_space_query_cases{0x51BD0};  // entry of save_space_query_entries
constexpr Array<const u32, 5> save_space_message_entries{0x51DCC};
// States 3 to 25 make the 23 entries, so state 3 is at index 0.
constexpr Array<const u8, 23> save_space_message_cases{0x51DE0};    // for states from 3 on
constexpr Array<const u32, 4> save_space_picture_entries{0x51228};  // by platform

struct Input {
    MenuInput menu;
    bool leaves, opens_dashboard;
};

// Without a pad or its controls the result is empty, so questions simply wait while states that
// need no button still go on.
Input read_input() {
    const Ptr<InputDevice> pad = active_pad_update();
    if (!pad || !pad->controls) {
        return {};
    }
    const auto press = [&](Ptr<PadControl> control) { return pad->controls[*control].press != 0; };
    return {menu_input_read(pad), press(second_confirm_control),
            press(extra_menu_control) || press(second_extra_menu_control)};
}

/// What the screen does in a state.
struct Case {
    // Address of the case in the title's code. The table gives such an address for a state, and
    // that selects the entry here.
    u32 place;
    void (*run)(const Case& self, const Input& input);
    // Places left out are 0, which is starting, so no answer can lead back to starting.
    State next_states[3] = {};  // by answer; starting: there is no such answer
};

constexpr Ptr<b8> save_space_is_done{0x3317B4};  // ends the screen
constexpr Ptr<State> save_space_state{0x331790};

// Leave is not stored: the state keeps its last real value, which the draw call of the same frame
// still uses and which stays inside the tables.
void change_to(State state) {
    if (state == leave) {
        *save_space_is_done = true;
    } else {
        *save_space_state = state;
    }
}

u32 now() {
    return static_cast<u32>(title_timer_read(*title_clock));
}

void go_on(const Case& self, const Input&) {
    change_to(self.next_states[0]);
}

constexpr Ptr<u32> save_space_choice{0x3317C0};  // highlighted answer, 0 to 2

// Needs at least two answers in next_states, as a missing third one makes index 1 the last. The
// cursor stops at the ends. It moves before confirm is read, so up and confirm in one frame take
// the upper answer.
void ask(const Case& self, const Input& input) {
    u32& choice = *save_space_choice;
    const u32 last = self.next_states[2] ? 2 : 1;
    if (input.menu.up && choice > 0) {
        --choice;
    }
    if (input.menu.down && choice < last) {
        ++choice;
    }
    // The choice is shared by all questions and may still be 2 where the last answer is 1. Confirm
    // then does nothing until up has brought it to 1.
    if (input.menu.confirm && choice <= last) {
        change_to(self.next_states[choice]);
    }
}

/// The device that was missing is there again.
void ask_about_device(const Case& self, const Input& input) {
    ask(self, input);
    // Confirm takes precedence, so an answer that was just given is not overwritten. Other states
    // that share this case only ask.
    if (!input.menu.confirm && *save_space_state == device_is_missing) {
        change_to(device_is_back);
    }
}

void look_for_device(const Case&, const Input&) {
    *save_space_choice = 0;
    // The three ways of looking stay apart so that take_device can continue each in its own state:
    // looking_again leads to device_is_found_again, and from there to checking_space_again.
    change_to(*save_space_state == looking_for_device ? device_is_found
              : *save_space_state == looking_again    ? device_is_found_again
                                                      : device_is_found_later);
    save_message_keep(now());
}

/// The device is always in order.
void take_device(const Case&, const Input&) {
    constexpr struct {
        u32 place;
        State next_state;
    } answers[] = {{0x514D5, State{8}}, {0x514E4, State{11}},         {0x514F3, checking_space},
                   {0x51521, State{9}}, {0x51547, device_is_missing}, {0x5156D, device_fails}};
    // Index into save_space_query_cases, whose byte selects the entry and so one of the answers
    // above.
    constexpr u32 in_order = 0;

    const auto* const answer = find_case(answers, save_space_query_entries, save_space_query_cases, in_order);
    // Only checking_space depends on how the device was found; the other answers are taken as they
    // stand. With no match the state stays, and the case runs again in the next frame.
    if (answer && answer->next_state == checking_space) {
        change_to(*save_space_state == device_is_found_later   ? checking_space_later
                  : *save_space_state == device_is_found_again ? checking_space_again
                                                               : checking_space);
    } else if (answer) {
        change_to(answer->next_state);
    }
}

constexpr Ptr<u32> free_save_blocks{0x3317A0};  // of 16 KB

void check_space(const Case&, const Input&) {
    const GuestLocal<SaveExtras> extras;
    SaveSpaceReport report;
    const s32 device = save_device_open(0);
    // Any result but save_succeeded leads to the question, whatever the reason for it.
    if (save_device_check_space(device, all_slots_size, extras, report) == save_succeeded) {
        change_to(leave);
    } else {
        // The draw call of this same frame chooses its text by this number, so it is stored before
        // the state changes. Choice 2 puts the highlight on the third answer.
        save_device_get_free_blocks(device, *free_save_blocks);
        *save_space_choice = 2;
        change_to(space_is_missing);
    }
}

// Moves the state on without touching the device.
void prepare_device(const Case&, const Input&) {
    change_to(device_is_prepared);
    save_message_keep(now(), 0.25);
}

void delete_games(const Case&, const Input&) {
    // Removes the one file named by save_file_name from the device. A failure of any kind ends in
    // device_fails.
    const bool is_deleted = save_file_delete(save_device_open(0), *save_file_name) == save_succeeded;
    change_to(is_deleted ? deleted : device_fails);
    save_message_keep(now());
}

void wait_for_button(const Case&, const Input& input) {
    if (input.menu.confirm) {
        change_to(leave);
    }
}

void offer_dashboard(const Case&, const Input& input) {
    if (input.menu.confirm || input.leaves) {
        // Leaving comes first: with both buttons pressed in one frame, the dashboard is not
        // opened. Opening it does not change the state.
        change_to(leave);
    } else if (input.opens_dashboard) {
        hle::sdk_image_launch(nullptr, nullptr);
    }
}

// Found by address, not by position, and several states may share one entry. The order of
// next_states is the order of the answers on the screen, since ask uses the choice as its index.
constexpr Case cases[] = {
    {0x512D5, ask, {offering_dashboard_for_device, looking_for_device}},
    {0x5130A, ask, {preparing_device, looking_for_device}},
    {0x51344, go_on, {looking_for_device}},
    {0x51361, look_for_device},
    {0x5145D, take_device},
    {0x515FD, check_space},
    {0x516E1, offer_dashboard},
    {0x51773, ask, {offering_dashboard_for_device, device_is_back}},
    {0x517AC, prepare_device},
    {0x518AE, ask, {offering_dashboard_for_device, leave}},
    {0x518FA, ask, {offering_dashboard, device_is_back, leave}},
    {0x51959, ask_about_device, {preparing_device, looking_again}},
    {0x51A0D, delete_games},
    {0x51B2F, wait_for_button},
};

}  // namespace

constexpr Ptr<u32> save_space_unread_word{0x331794};         // 0; nobody reads it
constexpr Ptr<u32> save_space_second_unread_word{0x3317A8};  // 0; nobody reads it
constexpr Ptr<Ptr<TextureRecord>> save_space_texture{0x3317A4};
// Set at the end of every run, even when there was room and no question came up.
constexpr Ptr<u32> save_space_was_shown{0x3317BC};

GUEST_FUNCTION(sub_00051E20, save_space_screen_run);
void save_space_screen_run() {
    constexpr Vec4 black{};
    *save_space_unread_word = 0;
    *save_space_state = starting;
    *save_space_second_unread_word = 0;
    *save_space_is_done = false;
    save_space_screen_load();
    // The flag is still true from an earlier run, so without the reset above the loop would not
    // start.
    while (!*save_space_is_done) {
        // Updating first lets a new state show its message in the same frame. After leave, one
        // more frame is drawn before the loop ends.
        save_space_screen_update();
        draw_list_frame_begin(&black, nullptr);
        save_space_screen_draw();
        draw_list_frame_end();
    }
    // The device may still be drawing with the picture, so it has to finish before the release.
    render_device_finish();
    // Takes back the fetch made by save_space_screen_load, if that gave a texture. It goes through
    // the picture record and so must come before the release and the clearing of the pointer.
    if (*save_space_texture) {
        --(*save_space_picture)->fetch_count;
    }
    resource_release(*save_space_picture);
    *save_space_picture = nullptr;
    *save_space_texture = nullptr;
    *save_space_was_shown = 1;
}

GUEST_FUNCTION(sub_000511A0, save_space_screen_load);
void save_space_screen_load() {
    constexpr Text usual_name{0x1FC694, "panel3.tex"};
    constexpr Text second_name{0x1FBA38, "menus\\buttons.tga"};
    constexpr Text first_name{0x1FBA58, "menus\\buttons.tga"};
    constexpr Ptr<char> names[] = {first_name, second_name, usual_name};
    // The choice goes by platform and may be null, in which case usual_name is loaded.
    const Ptr<char> name = platform_text_choose(names, save_space_picture_entries);
    *save_space_picture = resource_acquire(name ? name : usual_name);
    *save_space_texture = resource_fetch(*save_space_picture).as<TextureRecord>();
}

GUEST_FUNCTION(sub_00051240, save_space_screen_update);
void save_space_screen_update() {
    const Input input = read_input();
    // The entry is handed to its own function, which is how ask can serve many questions with
    // different next states.
    if (const Case* const found = find_case(cases, save_space_entries, *save_space_state)) {
        found->run(*found, input);
    } else {
        change_to(leave);  // nothing else would ever end the screen
    }
}

/// The game has a text for each number of blocks, the sample the same one for all.
static Ptr<char> free_space_key(u32 blocks) {
    constexpr Text free_blocks_many_key{0x2037FC, "no_room_to_save"};
    constexpr Ptr<char> keys[] = {
        free_blocks_many_key,
        Text{0x203818, "no_room_to_save"},
        Text{0x203830, "no_room_to_save"},
        Text{0x203848, "no_room_to_save"},
        Text{0x203860, "no_room_to_save"},
        Text{0x203878, "no_room_to_save"},
        Text{0x203890, "no_room_to_save"},
        Text{0x2038A8, "no_room_to_save"},
        Text{0x2038C0, "no_room_to_save"},
        Text{0x2038D8, "no_room_to_save"},
    };
    // Three free blocks take keys[3]. Ten or more take the text for many, which is also the one
    // for 0.
    return blocks < std::size(keys) ? keys[blocks] : free_blocks_many_key;
}

GUEST_FUNCTION(sub_00051C40, save_space_screen_draw);
void save_space_screen_draw() {
    constexpr Text save_retry_key{0x1FB7B4, "try again"};
    constexpr Text save_give_up_key{0x201994, "go on"};
    struct Message {
        u32 place;
        Ptr<char> title, answer_0, answer_1;
    };
    // Built anew on each call because the last title depends on the free blocks just counted.
    // Entries without answers show a title alone.
    const Message messages[] = {
        {0x51CB0, Text{0x1FB6CC, "save notice"}, save_retry_key, save_give_up_key},
        {0x51CE7, Text{0x203904, "second save notice"}, save_retry_key, save_give_up_key},
        {0x51D1E, Text{0x2038F0, "please wait"}},
        {0x51D3A, free_space_key(*free_save_blocks)},
    };
    constexpr u32 first_state = space_is_missing;
    text_set_window(50, 0, 540, 480);
    text_set_shadow(0, 0);
    text_set_colour(1, 1, 0.5f, 1);
    text_set_layout(TextAlignment::centred, TextAlignment::centred);
    text_reset_material();

    const auto texts = save_space_message_cases.first(leave - first_state);
    // The subtraction is unsigned: state 5 gives index 2, while state 1 gives 4294967294, far
    // beyond the 23 entries.
    if (const auto* const message =
            find_case(messages, save_space_message_entries, texts, *save_space_state - first_state)) {
        const auto text = [](Ptr<char> key) { return key ? game_text_find(key) : nullptr; };
        save_space_screen_draw_panel(text(message->title), text(message->answer_0), text(message->answer_1), nullptr);
    }
    // Undoes the narrower window set above, so that later text is not confined to it.
    text_use_whole_screen();
}

GUEST_FUNCTION(sub_00051120, save_space_screen_draw_panel);
void save_space_screen_draw_panel(Ptr<char> title, Ptr<char> option_0, Ptr<char> option_1, Ptr<char> option_2) {
    constexpr Number normal_blue{0x1FB5F4, 0.25};
    const GuestLocal<PanelColour> normal({0.5f, 0.5f, normal_blue, 1}), highlight({1, 1, 0.5f, 1});
    // The highlight follows the same choice that ask moves, so options must be passed in the order
    // of next_states.
    choice_panel_draw(title, option_0, option_1, option_2, *save_space_choice, ChoicePanelFlag::highlights_title,
                      normal, highlight);
}

}  // namespace title
