// A character who goes about its business until what the hero has thrown, or his follower, makes an effect near it.
#include "title/characters/bystanders/spell_wary_character.h"

#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/character_model.h"
#include "title/characters/character_action.h"
#include "title/characters/character_states.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/carrying/thrown_object.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/navigation/walker_record.h"
#include "title/navigation/walker_table.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"

namespace title {

// Runs a character's patrol and breaks it off for a looping reaction when an effect of a thrown
// object or of the hero's follower is near and in sight. Create enters a walker in the level's
// table and fills the reaction model. The update then goes from beginning to acting, and through
// reacting to waiting until the noticed effect is over, when the patrol is taken up again. Release
// gives back the walker and the model before it ends the record that holds them.
GUEST_FUNCTION(sub_00079900, spell_wary_character_create);
void spell_wary_character_create(Ptr<ActorRecord> character) {
    constexpr s32 window_size = 21;
    const auto self = character_state_begin<SpellWaryCharacter>(character, character->state_path);
    if (!self) {
        return;
    }
    self->grid = character->state_grid;
    self->action.walker = walker_table_add(*level_walkers, window_size, self->grid, character);
    // The table may give no walker, and then there are no checks to set.
    if (self->action.walker) {
        self->action.walker->checks |= WalkerRecord::stops_at_hero | WalkerRecord::stops_at_actors;
    }
    character_model_fill_slot(character, self->reaction_model, Text{0x205668, "reaction"});
}

GUEST_FUNCTION(sub_00079BC0, spell_wary_character_release);
void spell_wary_character_release(Ptr<ActorRecord> character) {
    // Where create got no record there is nothing to give back.
    if (const auto self = character->controller.as<SpellWaryCharacter>()) {
        walker_table_remove(*level_walkers, self->action.walker);
        multi_part_model_release(self->reaction_model.model);
        character_state_end<SpellWaryCharacter>(character);
    }
}

static void begin_patrol(Ptr<ActorRecord> character, SpellWaryCharacter& self) {
    // The kind is set first because character_action_begin is given the action it belongs to.
    self.action.kind = ActionKind::contact_patrol;
    character_action_begin(character, self.action);
    self.start_health = self.health ? *self.health : 0;
}

/// Whether an effect is near enough, whatever its height, and not hidden by anything but what makes it.
static bool notices(Ptr<ActorRecord> character, const Vec3& place, Ptr<NamedObject> maker) {
    constexpr Number range{0x1FAB38, 300};
    Vec3 way = place - scene_frame_world(character->frame).translation();
    // Only the distance over the ground counts: an effect 200 units to the side and 1000 above is
    // within the 300. The line of sight below still uses the true place.
    way.y = 0;
    return length(way) < range && actor_sees_point(character, place, maker.as<ActorRecord>());
}

static void look_for_effects(Ptr<ActorRecord> character, SpellWaryCharacter& self) {
    if (*thrown_object_has_landed && notices(character, *thrown_landing_place, *last_thrown_object)) {
        self.state = SpellWaryCharacter::reacting;
        self.noticed_effect = SpellWaryCharacter::thrown_object;
    }
    // Not an else: when both effects are noticed in one frame the follower's replaces the thrown
    // one, and the reaction lasts until the follower's is over.
    if (*follower_phase == FollowerPhase::effect_running && notices(character, *follower_place, *hero_follower)) {
        self.state = SpellWaryCharacter::reacting;
        self.noticed_effect = SpellWaryCharacter::follower;
    }
}

/// The character goes on where its patrol had stopped.
static void resume_when_over(SpellWaryCharacter& self) {
    ActionState& action = self.action.state;
    // Only the effect that was noticed is asked about, so another one still running does not
    // prolong the reaction.
    if (self.noticed_effect == SpellWaryCharacter::thrown_object && !*thrown_effect_is_running) {
        action = ActionState::contact_return_start;
        self.state = SpellWaryCharacter::acting;
    } else if (self.noticed_effect == SpellWaryCharacter::follower && !*follower_effect_is_running) {
        // An investigation broken off by the follower's effect starts again from the alert. After
        // a thrown object the character returns to its patrol in either case.
        const bool was_alerted = action == ActionState::contact_investigating;
        action = was_alerted ? ActionState::contact_alerted : ActionState::contact_return_start;
        self.state = SpellWaryCharacter::acting;
    }
}

GUEST_FUNCTION(sub_00079990, spell_wary_character_update);
void spell_wary_character_update(Ptr<ActorRecord> character) {
    const auto self = character->controller.as<SpellWaryCharacter>();
    // Until all models are loaded nothing happens, not even the start of the patrol.
    if (!self || !character_model_all_loaded(character, self->action)) {
        return;
    }
    if (self->state == SpellWaryCharacter::beginning) {  // also who notices an effect at once, to go back to it
        begin_patrol(character, *self);
    }
    // A waiting character does not look, or the same effect would start the reaction anew in each
    // frame and noticed_effect could change under it.
    if (self->state != SpellWaryCharacter::waiting_for_effect) {
        look_for_effects(character, *self);
    }
    // Comes after the look, so a noticed effect starts its reaction in the same frame and the
    // action is not updated in it.
    switch (self->state) {
        case SpellWaryCharacter::beginning:
            self->state = SpellWaryCharacter::acting;
            return;
        case SpellWaryCharacter::acting:
            return character_action_update(character, self->action);
        case SpellWaryCharacter::reacting:
            character_model_play(self->reaction_model, PlayMode::loop, 0.2f);
            self->state = SpellWaryCharacter::waiting_for_effect;
            return;
        case SpellWaryCharacter::waiting_for_effect:
            return resume_when_over(*self);
    }
}

}  // namespace title
