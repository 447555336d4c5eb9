// The pictures and surfaces of the inventory page, which is open while the hero is in its room.
#include "title/hud/inventory_hud.h"

#include <algorithm>
#include <utility>

#include "guest/substitute.h"
#include "title/drawing/render_light.h"
#include "title/drawing/render_transform.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/effects/effect_list.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/hud/hud_count.h"
#include "title/hud/hud_cover.h"
#include "title/hud/inventory_counters.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_draw_list.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/player_progress.h"
#include "title/system/text_compare.h"
#include "title/text/text_layout.h"
#include "title/text/text_state.h"

namespace title {

// Shows the inventory counters in two ways: as numbers on a page that is open in its room, and as
// a strip that appears for a while after a change. Loading acquires the pictures, opening demands
// the digits and makes the surfaces, and closing gives the digits up again. Each frame draw_strip
// first moves the shown counters and writes changed numbers on the surfaces, then draw_page puts
// the surfaces or the strip on the screen.
constexpr Ptr<char> picture_names[] = {
    Text{0x1FC840, "hud\\item0.tga"}, Text{0x1FC81C, "hud\\item1.tga"}, Text{0x1FC7F8, "hud\\item2.tga"},
    Text{0x1FC7D4, "hud\\item3.tga"}, Text{0x1FC7B0, "hud\\item4.tga"}, Text{0x1FC78C, "hud\\item5.tga"},
    Text{0x1FC768, "hud\\item6.tga"}, Text{0x1FC744, "hud\\item7.tga"}, Text{0x1FC720, "hud\\item8.tga"},
    Text{0x1FC6FC, "hud\\item9.tga"},
};
constexpr u32 picture_count = std::size(picture_names), counter_count = 4;

/// 256 x 128 texels, drawn into while the page is open.
constexpr Array<Ptr<TextureRecord>, 4> inventory_surfaces{0x32E180};

static std::span<Ptr<TextureRecord>> surfaces() {
    return inventory_surfaces;
}

constexpr Ptr<u32> inventory_page_is_open{0x32E168};
constexpr Array<Ptr<ResourceRecord>, 10> inventory_pictures{0x32E1B8};  // the digits
constexpr Ptr<Ptr<ResourceRecord>> counter_strip_picture{0x32E1E4};
constexpr Ptr<Ptr<TextureRecord>> counter_strip_texture{0x32E1E0};

/// Of inventory_pictures while they are in use, else null.
constexpr Array<Ptr<TextureRecord>, 10> inventory_textures{0x32E190};

GUEST_FUNCTION(sub_00029390, inventory_hud_load);
void inventory_hud_load() {
    *inventory_level = *current_level;
    *inventory_page_is_open = 0;
    std::ranges::fill(counter_changes, u8{0});
    *counter_change_time = 0;
    *shown_counter_change = 0;
    for (u32 i = 0; i < picture_count; ++i) {
        // The digits are only acquired here; inventory_hud_open demands them, and take_digits
        // fetches them.
        inventory_pictures[i] = resource_acquire_idle(picture_names[i]);
        inventory_textures[i] = nullptr;
    }
    // No surface exists until the page first opens.
    std::ranges::fill(surfaces(), nullptr);
    held_picture_load(Text{0x1FC6DC, "hud\\strip.tga"}, counter_strip_picture, counter_strip_texture);
}

enum PagePhase : u32 { opened = 0, showing = 1, closed = 3 };
constexpr Ptr<PagePhase> inventory_page_phase{0x32E1F4};

// Gives back what the open page holds of the digits. The surfaces stay for the next opening, until
// inventory_hud_release.
static void close_page() {
    constexpr u8 ticks_until_unloaded = 3;
    if (!*inventory_page_is_open) {
        return;
    }
    for (u32 i = 0; i < picture_count; ++i) {
        const Ptr<ResourceRecord> picture = inventory_pictures[i];
        // A texture that is noted stands for one counted fetch. A page closed before a digit was
        // loaded has none to give back for it.
        if (inventory_textures[i]) {
            --picture->fetch_count;
            inventory_textures[i] = nullptr;
        }
        // During loading the demand ends at once, otherwise after a delay of 3 ticks.
        if (*game_state == GameState::loading) {
            resource_drop_demand(picture);
        } else {
            resource_drop_demand_later(picture, ticks_until_unloaded);
        }
    }
    *inventory_page_phase = closed;
    *inventory_page_is_open = 0;
}

GUEST_FUNCTION(sub_000295A0, inventory_hud_release);
void inventory_hud_release() {
    // A level of 0 means that no inventory display was loaded.
    if (!*inventory_level) {
        return;
    }
    // The page must close first: close_page still needs the picture pointers that are set to null
    // below.
    close_page();
    for (Ptr<TextureRecord>& surface : surfaces()) {
        if (surface) {
            texture_record_release(surface);
            surface = nullptr;
        }
    }
    for (Ptr<ResourceRecord>& picture : inventory_pictures.first(picture_count)) {
        resource_release_idle(picture);
        picture = nullptr;
    }
    held_picture_release(counter_strip_picture, counter_strip_texture);
}

static bool is_inventory_room(Ptr<RoomRecord> room) {
    return text_equals(room->frame->name, inventory_room_name);
}

GUEST_FUNCTION(sub_00029250, inventory_hud_open);
void inventory_hud_open(Ptr<RoomRecord> room, u32) {
    // A page that is open already must not demand its digits a second time, since close_page drops
    // each demand once.
    if (!is_inventory_room(room) || *inventory_page_is_open) {
        return;
    }
    for (const Ptr<ResourceRecord> picture : inventory_pictures.first(picture_count)) {
        resource_demand(picture);
    }
    for (Ptr<TextureRecord>& surface : surfaces()) {
        // Surfaces left from an earlier opening are used again.
        if (!surface) {
            surface = texture_record_create_blank(256, 128, 16);
        }
    }
    *inventory_page_is_open = 1;
    *inventory_page_phase = opened;
}

GUEST_FUNCTION(sub_000292E0, inventory_hud_close);
void inventory_hud_close(Ptr<RoomRecord> room, u32) {
    if (is_inventory_room(room)) {
        close_page();
    }
}

GUEST_FUNCTION(sub_00029370, inventory_hud_register_rooms);
void inventory_hud_register_rooms() {
    // Without the callbacks the page never learns of its room, so it stays closed in cutscene
    // levels.
    if (!*cutscene_level) {
        room_callback_add(inventory_hud_open, inventory_hud_close, 0);
    }
}

namespace {

/// The pictures of the ten digits are loaded while the page is open.
bool take_digits() {
    for (u32 digit = 0; digit < picture_count; ++digit) {
        // Only missing digits are fetched, so each has one fetch at most for close_page to take
        // back.
        if (!inventory_textures[digit]) {
            inventory_textures[digit] = resource_fetch(inventory_pictures[digit]).as<TextureRecord>();
        }
    }
    // Until all ten are there, draw_strip writes nothing and tries again at the next call.
    return std::ranges::all_of(inventory_textures.first(picture_count), [](auto digit) { return bool{digit}; });
}

/// Writes a number on the surface of its counter, which then has it at its right end.
void draw_number(Ptr<TextureRecord> surface, s32 number) {
    // These are not texels: the coordinates go past the 256 x 128 of the surface.
    constexpr f32 width = 149.9f, top = 213.3f, bottom = 426.6f;
    constexpr Vec4 clear{};
    draw_list_frame_begin(&clear, surface);
    render_set_world(identity);
    render_reset_draw_state();
    f32 right = 629.9f;
    // The digits go from the last to the first, each to the left of the one before: 205 draws 5,
    // then 0, then 2. The test comes after the drawing, so that 0 still shows one digit.
    do {
        screen_picture_draw(inventory_textures[number % 10], right - width, top, right, bottom);
        right -= width;
    } while (number /= 10);
    draw_list_frame_end();
}

/// The copies on the screen count up or down to the counters.
void move_shown_counters() {
    const s32 steps = static_cast<s32>(effect_whole_frame_steps());
    for (u32 counter = 0; counter < counter_count; ++counter) {
        s32& shown = shown_counters[counter];
        // With 2 steps, a copy at 10 reaches a counter of 13 by way of 12.
        const s32 change = std::clamp(player_progress->counters[counter] - shown, -steps, steps);
        if (change != 0) {
            shown += change;
            counter_changes[counter] = 1;
        }
    }
}

/// Keeps the numbers of the open page up to date. They have frames of their own, before that of the screen.
void draw_strip() {
    // This comes before the test for the open page, so the copies keep moving while it is closed.
    move_shown_counters();
    if (!*inventory_page_is_open || !take_digits()) {
        return;
    }
    // The surfaces may be new and blank, so every number is written once after opening, changed or
    // not.
    if (*inventory_page_phase == opened) {
        std::ranges::fill(counter_changes, u8{1});
        *inventory_page_phase = showing;
    }
    for (u32 counter = 0; counter < counter_count; ++counter) {
        // The mark is read and cleared together, so an unchanged number is not written again in
        // the next frame.
        if (std::exchange(counter_changes[counter], 0) && inventory_surfaces[counter]) {
            // A negative number would give a negative remainder, and with it an index before the
            // first digit.
            draw_number(inventory_surfaces[counter], std::max(shown_counters[counter], 0));
        }
    }
}

constexpr f32 left = 480, top = 180, width = 128, distance = 64;  // of the four counters on the screen

/// Shows for a while after a counter has changed.
void draw_change() {
    // No picture is passed, so the time goes down at every call.
    hud_count_pass_time(*counter_change_time);
    const f32 opacity = hud_count_opacity(*counter_change_time);
    if (*counter_strip_texture) {
        screen_picture_draw(*counter_strip_texture, left, top, left + width, top + counter_count * distance,
                            {1, 1, 1, opacity});
    }
    text_use_whole_screen();
    text_set_scale(1);
    text_set_layout(TextAlignment::centred, TextAlignment::centred);
    text_reset_material();
    text_set_colour(1, 1, 1, opacity);
    for (u32 counter = 0; counter < counter_count; ++counter) {
        // The numbers stand in the middle of their rows: x is 569.6, and y is 212, 276, 340 and
        // 404.
        text_set_pen(left + 0.7f * width, top + (static_cast<f32>(counter) + 0.5f) * distance);
        text_layout_draw_formatted(number_format, shown_counters[counter]);
    }
}

/// The open page has the numbers of the four counters.
void draw_page() {
    // Returning here also stops the strip's time, which only draw_change counts down. A change
    // hidden by a menu or a timed shot goes on showing afterwards.
    if (hud_is_covered() || !(*inventory_page_is_open || *counter_change_time > 0)) {
        return;
    }
    render_set_world(identity);
    render_reset_draw_state();
    // A change has precedence: while its time lasts, the strip stands in place of the page, even
    // an open one.
    if (*counter_change_time > 0) {
        return draw_change();
    }
    for (u32 counter = 0; counter < counter_count; ++counter) {
        // The rows begin at 180, 244, 308 and 372, and each surface is drawn at 128 x 64.
        const f32 y = top + static_cast<f32>(counter) * distance;
        screen_picture_draw(inventory_surfaces[counter], left, y, left + width, y + distance);
    }
}

}  // namespace
GUEST_SUBSTITUTE(sub_00029740, draw_strip);
GUEST_SUBSTITUTE(sub_000299F0, draw_page);

}  // namespace title
