// Two cutscenes in which something flickers: the light of a fire, and groups of frames. The game runs its own code for
// them.
#include "title/cutscenes/camera_sequence.h"
#include "title/cutscenes/staged_cutscene.h"
#include "title/cutscenes/staged_events.h"
#include "title/cutscenes/staged_scenes.h"
#include "title/drawing/render_light.h"
#include "title/effects/effect_class.h"
#include "title/effects/effect_light.h"
#include "title/level_files/level_object_loader.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"

namespace title {

namespace {

// The fire

Ptr<EffectObject> find_hung_effect() {
    return effect_object_of(staged_object_find(Text{0x20A6D4, "hung"}, Text{0x20A6BC, "hung elsewhere"}));
}

void move_effect_to_hook() {
    const Ptr<SceneFrame> effect = find_hung_effect(), hook = staged_scenery_find(Text{0x207F58, "hook"});
    // When either is missing the effect stays where it hangs. The event's mark is set by then, so
    // the move is not tried again.
    if (!effect || !hook) {
        return;
    }
    // The effect leaves its former parent before it gets the new one, so it never hangs in two
    // places.
    if (const Ptr<SceneFrame> former = scene_frame_parent(effect)) {
        scene_frame_unlink(former, effect);
    }
    scene_frame_attach(hook, effect, 0);
}

void create_light() {
    const Ptr<NamedObject> owner =
        staged_object_find(Text{0x20A6B0, "fire place"}, Text{0x20A694, "fire place elsewhere"});
    // Returning here leaves staged_flicker_light null, so staged_fire_flicker calls again in the
    // next frame.
    if (!owner || !owner->frame) {
        return;
    }
    const Ptr<EffectLight> light =
        effect_light_create(Text{0x20A688, "flicker"}, {.kind = LightParams::point, .fall_off = 2});
    if (light) {
        // The light follows its owner's frame. Its pointer is then stored in staged_flicker_light,
        // through which staging_state_close detaches it from the rooms and destroys it.
        scene_frame_attach_as_local(owner->frame, light, SceneLink::is_visitor);
        effect_light_attach_to_rooms(light);
        *staged_flicker_light = light;
    }
}

void flicker_light(Ptr<EffectLight> light) {
    constexpr Number least_reach{0x20A684, 300}, reach_spread{0x205048, 100};
    // With the numbers written here, a flicker of 0.5 gives a reach of 0.5 * 100 + 300 = 350.
    const f64 reach = flicker(light) * reach_spread + least_reach;
    // The colour is the same in each frame; only the reach changes, and that makes the fire
    // flicker.
    effect_light_set(light, {1, 0.65f, 0.3f, 0}, static_cast<f32>(reach));
    effect_light_switch(light, true);
}

}  // namespace

void staged_fire_flicker() {
    // Due events run in the order of the list, so if one frame makes both due, the effect is moved
    // before it is started.
    staged_events_run({
        {Ptr<b8>{0x347074}, 0, move_effect_to_hook},
        {Ptr<b8>{0x34708D}, Number{0x1FABD0, 50},
         [] { effect_object_command(find_hung_effect(), EffectCommand::start, 1); }},
    });
    // The light's own pointer serves as the mark here. Unlike an event, a creation that failed is
    // therefore repeated in the next frame, and one that succeeded is not.
    if (*cutscene_clock > 0 && !*staged_flicker_light) {
        create_light();
    }
    // Read anew after the creation, so a new light flickers from its first frame on.
    if (const auto light = staged_flicker_light->as<EffectLight>()) {
        flicker_light(light);
    }
}

namespace {

// The groups

constexpr u32 group_size = 3;

using Frames = Ptr<Ptr<SceneFrame>>;

/// One frame of each group is shown at a time.
constexpr struct {
    // Points to group_size pointers in a row, which find_groups fills in the order of the names.
    // The address also goes to flicker, to tell the groups apart.
    Frames frames;
    Ptr<char> names[group_size];
} flicker_groups[] = {
    {Frames{held<0x3470C4, group_size>},
     {Text{0x20A66C, "flicker 1 a"}, Text{0x20A654, "flicker 1 b"}, Text{0x20A63C, "flicker 1 c"}}},
    {Frames{held<0x3470B4, group_size>},
     {flicker_group_2_frame_1_name, flicker_group_2_frame_2_name, flicker_group_2_frame_3_name}},
    {Frames{held<0x347090, group_size>},
     {Text{0x20A5DC, "flicker 3 a"}, Text{0x20A5C4, "flicker 3 b"}, Text{0x20A5AC, "flicker 3 c"}}},
    {Frames{held<0x34703C, group_size>},
     {Text{0x20A590, "flicker 4 a"}, Text{0x20A574, "flicker 4 b"}, Text{0x20A558, "flicker 4 c"}}},
    {Frames{held<0x3470A4, group_size>},
     {Text{0x20A53C, "flicker 5 a"}, Text{0x20A520, "flicker 5 b"}, Text{0x20A504, "flicker 5 c"}}},
    {Frames{held<0x347080, group_size>},
     {Text{0x20A4E8, "flicker 6 a"}, Text{0x20A4CC, "flicker 6 b"}, Text{0x20A4B0, "flicker 6 c"}}},
    {Frames{held<0x346FF8, group_size>},
     {Text{0x20A494, "flicker 7 a"}, Text{0x20A478, "flicker 7 b"}, Text{0x20A45C, "flicker 7 c"}}},
    {Frames{held<0x347064, group_size>},
     {Text{0x20A440, "flicker 8 a"}, Text{0x20A424, "flicker 8 b"}, Text{0x20A408, "flicker 8 c"}}},
};

void find_groups() {
    if (const Ptr<SceneFrame> root = level_root_frame()) {
        for (const auto& group : flicker_groups) {
            for (u32 i = 0; i < group_size; ++i) {
                // The search by name is done once and the result kept, so the flicker needs no
                // search in its frames.
                group.frames[i] = scene_frame_find(root, group.names[i], own_parts_only);
            }
        }
    }
}

}  // namespace

/// Each group shows one of its frames, and now and then another.
void staged_groups_flicker() {
    constexpr Ptr<b8> groups_are_found{0x347078};
    staged_events_run({{groups_are_found, 0, find_groups}});
    // Until the clock has passed 0 nothing has been looked up. In the frame of the search the mark
    // is already set, and the flicker starts at once.
    if (!*groups_are_found) {
        return;
    }
    for (const auto& group : flicker_groups) {
        // Below 0.5 the group is left alone and goes on showing what it showed before.
        if (flicker(group.frames, 0) < 0.5) {
            continue;
        }
        // The cast cuts off the fraction: 0.7 * 3 = 2.1 shows the frame with index 2. The value
        // must stay below 1, as an index of 3 would match no frame and hide the whole group.
        const u32 shown = static_cast<u32>(flicker(group.frames, 1) * group_size);
        for (u32 i = 0; i < group_size; ++i) {
            scene_frame_set_visible(group.frames[i], i == shown);
        }
    }
}

}  // namespace title
