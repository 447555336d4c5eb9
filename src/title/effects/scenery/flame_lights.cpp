// A fire lights who stands near it, and flickers.
#include "title/effects/scenery/flame_lights.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "title/actors/actor_record.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_light.h"
#include "title/effects/scenery/torch_flames.h"
#include "title/effects/scenery/torch_flames_drawing.h"
#include "title/hero/controller.h"
#include "title/maths/random_numbers.h"
#include "title/objects/hero_veil.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

// Gives the hero and up to fifty listed objects a light each, placed at the nearest visible flame
// of their room. Two parallel arrays hold the list: an object and its light share an index, and a
// null object marks the entry as free. Each update picks the target of the shared light, then goes
// through the list; for each one the flames of the room are searched, and the light is attached or
// detached by distance, coloured, given a flickering reach and moved to the flame.
static constexpr u32 lit_object_limit = 50;

Ptr<EffectLight> flame_light_create() {
    constexpr u32 by_square = 2;
    return effect_light_create(Text{0x20C078, "lit"}, {.kind = LightParams::point, .fall_off = by_square});
}

// Only the objects are reset. The old light pointers stay behind, but no routine here reads a
// light whose object is null, and a later add overwrites them.
void flame_lights_clear() {
    std::ranges::fill(flame_lit_objects, nullptr);
}

// The objects tell which lights exist, so the list must be cleared after the loop and not before
// it.
void flame_lights_release() {
    for (u32 i = 0; i < lit_object_limit; ++i) {
        if (flame_lit_objects[i]) {
            scene_frame_destroy(flame_lights[i]);
        }
    }
    flame_lights_clear();
}

/// The place of an object in the list, or of a free one for null; lit_object_limit when there is none.
static u32 find_entry(Ptr<NamedObject> object) {
    const auto objects = flame_lit_objects;
    return static_cast<u32>(std::ranges::find(objects, object) - objects.begin());
}

// Null is refused first, because searching for null would find a free entry. The hero is refused
// because the shared light serves him, and an object already listed keeps its one light. The entry
// is filled only once its light exists, so a full list or a failed creation changes nothing.
GUEST_FUNCTION(sub_000FBFC0, flame_light_add);
void flame_light_add(Ptr<NamedObject> object) {
    if (!object || object == *hero_actor || find_entry(object) != lit_object_limit) {
        return;
    }
    const u32 entry = find_entry(nullptr);
    const Ptr<EffectLight> light = entry < lit_object_limit ? flame_light_create() : nullptr;
    if (light) {
        flame_lit_objects[entry] = object;
        flame_lights[entry] = light;
    }
}

GUEST_FUNCTION(sub_000FC090, flame_light_remove);
void flame_light_remove(Ptr<NamedObject> object) {
    // Null must not reach the search: it would match a free entry, whose light pointer may be
    // stale.
    const u32 entry = object ? find_entry(object) : lit_object_limit;
    if (entry < lit_object_limit) {
        scene_frame_destroy(flame_lights[entry]);
        flame_lights[entry] = nullptr;
        flame_lit_objects[entry] = nullptr;
    }
}

