// The pictures and surfaces of the inventory page, which is open while the hero is in its room.
#include "title/hud/inventory_hud.h"

#include <algorithm>

#include "title/drawing/texture_creation.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_loader.h"
#include "title/hud/held_picture.h"
#include "title/hud/inventory_counters.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/shared_values.h"
#include "title/system/text_compare.h"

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

GUEST_FUNCTION(sub_00029390, inventory_hud_load)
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

GUEST_FUNCTION(sub_000295A0, inventory_hud_release)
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
    return text_compare(room->frame->name, shared_name_1FC6CC) == 0;
}

GUEST_FUNCTION(sub_00029250, inventory_hud_open)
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

GUEST_FUNCTION(sub_000292E0, inventory_hud_close)
void inventory_hud_close(Ptr<RoomRecord> room, u32) {
    if (is_inventory_room(room)) {
        close_page();
    }
}

GUEST_FUNCTION(sub_00029370, inventory_hud_register_rooms)
void inventory_hud_register_rooms() {
    if (!*cutscene_level) {
        room_callback_add(inventory_hud_open, inventory_hud_close, 0);
    }
}

}  // namespace title
