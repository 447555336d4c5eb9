// The spells on the three buttons, and what the fourth would do now.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hud/action_hud.h"

#include <algorithm>
#include <string>
#include <utility>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/context_action.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_cover.h"
#include "title/menus/pause_menu.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/sound/sound_manager.h"
#include "title/sound/sound_voice.h"
#include "title/spells/spell_buttons.h"
#include "title/system/engine_config.h"
#include "title/system/frame_clock.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/text/button_icon_text.h"
#include "title/text/game_text.h"
#include "title/text/string_table.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Draws the spell buttons and the button of the action on offer, and holds the pictures and the
// one sound they need. load fills the picture slots, picks the layout from the platform and resets
// the sound's state; draw then reads those slots each time, and action_hud_release gives them
// back. Button 0 belongs to the offered action, and the entries of spell_buttons follow from
// button 1 on. Drawing also advances the timer of action 45 and the fade of the offered action, so
// both stand still while the HUD is covered.
constexpr Text cutting_picture_name{0x203F2C, "cut"};

constexpr Ptr<u32> action_hud_layout{0x357A70};  // row of the tables that place the buttons; follows the platform

// The table has a row of four places for each layout, in the order upper, right, lower, left.
// Buttons 0 to 3 are the lower, left, upper and right one: button 0 in layout 1 reads entry 1 * 4
// + 2 = 6. The remainder keeps the row inside the table, but `button` itself has to be below 4.
Vec2 action_button_place(u32 button) {
    constexpr u32 upper = 0, right = 1, lower = 2, left = 3, layout_count = 4;
    constexpr u32 sides[] = {lower, left, upper, right};
    return action_button_places[*action_hud_layout % layout_count * std::size(sides) + sides[button]];
}

/// Of a title whose own code does not load it; null without a voice for it.
static Ptr<ResourceRecord> action_45_sound_file;

constexpr Array<Ptr<ResourceRecord>, 48> action_pictures{0x3578C8};  // by action id, null without a picture
constexpr Array<Ptr<ResourceRecord>, 5> button_frame_pictures{0x357A90};
constexpr Array<Ptr<TextureRecord>, 5> button_frame_textures{0x357A5C};
constexpr Ptr<Ptr<ResourceRecord>> button_picture{0x357A8C};
constexpr Ptr<Ptr<ResourceRecord>> pressed_button_picture{0x357AB0};
constexpr Ptr<Ptr<ResourceRecord>> action_hud_panel_picture{0x357A58};  // one of three, by action_hud_layout
constexpr Ptr<Ptr<TextureRecord>> action_hud_panel_texture{0x357990};
constexpr Ptr<Ptr<ResourceRecord>> no_flight_picture{0x357A74};  // not in level 6
constexpr Ptr<Ptr<ResourceRecord>> action_hud_extra_picture{0x35798C};
constexpr Ptr<Ptr<TextureRecord>> action_hud_extra_texture{0x357AA4};
constexpr Ptr<Ptr<SoundVoice>> action_45_sound{0x357A80};

GUEST_FUNCTION(sub_0014FF40, action_hud_release);
void action_hud_release() {
    for (u32 action = 0; action < action_count; ++action) {
        held_picture_release(action_pictures + action, action_textures + action);
    }
    for (int frame = 0; frame < button_frame_pictures.size(); ++frame) {
        held_picture_release(button_frame_pictures + frame, button_frame_textures + frame);
    }
    held_picture_release(button_picture, button_texture);
    held_picture_release(pressed_button_picture, pressed_button_texture);
    held_picture_release(action_hud_panel_picture, action_hud_panel_texture);
    held_picture_release(no_flight_picture, no_flight_texture);
    held_picture_release(action_hud_extra_picture, action_hud_extra_texture);
    // The voice was made from the sample in the file, so it is stopped and destroyed before the
    // file is let go.
    if (*action_45_sound) {
        sound_voice_stop(*action_45_sound);
        sound_voice_destroy(*action_45_sound);
        *action_45_sound = nullptr;
        // Set only by load_sound. The exchange clears it first, so that a second release does not
        // give the same file back twice.
        if (const Ptr<ResourceRecord> file = std::exchange(action_45_sound_file, nullptr)) {
            --file->fetch_count;
            resource_release(file);
        }
    }
}

