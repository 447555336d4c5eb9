// The map of the current level, and on it the place where the hero stands.
#include "title/menus/collectibles/map_page.h"

#include <cmath>

#include "title/actors/actor_record.h"
#include "title/drawing/screen_box.h"
#include "title/drawing/texture_record.h"
#include "title/files/resource_cache.h"
#include "title/menus/collectibles/collectible_pictures.h"
#include "title/menus/collectibles/collectibles_screen.h"
#include "title/menus/collectibles/flat_page.h"
#include "title/menus/collectibles/held_item_page.h"
#include "title/menus/collectibles/spell_button_panel.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

/// The scene frame of the hero; null when there is no hero.
static Ptr<SceneFrame> hero_frame() {
    return *hero_actor ? (*hero_actor)->frame : nullptr;
}

static void draw_map(Ptr<ResourceRecord> file) {
    if (const ResourceUse<TextureRecord> map(file); map) {
        screen_picture_draw(map, 192, 112, 448, 368);
    }
}

constexpr Ptr<f32> map_left{0x3308E4};      // world x at the left edge of the map
constexpr Ptr<f32> map_right{0x3308E8};     // world x at the right edge of the map
constexpr Ptr<f32> map_offset_z{0x3308EC};  // added to the world z

static void draw_marker() {
    constexpr Number map_size{0x1FAB24, 256}, half_size{0x1FB5B0, 16};
    constexpr Number left{0x2012AC, 192}, top{0x2012B0, 90};
    const Ptr<SceneFrame> frame = hero_frame();
    const f32 range = *map_left - *map_right;
    if (!frame || range == 0) {
        return;
    }
    const Vec3 place = frame->worlds[0].translation();
    const f32 scale = static_cast<f32>(map_size / range), half = static_cast<f32>(half_size);
    const f32 x = static_cast<f32>(scale * (*map_left - place.x) + left);
    const f32 y = static_cast<f32>((place.z + *map_offset_z) * scale + top);
    if (const ResourceUse<TextureRecord> marker(*map_marker_picture); marker) {
        screen_picture_draw(marker, x - half, y - half, x + half, y + half);
    }
}

GUEST_FUNCTION(sub_00040090, map_page_draw);
void map_page_draw() {
    draw_map(*notice_picture);
    draw_map(*map_picture);
    page_heading_draw(Text{0x2012B4, "map"});
    draw_marker();
    spell_button_panel_draw();
}

constexpr Ptr<f32> map_hero_x{0x330884};  // nobody reads it
constexpr Ptr<f32> map_hero_z{0x330888};  // nobody reads it

static void note_place_of_hero() {
    if (const Ptr<SceneFrame> frame = hero_frame()) {
        constexpr Number map_hero_origin_x{0x2018AC, 0};   // taken off the hero's x for map_hero_x
        constexpr Number map_hero_origin_z{0x2018A4, 10};  // taken off the hero's z for map_hero_z
        constexpr Number map_hero_scale_x{0x2018A8, 0.1}, map_hero_scale_z{0x2018A0, 0.2};
        const Vec3 place = frame->worlds[0].translation();
        *map_hero_x = static_cast<f32>(std::abs((place.x - map_hero_origin_x) * map_hero_scale_x));
        *map_hero_z = static_cast<f32>(std::abs((place.z - map_hero_origin_z) * map_hero_scale_z));
    }
}

GUEST_FUNCTION(sub_00045940, map_page_update);
void map_page_update() {
    const PageInput input = page_input_read();
    if (input.next_page) {
        collectible_picture_drop_map();
        held_item_page_request_pictures();
        *collectibles_state = CollectiblesState::held_items;
    } else if (input.previous_page) {
        collectible_picture_drop_map();
        collectible_picture_request_tracked();
        *collectibles_state = CollectiblesState::tracked_entries;
    } else {
        note_place_of_hero();
    }
}

}  // namespace title
