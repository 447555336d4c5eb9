// A character who patrols and whom a hit turns into a prop for a while.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/characters/patrols/changeling.h"

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_contact.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/characters/attackers/timed_chase_action.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/characters/class_steps.h"
#include "title/hero/touching/contact_registry.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/shown_as.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

// Sets up the record, the walker and the place where the character stood at first. The damage is a
// single value for all characters of this kind: each one created overwrites it with its own
// property, or with 0 if it has none.
GUEST_FUNCTION(sub_00074A00, changeling_create);
void changeling_create(Ptr<ActorRecord> character) {
    const auto self = character_state_begin<Changeling>(character, nullptr);
    if (!self) {
        return;
    }
    self->walk_size = character->roaming_range;
    self->grid = character->roaming_grid;
    self->action.walker = character_state_add_walker(character, self->walk_size, self->grid);
    if (self->action.walker) {
        self->action.walker->checks = WalkerRecord::stops_at_hero | WalkerRecord::stops_at_actors;
    }
    self->home = scene_frame_world(character->frame).translation();
    character_model_fill_slot(character, self->extra_model, changeling_extra_suffix);
    character->shown = ShownAs::body;
    *changeling_damage = named_object_number(character, damage_property, 0);
}

namespace {

void begin(Ptr<ActorRecord> character, Changeling& self) {
    self.action.kind = ActionKind::timed_chase;
    character_action_begin(character, self.action);
    self.action.data<TimedChaseData>().is_thrower = true;
    self.state = Changeling::acting;
}

// The hit is not read from the message here but from the action, which goes into chase_hit during
// its update. From then on act is no longer called, and take_step waits for the running animation
// to end.
void act(Ptr<ActorRecord> character, Changeling& self) {
    character_action_update(character, self.action);
    if (self.action.state == ActionState::chase_hit) {
        self.state = Changeling::hit;
        hero_contact_registry_add(character);
    }
}

/// Someone who touches it already shall not keep it from walking away.
void update_checks(Ptr<ActorRecord> character, const Changeling& self) {
    // Only the flag for actors is changed, so the walker goes on stopping at the hero. The flag is
    // cleared while somebody is within touch and set again on the first frame without contact. A
    // character without a walker has nothing to change.
    if (const Ptr<WalkerRecord> walker = self.action.walker) {
        const bool touches = actor_contact_find_occupant(character, self.grid, self.action.position, nullptr, nullptr);
        walker->checks =
            touches ? walker->checks & ~WalkerRecord::stops_at_actors : walker->checks | WalkerRecord::stops_at_actors;
    }
}

void take_step(Ptr<ActorRecord> character, Changeling& self) {
    constexpr Number prop_seconds{0x1FAC6C, 10};
    const bool is_animated = actor_is_animated(character);
    switch (self.state) {
        case Changeling::beginning:
            begin(character, self);
            [[fallthrough]];
        case Changeling::acting:
            return act(character, self);
        case Changeling::hit:
            if (is_animated) {
                return;
            }
            [[fallthrough]];
        case Changeling::prop_is_due:
            character->message = {};
            self.prop = character_become_prop(character);
            // With 10 seconds and a clock at 100, the time to return is 110. If no prop could be
            // made the time is 0, yet the state is the same, so character_return_from_prop decides
            // in both cases when the character comes back.
            self.prop_time = self.prop ? static_cast<f32>(*game_clock + prop_seconds) : 0;
            hero_contact_registry_add(character, false);
            self.state = Changeling::replaced_by_prop;
            return;
        case Changeling::replaced_by_prop:
            if (character_return_from_prop(character, self.action, self.prop, self.prop_time)) {
                hero_contact_registry_add(character);
                self.state = Changeling::recovering;
            }
            return;
        case Changeling::recovering:
            // The walk starts again only after the animation of the return has ended. Clearing the
            // message drops a hit that arrived in the meantime, so it does not carry over into
            // acting.
            if (!is_animated) {
                self.action.state = ActionState::chase_walk_start;
                character->message = {};
                self.state = Changeling::acting;
            }
            return;
    }
}

void update(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<Changeling>();
    if (!self || !character_model_all_loaded(character, self->action)) {
        return;
    }
    // Every message but a hit is dropped before the step. A hit stays pending for the action to
    // see, until take_step clears the whole message.
    if (character->message.kind != ActorMessage::hit) {
        character->message.is_pending = false;
    }
    // This comes before take_step so that the walker moves with the flags that fit this frame's
    // contacts.
    update_checks(character, *self);
    take_step(character, *self);
}
GUEST_SUBSTITUTE(sub_00074B20, update);

}  // namespace

}  // namespace title
