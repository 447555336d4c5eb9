// A character who goes after the hero when he comes near, hits him and runs away.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/characters/patrols/hero_catcher.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/standing_animation.h"
#include "title/characters/action_steps.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/characters/chase_steps.h"
#include "title/characters/class_steps.h"
#include "title/hero/touching/contact_registry.h"
#include "title/models/animation/anim_play_record.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_record.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// Creation ties a HeroCatcher to the character and gives it a walker; from then on each update
// takes one step by the catcher's own state. While acting, the shared character action does the
// walking and chasing, and this code adds the catch and the decision to go after the hero. A hit
// message breaks in from outside the update: the character finishes its hit animation, is replaced
// by a prop for a while, recovers and acts again. Two states are therefore in play, the catcher's
// and that of the action inside it.
GUEST_FUNCTION(sub_00073480, hero_catcher_create);
void hero_catcher_create(Ptr<ActorRecord> character) {
    // If no state could be begun, nothing is set up. Size and grid are copied first because the
    // walker is made from them.
    if (const auto self = character_state_begin<HeroCatcher>(character, nullptr)) {
        self->walk_size = character->roaming_range;
        self->grid = character->roaming_grid;
        self->action.walker = character_state_add_walker(character, self->walk_size, self->grid);
    }
}

/// The game has the same function a second time.
static void hero_catcher_create_again(Ptr<ActorRecord> character) {
    hero_catcher_create(character);
}
GUEST_FUNCTION(sub_00073452, hero_catcher_create_again);

GUEST_FUNCTION(sub_00073B50, hero_catcher_handle_hit);
void hero_catcher_handle_hit(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<HeroCatcher>();
    if (self && character->message.kind == ActorMessage::hit) {
        self->state = HeroCatcher::hit;
        character_state_play(self->action, CharacterModel::hit, 0.1f);
    }
    // The message is cleared whatever its kind, and even without a controller, so that it is not
    // handled twice.
    character->message = {};
}

namespace {

/// On its way to somewhere it notices the hero right before it.
bool notices_hero(Ptr<ActorRecord> character, const HeroCatcher& self) {
    constexpr f32 ahead = 18, radius = 40;
    const ActionState state = self.action.state;
    const bool walks = state == ActionState::chase_walk_start || state == ActionState::chase_walking;
    // Only the two walking states count, so a chase or a rest under way is not started over. The
    // grid is tested for null before it is asked about the hero's position.
    return walks && *game_clock > self.catch_end && !actor_is_busy(*hero_actor) && self.grid &&
           nav_grid_is_open(self.grid, actor_position(*hero_actor)) &&
           hero_awareness_reach_test(character, self.action.position, scene_frame_world(character->frame).axis(2),
                                     ahead, radius);
}

/// Without a way to him it looks about for a while.
void go_after_hero(Ptr<ActorRecord> character, HeroCatcher& self) {
    ActionRecord& action = self.action;
    const ActionFrame frame{character, Ptr<ActionRecord>::of(action), 0, actor_position(*hero_actor)};
    // Both outcomes leave the walking states, so notices_hero fails in the next frame and this
    // does not run again at once. At clock 100 a chase gets 105 as its end, and a rest without a
    // way to the hero gets 104.
    if (action_find_hero(frame, action_sight_range(action))) {
        action_run_towards_hero(frame);
        action_halt(action);
        action.chase_end = *game_clock + 5;
        action_play(action, CharacterModel::run, PlayMode::loop);
        action.state = ActionState::chase_running;
    } else {
        standing_animation_start(character, frame.action, 0);
        action.rest_end = *game_clock + 4;
        action.state = ActionState::chase_idling;
    }
}

void act(Ptr<ActorRecord> character, HeroCatcher& self) {
    const auto action = Ptr<ActionRecord>::of(self.action);
    character_action_update(character, *action);
    // The state was acting when this was called, so a hit seen here came in during the action's
    // update. Going on could replace the hit animation with a run.
    if (self.state == HeroCatcher::hit) {
        return;
    }
    if (action->state == ActionState::chase_running && character_hit_hero(character, action)) {
        // Only a running character can catch. A catch at clock 60 holds back the next chase and
        // the end of the rest until 65, and notices_hero until after 63.
        action->next_chase_time = action->rest_end = *game_clock + 5;
        self.catch_end = *game_clock + 3;
    } else if (notices_hero(character, self)) {
        go_after_hero(character, self);
    }
}

void begin(Ptr<ActorRecord> character, HeroCatcher& self) {
    self.action.kind = ActionKind::timed_chase;
    character_action_begin(character, self.action);
    self.action.hit_class = HitClass::catching;
    self.state = HeroCatcher::acting;
}

void take_step(Ptr<ActorRecord> character, HeroCatcher& self) {
    const bool is_animated = actor_is_animated(character);
    switch (self.state) {
        case HeroCatcher::beginning:
            // This happens once; falling through lets the character act in the same frame.
            begin(character, self);
            [[fallthrough]];
        case HeroCatcher::acting:
            return act(character, self);
        case HeroCatcher::hit:
            // The prop appears only after the hit animation has played out. At clock 40 its time
            // is 45; if no prop could be made, the time is 0, which has already passed.
            if (!is_animated) {
                self.prop = character_become_prop(character);
                self.prop_time = self.prop ? *game_clock + 5 : 0;
                self.state = HeroCatcher::replaced_by_prop;
            }
            return;
        case HeroCatcher::replaced_by_prop:
            // The state stays as it is, and the question is asked each frame, until the character
            // has come back.
            if (character_return_from_prop(character, self.action, self.prop, self.prop_time)) {
                self.state = HeroCatcher::recovering;
            }
            return;
        case HeroCatcher::recovering:
            if (!is_animated) {
                self.action.state = ActionState::chase_walk_start;
                // A message left over from the recovery must not carry over into acting.
                character->message = {};
                self.state = HeroCatcher::acting;
            }
            return;
    }
}

void update(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<HeroCatcher>();
    // Until all models are loaded the character neither takes a step nor is registered for
    // contact, and its state stays unchanged.
    if (!self || !character_model_all_loaded(character, self->action)) {
        return;
    }
    take_step(character, *self);
    // This is tested after the step, so a step that hides or shows the character counts in the
    // same frame.
    if (!character->frame->is(SceneFrame::hidden)) {
        hero_contact_registry_add(character);
    }
}
GUEST_SUBSTITUTE(sub_00073520, update);

}  // namespace

}  // namespace title
