// A character who patrols and catches the hero, and whom the hero wears down with his light.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/characters/patrols/captor.h"

#include <algorithm>

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/character_model.h"
#include "title/characters/action_steps.h"
#include "title/characters/attackers/timed_chase_action.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/characters/class_steps.h"
#include "title/effects/commanded_effect.h"
#include "title/files/resource_cache.h"
#include "title/files/resource_loader.h"
#include "title/hero/controller.h"
#include "title/hud/focus_target.h"
#include "title/hud/timed_icon.h"
#include "title/lights/scene_lights.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/model_instance.h"
#include "title/models/model_loader.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/walker_path_search.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/spells/spell_cast.h"
#include "title/system/game_state.h"
#include "title/system/list_records.h"

namespace title {

// The counter. All counted captors share one timed icon, which shows what is left of the sum.

constexpr Ptr<b8> captor_counter_is_shown{0x3360F4};  // the timed icon has been started

// Every counted captor adds its full count to the shared sum, but just the first one starts the
// icon and registers the callback. Captors with 5 and 3 give a sum of 8 under one icon. The caller
// must have set captor.count already, because that is the number added.
static void count_in(Captor& captor) {
    constexpr s16 captor_icon = 10;
    *captor_start_sum += captor.count;
    if (!*captor_counter_is_shown) {
        timed_icon_show(captor_icon);
        timed_icon_set_callback(captor_counter_restart_all);
        *captor_counter_is_shown = true;
    }
}

// Called once for each frame of light, by take_light and by flare_up. It gathers frame time until
// an interval has passed, then lowers this captor's count by 1 and the shared icon by the matching
// share of the sum. With a sum of 8, each step spends 1/8 of the icon, whichever captor was lit.
GUEST_FUNCTION(sub_00072430, captor_counter_step);
void captor_counter_step(Ptr<ActorRecord> character, Ptr<Captor> record) {
    if (!record->start_count || !record->count_interval) {
        return;
    }
    record->interval_time = static_cast<f32>(record->interval_time + *frame_duration);
    // The time beyond the interval is dropped, not carried over. With an interval of 0.5 and
    // frames of 0.2 seconds the step comes on the third frame, at 0.6, and the next one starts
    // from 0 again.
    if (record->interval_time > *record->count_interval) {
        record->interval_time = 0;
        record->count -= 1;
        // The sum is the divisor below, and it is 0 as long as no counted captor has added to it.
        if (*captor_start_sum != 0) {
            timed_icon_spend(1 / *captor_start_sum);
        }
    }
    // This test stands outside the interval check, so a captor whose count is already at 0 ends on
    // the next call without waiting for another interval. The change of state here is what chase
    // looks for after it has handled the light.
    if (record->count <= 0) {
        record->state = Captor::worn_down;
        character_state_play(record->action, CharacterModel::defeat, 0.1f);
        event_post(*health_gone_event, character, 0);
    }
}

// Walks the list of all captors and skips those that the icon does not count. Switching on and
// showing undo what leave and vanish did, so even a captor in the state gone starts over. The
// shared sum needs no change, since it is made of start values and not of what is left.
GUEST_FUNCTION(sub_000725E0, captor_counter_restart_all);
void captor_counter_restart_all() {
    for (const Ptr<ActorRecord> character : records<ActorRecord>(*captors)) {
        const auto captor = character->controller.as<Captor>();
        if (captor && captor->is_counted) {
            // Reading start_count without a null check relies on captor_create, which sets
            // is_counted only when both properties exist.
            captor->count = *captor->start_count;
            captor->state = Captor::beginning;
            named_object_switch_on(character);
            named_object_show(character);
        }
    }
}

// Both values must be cleared together. With the flag left set, count_in would not start the icon
// again, and with an old sum left over, each step would spend too small a share of it.
GUEST_FUNCTION(sub_00072640, captor_counter_reset);
void captor_counter_reset() {
    *captor_counter_is_shown = false;
    *captor_start_sum = 0;
}

/// He lights up what is before him, as far as the light is strong.
static bool is_lit(Ptr<ActorRecord> character) {
    constexpr Number range{0x1FABA8, 200};
    constexpr Ptr<const f64> weakest{0x204F28};
    constexpr f64 strongest = 2, least_cosine = 0.5;
    if (*light_spell_strength < *weakest) {
        return false;
    }
    const Vec3& centre = character->volume.centre;
    // The centre of the volume is taken with height 0 in the captor's own frame, so distance and
    // angle are measured to a point level with the origin of that frame, not to the middle of the
    // body.
    const Vec3 foot = transform({centre.x, 0, centre.z}, scene_frame_world(character->frame));
    Vec3 way = foot - actor_position(*hero_actor);
    // The order of the two tests matters: normalise returns the length and also leaves way with
    // length 1, which the cosine test needs. At a range of 200, a strength of 1.5 reaches 300
    // units, and from a strength of 2 upwards the reach stays at 400. A cosine of 0.5 allows 60
    // degrees to either side of the third axis of the hero's frame.
    return normalise(way) < range * std::min(f64{*light_spell_strength}, strongest) &&
           dot(scene_frame_world((*hero_actor)->frame).axis(2), way) >= least_cosine;
}

// Chase reaches this through captor_counter_handle_event. Light counts only while the cast is in
// its recovering phase; in other phases light_count keeps its value. One unlit frame within the
// phase sets it back to 0. Frames 1 to 4 in a row have no effect, and from the fifth on each call
// wears the captor down and returns true.
static bool take_light(Ptr<ActorRecord> character, CastPhase cast_phase, Ptr<Captor> record) {
    constexpr u32 harmless_frames = 4;
    if (cast_phase != CastPhase::recovering) {
        return false;
    }
    record->light_count = is_lit(character) ? record->light_count + 1 : 0;
    if (record->light_count <= harmless_frames) {
        return false;
    }
    captor_counter_step(character, record);
    return true;
}
GUEST_SUBSTITUTE(sub_00072830, take_light);

// Its record.

GUEST_FUNCTION(sub_00072660, captor_create);
// Fills the record in an order that later steps depend on: the two properties give the count,
// these give is_counted, and only then may count_in add the count to the sum. If no record could
// be begun, the character is left as it is.
void captor_create(Ptr<ActorRecord> character) {
    constexpr Number floating_height{0x1FABB8, 100};
    const auto captor = character_state_begin<Captor>(character, nullptr);
    if (!captor) {
        return;
    }
    captor->walk_size = character->roaming_range;
    captor->grid = character->roaming_grid;
    captor->action.walker = character_state_add_walker(character, captor->walk_size, captor->grid);
    captor->action.lift = static_cast<f32>(floating_height);
    captor->action.plays_idle_animations = false;
    character->flags |= NamedObject::no_focus_target;

    captor->start_count = named_object_get_property(character, captor_start_property).as<f32>();
    captor->count_interval = named_object_get_property(character, captor_interval_property).as<f32>();
    captor->count = captor->start_count ? *captor->start_count : 0;
    // A captor takes part in the shared icon only if it has both properties and the low byte of
    // walk_value is not 0. With the properties alone it still has a count that light can wear
    // down.
    captor->is_counted = captor->start_count && captor->count_interval && (character->walk_value & 0xFF) != 0;
    if (captor->is_counted) {
        count_in(*captor);
    }

    character_model_fill_slot(character, captor->first_extra_model, Text{0x2054E4, "capt 1"});
    character_model_fill_slot(character, captor->second_extra_model, Text{0x2054D8, "captor 2"});
    // The names count from 1 while the array counts from 0, so slot 0 holds "captor1" and slot 3
    // holds "captor4". Each picture is both acquired and fetched here, and captor_release has to
    // undo both.
    for (u32 i = 0; i < std::size(captor->count_pictures); ++i) {
        const GuestText name(format_message(Text{0x2054B0, "captor%d"}, {i + 1}));
        captor->count_pictures[i] = resource_acquire(name);
        captor->picture_data[i] = resource_fetch(captor->count_pictures[i]);
    }
    list_node_insert(*captors, captor->node, character);
}

/// The model of the captor's face, whose first material shows the counter.
static Ptr<ModelInstance> find_face(Ptr<ActorRecord> character) {
    constexpr Text face_name{0x2054A8, "look"};
    constexpr u32 visitors_and_hidden = 24;
    return scene_frame_find(character->frame, face_name, visitors_and_hidden).as<ModelInstance>();
}

/// Exchanges the texture of a face and returns the one that it had; null when there is no face.
static Ptr<ResourceRecord> show_on_face(Ptr<ActorRecord> character, Ptr<ResourceRecord> texture) {
    const Ptr<ModelInstance> face = find_face(character);
    const ResourceUse<ModelResource> model(face ? face->file : nullptr, true);
    if (!model || !model->parts || !model->parts->materials) {
        return nullptr;
    }
    ModelMaterial& material = *model->parts->materials;
    material.block.textures[0] = nullptr;  // the drawing fetches the new one
    return std::exchange(material.textures[0], texture);
}

// Takes apart what captor_create and show_count set up. The face gets its own texture back before
// the pictures are released, and the record is ended last, because all the steps before it still
// read from it.
GUEST_FUNCTION(sub_00072340, captor_release);
void captor_release(Ptr<ActorRecord> character) {
    const auto captor = character->controller.as<Captor>();
    if (!captor) {
        return;
    }
    list_node_unlink(captor->node);
    // The start value is taken off, not the count that is left, since the start value is what
    // count_in added. If captors of 5 and 3 share a sum of 8 and the first goes with 2 left, the
    // sum becomes 3.
    if (captor->is_counted && captor->count > 0) {  // or one that begins anew would leave the icon up after the last
        *captor_start_sum -= *captor->start_count;
    }
    // Captors of one model have their face in common: what the later ones found on it was a picture of the first, who
    // alone knows the face's own texture. The model must not keep a picture that has gone.
    const bool has_own_texture = !std::ranges::count(captor->count_pictures, captor->kept_texture);
    if (captor->has_saved_texture && has_own_texture) {
        show_on_face(character, captor->kept_texture);
    }
    multi_part_model_release(captor->first_extra_model.model);
    multi_part_model_release(captor->second_extra_model.model);
    for (u32 i = 0; i < std::size(captor->count_pictures); ++i) {
        const Ptr<ResourceRecord> picture = captor->count_pictures[i];
        // The fetch is given back only where it yielded data, while resource_release is called for
        // each of the four in any case.
        if (captor->picture_data[i]) {
            --picture->fetch_count;
        }
        resource_release(picture);
    }
    walker_table_remove(*level_walkers, captor->action.walker);
    character_state_end<Captor>(character);
}

// What it does.

namespace {

void show_count(Ptr<ActorRecord> character) {
    Captor& captor = *character->controller.as<Captor>();
    if (!captor.start_count || *captor.start_count <= 0) {
        return;
    }
    constexpr u32 picture_count = std::size(decltype(captor.count_pictures){});
    // The lost share picks one of four pictures. With a start of 8, a count of 8 gives picture 0,
    // and a count of 5 gives 0.375 * 4 = 1.5 and so picture 1. A count of 0 gives 4, which the
    // minimum brings back to picture 3.
    const f32 lost = std::clamp(1 - captor.count / *captor.start_count, 0.0f, 1.0f);
    const u32 index = std::min(static_cast<u32>(lost * picture_count), picture_count - 1);
    // The picture_index is compared only after a first exchange has succeeded. Until then the
    // attempt is repeated on each call, so a face that was not found at first still gets its
    // picture later.
    if (!captor.picture_data[index] || (captor.has_saved_texture && captor.picture_index == index)) {
        return;
    }
    const Ptr<ResourceRecord> before = show_on_face(character, captor.count_pictures[index]);
    // Only the first exchange returns what the face wore before this captor changed it. Later ones
    // return one of its count pictures, which must not overwrite kept_texture.
    if (before && !captor.has_saved_texture) {
        captor.kept_texture = before;
        captor.has_saved_texture = true;
    }
    captor.picture_index = index;
}
GUEST_SUBSTITUTE(sub_000724F0, show_count);

void begin(Ptr<ActorRecord> character, Captor& captor) {
    // Unless it is 1.0 the captor is put on the ground at first.
    constexpr Text captor_ground_property{0x205520, "ground"};
    captor.action.kind = ActionKind::timed_chase;
    character_action_begin(character, captor.action);
    captor.action.plays_idle_animations = false;
    captor.action.data<TimedChaseData>().is_thrower = true;
    captor.action.state = ActionState::chase_walk_start;
    character_model_play(character_model(captor.action, CharacterModel::walk), PlayMode::loop, 0.2f);
    if (named_object_number(character, captor_ground_property, 1) != 1) {
        actor_ground_align_frame(character, captor.action.lift);
    }
    captor.state = Captor::chasing;
}

void chase(Ptr<ActorRecord> character, Captor& captor) {
    constexpr f32 flight_time = 5;  // seconds
    character_action_update(character, captor.action);
    const CastPhase cast_phase = hero_controller_get()->cast_phase;
    const bool is_lit = captor_counter_handle_event(character, cast_phase, captor);
    // Handling the light may have worn the captor down and changed its state. Going on from here
    // would overwrite that state with restarting, and it would never vanish.
    if (captor.state != Captor::chasing) {
        return;
    }
    // The hit is tested only when the light did not strike. After light, wait_end is the present
    // time, so the pause ends as soon as the clock has moved on; after a hit it lasts 5 seconds.
    if (is_lit || character_hit_hero(character, Ptr<ActionRecord>::of(captor.action))) {
        captor.wait_end = *game_clock + (is_lit ? 0 : flight_time);
        captor.state = Captor::restarting;
    }
}

void walk_on(Captor& captor) {
    captor.action.state = ActionState::chase_walk_start;
    character_model_play(character_model(captor.action, CharacterModel::walk), PlayMode::loop, 0.2f);
}

void restart(Ptr<ActorRecord> character, Captor& captor) {
    // This overrides what update chose earlier in the same frame, so the captor is not shown
    // during the pause although its action goes on running.
    character->shown = ShownAs::nothing;
    character_action_update(character, captor.action);
    if (*game_clock > captor.wait_end) {
        walk_on(captor);
        captor.state = Captor::chasing;
    }
}

constexpr Text vanishing_glow_suffix{0x201BA8, "spark"};  // effect around it when it vanishes

void flare_up(Ptr<ActorRecord> character, Captor& captor) {
    character_model_play(captor.first_extra_model, PlayMode::once, 0.2f);
    effect_part_command(character, vanishing_glow_suffix, EffectCommand::start);
    captor.state = Captor::worn_down;
    captor_counter_step(character, Ptr<Captor>::of(captor));
}

void fade(Ptr<ActorRecord> character, Captor& captor) {
    character_model_play(captor.second_extra_model, PlayMode::once, 0.2f);
    effect_part_command(character, vanishing_glow_suffix, EffectCommand::stop);
    captor.state = Captor::vanishing;
}

/// It is seen for as long as its glow fades; a burst hides it at once.
void vanish(Ptr<ActorRecord> character) {
    // This is asked again on each frame of the state vanishing. Without a glow the captor is
    // hidden at once. The state does not change here; captor_counter_restart_all can bring a
    // counted captor back from it.
    const Ptr<EffectObject> glow = effect_part_find(character, vanishing_glow_suffix);
    if (!glow || effect_object_get_state(glow) != EffectState::stopping) {
        named_object_hide(character);
    }
}

void burst(Ptr<ActorRecord> character, Captor& captor) {
    effect_part_command(character, vanishing_glow_suffix, EffectCommand::burst);
    captor.state = Captor::vanishing;
    vanish(character);
}

/// It appears anew at the end of some way over its grid, and leaves from there.
void move_away(Ptr<ActorRecord> character, Captor& captor) {
    ActionRecord& action = captor.action;
    character_model_play(captor.second_extra_model, PlayMode::once, 0.2f);
    action_look_around(action);
    // If there is no walker or no path is found, the position from the action is kept and the
    // captor leaves from where it is. The matrix below must be built after this, or it would still
    // hold the old position.
    if (action.walker && walker_path_random_distance(action.walker, action.position) == PathResult::found) {
        action.position = action.walker->path_end;
    }
    Mat4 place = action_matrix(character, action);
    actor_ground_align_strict(character, place, action.position, action.lift, nullptr, 0, 0);
    scene_frame_place(character->frame, place);
    scene_frame_skip_blend(character->frame);
    captor.state = Captor::leaving;
}

void leave(Ptr<ActorRecord> character, Captor& captor) {
    // The captor stays in the world until its effect has come to rest. Then it gives up the focus
    // before it is switched off, and in the state gone nothing more happens until
    // captor_counter_restart_all.
    if (effect_part_is_idle(character, vanishing_glow_suffix)) {
        focus_target_drop(character);
        named_object_switch_off(character);
        captor.state = Captor::gone;
    }
}

void take_step(Ptr<ActorRecord> character, Captor& captor) {
    // Read before the step runs, so it tells of the animation from earlier frames and not of one
    // that the step itself starts. The states worn_down, bursting and moving_away use it to let
    // that animation finish first.
    const bool is_animated = actor_is_animated(character);
    switch (captor.state) {
        case Captor::beginning:
            begin(character, captor);
            [[fallthrough]];
        case Captor::chasing:
            return chase(character, captor);
        case Captor::restarting:
            return restart(character, captor);
        case Captor::flaring_up:
            return flare_up(character, captor);
        case Captor::worn_down:
            if (!is_animated) {
                fade(character, captor);
            }
            return;
        case Captor::bursting:
            if (!is_animated) {
                burst(character, captor);
            }
            return;
        case Captor::moving_away:
            captor.light_count = 0;
            if (!is_animated) {
                move_away(character, captor);
            }
            return;
        case Captor::going_on:
            if (!is_animated) {
                walk_on(captor);
            }
            return;
        case Captor::vanishing:
            return vanish(character);
        case Captor::leaving:
            return leave(character, captor);
        case Captor::gone:
            return;
    }
}

void update(Ptr<ActorRecord> character) {
    const auto captor = character->controller.as<Captor>();
    if (!captor || !character_model_all_loaded(character, captor->action) ||
        !multi_part_model_is_ready(captor->first_extra_model.model) ||
        !multi_part_model_is_ready(captor->second_extra_model.model)) {
        return;
    }
    captor_prepare_frame(character);
    if (character->message.is_pending) {
        character->message = {};
    }
    // In the states from worn_down to bursting, 4 to 7, the character keeps the look it had. In
    // the others it is hidden while the hero is busy. This has to come before take_step, because
    // restart sets its own value afterwards.
    if (captor->state < Captor::worn_down || captor->state > Captor::bursting) {
        character->shown = actor_is_busy(*hero_actor) ? ShownAs::nothing : ShownAs::body;
    }
    take_step(character, *captor);
}
GUEST_SUBSTITUTE(sub_000729E0, update);

}  // namespace

}  // namespace title
