// Lighting an owner takes time. So it happens when he has moved, or when nobody else has waited longer.
#include "title/lights/light_table_lighting.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <iterator>
#include <utility>
#include <vector>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/cutscenes/cutscene_episode_driver.h"
#include "title/effects/scenery/placed_lights.h"
#include "title/effects/screen/live_picture.h"
#include "title/files/resource_cache.h"
#include "title/lights/light_pool.h"
#include "title/lights/light_table.h"
#include "title/lights/room_light_data.h"
#include "title/maths/angles.h"
#include "title/minigames/board_puzzle.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/duel_scenery.h"
#include "title/objects/named_object_bounds.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/system/current_play.h"
#include "title/system/game_state.h"
#include "title/system/text_compare.h"

namespace title {

namespace {

// Decides for each owner in the table whether its three lights are worked out again, and does so
// where needed. light_table_update picks the follower with the lowest stamp, then passes each
// entry in use to update_entry, which checks that the owner can be seen in an active room before
// it has it lit. Followers and entries on request take different ways there, but both end in
// light_table_light_owner. Its substitute light_owner gathers the sources around, keeps the
// strongest rays and mixes them into main, counter and ambient light. Stamp, flags and lit place
// in the entry carry the outcome to the next update.
std::span<LightTableEntry> all_entries() {
    return light_table;
}

bool is_frame(const LightTableEntry& entry) {
    return entry.flags & LightTableEntry::owner_is_frame;
}

/// Where the owner is lit: a little above his first bone.
Mat4 anchor_of(const LightTableEntry& entry) {
    constexpr Number light_height{0x1FABB8, 100};
    if (is_frame(entry)) {
        const auto frame = entry.owner.as<SceneFrame>();
        Mat4 anchor = scene_frame_world(frame);
        // The centre is given in the space of the frame, so it goes through the world matrix
        // before it replaces the translation.
        anchor.translation() = transform(frame->centre.xyz(), anchor);
        return anchor;
    }
    const auto object = entry.owner.as<NamedObject>();
    Mat4 anchor = scene_frame_world(object->frame);
    if (object->models.pose) {
        Mat4 node;
        pose_object_get_node_matrix(object->models.pose, 0, node);
        // The bone's matrix is relative to the object, so it comes first in the product. With it
        // the anchor follows the animation, even where the frame itself stands still.
        anchor = node * anchor;
    }
    anchor.translation().y = static_cast<f32>(anchor.translation().y + light_height);
    return anchor;
}

/// The frame of an owner who can be seen; null for others.
Ptr<SceneFrame> visible_frame(const LightTableEntry& entry) {
    Ptr<SceneFrame> frame;
    if (is_frame(entry)) {
        frame = entry.owner.as<SceneFrame>();
    } else {
        // An object with a greater one has still to be measured.
        constexpr Number greatest_half_height{0x20AEF0, 10000};
        const auto object = entry.owner.as<NamedObject>();
        if (object->flags & NamedObject::frozen) {
            return nullptr;
        }
        // Measuring takes the place of lighting in this update: the null result makes update_entry
        // set the stamp to at_once, so that a follower is lit as soon as it passes this test.
        if (object->half_extents.y > greatest_half_height) {
            named_object_measure(object);
            return nullptr;
        }
        frame = object->frame;
    }
    return frame && !frame->is(SceneFrame::hidden) ? frame : nullptr;
}

/// How far an owner moves before he is lit again.
f64 greatest_move() {
    constexpr Number nearly_still{0x1FB5B0, 16}, short_way{0x1FABB8, 100};
    // In these cases a move of more than 16 is enough to light an owner again, otherwise it takes
    // more than 100.
    const bool is_watched_closely =
        *cutscene_is_running || *camera_mode == CameraMode::timed_shot || *camera_mode == CameraMode::held_by_door;
    return is_watched_closely ? f64{nearly_still} : f64{short_way};
}

bool light(LightTableEntry& entry, const Mat4& anchor) {
    return light_table_light_owner(entry.owner, entry.main_light, entry.counter_light, entry.ambient_light,
                                   is_frame(entry), anchor);
}

constexpr Ptr<u32> light_table_stamp{0x34BB38};  // number of the present update

// Lights a follower if it is marked at_once, has moved far enough or has its turn as the oldest.
void update_follower(LightTableEntry& entry, bool has_waited_longest) {
    const Mat4 anchor = anchor_of(entry);
    const Vec3& place = anchor.translation();
    // Measured from the place of the last lighting, not of the last update, so that slow steps add
    // up: with a limit of 100 and steps of 30, the fourth step (120) brings new light. Height is
    // left out.
    const f32 moved = std::hypot(place.x - entry.lit_x, place.z - entry.lit_z);
    if (entry.stamp != LightTableEntry::at_once && !(moved > greatest_move()) && !has_waited_longest) {
        return;
    }
    if (light(entry, anchor)) {
        entry.stamp = *light_table_stamp;
        entry.lit_x = place.x;
        entry.lit_z = place.z;
    } else {
        // A failed attempt keeps the old place and is repeated in the next update, whether the
        // owner moves or not.
        entry.stamp = LightTableEntry::at_once;
    }
}

void update_entry(LightTableEntry& entry, bool has_waited_longest) {
    const bool on_request = entry.flags & LightTableEntry::on_request_only;
    if (is_frame(entry)) {
        // Frames take no part in the turns of find_oldest. This stamp has a visible one that
        // follows its sources lit in each update instead.
        entry.stamp = LightTableEntry::at_once;
    }
    const Ptr<SceneFrame> frame = visible_frame(entry);
    if (!frame) {
        if (on_request) {
            // An owner on request that is out of sight is asked for again, so it gets fresh light
            // once it can be seen.
            entry.flags |= LightTableEntry::is_requested;
        } else {
            entry.flags &= ~LightTableEntry::is_settled;
        }
        // As the highest possible stamp this also keeps a hidden follower from being picked as the
        // oldest and using up the turn of one that can be seen.
        entry.stamp = LightTableEntry::at_once;
        return;
    }
    const Ptr<RoomRecord> room = room_find_by_frame(frame);
    if (!room || !room->is_active) {
        entry.stamp = on_request ? entry.stamp : LightTableEntry::at_once;
    } else if (!on_request) {
        update_follower(entry, has_waited_longest);
    } else if (entry.flags & LightTableEntry::is_requested && light(entry, anchor_of(entry))) {
        entry.flags &= ~LightTableEntry::is_requested;
    }
}

/// The entry that was lit the longest time ago; null without any that follows its light sources.
const LightTableEntry* find_oldest() {
    const LightTableEntry* oldest = nullptr;
    for (const LightTableEntry& entry : all_entries()) {
        constexpr u16 others = LightTableEntry::owner_is_frame | LightTableEntry::on_request_only;
        // With stamps 7, 5 and at_once the entry with 5 is picked; once it is lit it has the
        // newest stamp, and 7 is next. Among equal stamps the first in the table wins.
        if (entry.main_light && !(entry.flags & others) && (!oldest || entry.stamp < oldest->stamp)) {
            oldest = &entry;
        }
    }
    return oldest;
}

}  // namespace

GUEST_FUNCTION(sub_000ECA20, light_table_update);
void light_table_update() {
    constexpr u32 before_all_others = 0x0FFFFFFF;
    // The counter must not stay at 0xFFFFFFFF, because an entry with that stamp would count as
    // at_once.
    if (++*light_table_stamp == LightTableEntry::at_once) {
        *light_table_stamp = 0;
        for (LightTableEntry& entry : all_entries()) {
            entry.stamp = before_all_others;
        }
    }
    const LightTableEntry* const oldest = find_oldest();
    for (LightTableEntry& entry : all_entries()) {
        // Free entries may lie between used ones, so the whole table is walked and main_light
        // tells them apart.
        if (entry.main_light) {
            update_entry(entry, &entry == oldest);
        }
    }
}

GUEST_FUNCTION(sub_000EB8A0, light_table_is_board_hero);
bool light_table_is_board_hero(bool owner_is_frame, Ptr<void> owner) {
    // The order of the tests matters: board_object may be null and is checked before its
    // controller is read as a BoardState.
    return *current_level == Level::board_puzzle && !owner_is_frame && owner == *hero_actor && *board_object &&
           (*board_object)->controller.as<BoardState>()->state == BoardState::playing;
}

// ---- For images without the game's own code ----

namespace {

struct LightSource {
    bool is_far;  // like the sun: shines everywhere in its direction
    Vec3 position;
    Vec3 direction;
    Vec3 colour;
    f32 strength;
    f32 flicker;
};

/// What a source gives to a place.
struct Ray {
    Vec3 direction;
    Vec3 colour;
};

f32 brightness(const Ray& ray) {
    return ray.colour.x + ray.colour.y + ray.colour.z;
}

bool counts(u16 flags) {
    // A point without the day flag is left out only on levels by day, and likewise for the night.
    // On a level that is neither, both tests pass.
    return flags & LightDataRecord::counts && (flags & LightDataRecord::shows_by_day || !*is_level_by_day) &&
           (flags & LightDataRecord::shows_by_night || !*is_level_by_night) &&
           !(flags & LightDataRecord::not_in_hub_0 && *duel_scenery == 0) &&
           !(flags & LightDataRecord::not_in_hub_1 && *duel_scenery == 1);
}

void gather_effect(const PlacedLights& effect, bool points_count, std::vector<LightSource>& sources) {
    // An effect without points is itself one steady lamp at its own place. It needs neither the
    // loaded light file nor the test of counts.
    if (effect.point_count == 0) {
        const Mat4& place = effect.world();
        sources.push_back({false, place.translation(), place.axis(2), effect.colour, effect.strength, 0});
    }
    // Without loaded light data the count is 0, so the points are not read at all.
    for (const LightDataRecord& point : items(effect.points, points_count ? effect.point_count : 0)) {
        if (counts(point.flags)) {
            const bool is_far = point.flags & LightDataRecord::is_far;
            sources.push_back({is_far, point.position, point.direction, point.colour, point.strength, point.flicker});
        }
    }
}

void gather_room(const RoomRecord& room, std::vector<LightSource>& sources) {
    // The label of a room holds its light resource, as room_light_data_acquire sets it.
    const bool has_light_data = room.label && room.label->state == ResourceRecord::loaded;
    scene_frame_for_each_child(room.frame, 0, [&](Ptr<SceneFrame> child) {
        if (child->type == *placed_lights_node_type) {
            gather_effect(*child.as<PlacedLights>(), has_light_data, sources);
        }
    });
}

/// The sources of the frame's room, and the lamps of those next to it: no sun shines through a wall.
std::vector<LightSource> gather_sources(Ptr<SceneFrame> frame) {
    constexpr std::size_t limit = 100;
    std::vector<LightSource> sources, next_door;
    if (*room_count == 1) {
        gather_room(*level_rooms[0], sources);
    } else if (const Ptr<RoomRecord> room = room_find_by_frame(frame)) {
        for (const RoomNeighbour& neighbour : std::span(room->neighbours).first(room->neighbour_count)) {
            if (neighbour.depth <= 1 && neighbour.room->is_active) {
                // The room of the frame gets its own sources only through its own list of
                // neighbours, so it has to be in that list itself.
                gather_room(*neighbour.room, neighbour.room == room ? sources : next_door);
            }
        }
    }
    std::ranges::copy_if(next_door, std::back_inserter(sources),
                         [](const LightSource& source) { return !source.is_far; });
    // The room's own sources stand first, so the cut hits the neighbours' lamps: of 90 own sources
    // and 30 lamps next door, 10 lamps stay.
    sources.resize(std::min(sources.size(), limit));
    return sources;
}

Ray shine(const LightSource& source, const Vec3& place) {
    constexpr Number range{0x205460, 50};  // at which half the light of a source of strength 1 is left
    constexpr f64 flicker_depth = 0.1, flicker_rate = 3;
    if (source.is_far) {
        return {normalised(source.direction), source.colour * source.strength};
    }
    const Vec3 way = place - source.position;
    // Strength widens the range instead of raising the peak. At strength 1 a distance of 50 leaves
    // 1 / (1 + 1) = 0.5 of the colour and 100 leaves 1 / (1 + 4) = 0.2; at strength 2 half is left
    // at 100.
    const f64 far = length(way) / (range * source.strength);
    // A flicker of 1 sways the light by a tenth up and down.
    const f64 flicker = source.flicker * flicker_depth * std::sin(*game_clock * flicker_rate * effect_full_turn);
    return {normalised(way), source.colour * static_cast<f32>((1 + flicker) / (1 + far * far))};
}

/// The brightest first, and no more of them than light_selection_mode says.
std::vector<Ray> strongest_rays(const std::vector<LightSource>& sources, const Vec3& place) {
    std::vector<Ray> rays;
    std::ranges::transform(sources, std::back_inserter(rays),
                           [&](const LightSource& source) { return shine(source, place); });
    // The stable sort keeps equally bright rays in the order of gathering, so the choice between
    // them does not change from one update to the next.
    std::ranges::stable_sort(rays, std::greater(), brightness);
    // The clamp leaves at least one ray for any mode, as long as there is a source.
    rays.resize(std::min(rays.size(), static_cast<std::size_t>(std::clamp(*light_selection_mode, 1, 4))));
    return rays;
}

/// What all rays together make of a place. Most light comes from the side of the strongest; what comes from behind and
/// from the sides lights the rest.
struct Lighting {
    Vec3 direction, front, back, all;
};

Lighting mix(const std::vector<Ray>& rays) {
    Vec3 sum{};
    for (const Ray& ray : rays) {
        sum += ray.direction * brightness(ray);
    }
    // Rays that cancel each other out, or are all black, give no direction to normalise; the light
    // then falls straight down.
    Lighting result{.direction = length(sum) > 0 ? normalised(sum) : Vec3{0, -1, 0}};
    for (const Ray& ray : rays) {
        // A white ray along +x and a half as bright one along -x give the direction +x, front 1,
        // back 0.5 and all 1.5 in each colour. A ray at a right angle adds to all only.
        const f32 facing = static_cast<f32>(dot(ray.direction, result.direction));
        result.front += ray.colour * std::max(facing, 0.0f);
        result.back += ray.colour * std::max(-facing, 0.0f);
        result.all += ray.colour;
    }
    return result;
}

/// How much of the light some owners get. Which of these numbers belongs to whom, only the game knows.
f64 share_of_light(Ptr<void> owner, bool owner_is_frame) {
    constexpr Number of_board_hero{0x1FB608, 0.6}, of_hero_in_level_71{0x1FABAC, 0.5}, of_live_picture{0x1FB5EC, 0.4};
    constexpr Number special_light_factor_2{0x20AD1C, 0.35};  // as special_light_factor_1
    if (light_table_is_board_hero(owner_is_frame, owner)) {
        return of_board_hero;
    }
    if (owner == *hero_actor && *current_level == Level::cutscene_by_night) {
        return of_hero_in_level_71;
    }
    const std::pair<Ptr<char>, Ptr<const f32>> shares[] = {{specially_lit_object_1_name, special_light_factor_1},
                                                           {Text{0x20A0E0, "special 2"}, special_light_factor_2},
                                                           {live_picture_object_name, of_live_picture}};
    for (const auto& [name, share] : shares) {
        // A frame has no NamedObject name, so owner_is_frame is tested before the cast.
        if (!owner_is_frame && text_equals(owner.as<NamedObject>()->name, name)) {
            return *share;
        }
    }
    return 1;
}

bool light_owner(Ptr<void> owner, Ptr<LightPoolSlot> main_light, Ptr<LightPoolSlot> counter_light,
                 Ptr<LightPoolSlot> ambient_light, bool owner_is_frame, const Mat4& anchor) {
    constexpr f32 counter_factor = 0.65f, ambient_factor = 0.3f;
    constexpr Vec3 white{1, 1, 1};
    const Ptr<SceneFrame> frame = owner_is_frame ? owner.as<SceneFrame>() : owner.as<NamedObject>()->frame;
    // The standard set for a place without any sources: white from a level slant, with no share
    // taken off. Sources that are merely far away do not lead here but to a dim light.
    Lighting lighting{normalised(Vec3{1, 0, 1}), white, white, white};
    f32 share = 1;
    if (const std::vector<LightSource> sources = gather_sources(frame); !sources.empty()) {
        lighting = mix(strongest_rays(sources, anchor.translation()));
        share = static_cast<f32>(share_of_light(owner, owner_is_frame));
    }
    light_pool_set_vector(main_light, lighting.direction);
    light_pool_set_colour(main_light, lighting.front, share);
    light_pool_set_vector(counter_light, -lighting.direction);
    // The counter light shines the opposite way with what the mix found behind. For the board hero
    // with his share of 0.6 its factor is 0.6 * 0.65 = 0.39, and that of the ambient light 0.18.
    light_pool_set_colour(counter_light, lighting.back, share * counter_factor);
    light_pool_set_colour(ambient_light, lighting.all, share * ambient_factor);
    return true;
}
GUEST_SUBSTITUTE(sub_000EB8E0, light_owner);

}  // namespace

std::optional<Vec3> light_table_strongest_direction(Ptr<SceneFrame> frame) {
    // Looks from the place of the frame itself, without the raised anchor of an owner, and takes
    // the single brightest ray instead of the mixed direction.
    const std::vector<Ray> rays = strongest_rays(gather_sources(frame), scene_frame_world(frame).translation());
    return !rays.empty() && brightness(rays[0]) > 0 ? std::optional(rays[0].direction) : std::nullopt;
}

}  // namespace title
