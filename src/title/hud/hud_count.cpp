// Draws pictures with a number on them, as the bean counter and the run counter show.
#include "title/hud/hud_count.h"

#include <algorithm>

#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Draws a picture and its number with one opacity, and works that opacity out from the time a
// widget has left. The caller keeps the time: hud_count_pass_time lowers it, and hud_count_opacity
// turns it into the value for drawing.
void hud_count_draw(Ptr<TextureRecord> picture, f32 size, s32 count, f32 opacity) {
    constexpr f32 left = 32, top = 330;
    constexpr Number count_colour_green{0x1FAA00, 0.84};  // of the gold in which counts are written; red is 1
    constexpr Number count_colour_blue{0x1FAA04, 0.32};
    render_set_world(identity);
    render_reset_draw_state();
    screen_picture_draw(picture, left, top, left + size, top + size, {1, 1, 1, opacity});

    text_set_scale_x(1);
    text_set_scale_y(1);
    // The colour is scaled by the opacity as well: at 0.5, green becomes 0.42 and blue 0.16.
    text_set_colour(opacity, static_cast<f32>(opacity * count_colour_green),
                    static_cast<f32>(opacity * count_colour_blue), opacity);
    text_set_pen(96, 346);
    text_set_wrapped_layout(TextAlignment::centred, TextAlignment::centred);
    text_layout_draw_formatted(number_format, count);
}

void hud_count_pass_time(f32& time, Ptr<ResourceRecord> picture) {
    // The time stands still only while a given picture is loading.
    if (!picture || picture->state != ResourceRecord::loading) {
        time = std::max(static_cast<f32>(time - hud_count_step * effect_frame_steps()), 0.0f);
    }
}

f32 hud_count_opacity(f32 time) {
    // A time of 3 draws at full opacity until less than 1 is left; 0.4 then gives 0.4.
    return std::min(time, 1.0f);
}

}  // namespace title
