// The buttons stand where they stand during play. One that is pressed looks so.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/menus/collectibles/spell_button_panel.h"

#include "guest/substitute.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/hud/action_hud.h"
#include "title/input/active_pad.h"
#include "title/input/pad_port.h"
#include "title/progress/progress_block.h"
#include "title/spells/spell_buttons.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

/// What a button shows; null without a spell.
Ptr<TextureRecord> picture_of(u32 spell) {
    if (spell == 0 || spell == Item::every_button || spell >= u32{action_textures.size()}) {
        return nullptr;
    }
    const bool is_barred = spell == Item::flight && !hero_spell_button_flight_allowed();
    return is_barred ? *no_flight_texture : action_textures[spell];
}

void draw_on(const Vec2& corner, f32 first, f32 last, Ptr<TextureRecord> picture) {
    if (picture) {
        screen_picture_draw(picture, corner.x + first, corner.y + first, corner.x + last, corner.y + last);
    }
}

void draw() {
    constexpr Ptr<PadControl> buttons[] = {fourth_action_control, first_spell_control, second_spell_control,
                                           third_spell_control};
    for (u32 i = 0; i < std::size(buttons); ++i) {
        const Vec2 place = action_button_place(i);
        const bool is_pressed = (*active_pad)->controls[*buttons[i]].value != 0;
        draw_on(place, 0, action_button_size, is_pressed ? *pressed_button_texture : *button_texture);
        if (i > 0) {
            draw_on(place, static_cast<f32>(spell_button_inset_x), static_cast<f32>(spell_button_inset_bottom),
                    picture_of(player_progress->spell_buttons[i - 1]));
        }
    }
}

}  // namespace
GUEST_SUBSTITUTE(sub_00036BD0, draw);

}  // namespace title
