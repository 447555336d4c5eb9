// What a hit does to a character: it takes health, and the action goes on in a state of its own.
#include "title/characters/hit_reaction.h"

#include <algorithm>
#include <iterator>

#include "title/actors/action_record.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/characters/attackers/guarding_character.h"
#include "title/characters/attackers/throwing_character.h"
#include "title/characters/attackers/vanishing_character.h"
#include "title/characters/patrols/hero_catcher.h"
#include "title/creatures/strolling_creature.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/walker_motion_block.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_properties.h"
#include "title/scene/typed_object.h"
#include "title/script/event_bindings.h"
#include "title/spells/spell_cast_request.h"

namespace title {

namespace {

/// The states in which a kind of action goes on. A character without an animation for hits is only startled.
struct Reaction {
    u32 place;
    ActionState defeated;
    ActionState hit;
    ActionState startled;
};

constexpr Reaction reactions[] = {
    {0xAA8FA, ActionState::guard_defeated, ActionState::guard_hit, ActionState::guard_chasing},
    {0xAA93E, ActionState::follow_defeated, ActionState::follow_hit, ActionState::follow_chasing},
    {0xAA952, ActionState(105), ActionState(103), ActionState(97)},  // no action has these states, nor the next ones
    {0xAA97A, ActionState(89), ActionState(87), ActionState(83)},
    {0xAA966, ActionState::flee_defeated, ActionState::flee_hit, ActionState::flee_run_start},
    {0xAA98E, ActionState::group_defeated, ActionState::group_hit, ActionState::group_flee_start},
    {0xAA9A2, ActionState::stroll_defeated, ActionState::stroll_hit, ActionState::stroll_hit},
    {0xAA9D0, ActionState::chase_defeated, ActionState::chase_hit, ActionState::chase_run_start},
    {0xAAA14, ActionState::wander_defeated, ActionState::wander_hit, ActionState::wander_flee_start},
    {0xAAA3C, ActionState::roam_defeated, ActionState::roam_hit, ActionState::roam_chase_start},
    {0xAAA4D, ActionState::dash_hit, ActionState::dash_hit, ActionState::dash_hit},
    {0xAAB57, ActionState::unexplained_hit, ActionState::unexplained_hit, ActionState::unexplained_hit},
    {0xAAB65, ActionState::watch_defeat_start, ActionState::watch_hit, ActionState::watch_notice_start},
};

// Kinds of action whose characters forget the hit; the first take no harm from it either.
constexpr u32 unharmed = 0xAAA25, unchanged = 0xAAA58;

/// Other kinds go on where they were. Who stood about does so again after the animation, as after an idle one; the
/// last hit shows none.
Reaction go_on(u32 place, ActionState state) {
    const ActionState next = state == ActionState::standing ? ActionState::stand_idling : state;
    return {place, state, next, next};
}

/// Some classes of characters deal with the hits in one kind of action by themselves.
bool class_takes_hit(Ptr<ActorRecord> character, u32 place, HitClass hit_class) {
    static const struct {
        u32 place;
        HitClass hit_class;
        Callback<void(Ptr<ActorRecord> character)> take;
    } classes[] = {
        {0xAA8FA, HitClass::guarding, guarding_character_take_message},
        {0xAA8FA, HitClass::vanishing, vanishing_character_take_hit},
        {0xAA9A2, HitClass::strolling, strolling_creature_take_hit},
        {0xAA9D0, HitClass::catching, hero_catcher_handle_hit},
        {0xAA9D0, HitClass::throwing, throwing_character_take_message},
    };
    for (const auto& row : classes) {
        if (row.place == place && row.hit_class == hit_class) {
            row.take(character);
            return true;
        }
    }
    return false;
}

/// Takes the damage off, and tells whether the character is defeated. One without health to begin with is invulnerable.
bool take_damage(f32& health, f32 damage) {
    if (!(health > -0.5)) {
        return false;
    }
    health -= damage;
    if (!(health < 0.5)) {
        return false;
    }
    health = 0;
    return true;
}

}  // namespace

/// Where in the game's own code each kind of action reacts to hits; 20 entries by ActionKind.
constexpr Ptr<const u32> hit_kind_entries{0xAAC34};

GUEST_FUNCTION(sub_000AA8B0, hit_reaction_handle);
void hit_reaction_handle(Ptr<ActorRecord> character, Ptr<ActionRecord> action) {
    constexpr u32 kind_count = 20;
    constexpr f32 blend = 0.2f;
    if (const Ptr<WalkerRecord> walker = action->walker) {
        walker_motion_test_position(walker, action->position, true);
        walker_motion_finish(walker);
        if (action->state == ActionState::guard_returning) {
            action->state = ActionState::guard_return_start;  // or it would count as back on its path
        }
    }
    ActorMessage& message = character->message;
    message.is_pending = false;
    const u32 place = action->kind < kind_count ? hit_kind_entries[action->kind] : 0;
    if (class_takes_hit(character, place, action->hit_class)) {
        return;
    }
    if (place == unharmed || place == unchanged) {
        message = {};
    }
    const auto health = named_object_get_property(character, health_property).as<f32>();
    if (place == unharmed || !health) {
        return;
    }
    hit_reaction_report(character, message.source);
    message.source = nullptr;

    const auto found = std::ranges::find(reactions, place, &Reaction::place);
    const Reaction next = found != std::end(reactions) ? *found : go_on(place, action->state);
    ActorMessage& hold = message;
    if (take_damage(*health, message.damage)) {
        action->state = next.defeated;
        actor_hold_start(hold, -1, 0, 0);
    } else if (const CharacterModelSlot& hit = character_model(*action, CharacterModel::hit); hit.model) {
        character_model_play(hit, PlayMode::once, blend);
        action->state = next.hit;
        actor_hold_start(hold, character_model_duration(hit), 1, 0);
    } else {
        actor_hold_start(hold, 1, 1, 0);
        action->state = next.startled;
        multi_part_model_stop(character->models.last_played);
    }
}

/// Told of every hit on a character; null: none.
constexpr Ptr<Callback<void(Ptr<HitReport> report)>> hit_listener{0x331AB0};

void hit_reaction_report(Ptr<ActorRecord> character, Ptr<ActorRecord> source) {
    if (*hit_listener) {
        const GuestLocal<HitReport> report({.source = source, .target = character, .place = character->message.place});
        (*hit_listener)(report.ptr());
    }
}

bool hit_is_strong(const ActorMessage& message) {
    const auto is_strong = [](u8 mark) { return mark == 1 || mark == 2; };
    return message.kind == ActorMessage::hit && (is_strong(*cast_mark) || is_strong(message.variant));
}

}  // namespace title
