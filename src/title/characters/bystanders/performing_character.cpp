// A character on a fixed spot that plays a set sequence when the hero comes close.
#include "title/characters/bystanders/performing_character.h"

#include "title/actors/actor_animation.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/hero_bearing.h"
#include "title/characters/action_steps.h"
#include "title/characters/bystanders/path_stroll.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/hero/controller.h"
#include "title/maths/curve_path.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/hero_veil.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"

namespace title {

using Performer = PerformingCharacter;

// Fills three slots from two names: the second and third both use second_extra_model, so that
// model is shown twice in a row.
GUEST_FUNCTION(sub_000598F0, performing_character_enter);
void performing_character_enter(Ptr<ActorRecord> character) {
    if (const auto performer = character_state_begin<Performer>(character, character->state_path)) {
        const Ptr<char> suffixes[] = {first_extra_model, second_extra_model, second_extra_model};
        for (int i = 0; i < 3; ++i) {
            character_model_fill_slot(character, performer->extra_models[i], suffixes[i]);
        }
    }
    *character_reacts = false;
}

GUEST_FUNCTION(sub_00059E70, performing_character_exit);
void performing_character_exit(Ptr<ActorRecord> character) {
    if (const auto performer = character->controller.as<Performer>()) {
        // Released before character_state_end, because the slots are part of the record that it
        // ends.
        for (const CharacterModelSlot& slot : performer->extra_models) {
            multi_part_model_release(slot.model);
        }
        character_state_end<Performer>(character);
    }
    *character_reacts = false;
}

namespace {

constexpr f32 blend = 0.2f;

void rest(const Performer& performer) {
    character_model_play(character_model(performer.action, CharacterModel::walk), PlayMode::loop, blend);
}

/// Whether the hero is close, in front and in sight.
bool notices_hero(Ptr<ActorRecord> character, const Performer& performer) {
    constexpr Number veiled_range_squared{0x204480, 10000}, least_cosine{0x1FB5F4, 0.25};
    // Squared distance at which a standing character reacts to the hero.
    constexpr Number reaction_range_squared{0x20447C, 40000};
    Vec3 hero;
    hero_bearing_point(hero);
    // The ranges are squared, which saves a root: 40000 means a distance of 200, and 10000 means
    // 100 for a veiled hero. At exactly that distance the hero isn't noticed yet.
    const f64 range_squared = *hero_is_veiled ? f64{veiled_range_squared} : f64{reaction_range_squared};
    if (!(distance_squared(performer.action.position, hero) < range_squared)) {
        return false;
    }
    Vec3 direction = hero - performer.action.position;
    normalise(direction);
    // The hero must be within about 75 degrees of the forward axis: 30 ahead and 40 to the side
    // gives 30 / 50 = 0.6, which passes 0.25. The line of sight is checked last, only for a hero
    // who is near and in front.
    return dot(direction, scene_frame_world(character->frame).axis(2)) > least_cosine && actor_sees_hero(character);
}

// Sets phase and model together so that they can't drift apart; index must be 0 to 2, as it isn't
// checked.
void play_extra(Performer& performer, int index) {
    constexpr Performer::Phase phases[] = {Performer::playing_first_model, Performer::playing_second_model,
                                           Performer::playing_third_model};
    performer.phase = phases[index];
    character_model_play(performer.extra_models[index], PlayMode::once, blend);
}

void wait_for_hero(Ptr<ActorRecord> character, Performer& performer) {
    *character_reacts = false;
    // The stroll action is updated only in this phase, so during the sequence its state stands
    // still; calm_down has to allow for that.
    character_action_update(character, performer.action);
    // A caught hero starts the sequence at once, without the reaction, the range or the time
    // limit. Otherwise the action must be strolling, so that noticing him doesn't cut off an idle
    // animation.
    if (hero_controller_get()->state == HeroState::caught) {
        play_extra(performer, 0);
    } else if (*game_clock > performer.next_reaction && performer.action.state == ActionState::strolling &&
               notices_hero(character, performer)) {
        character_model_play(character_model(performer.action, CharacterModel::catch_hero), PlayMode::once, blend);
        performer.phase = Performer::reacting;
        *character_reacts = true;
    }
}

void begin(Ptr<ActorRecord> character, Performer& performer) {
    const Ptr<CurvePath> path = performer.action.path;
    // The phase stays at beginning until there is a path with at least one point, as the first one
    // becomes the character's spot.
    if (!path || path->point_count == 0) {
        return;
    }
    performer.action.kind = ActionKind::path_stroll;
    character_action_begin(character, performer.action);
    performer.action.data<PathStrollData>().path_parameter = 0;
    performer.action.position = path->points->xyz();
    // Set after character_action_begin, which it overrides: the character stands on its spot from
    // the start and has no path to join.
    performer.action.state = ActionState::strolling;
    performer.action.plays_idle_animations = true;
    performer.action.is_running = false;
    rest(performer);
    scene_frame_move(character->frame, performer.action.position);
    // The comparison in wait_for_hero is strict, so the call below can't react while the clock
    // still shows this value; a caught hero can still start the sequence.
    performer.next_reaction = *game_clock;
    performer.phase = Performer::waiting;
    wait_for_hero(character, performer);
}

constexpr Ptr<Vec3> reacting_character_position{0x331BE0};

void react(Ptr<ActorRecord> character, Performer& performer) {
    *character_reacts = false;
    *reacting_character_position = performer.action.position;
    // Lets the reaction play out first. The hero isn't looked for again, so leaving the range no
    // longer stops the sequence.
    if (!actor_is_animated(character)) {
        play_extra(performer, 0);
    }
}

/// Whether one of the extra models has played to its end. One without a file has nothing to play.
bool is_over(Ptr<ActorRecord> character, const Performer& performer, int index) {
    // An empty slot counts as finished at once, so the sequence passes over it in one update
    // instead of waiting on an animation that belongs to something else.
    return !performer.extra_models[index].model || !actor_is_animated(character);
}

// The index is that of the model to start; the one before it must be over. So go_on<1> waits for
// slot 0 and then plays slot 1.
template <int index>
void go_on(Ptr<ActorRecord> character, Performer& performer) {
    if (is_over(character, performer, index - 1)) {
        play_extra(performer, index);
    }
}

void finish(Ptr<ActorRecord> character, Performer& performer) {
    if (is_over(character, performer, 2)) {
        performer.phase = Performer::calming_down;
        character_model_play(character_model(performer.action, CharacterModel::recover), PlayMode::once, blend);
    }
}

void calm_down(Ptr<ActorRecord> character, Performer& performer) {
    if (!actor_is_animated(character)) {
        // Gives the hero two seconds: ending at clock 50, the character can notice him again only
        // after 52.
        performer.next_reaction = *game_clock + 2;
        performer.phase = Performer::waiting;
        rest(performer);
        // A caught hero can interrupt the stroll while it is idling or hit. The animation those
        // states wait for has been replaced, and rest now plays a loop, so the action is set back
        // to strolling with a new pause.
        if (path_stroll_waits_for_animation(performer.action)) {
            performer.action.state = ActionState::strolling;
            action_begin_pause(performer.action);
        }
    }
}

// The phases run in one direction and return to waiting; only waiting has two ways out, to
// reacting or straight to the first model.
constexpr StateStep<Performer::Phase, Ptr<ActorRecord>, Performer&> steps[] = {
    {0x59A20, Performer::beginning, begin},
    {0x59B05, Performer::waiting, wait_for_hero},
    {0x59C6D, Performer::reacting, react},
    {0x59CF5, Performer::playing_first_model, go_on<1>},
    {0x59D46, Performer::playing_second_model, go_on<2>},
    {0x59D97, Performer::playing_third_model, finish},
    {0x59DE5, Performer::calming_down, calm_down},
};

/// A model that has no file counts as loaded.
bool are_models_loaded(Ptr<ActorRecord> character, Performer& performer) {
    if (!character_model_all_loaded(character, performer.action)) {
        return false;
    }
    for (const CharacterModelSlot& slot : performer.extra_models) {
        if (slot.model && !multi_part_model_is_ready(slot.model)) {
            return false;
        }
    }
    return true;
}

}  // namespace

GUEST_FUNCTION(sub_00059980, performing_character_update);
void performing_character_update(Ptr<ActorRecord> character) {
    constexpr Ptr<const u32> steps_of_phases{0x59E48};
    const Ptr<Performer> performer = character->controller.as<Performer>();
    // No phase advances before the slots are ready, so the sequence never begins with a model that
    // is still loading.
    if (performer && are_models_loaded(character, *performer)) {
        if (const auto* step = find_case(steps, steps_of_phases, performer->phase)) {
            step->take(character, *performer);
        }
    }
}

}  // namespace title
