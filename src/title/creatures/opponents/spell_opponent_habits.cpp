// How the opponent who casts spells begins, and what he does while he is idle, where the game's own code is missing.
//
// Only the game knows the names of his models. Others find them by numbers, opponent_0 to opponent_15.
#include <algorithm>
#include <string>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/hero_bearing.h"
#include "title/creatures/opponents/beam_opponent_parts.h"
#include "title/creatures/opponents/spell_opponent.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/screen/object_auras.h"
#include "title/effects/screen/passing_auras.h"
#include "title/level_files/object_type_file.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

using Control = OpponentControl;

// Both entries of opponent_animation_tests point here, so walking and swapping on the way pass the
// test at every time of the animation and for every value.
static bool always_moves(f32, u32) {
    return true;
}
GUEST_SUBSTITUTE(sub_0009F570, always_moves);

// The index in the array is also the number in the model's name: opponent_9 becomes models[9],
// which is Control::walk. Renumbering either side alone would give a state the wrong animation.
static void load_models(Ptr<ActorRecord> actor, Control& control) {
    for (u32 i = 0; i < std::size(control.models); ++i) {
        control.models[i] = multi_part_model_create_for_object(actor, GuestText("opponent_" + std::to_string(i)));
    }
    // The table takes copies of the model pointers, so it can only be filled after the loop has
    // loaded them.
    opponent_animation_tests[0] = {control.models[Control::walk], always_moves};
    opponent_animation_tests[1] = {control.models[Control::swap_on_the_way], always_moves};
}

constexpr Ptr<Ptr<NamedObject>> opponent_idle_object{held<0x33E264>};

static void find_things(Ptr<ActorRecord> actor, Control& control) {
    constexpr Ptr<char> hiding_objects[] = {Text{0x2065B8, "hide 1"}, Text{0x2065AC, "hide 2"},
                                            Text{0x2065A0, "hide 3"}, Text{0x206594, "hide 4"}};
    std::ranges::transform(hiding_objects, control.hiding_objects, named_object_find);
    // A model without a hand part casts from the actor's own frame instead, so a missing part does
    // not leave an empty start.
    for (const int hand : {0, 1}) {
        const Ptr<NamedObject> part =
            named_object_find_part(actor, hand == 0 ? Text{0x2064F4, "hand 1"} : Text{0x2064E4, "hand 2"});
        control.cast_starts[hand] = part ? part->frame : actor->frame;
    }
    control.alternating_objects[0] = actor->first_alternating_object;
    control.alternating_objects[1] = actor->second_alternating_object;
    // Counts from one, so 2 means that alternating_objects[1] is in play first. Both counts begin
    // at 3, the value at which bring_back regards an object as returned.
    control.current_object = 2;
    control.object_counts[0] = control.object_counts[1] = 3;

    *opponent_idle_object = control.idle_object = named_object_find(opponent_idle_object_name);
    if (control.idle_object) {
        named_object_show(control.idle_object);
    }
    control.effect = named_object_find(Text{0x20647C, "glow 1"});
    if (control.effect) {
        effect_object_command(control.effect->frame.as<EffectObject>(), EffectCommand::start, 1);
    }
    control.second_effect = named_object_find(Text{0x20646C, "glow 2"});
}

// The grid has to be stored first, because the walker and the obstacle lookup both work on it.
static void place_on_grid(Ptr<ActorRecord> actor, Control& control) {
    constexpr s32 window_size = 21;
    control.grid = actor->state_grid;
    control.walker = walker_table_add(*level_walkers, window_size, control.grid, actor);
    control.obstacle_index = nav_grid_find_obstacle(control.grid, actor);
    const Mat4& world = scene_frame_world(actor->frame);
    const VolumeDef& body = actor->volume;
    // The feet are found in the actor's own space, half the body's height below its centre, and
    // only then taken into the world, so that a turned or tilted frame is respected. With a centre
    // at height 90 and a half height of 90, the local height is 0.
    control.position = transform(body.centre - Vec3{0, body.half_extents.y, 0}, world);
    control.heading = heading_of(world.axis(2));
    control.up = {0, 1, 0};
}

