// The panel along the lower edge of the screen while the hero flies.
#include "title/minigames/flight_score_panel.h"

#include <algorithm>
#include <vector>

#include "title/drawing/render_device.h"
#include "title/drawing/render_light.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/file_path.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/controller.h"
#include "title/hud/held_picture.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

namespace {

// Draws the hero's score, and in one layout a gauge, from pictures that stay in the resource cache
// for a whole level. Loading acquires them idle, showing demands those of one layout, hiding drops
// that demand again, and releasing gives them up and empties their slots. The drawing method
// checks the shown flag, the hero's state and one key picture before it picks a layout. Score,
// gauge, layout and flag lie at fixed addresses, so the setters work whether or not the panel is
// visible.
constexpr f32 number_top = 400, digit_size = 32;

constexpr Ptr<Ptr<ResourceRecord>> score_left_icon{0x342D6C};             // layout 0
constexpr Ptr<Ptr<ResourceRecord>> score_right_icon{0x342D8C};            // layout 0
constexpr Ptr<Ptr<ResourceRecord>> score_upper_bar{0x342DD4};             // layout 0
constexpr Ptr<Ptr<ResourceRecord>> score_lower_bar{0x342DCC};             // layout 0
constexpr Ptr<Ptr<ResourceRecord>> score_centre{0x342D88};                // layout 0
constexpr Ptr<Ptr<ResourceRecord>> score_marker{0x342DD0};                // layout 0 is drawn once it is loaded
constexpr Array<Ptr<ResourceRecord>, 11> score_gauge_pictures{0x342D94};  // layout 1, from empty to full
constexpr Ptr<Ptr<ResourceRecord>> score_icon{0x342DC4};                  // layout 1

/// All pictures of a layout. Other numbers than those of the two have only the digits.
std::vector<Ptr<Ptr<ResourceRecord>>> pictures_of(s32 layout) {
    // Holds the addresses of the slots, not the pictures in them, so that the release can also
    // write null into a slot.
    std::vector<Ptr<Ptr<ResourceRecord>>> pictures;
    for (int i = 0; i < score_digits.size(); ++i) {
        pictures.push_back(score_digits + i);
    }
    if (layout == ScoreLayout::two_numbers) {
        pictures.insert(pictures.end(), {score_left_icon, score_right_icon, score_upper_bar, score_lower_bar,
                                         score_centre, score_marker});
    } else if (layout == ScoreLayout::score_and_gauge) {
        for (int i = 0; i < score_gauge_pictures.size(); ++i) {
            pictures.push_back(score_gauge_pictures + i);
        }
        // The gate is not drawn by draw_score_and_gauge. It is listed so that it gets demanded,
        // since the drawing waits for it.
        pictures.insert(pictures.end(), {score_icon, score_gate});
    }
    return pictures;
}

void draw(Ptr<ResourceRecord> file, f32 left, f32 top, f32 width, f32 height) {
    const ResourceUse<TextureRecord> picture(file);
    screen_picture_draw(picture, left, top, left + width, top + height);
}

/// Draws as many digits as there is room for.
void draw_number(s32 number, f32 left, u32 digits) {
    // Becomes the place value of the leftmost digit: 100 for three digits. More than 9 digits
    // would overflow the limit computed from it below.
    s32 unit = 1;
    for (u32 i = 1; i < digits; ++i) {
        unit *= 10;
    }
    // With two digits the range is 0 to 99, so 120 is shown as 99 and -5 as 0.
    number = std::clamp(number, 0, unit * 10 - 1);
    // Goes from left to right until the division turns 1 into 0. Leading zeros are drawn: 7 in two
    // digits gives 0, then 7.
    for (; unit > 0; unit /= 10) {
        draw(score_digits[number / unit % 10], left, number_top, digit_size, digit_size);
        left += digit_size;
    }
}

constexpr Ptr<s32> score_left_number{0x342D70};   // layout 0; nothing is known to set it
constexpr Ptr<s32> score_right_number{0x342DC0};  // layout 0; nothing is known to set it

// The pieces adjoin: three digits from 96 end at 192 where the bars begin, the bars end at 448,
// and the right number ends at 544 where its icon begins. Marker and centre lie within the bars'
// rectangles and are therefore drawn after them.
void draw_two_numbers() {
    draw(*score_left_icon, 32, 400, 64, 64);
    draw(*score_right_icon, 544, 400, 64, 64);
    draw_number(*score_left_number, 96, 3);
    draw_number(*score_right_number, 448, 3);
    draw(*score_lower_bar, 192, 426, 256, 32);
    draw(*score_upper_bar, 192, 400, 256, 32);
    draw(*score_marker, 268, 426, 32, 32);
    draw(*score_centre, 320, 400, 32, 32);
}

void draw_score_and_gauge() {
    constexpr Number gauge_steps{0x1FAC6C, 10};
    constexpr s32 fullest = score_gauge_pictures.size() - 1;
    // The cast cuts off the fraction: 0.57 gives picture 5, and picture 10 needs a full 1.0. The
    // clamp keeps the index inside the array whatever the shared gauge value is.
    const s32 step = std::clamp(static_cast<s32>(*score_gauge * gauge_steps), 0, fullest);
    draw(score_gauge_pictures[step], 464, 336, 128, 128);
    draw(*score_icon, 64, 368, 64, 64);
    // Two digits show at most 99, while flight_score itself keeps the higher number.
    draw_number(*flight_score, 128, 2);
}

bool is_flying() {
    // The actor is tested first, so that the controller's state is not read without a hero.
    return *hero_actor && hero_controller_get()->state == HeroState::flying;
}

bool is_loaded(Ptr<ResourceRecord> file) {
    return static_cast<bool>(ResourceUse<TextureRecord>(file));
}

}  // namespace

