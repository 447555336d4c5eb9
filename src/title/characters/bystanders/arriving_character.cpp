// A character who walks in, glides to his place and then plays idle animations for ever.
#include "title/characters/bystanders/arriving_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_transform.h"
#include "title/actors/character_model.h"
#include "title/actors/standing_animation.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/maths/curve_path.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"

namespace title {

// Brings a character to a marked place and then alternates standing with idle animations. Create
// chooses the start: with a pacing path and a place object he walks in, otherwise he stands at
// once. The update first waits for all models, then walks him by the shared action until he is
// near, glides him the rest of the way by setting his position directly, and loops through
// standing, waiting and idling. The record behind the controller holds the state, the target and
// two extra models, which release gives back together with the walker.
GUEST_FUNCTION(sub_00079220, arriving_character_create);
void arriving_character_create(Ptr<ActorRecord> character) {
    constexpr Text walk_in_extra_suffix{0x20564C, "arrive"};     // name of an animation model; nothing plays it
    constexpr Text walk_in_place_name{0x205640, "walk-in tar"};  // object to which the walk-in character goes
    const Ptr<CurvePath> path = character->pacing_path;
    const auto self = character_state_begin<ArrivingCharacter>(character, path);
    if (!self) {
        return;
    }
    character_model_fill_slot(character, self->walk_variant, Text{0x205654, "walk idle"});
    // Although it is not played, this model is part of the life cycle: update waits until it is
    // ready, and release has to give it back.
    character_model_fill_slot(character, self->extra_model, walk_in_extra_suffix);

    const Ptr<NamedObject> place = path ? named_object_find(walk_in_place_name) : nullptr;
    self->state = place ? ArrivingCharacter::beginning : ArrivingCharacter::standing;
    if (place) {
        // The target is set just for the walk-in; the standing states do not read it.
        self->target = scene_frame_world(place->frame).translation();
    }
    character_model_attach_variant(character, Ptr<ActionRecord>::of(self->action));
}

GUEST_FUNCTION(sub_00079610, arriving_character_release);
void arriving_character_release(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<ArrivingCharacter>();
    if (!self) {
        return;
    }
    // These two models and the walker are reached through the record, so they are released before
    // character_state_end.
    multi_part_model_release(self->walk_variant.model);
    multi_part_model_release(self->extra_model.model);
    if (self->action.walker) {
        walker_table_remove(*level_walkers, self->action.walker);
    }
    character_state_end<ArrivingCharacter>(character);
}

namespace {

constexpr f32 rate = 30, blend = 0.2f;  // frames a second, seconds

/// Frames until the walk changes its animation: random, below a power of two.
s32 random_frames(u32 shift, u32 limit) {
    // The mask works as a remainder because limit is a power of two, giving 0 to limit - 1.
    // Unsigned wrapping does no harm: a random 5 with shift 16 and limit 128 gives -11, which is
    // masked to 117.
    return static_cast<s32>((random_u32() - shift) & (limit - 1));
}

void begin_walk(Ptr<ActorRecord> character, ArrivingCharacter& self) {
    self.action.kind = ActionKind::path_stroll;
    character_action_begin(character, self.action);
    self.frames_to_variant = random_frames(16, 128);
    // With 0 the first change goes to the walk variant, since the plain walk is what value 1
    // selects.
    self.next_variant = 0;
    self.state = ArrivingCharacter::walking_in;
}

/// Squared distance from its place at which the character glides to it.
constexpr Ptr<const f64> walk_in_arrival_distance{0x205660};

/// Whether something keeps him from walking on: he rests, or the hero is in his way.
bool stands(const ActionRecord& action) {
    // The result also stops the countdown in walk_in, because the counter is not reached while
    // this returns true.
    switch (action.state) {
        case ActionState::stroll_facing_hero:
        case ActionState::stroll_idling:
        case ActionState::stroll_hit:
        case ActionState::stroll_held:
        case ActionState::stroll_at_end:
            return true;
        default:
            return false;
    }
}

void walk_in(Ptr<ActorRecord> character, ArrivingCharacter& self) {
    // The action moves him first, so the distance below is measured from this frame's position.
    character_action_update(character, self.action);
    if (distance_squared(self.target, self.action.position) < *walk_in_arrival_distance) {
        character_model_play(character_model(self.action, CharacterModel::recover), PlayMode::once, blend, rate);
        // The glide interpolates from this fixed point. From here on the shared action is no
        // longer updated, so it does not compete for the position.
        self.glide_start = self.action.position;
        self.glide = 0;
        self.state = ArrivingCharacter::gliding_to_target;
        return;
    }
    // With a walk in place of what he shows while he stands, he would wait for its end for ever.
    if (stands(self.action) || --self.frames_to_variant >= 0) {
        return;
    }
    const bool plays_walk = self.next_variant == 1;
    self.next_variant ^= 1;
    character_model_play(plays_walk ? character_model(self.action, CharacterModel::walk) : self.walk_variant,
                         PlayMode::loop, blend, rate);
    // The plain walk lasts longer on average, with a count of 0 to 127 against 0 to 63 for the
    // variant.
    self.frames_to_variant = plays_walk ? random_frames(16, 128) : random_frames(8, 64);
}

void glide(Ptr<ActorRecord> character, ArrivingCharacter& self) {
    constexpr Number step{0x1FAC38, 0.1};
    // Steps of 0.1 bring him to the target in about ten frames, whatever the distance was.
    self.glide = static_cast<f32>(self.glide + step);
    self.action.position = interpolate(self.glide_start, self.target, self.glide);
    const Vec3& centre = character->volume.centre;
    Mat4 place;
    actor_transform_build(place, {centre.x, 0, centre.z}, self.action.position, self.action.heading, nullptr);
    // The frame has to be moved here because the shared action, which ran during the walk, is not
    // updated in this state.
    scene_frame_move(character->frame, place);
    // The test follows the placement, so the last part of the glide is still shown before he
    // stands.
    if (self.glide >= 1) {
        self.state = ArrivingCharacter::standing;
    }
}

void stand(ArrivingCharacter& self) {
    // The wait is drawn anew each time he stands; a random value of 0.5 gives 3 + 2 = 5 after the
    // present clock.
    self.next_idle_time = static_cast<f32>(*game_clock + 3.0 + random_f32() * 4);
    character_model_play(character_model(self.action, CharacterModel::stand), PlayMode::loop, blend);
    self.state = ArrivingCharacter::waiting_to_idle;
}

}  // namespace

GUEST_FUNCTION(sub_000792F0, arriving_character_update);
void arriving_character_update(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<ArrivingCharacter>();
    // Both extra models lie outside the action's own set, so they are checked separately; until
    // all are ready the state does not advance.
    if (!self || !character_model_all_loaded(character, self->action) ||
        !multi_part_model_is_ready(self->walk_variant.model) || !multi_part_model_is_ready(self->extra_model.model)) {
        return;
    }
    const auto action = Ptr<ActionRecord>::of(self->action);
    switch (self->state) {
        case ArrivingCharacter::beginning:
            begin_walk(character, *self);
            [[fallthrough]];
        case ArrivingCharacter::walking_in:
            return walk_in(character, *self);
        case ArrivingCharacter::gliding_to_target:
            return glide(character, *self);
        case ArrivingCharacter::standing:
            stand(*self);
            [[fallthrough]];
        case ArrivingCharacter::waiting_to_idle:
            // The start is tried once the time has passed. If it fails, the state stays and the
            // next frame tries again.
            if (*game_clock > self->next_idle_time && standing_animation_start(character, action, 0)) {
                self->state = ArrivingCharacter::idling;
            }
            return;
        case ArrivingCharacter::idling:
            if (!actor_is_animated(character)) {
                // The standing animation and a new waiting time follow with the next update, which
                // finds this state.
                self->state = ArrivingCharacter::standing;
                character_model_attach_variant(character, action);
            }
            return;
    }
}

}  // namespace title
