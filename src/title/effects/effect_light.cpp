// The lights of effects: what they shine on, and where they are.
#include "title/effects/effect_light.h"

#include <cstring>
#include <string>

#include "title/actors/actor_record.h"
#include "title/actors/hero_bearing.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class_registry.h"
#include "title/effects/effect_list.h"
#include "title/effects/spells/coloured_light_spell_glow.h"
#include "title/effects/spells/light_spell_glow.h"
#include "title/objects/named_objects.h"
#include "title/rooms/room_table.h"
#include "title/scene/light_node.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/system/game_state.h"

namespace title {

// Pairs an effect object with a light node that does the shining. Colour and reach are first
// written to the params of the object and get to the node only through effect_light_apply. What is
// lit depends on links from the frames of rooms, actors or objects to the node, and is_attached
// tells the update whether to move the node along. Switching changes only the visibility of the
// node, so links and params outlast it.
static constexpr u32 lit_by = 3;              // kind of the link between a frame and a light that shines on it
static constexpr u32 belongs_to_effect = 8;   // flag of the link: the effect destroys its light by itself
static constexpr u32 effect_light_group = 2;  // models that leave out this group are not lit

static constexpr Text node_name{0x1FBF04, "light"};
static constexpr std::size_t longest_name = 120;

/// A light of the hero's spell keeps near him: its place is at most this far from his, seen from above.
static constexpr Number hero_light_distance{0x1FB4D4, 15};

// Tells a light of the hero's own spell by two signs: the frame in its second link is a glow of
// one of the two light spells, and its name begins with the hero's object name. The name test
// works because effect_light_create_for puts the name of the effect first.
static bool is_held_at_hero(Ptr<EffectLight> light) {
    const Ptr<SceneLink> link = light->links[1];
    if (!link || !light->name || !*hero_actor || !(*hero_actor)->frame) {
        return false;
    }
    const u32 type = link->frame->type;
    return (type == *light_spell_glow_node_type || type == *coloured_light_spell_glow_node_type) &&
           std::strncmp(light->name.get(), hero_object_name.get(), std::strlen(hero_object_name.get())) == 0;
}

// Copies the world matrix of the light to its node. A light that shines on nothing is skipped, so
// its node stays where it was.
static void effect_light_update(Ptr<EffectLight> light) {
    if (!light->is_attached) {
        return;
    }
    Mat4 place = scene_frame_world(light);
    if (is_held_at_hero(light)) {
        const Vec3& hero = hero_position();
        // Only x and z count, and the height is kept; the y of these Vec2 values holds z.
        const Vec2 away{place.translation().x - hero.x, place.translation().z - hero.z};
        if (length(away) > hero_light_distance) {
            // With the hero at 0, 0 and the light at 18, 24 the distance is 30; the direction 0.6,
            // 0.8 times 15 puts the light at 9, 12.
            const Vec2 held = normalised(away) * hero_light_distance;
            place.translation().x = hero.x + held.x;
            place.translation().z = hero.z + held.y;
        }
    }
    scene_frame_place(light->node, place);
}
GUEST_FUNCTION(sub_000FCF40, effect_light_update);

GUEST_FUNCTION(sub_000FD0D0, effect_light_create);
// The node type is read at the time of the call, so the class must be registered before a light is
// created.
Ptr<EffectLight> effect_light_create(Ptr<char> name, const LightParams& params) {
    const auto light = effect_object_create(name, *effect_light_node_type, sizeof(EffectLight)).as<EffectLight>();
    if (light) {
        light->update = effect_light_update;
        light->params = params;
        light->node = light_node_create(node_name, light->params);
        light_node_set_exclusion_mask(light->node, effect_light_group);
    }
    return light;
}

// The node is reached through the light, so it is unlinked and destroyed before the light leaves
// the list.
static void effect_light_destroy(Ptr<EffectLight> light) {
    scene_frame_unlink(light, light->node);
    scene_frame_destroy(light->node);
    effect_list_remove(light);
}
GUEST_FUNCTION(sub_000FD140, effect_light_destroy);

Ptr<EffectLight> effect_light_create_for(Ptr<EffectObject> effect, LightParams::Kind kind, Ptr<char> name_suffix) {
    std::string name = effect->name ? effect->name.get() : "";
    // Only the name of the effect is cut, so the suffix is always whole: 130 characters with "
    // light" become 120 + 6 = 126.
    name = name.substr(0, longest_name) + name_suffix.get();
    const auto light = effect_light_create(GuestText(name), {.kind = kind, .fall_off = 2});
    if (light) {
        scene_frame_attach(effect, light, belongs_to_effect);
        effect_light_switch(light, true);
    }
    return light;
}

// The caller's own pointer is not changed, so it must not be used for the light afterwards.
void effect_light_destroy_of(Ptr<EffectObject> effect, Ptr<EffectLight> light) {
    if (light) {
        scene_frame_unlink(effect, light);
        scene_frame_destroy(light);
    }
}

void effect_light_begin(Ptr<EffectLight> light) {
    effect_light_attach_to_rooms(light);
    // A reach of 0 keeps the light dark until effect_light_set gives it another; the apply has to
    // come after it, as this changes only the params.
    effect_light_set_reach(light, 0);
    effect_light_apply(light);
}

void effect_light_follow(Ptr<EffectLight> light, Ptr<EffectObject> effect) {
    effect_light_switch(light, !effect_object_is_off(effect) && !effect->is(SceneFrame::hidden));
}

void effect_light_set(Ptr<EffectLight> light, const Vec4& colour, f32 reach) {
    effect_light_set_colour(light, colour.x, colour.y, colour.z, colour.w);
    effect_light_set_reach(light, reach);
    effect_light_apply(light);
}

GUEST_FUNCTION(sub_000FD190, effect_light_set_colour);
void effect_light_set_colour(Ptr<EffectLight> light, f32 red, f32 green, f32 blue, f32 alpha) {
    if (light) {
        light->params.colour = {red, green, blue};
        light->params.alpha = alpha;
    }
}

GUEST_FUNCTION(sub_000FD170, effect_light_set_reach);
// The reach is kept as the strength of the params.
void effect_light_set_reach(Ptr<EffectLight> light, f32 reach) {
    if (light) {
        light->params.strength = reach;
    }
}

GUEST_FUNCTION(sub_000FD1D0, effect_light_apply);
void effect_light_apply(Ptr<EffectLight> light) {
    if (light) {
        light_node_set_params(light->node, light->params);
    }
}

// Links or unlinks one frame and the light node. One flag stands for all targets, so the last call
// that had a frame decides it; without a frame it keeps its value.
static void attach(Ptr<EffectLight> light, Ptr<SceneFrame> frame, bool on) {
    if (light && frame) {
        scene_frame_unlink(frame, light->node);  // also before it is linked, or it would shine twice
        if (on) {
            scene_frame_link_add(frame, light->node, lit_by);
        }
        light->is_attached = on;
    }
}

GUEST_FUNCTION(sub_000FD1F0, effect_light_attach_to_rooms);
void effect_light_attach_to_rooms(Ptr<EffectLight> light, bool on) {
    // A light that already shines on something, be it a room or not, is not attached again.
    // Detaching has no such test and goes through all rooms in use.
    if (!light || (on && light->is_attached)) {
        return;
    }
    for (const Ptr<RoomRecord> room : level_rooms.first(*room_count)) {
        attach(light, room->frame, on);
    }
}

GUEST_FUNCTION(sub_000FD270, effect_light_attach_to_hero_group);
void effect_light_attach_to_hero_group(Ptr<EffectLight> light, bool on) {
    static constexpr Ptr<char> companions[] = {Text{0x201B34, "member 1"}, Text{0x201B28, "member 2"},
                                               Text{0x201B1C, "member 3"}, Text{0x201B10, "member 4"}};
    if (const Ptr<ActorRecord> hero = *hero_actor) {
        attach(light, hero->frame, on);
    }
    // Only the light lesson has all four companions in the group; on other levels just the first
    // name is looked up. A name that finds no object is passed over.
    const std::size_t companion_count = *current_level == Level::light_lesson ? std::size(companions) : 1;
    for (const Ptr<char> name : std::span(companions).first(companion_count)) {
        if (const Ptr<NamedObject> companion = named_object_find(name)) {
            attach(light, companion->frame, on);
        }
    }
}

GUEST_FUNCTION(sub_000FD3F0, effect_light_attach_to_object);
void effect_light_attach_to_object(Ptr<EffectLight> light, Ptr<NamedObject> target, bool on) {
    // A missing or frozen target leaves both the links and is_attached as they are.
    if (target && !(target->flags & NamedObject::frozen)) {
        attach(light, target->frame, on);
    }
}

GUEST_FUNCTION(sub_000FD480, effect_light_is_attached);
// Reads the flag without a null test, so the caller must have a light.
bool effect_light_is_attached(Ptr<EffectLight> light) {
    return light->is_attached;
}

GUEST_FUNCTION(sub_000FD440, effect_light_switch);
void effect_light_switch(Ptr<EffectLight> light, bool on) {
    if (light) {
        // The node is hidden, not unlinked: an attached light goes on being moved while it is off
        // and comes back in the right place.
        scene_frame_set_visible(light->node, on);
    }
}

constexpr Ptr<u32> effect_light_users{0x352680};

// Lights are plain effect objects without command handlers, so the class builds on the effect list
// alone instead of the default base for commanded effects. It has no draw routine, as the node
// does the shining. The address of the destroy routine is worked out at run time, so this cannot
// be constexpr.
static const EffectClass effect_light{.node_type = effect_light_node_type,
                                      .users = effect_light_users,
                                      .destroy = effect_light_destroy,
                                      .base = effect_list_use};

GUEST_FUNCTION(sub_000FD490, effect_light_register);
void effect_light_register() {
    effect_class_register(effect_light);
}

GUEST_FUNCTION(sub_000FD4E0, effect_light_unregister);
// Takes back one effect_light_register; the class counts its users, so the calls must come in
// pairs.
void effect_light_unregister() {
    effect_class_unregister(effect_light);
}

}  // namespace title
