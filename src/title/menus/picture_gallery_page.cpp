// One picture is loaded at a time, when the player steps to it.
#include "title/menus/picture_gallery_page.h"

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/drawing/render_device.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/menus/bonus_choice_page.h"
#include "title/menus/frontend_page.h"
#include "title/menus/frontend_rows.h"
#include "title/menus/frontend_state.h"
#include "title/sound/sound_voice.h"
#include "title/text/text_state.h"

namespace title {

namespace {

// Steps through numbered gallery pictures, of which gallery_picture holds one at a time.
// gallery_index joins the parts: the input call loads picture 0 when it finds -1, then turns
// presses into steps that store a new index and load its file. Drawing shows just what is loaded,
// so the input call has to come first. The number at this address is the last valid index, not a
// count.
constexpr Ptr<const s32> last_gallery_picture{0x21103C};

// Wraps at both ends for steps of one: with 11 as the last index, 11 + 1 = 12 becomes 0, and 0 - 1
// = -1 becomes 11.
void step(s32 by) {
    frontend_page_play_sound(MenuSound::move);
    const s32 index = *gallery_index + by;
    *gallery_index = index > *last_gallery_picture ? 0 : index < 0 ? *last_gallery_picture : index;
    picture_gallery_page_load(*gallery_index);
}

}  // namespace

GUEST_FUNCTION(sub_0001D040, picture_gallery_page_load);
void picture_gallery_page_load(s32 index) {
    render_device_finish();  // it may still draw the one before
    frontend_picture_release(gallery_picture);
    // Index 3 gives menus\gallery3.tga. The number is not checked here, so callers keep it in
    // range and store it in gallery_index themselves.
    frontend_picture_load(gallery_picture, GuestText(format_message(Text{0x1FB53C, "menus\\gallery%d.tga"}, {index})));
}

GUEST_FUNCTION(sub_0001FD60, picture_gallery_page_input);
void picture_gallery_page_input() {
    if (*gallery_index == -1) {
        *gallery_index = 0;
        picture_gallery_page_load(0);
    }
    const Ptr<InputDevice> pad = *frontend_pad;
    const auto is_pressed = [&](Ptr<PadControl> control) { return pad && pad->controls[*control].press; };
    // Next wins when both are pressed. Without a pad no control counts as pressed.
    if (is_pressed(next_page_control)) {
        step(1);
    } else if (is_pressed(previous_page_control)) {
        step(-1);
    }
    const Ptr<SoundVoice> test_sound = menu_sounds[MenuSound::level_test];
    constexpr s32 row_with_test_sound = 6;
    if (*frontend_row != row_with_test_sound && test_sound &&
        sound_voice_get_state(test_sound) == SoundVoice::playing) {
        sound_voice_stop(test_sound);
    }
    // Back is ignored during the fade-out, so it cannot change the page while the front end is
    // already leaving.
    if (is_pressed(back_control) && !*frontend_fades_out) {
        frontend_page_change(FrontendPage::bonus);
        frontend_page_play_sound(MenuSound::back);
        *bonus_row = 0;
    }
}

GUEST_FUNCTION(sub_00020D60, picture_gallery_page_draw);
void picture_gallery_page_draw() {
    frontend_backdrop_draw();
    frontend_picture_draw(gallery_picture, 140, 50, 490, 400);
    picture_gallery_page_draw_frame();
}

constexpr Ptr<char> gallery_caption_key{0x2111E0};

/// Arrows and buttons at both sides and below, where a title has no own code for them.
static void draw_frame() {
    frontend_picture_draw(left_arrow_picture, 54, 196, 118, 260);
    frontend_picture_draw(left_button_picture, 54, 268, 118, 332);
    frontend_picture_draw(right_arrow_picture, 508, 196, 572, 260);
    frontend_picture_draw(right_button_picture, 508, 268, 572, 332);
    frontend_picture_draw(buttons_picture, 270, 400, 334, 464);
    text_set_scale(0.9f);
    text_set_colour(1, 0.84f, 0.32f, 1);
    frontend_text_draw(frontend_text(gallery_caption_key.get()), TextAlignment::left, 432, 324);
}
// Registered for the address that picture_gallery_page_draw calls through
// picture_gallery_page_draw_frame.
GUEST_SUBSTITUTE(sub_0001CD10, draw_frame);

}  // namespace title
