// The pictures of the health bars, and whether the bars show.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/hud/health_hud.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/files/file_path.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/health.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_cover.h"
#include "title/minigames/flight_course_set_up.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/sound/object_sound.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

constexpr Ptr<Ptr<ResourceRecord>> health_frame_picture{0x357ADC};
constexpr Ptr<Ptr<TextureRecord>> health_frame_texture{0x357AE4};
constexpr Ptr<Ptr<ResourceRecord>> health_fill_picture{0x357AD0};
constexpr Ptr<Ptr<TextureRecord>> health_fill_texture{0x357AD8};
constexpr Ptr<b8> health_hud_shows{0x357AD4};  // set by scripts

GUEST_FUNCTION(sub_001526D0, health_hud_load);
void health_hud_load() {
    const FileFolder folder(hud_picture_folder);
    held_picture_load(Text{0x20E964, "frame.tga"}, health_frame_picture, health_frame_texture);
    held_picture_load(Text{0x20E950, "fill.tga"}, health_fill_picture, health_fill_texture);
    *health_hud_shows = false;
}

GUEST_FUNCTION(sub_00152730, health_hud_release);
void health_hud_release() {
    held_picture_release(health_fill_picture, health_fill_texture);
    held_picture_release(health_frame_picture, health_frame_texture);
}

GUEST_RETURNING(sub_00152230, health_hud_set_shown, 0);
void health_hud_set_shown(bool shown) {
    *health_hud_shows = shown;
}

namespace {

/// Lets the effect that belongs to the hero play when his maximum has grown.
void celebrate_growth() {
    if (!*hero_maximum_health_has_grown || !*hero_actor) {
        return;
    }
    const auto effect = named_object_find_part(*hero_actor, Text{0x20E940, "_grow"}).as<ObjectSound>();
    if (effect && !object_sound_is_playing(effect)) {
        object_sound_attach(effect);
    }
    *hero_maximum_health_has_grown = false;
}

bool is_in_menu() {
    return *game_state == GameState::paused || *game_state == GameState::collectibles;
}

bool is_hidden_in_flight() {
    return *hero_actor && hero_controller_get()->state == HeroState::flying && !*flight_shows_hud;
}

/// One bar, which holds a hundredth of the full health for each unit of `share`.
void draw_bar(f32 left, f64 share) {
    constexpr f32 width = 32, top = 30, bottom = 158;
    screen_picture_draw(*health_frame_texture, left, top, left + width, bottom);
    if (share > 0) {
        constexpr Number health_bar_height{0x20E93C, 112};  // of a full bar
        const f64 margin = (bottom - top - health_bar_height) * 0.5, height = health_bar_height * share;
        screen_picture_draw(*health_fill_texture, left, static_cast<f32>(bottom - margin - height), left + width,
                            static_cast<f32>(bottom - margin));
    }
}

/// A bar for each hundred of the maximum, from left to right as far as the screen reaches.
void draw_bars() {
    constexpr Number full_bar{0x1FABB8, 100};
    constexpr f32 first_left = 30, distance = 32, screen_width = 640;
    const f64 health = std::floor(player_progress->health);
    f32 left = first_left;
    f64 begin = 0;
    do {
        draw_bar(left, std::clamp((health - begin) / full_bar, 0.0, 1.0));
        left += distance;
        begin += full_bar;
    } while (begin < player_progress->maximum_health && left < screen_width);
}

void draw() {
    if (is_in_menu() || is_hidden_in_flight()) {
        return;
    }
    celebrate_growth();  // also during a shot that hides the bars
    if (*health_hud_shows && !hud_is_covered() && *health_frame_texture && *health_fill_texture) {
        render_set_world(identity);
        render_reset_draw_state();
        draw_bars();
    }
}

}  // namespace
GUEST_SUBSTITUTE(sub_001522F0, draw);

}  // namespace title