namespace {

// Pairs an action id with the name that button_icon_file_format turns into a file name. The id is
// also the index into action_pictures and action_textures, so it has to be below action_count.
struct ActionPicture {
    u32 action;
    Ptr<char> name;
};
// An action that is to be seen on a spell button needs an entry here: draw_spells passes over an
// id without a texture.
constexpr ActionPicture pictures[] = {
    {Spell::knock_back, Text{0x203F44, "knock"}},
    {Spell::light, Text{0x203FA0, "light"}},
    {Spell::cutting, cutting_picture_name},
    {6, Text{0x20E6A4, "act6"}},
    {Spell::bounce, Text{0x20E698, "bounce"}},
    {Spell::fire, Text{0x203F38, "fire"}},
    {Spell::unlock, Text{0x20E68C, "unlock"}},
    {Item::flight, Text{0x20E680, "fly"}},
    {Item::full_second_vessel, Text{0x2059E4, "prize 6"}},
    {Item::full_first_vessel, Text{0x20E678, "act34"}},
    {35, Text{0x20E668, "act35"}},
    {36, Text{0x20E658, "act36"}},
    {Item::every_button, Text{0x20E648, "every"}},
};

// What these are called, only the game's own code knows.
constexpr Ptr<char> button_name = Text{0x20E630, "frame1.tga"}, pressed_button_name = Text{0x20E5D0, "frame5.tga"};
constexpr Ptr<const Ptr<char>> action_45_sound_name = pause_sound_names + 1;

// Without a sample no voice is made. count_action_45 and action_hud_release both check for that.
void load_sound() {
    action_45_sound_file = resource_acquire(*action_45_sound_name);
    if (const Ptr<SoundSample> sample = resource_fetch(action_45_sound_file).as<SoundSample>()) {
        *action_45_sound = sound_voice_create_2d(sample, 0);
        sound_voice_set_group(*action_45_sound, *effect_sounds);
    }
}

constexpr Ptr<s32> action_45_sound_state{0x357A78};  // 1: still to be played, -1: played

void load() {
    constexpr Ptr<char> frames[] = {Text{0x20E630, "frame1.tga"}, Text{0x20E618, "frame2.tga"},
                                    Text{0x20E600, "frame3.tga"}, Text{0x20E5E8, "frame4.tga"},
                                    Text{0x20E5D0, "frame5.tga"}};
    constexpr Ptr<char> panels[] = {Text{0x20E75C, "panel1.tga"}, Text{0x20E748, "panel2.tga"},
                                    Text{0x20E730, "panel3.tga"}};
    load_sound();
    // Kept in a named variable so that it lasts through every picture load below; load_sound has
    // already run by then.
    const FileFolder folder(hud_picture_folder);
    for (const ActionPicture& picture : pictures) {
        held_picture_load(GuestText(format_message(button_icon_file_format, picture.name)),
                          action_pictures + picture.action, action_textures + picture.action);
    }
    for (int frame = 0; frame < button_frame_pictures.size(); ++frame) {
        held_picture_load(frames[frame], button_frame_pictures + frame, button_frame_textures + frame);
    }
    held_picture_load(button_name, button_picture, button_texture);
    held_picture_load(pressed_button_name, pressed_button_picture, pressed_button_texture);
    *action_hud_layout = engine_config->platform;
    // There are three panels, so layout 3 and above share the last one, whereas
    // action_button_place tells four layouts apart.
    held_picture_load(panels[std::min<u32>(*action_hud_layout, 2)], action_hud_panel_picture, action_hud_panel_texture);
    held_picture_load(Text{0x20E5B4, "extra.tga"}, action_hud_extra_picture, action_hud_extra_texture);
    // With no texture in this slot draw_spells shows the usual flight picture, even while flight
    // is not allowed.
    if (*current_level != Level::day_0) {
        held_picture_load(Text{0x20E59C, "ui\\barred.tga"}, no_flight_picture, no_flight_texture);
    }
    *action_45_sound_state = 1;
    // No action is on offer after loading, so draw_context_action draws nothing until one is set.
    context_action_offer(ContextAction::none);
}

// The frame is drawn first and the picture over it; either may be null and is then left out.
// Opacity applies to both.
void draw_button(u32 button, Ptr<TextureRecord> picture, f32 opacity) {
    const Vec4 colour{1, 1, 1, opacity};
    const Vec2 corner = action_button_place(button);
    if (const Ptr<TextureRecord> frame = button_frame_textures[button]) {
        screen_picture_draw(frame, corner.x, corner.y, corner.x + action_button_size, corner.y + action_button_size,
                            colour);
    }
    if (picture) {
        // Both distances count from the button's upper left corner, so `end` is a position and not
        // a margin. The same pair serves both axes, which keeps the picture square.
        const f32 inset = static_cast<f32>(spell_button_inset_x), end = static_cast<f32>(spell_button_inset_bottom);
        screen_picture_draw(picture, corner.x + inset, corner.y + inset, corner.x + end, corner.y + end, colour);
    }
}

/// Its sound plays once in a level.
void count_action_45() {
    *action_45_time = static_cast<f32>(*action_45_time + action_45_step * effect_frame_steps());
    // The time goes on rising past the end, so the state is what stops a repeat: -1 closes this
    // branch until load sets it to 1 again. It is set even when there is no voice.
    if (*action_45_time > action_45_end && *action_45_sound_state >= 0) {
        if (*action_45_sound) {
            sound_voice_stop(*action_45_sound);
            sound_voice_play(*action_45_sound, 0);
        }
        *action_45_sound_state = -1;
    }
}

void draw_spells() {
    // `button` counts the entries of spell_buttons from 0, and drawing adds 1 because place 0 is
    // taken by the offered action. Entry 0 thus appears on the left.
    for (u32 button = 0; button < std::size(player_progress->spell_buttons); ++button) {
        const u32 action = player_progress->spell_buttons[button];
        // 0 is an empty button. The range has to be checked before the texture is read, since the
        // id is used as an index.
        if (action == 0 || action >= action_count || !action_textures[action]) {
            continue;
        }
        const bool is_barred = action == Item::flight && *no_flight_texture && !hero_spell_button_flight_allowed();
        draw_button(button + 1, is_barred ? *no_flight_texture : action_textures[action], 1);
        if (action == u32{Item::every_button}) {
            count_action_45();
        }
    }
}

/// The button with which the hero flies is marked while he can.
void draw_flight_prompt() {
    const s32 button = spell_button_find_flight();
    // A negative index means that flight is on no button, so this test has to come before the cast
    // to an unsigned number. The mark covers the whole button and lies over the picture that
    // draw_spells has drawn.
    if (button >= 0 && *action_hud_extra_texture && hero_spell_button_flight_allowed()) {
        const Vec2 corner = action_button_place(static_cast<u32>(button) + 1);
        screen_picture_draw(*action_hud_extra_texture, corner.x, corner.y, corner.x + action_button_size,
                            corner.y + action_button_size);
    }
}

/// The action's name stands in the middle below the buttons. Some languages have longer ones and need more room.
void draw_caption(Ptr<char> caption, f32 opacity) {
    constexpr Vec4 narrow{402, 38, 224, 300}, wide{0, 0, 640, 480};  // left, top, width, height
    constexpr u32 wide_languages[] = {3, 11, 12};
    const Vec4 window = std::ranges::count(wide_languages, *game_language) ? wide : narrow;
    const Vec2 button = action_button_place(0);
    text_set_scale(1);
    text_set_shadow(2, 2);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::below);
    text_set_window(window.x, window.y, window.z, window.w);
    // The pen counts from the window's corner, so that corner is taken off again. With the
    // button's middle at 500 the narrow window gives 500 - 402 = 98 and the wide one 500: the same
    // spot on the screen, only with more room for the lines.
    text_set_pen(button.x + action_button_size / 2 - window.x, button.y + action_button_size - window.y);
    text_set_colour(1, 1, 1, opacity);
    text_reset_material();
    button_icon_text_draw(text_format, caption);
    // Shadow and window are put back, or text drawn later would inherit them.
    text_set_shadow(0, 0);
    text_use_whole_screen();
}