constexpr Ptr<b8> score_panel_is_shown{0x342D90};
constexpr Ptr<s32> score_layout{0x342D78};  // a ScoreLayout; others show nothing

GUEST_FUNCTION(sub_000DCF90, flight_score_panel_draw);
void flight_score_panel_draw() {
    if (!*score_panel_is_shown || !is_flying()) {
        return;
    }
    render_reset_draw_state();
    // One picture stands for its whole layout. Marker and gate are the last in their lists from
    // pictures_of, and so the last to be demanded.
    if (*score_layout == ScoreLayout::two_numbers && is_loaded(*score_marker)) {
        draw_two_numbers();
    } else if (*score_layout == ScoreLayout::score_and_gauge && is_loaded(*score_gate)) {
        draw_score_and_gauge();
    }
}

GUEST_FUNCTION(sub_000DCCE0, flight_score_panel_load);
void flight_score_panel_load() {
    // The names below are bare file names; this object must live until the last of them has been
    // requested.
    const FileFolder folder(hud_picture_folder);
    *score_left_icon = resource_acquire_idle(Text{0x209F10, "left icon.tga"});
    *score_right_icon = resource_acquire_idle(Text{0x209EF8, "right icon.tga"});
    *score_upper_bar = resource_acquire_idle(Text{0x1FAFC4, "upper bar.tga"});
    *score_lower_bar = resource_acquire_idle(Text{0x1FAF64, "lower bar.tga"});
    *score_centre = resource_acquire_idle(Text{0x1FAFB4, "centre.tga"});
    *score_marker = resource_acquire_idle(Text{0x1FAF54, "marker.tga"});
    for (int i = 0; i < score_digits.size(); ++i) {
        score_digits[i] = resource_acquire_idle(score_digit_names[i]);
    }
    *score_icon = resource_acquire_idle(score_icon_name);
    *score_gate = resource_acquire_idle(score_gate_name);
    for (int i = 0; i < score_gauge_pictures.size(); ++i) {
        score_gauge_pictures[i] = resource_acquire_idle(score_gauge_names[i]);
    }
    *score_panel_is_shown = false;
}

GUEST_FUNCTION(sub_000DCDD0, flight_score_panel_release);
void flight_score_panel_release() {
    if (*game_state != GameState::loading) {
        render_device_finish();
    }
    // Must come before the slots are emptied, because hiding drops the demand through them.
    flight_score_panel_hide();
    const auto release = [](Ptr<Ptr<ResourceRecord>> picture) {
        if (*picture) {
            resource_release_idle(*picture);
            *picture = nullptr;
        }
    };
    // The digits are in both lists. The first pass sets their slots to null, so the second skips
    // them and nothing is released twice.
    std::ranges::for_each(pictures_of(ScoreLayout::two_numbers), release);
    std::ranges::for_each(pictures_of(ScoreLayout::score_and_gauge), release);
}

constexpr Ptr<u32> score_spare_word{0x342DC8};   // only cleared
constexpr Ptr<u32> score_panel_value{0x342D74};  // handed over when the panel was shown; nothing reads it

GUEST_FUNCTION(sub_000DD790, flight_score_panel_show);
void flight_score_panel_show(s32 layout, u32 value) {
    // Has to run before score_layout is overwritten, or the demand would be dropped for the wrong
    // pictures. The gauge is not reset here and keeps its last value.
    flight_score_panel_hide();
    *score_panel_is_shown = true;
    *score_spare_word = 0;
    *score_panel_value = value;
    *score_layout = layout;
    *flight_score = 0;
    // A layout other than the two demands just the digits, and the drawing method then shows
    // nothing.
    for (const Ptr<Ptr<ResourceRecord>> picture : pictures_of(layout)) {
        resource_demand(*picture);
    }
}

GUEST_FUNCTION(sub_000DCEB0, flight_score_panel_hide);
void flight_score_panel_hide() {
    // The flag pairs each drop with an earlier demand, so a second call in a row does nothing.
    if (*score_panel_is_shown) {
        for (const Ptr<Ptr<ResourceRecord>> picture : pictures_of(*score_layout)) {
            resource_drop_demand_later(*picture);
        }
        *score_panel_is_shown = false;
    }
}

GUEST_FUNCTION(sub_000DD730, flight_score_panel_set_gauge);
void flight_score_panel_set_gauge(f32 fraction) {
    *score_gauge = std::clamp(fraction, 0.0f, 1.0f);
}

GUEST_FUNCTION(sub_000DD760, flight_score_panel_set_score);
s32 flight_score_panel_set_score(s32 score) {
    *flight_score = score;
    // The best score can only rise here: with a best of 40, a score of 25 or the 0 set at a
    // flight's end leaves it at 40.
    player_progress->best_flight_score = std::max(player_progress->best_flight_score, score);
    return score;
}

GUEST_FUNCTION(sub_000DD780, flight_score_panel_get_score);
s32 flight_score_panel_get_score() {
    return *flight_score;
}

}  // namespace title