namespace {

struct NearestSprite {
    f32 distance_squared;
    Vec3 place;
    u16 variant;  // the flags of its effect
};

// Searches the torch flames below the frame of the room for the one nearest to a world position.
// If none qualifies, the distance stays at 1e9, far beyond the range that the caller tests, so the
// empty place and variant are not used.
NearestSprite find_nearest(const RoomRecord& room, const Vec3& place) {
    constexpr Number farthest_distance_squared{0x2045A4, 1e9};  // with which the search for the nearest sprite begins
    NearestSprite nearest{.distance_squared = farthest_distance_squared};
    const auto consider = [&](const TorchFlames& effect, const Vec3& sprite, u16 flags) {
        const f32 squared = static_cast<f32>(distance_squared(sprite, place));
        if (torch_flames_shows(flags) && !(flags & TorchFlames::lights_nothing) && squared < nearest.distance_squared) {
            // The element's own flags decide whether it counts, but the colour variant comes from
            // the flags of the whole effect.
            nearest = {squared, sprite, effect.flame_flags};
        }
    };
    scene_frame_for_each_child(room.frame, 0, [&](Ptr<SceneFrame> frame) {
        if (!is_torch_flames(frame)) {
            return;
        }
        const auto effect = frame.as<TorchFlames>();
        // Element positions are compared as they are, without the matrix of the effect, so they
        // must already be in world coordinates.
        for (const TorchFlame& element : items(effect->elements, effect->element_count)) {
            consider(*effect, element.position, element.flags);
        }
        // An effect without elements is a single flame at its own origin; only here does the
        // hidden flag of the frame matter.
        if (!effect->element_count && !effect->is(SceneFrame::hidden)) {
            consider(*effect, scene_frame_world(effect).translation(), effect->flame_flags);
        }
    });
    return nearest;
}

// The order of the tests decides: a blue flame stays blue even on the level that turns all others
// green, and the flag for green beats the colour of the board puzzle.
Vec3 colour_of(u16 variant) {
    const auto colour = [](f64 red, f64 green, f64 blue) {
        return Vec3{static_cast<f32>(red), static_cast<f32>(green), static_cast<f32>(blue)};
    };
    constexpr Number faint{0x1FAC38, 0.1}, dim{0x1FABE4, 0.2}, red{0x1FB608, 0.6}, green{0x205464, 0.15};
    if (variant & TorchFlames::is_blue) {
        return colour(faint, faint, 1);
    }
    if (variant & TorchFlames::is_green || *current_level == Level::bounce_lesson) {
        return colour(dim, 1, 0);
    }
    if (*current_level == Level::board_puzzle) {
        return colour(0.5, dim, 0);
    }
    return colour(red, green, 0);
}

void attach(Ptr<NamedObject> object, Ptr<EffectLight> light, bool shared, bool on) {
    // Attaching and detaching happen only on a change, so a light that stays near a flame is not
    // attached again every frame.
    if (on != (light->is_attached != 0)) {
        if (shared) {
            effect_light_attach_to_hero_group(light, on);
        } else {
            effect_light_attach_to_object(light, object, on);
        }
    }
}

// Links the light under the frame of the room, leaving its former parent first if that was another
// room. A new light has no parent yet and is just attached.
void place(Ptr<EffectLight> light, Ptr<SceneFrame> room, const Vec3& position) {
    const Ptr<ParentLink> parent = light->parent_link();
    if (!parent || parent->frame != room) {
        if (parent) {
            scene_frame_unlink(parent->frame, light);
        }
        scene_frame_attach(room, light, SceneLink::is_visitor);
    }
    Mat4 matrix = identity;
    matrix.translation() = position;
    scene_frame_place(light, matrix);
    // The light may jump from one flame to another, so its new place is taken without a blend from
    // the old one.
    scene_frame_skip_blend(light);
}

}  // namespace

// Without a room or a light it returns before any change, so an attached light stays as it was.
GUEST_FUNCTION(sub_000FC0E0, flame_light_follow);
void flame_light_follow(Ptr<NamedObject> object, Ptr<EffectLight> light, bool shared) {
    constexpr Number bright_distance{0x1FAB38, 300}, slope{0x1FB4F4, 0.02}, flicker{0x2017E8, 4};
    constexpr Number flame_light_range_squared{0x20C138, 122500};  // a sprite further off lights nobody
    constexpr Number flame_light_reach{0x20C134, 16000};           // the least one; it flickers
    const Ptr<RoomRecord> room = object->frame ? room_find_by_frame(object->frame) : nullptr;
    if (!room || !light) {
        return;
    }
    const NearestSprite nearest = find_nearest(*room, scene_frame_world(object->frame).translation());
    const bool is_near = nearest.distance_squared < flame_light_range_squared;
    attach(object, light, shared, is_near);
    // A detached light keeps its last colour and place; they are set anew when a flame comes near
    // again.
    if (!is_near) {
        return;
    }
    const f64 distance = std::sqrt(nearest.distance_squared);
    // Full strength up to 300 units, then a linear fade: 325 gives 0.5 and 350 gives 0. The range
    // squared, 122500, is 350 squared, so the light has faded out just where it is detached.
    const f64 strength = distance <= bright_distance ? 1 : 1 - (distance - bright_distance) * slope;
    const Vec3 colour = colour_of(nearest.variant) * static_cast<f32>(strength);
    effect_light_set_colour(light, colour.x, colour.y, colour.z, 0);
    effect_light_set_reach(light, static_cast<f32>(random_f32() * flicker + flame_light_reach));
    effect_light_apply(light);
    effect_light_switch(light, true);
    place(light, room->frame, nearest.place);
}

/// Who the shared light follows: the hero, or his companion while the hero is held.
static Ptr<NamedObject> shared_target() {
    const Ptr<ActorRecord> hero = *hero_actor;
    const Ptr<HeroController> controller = hero ? hero->controller.as<HeroController>() : nullptr;
    // Without a hero the result is null and the update skips the shared light.
    return controller && controller->state == HeroState::held ? named_object_find(companion_name)
                                                              : Ptr<NamedObject>{hero};
}

GUEST_FUNCTION(sub_000FC530, flame_lights_update);
void flame_lights_update() {
    if (!*flame_light_users) {
        return;
    }
    if (const Ptr<NamedObject> target = shared_target()) {
        flame_light_follow(target, *flame_light, true);
    }
    for (u32 i = 0; i < lit_object_limit; ++i) {
        const Ptr<NamedObject> object = flame_lit_objects[i];
        // A skipped object keeps its light unchanged, as does one whose room is not active below.
        if (!object || !object->frame || object->flags & NamedObject::frozen) {
            continue;
        }
        const Ptr<RoomRecord> room = room_find_by_frame(object->frame);
        if (room && room->is_active) {
            flame_light_follow(object, flame_lights[i], false);
        }
    }
}

}  // namespace title