// The fade rises with the frame steps up to 1 and serves as opacity for button and caption alike,
// so they appear together.
void draw_context_action() {
    if (*context_action == ContextAction::none) {
        return;
    }
    *context_action_fade =
        static_cast<f32>(std::min(*context_action_fade + context_action_fade_step * effect_frame_steps(), 1.0));
    const GuestText key("action_" + std::to_string(*context_action));  // the game has other keys
    // Every offered action gets the same icon; only the caption tells them apart. If the string
    // table has no text for the key, the button stands alone.
    draw_button(0, button_icon_textures[0], *context_action_fade);
    if (const Ptr<char> caption = string_table_find_text(key)) {
        draw_caption(caption, *context_action_fade);
    }
}

void draw() {
    // Leaving here also skips the counting in count_action_45 and the fade, which go on from the
    // same values later.
    if (hud_is_covered()) {
        return;
    }
    render_set_world(identity);
    render_reset_draw_state();
    // In the board puzzle the spells and the flight mark are left out, but an offered action is
    // still shown.
    if (*current_level != Level::board_puzzle) {
        draw_spells();
        draw_flight_prompt();
    }
    draw_context_action();
}

}  // namespace
GUEST_SUBSTITUTE(sub_00151250, load);
GUEST_SUBSTITUTE(sub_00150110, draw);

}  // namespace title