static void create(Ptr<ActorRecord> actor) {
    constexpr Number arrival_distance{0x1FABB8, 100}, idle_limit{0x1FAE78, 15}, turn_radius{0x1FAC54, 60};
    constexpr Number opponent_speed{0x2060B0, 150};  // units in a second
    const auto record = heap_new<Control>();
    // Stored before the check, so a failed allocation leaves the controller null and
    // spell_opponent untouched.
    actor->controller = record;
    if (!record) {
        return;
    }
    *spell_opponent = actor;
    Control& control = *record;
    control.turn_radius = turn_radius;
    control.speed = opponent_speed;
    control.arrival_distance = arrival_distance;
    control.idle_limit = idle_limit;
    // No step yet: begin_cast raises the number before using it, so the first cast is step 0.
    control.cast_step = -1;
    std::ranges::copy(std::initializer_list<u32>{17, 11, 11, 11}, control.cast_frames);
    std::ranges::copy(std::initializer_list<s32>{0, 4, 7, 18, 22, 30}, control.ranges);
    load_models(actor, control);
    place_on_grid(actor, control);
    find_things(actor, control);
}
GUEST_SUBSTITUTE(sub_0009E2E0, create);

/// Once his idle object is gone, he casts from each step in turn before he brings it back.
static bool wants_to_cast(Ptr<Control> control) {
    constexpr s32 last_step = 3;
    // Asked at steps -1, 0, 1 and 2 the answer is true, and begin_cast then moves on to 0, 1, 2
    // and 3. At 3 the answer is false and the step goes back to -1, so a round has four casts. The
    // question therefore changes state and should be asked once for each decision.
    if (control->cast_step < last_step) {
        return true;
    }
    control->cast_step = -1;
    return false;
}
GUEST_SUBSTITUTE(sub_0009E090, wants_to_cast);

/// He turns to the hero: a spell only finds who is before its caster.
static void begin_cast(Ptr<Control> control) {
    constexpr int first_cast_model = 12;
    control->heading = static_cast<f32>(hero_bearing_heading(*spell_opponent));
    control->state_after_cast = Control::starting_to_idle;
    control->state = Control::casting;
    *opponent_has_cast = false;
    // Steps 0 to 3 play models 12 to 15, the last in the array. The step must be below 3 on entry,
    // which wants_to_cast ensures when it answers true.
    multi_part_model_play_whole(control->models[first_cast_model + ++control->cast_step], PlayMode::once, 24, 0.2f);
}
GUEST_SUBSTITUTE(sub_0009E9F0, begin_cast);

/// The object that he has swapped away comes back after three steps. Until then its aura is around him.
static void bring_back(Ptr<ActorRecord> object, Ptr<Control> control) {
    constexpr s32 steps = 3;
    // Whatever is not the first alternating object counts as the second.
    s32& count = control->object_counts[object == control->alternating_objects[0] ? 0 : 1];
    // From a count of 0, the first two calls give 1 and 2 and only keep the aura on the opponent;
    // the third gives 3 and goes on to show the object.
    const bool is_back = ++count >= steps;
    if (object) {
        passing_aura_attach(object, is_back ? nullptr : *spell_opponent);
    }
    if (!is_back) {
        return;
    }
    // Keeps the count at 3 if the object was already back and the step above made it 4.
    count = steps;
    // The hit stays pending through the earlier steps and is settled only on the object's return.
    // At least one must be pending here, since the unsigned byte would wrap from 0 to 255.
    --control->pending_hits;
    if (object) {
        object_aura_build(object);
        named_object_show(object);
    }
}
GUEST_SUBSTITUTE(sub_0009E780, bring_back);

}  // namespace title
