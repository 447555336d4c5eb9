// The pictures and surfaces of the inventory page, which is open while the hero is in its room.
#include "title/hud/inventory_hud.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_count.h"
#include "title/hud/hud_cover.h"
#include "title/hud/inventory_counters.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

constexpr Ptr<char> picture_names[] = {
    inventory_picture_0_name, inventory_picture_1_name, inventory_picture_2_name, inventory_picture_3_name,
    inventory_picture_4_name, inventory_picture_5_name, inventory_picture_6_name, inventory_picture_7_name,
    inventory_picture_8_name, inventory_picture_9_name,
};
constexpr u32 picture_count = std::size(picture_names), surface_count = 4, counter_count = 4;

static std::span<Ptr<TextureRecord>> surfaces() {
    return items(inventory_surfaces, surface_count);
}

GUEST_FUNCTION(sub_00029390, inventory_hud_load);
void inventory_hud_load() {
    *inventory_level = *current_level;
    *inventory_page_is_open = 0;
    std::ranges::fill(items(counter_changes, counter_count), u8{0});
    *counter_change_time = 0;
    *shown_counter_change = 0;
    for (u32 i = 0; i < picture_count; ++i) {
        inventory_pictures[i] = resource_acquire_idle(picture_names[i]);
        inventory_textures[i] = nullptr;
    }
    std::ranges::fill(surfaces(), nullptr);
    held_picture_load(counter_strip_picture_name, counter_strip_picture, counter_strip_texture);
}

static void close_page() {
    constexpr u8 ticks_until_unloaded = 3;
    if (!*inventory_page_is_open) {
        return;
    }
    for (u32 i = 0; i < picture_count; ++i) {
        const Ptr<ResourceRecord> picture = inventory_pictures[i];
        if (inventory_textures[i]) {
            --picture->fetch_count;
            inventory_textures[i] = nullptr;
        }
        if (*game_state == GameStates::loading) {
            resource_drop_demand(picture);
        } else {
            resource_drop_demand_later(picture, ticks_until_unloaded);
        }
    }
    constexpr u32 closed = 3;
    *inventory_page_phase = closed;
    *inventory_page_is_open = 0;
}

GUEST_FUNCTION(sub_000295A0, inventory_hud_release);
void inventory_hud_release() {
    if (!*inventory_level) {
        return;
    }
    close_page();
    for (Ptr<TextureRecord>& surface : surfaces()) {
        if (surface) {
            texture_record_release(surface);
            surface = nullptr;
        }
    }
    for (Ptr<ResourceRecord>& picture : items(inventory_pictures, picture_count)) {
        resource_release_idle(picture);
        picture = nullptr;
    }
    held_picture_release(counter_strip_picture, counter_strip_texture);
}

static bool is_inventory_room(Ptr<RoomRecord> room) {
    constexpr Ptr<char> inventory_room_name{0x1FC6CC};
    return text_compare(room->frame->name, inventory_room_name) == 0;
}

GUEST_FUNCTION(sub_00029250, inventory_hud_open);
void inventory_hud_open(Ptr<RoomRecord> room, u32) {
    if (!is_inventory_room(room) || *inventory_page_is_open) {
        return;
    }
    for (const Ptr<ResourceRecord> picture : items(inventory_pictures, picture_count)) {
        resource_demand(picture, true);
    }
    for (Ptr<TextureRecord>& surface : surfaces()) {
        if (!surface) {
            surface = texture_record_create_blank(256, 128, 16, false, nullptr);
        }
    }
    *inventory_page_is_open = 1;
    *inventory_page_phase = 0;
}

GUEST_FUNCTION(sub_000292E0, inventory_hud_close);
void inventory_hud_close(Ptr<RoomRecord> room, u32) {
    if (is_inventory_room(room)) {
        close_page();
    }
}

GUEST_FUNCTION(sub_00029370, inventory_hud_register_rooms);
void inventory_hud_register_rooms() {
    if (!*cutscene_level) {
        room_callback_add(inventory_hud_open, inventory_hud_close, 0);
    }
}

namespace {

constexpr f32 strip_left = 480, strip_top = 213.3f, strip_right = 629.9f, strip_bottom = 426.6f;

/// The copies on the screen count up or down to the counters.
void move_shown_counters() {
    for (u32 counter = 0; counter < counter_count; ++counter) {
        s32& shown = shown_counters[counter];
        const s32 value = player_progress->counters[counter];
        shown += (value > shown) - (value < shown);
        counter_changes[counter] = value != shown;
    }
}

void set_text_style() {
    text_set_window(0, 0, 640, 480);
    text_set_scale(1);
    text_set_shadow(1, 1);
    text_set_layout(1, 0, false, false);
    text_reset_material(4, 5);
}

/// Four lines, one for each counter.
void draw_counters(f32 x, f32 top, f32 distance, f32 opacity) {
    set_text_style();
    for (u32 counter = 0; counter < counter_count; ++counter) {
        const f32 blue = counter_changes[counter] ? 0.3f : 1;
        text_set_colour(1, 1, blue, opacity);
        text_set_pen(x, top + static_cast<f32>(counter) * distance);
        text_layout_draw_formatted(number_format, shown_counters[counter]);
    }
    text_set_shadow(0, 0);
}

/// Shows for a while after a counter has changed.
void draw_strip() {
    move_shown_counters();
    if (hud_is_covered() || !(*counter_change_time > 0)) {
        return;
    }
    hud_count_pass_time(*counter_change_time);
    const f32 opacity = hud_count_opacity(*counter_change_time);
    render_set_world(identity);
    render_reset_draw_state();
    if (*counter_strip_texture) {
        screen_picture_draw(*counter_strip_texture, strip_left, strip_top, strip_right, strip_bottom,
                            {1, 1, 1, opacity});
    }
    constexpr f32 distance = (strip_bottom - strip_top) / counter_count;
    draw_counters((strip_left + strip_right) / 2 + 20, strip_top + 14, distance, opacity);
}

/// Two rows of five pictures, and the counters below them.
void draw_page() {
    if (!*inventory_page_is_open || hud_is_covered()) {
        return;
    }
    constexpr f32 left = 80, top = 80, size = 96, columns = 5;
    render_set_world(identity);
    render_reset_draw_state();
    for (u32 i = 0; i < picture_count; ++i) {
        if (const ResourceUse<TextureRecord> picture(inventory_pictures[i]); picture) {
            const f32 x = left + size * std::fmod(static_cast<f32>(i), columns);
            const f32 y = top + size * std::floor(static_cast<f32>(i) / columns);
            screen_picture_draw(picture, x, y, x + size, y + size);
        }
    }
    draw_counters(320, top + 2 * size + 20, 30, 1);
}

}  // namespace
GUEST_SUBSTITUTE(sub_00029740, draw_strip);
GUEST_SUBSTITUTE(sub_000299F0, draw_page);

}  // namespace title
