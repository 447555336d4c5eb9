// The opponent of the large encounter waits until the hero comes near, and then sends rings over the ground against
// him.
#include "title/creatures/staged_encounter_states.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_request.h"
#include "title/creatures/staged_encounter.h"
#include "title/creatures/striking_ring.h"
#include "title/creatures/thrower.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/controller.h"
#include "title/hud/timed_icon.h"
#include "title/models/anim_play_record.h"
#include "title/models/multi_part_model_control.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/system/game_state.h"

namespace title {

// Runs the opponent frame by frame as a state machine over EncounterData, with helpers that copy
// his animations. update first measures where his partner is, then fights or idles by is_engaged,
// takes a hit, and last lets take_step act on the state. After a greeting, an attack or a hit that
// he survives, the default case there brings him back to rest once the animation has ended. An
// attack starts a ring, and during the fight hit_with_rings tests the running rings against the
// hero. notice_partner and stay_engaged decide is_engaged from the distance.
GUEST_FUNCTION(sub_0005BD40, staged_encounter_ring_hits_hero);
bool staged_encounter_ring_hits_hero(Ptr<EncounterData> data) {
    return std::ranges::any_of(data->rings, striking_ring_reaches_hero);
}

// What follows stands in for code of the game that nobody knows.

namespace {

constexpr f32 blend = 0.2f;  // seconds
// This is the address that standing_attacker_create gives as 400, so a changed value there would
// alter both creatures.
constexpr Ptr<const f32> near_distance{0x1FABCC};

/// The opponent in this frame.
struct Opponent {
    Ptr<ActorRecord> actor;
    EncounterData& data;

    bool is_animated() const { return multi_part_model_is_playing(actor->models.last_played) != PlayMode::stopped; }
    // This compares by the order of the enum: any state before idle_start or after recovering
    // counts as idling. New states must be placed with that in mind.
    bool idles() const { return data.state < EncounterData::idle_start || data.state > EncounterData::recovering; }
};

/// His helpers move with him.
void play(const Opponent& opponent, CharacterModel model, int of_helpers, PlayMode mode) {
    character_model_play(character_model(opponent.data.action, model), mode, blend);
    for (const Ptr<ThrowerHelperModels> helper :
         {opponent.data.first_helper_models, opponent.data.second_helper_models}) {
        // A busy helper keeps its own animation. When both are free, the second one is left as the
        // active helper; when neither is, the earlier choice stays.
        if (helper && !helper->is_busy) {
            character_model_play(helper->models[of_helpers], mode, blend);
            opponent.data.active_helper_models = helper;
        }
    }
}

/// Returns true each time that a clock reaches its limit.
bool has_run_out(f32& time, f32 limit) {
    // The clock must pass the limit, not just meet it, and what is over is dropped. With a limit
    // of 1 and frames of 0.4 it reads 0.4, 0.8 and 1.2, returns true and starts again at 0, not
    // 0.2. It stands still in frames that do not call this.
    time += *frame_duration;
    if (time <= limit) {
        return false;
    }
    time = 0;
    return true;
}

// What he knows of his partner

void look_at_partner(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (!data.partner || data.partner == opponent.actor) {
        return;
    }
    const auto on_ground = [](Ptr<ActorRecord> actor) {
        // Height is left out, so distance and directions are measured flat on the ground.
        const Vec3& place = scene_frame_world(actor->frame).translation();
        return Vec3{place.x, 0, place.z};
    };
    data.partner_position = on_ground(data.partner);
    data.position = on_ground(opponent.actor);
    data.to_partner = data.partner_position - data.position;
    // The distance is taken while the vector is made unit length, so this has to come before the
    // two dot products. A flat offset of 3 and 4 gives a distance of 5 and a direction of 0.6 and
    // 0.8.
    data.partner_distance = static_cast<f32>(normalise(data.to_partner));
    data.partner_ahead = static_cast<f32>(dot(data.to_partner, data.forward));
    data.partner_aside = static_cast<f32>(dot(data.to_partner, data.side));
}

void note_side(EncounterData& data) {
    constexpr u32 is_on_other_side = 2;
    const Ptr<AwarenessSettings> awareness = data.action.awareness;
    // The side is noted only while the partner is in front and within range; otherwise the bit
    // keeps the last known side. An offset of exactly 0 clears it.
    if (awareness && data.partner_ahead > 0 && awareness->front_range > data.partner_distance) {
        data.partner_flags &= ~is_on_other_side;
        data.partner_flags |= data.partner_aside < 0 ? is_on_other_side : 0;
    }
}

// The rings

void start_ring(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    // The remainder keeps the game's ring number inside the array, whatever it has grown to.
    const Ptr<QuakeRing> ring = data.rings[*encounter_ring % std::size(data.rings)];
    // One ring runs at a time. The attack's animation still plays when no ring can start.
    if (!ring || data.rings_are_running) {
        return;
    }
    scene_frame_place(ring, scene_frame_world(opponent.actor->frame), false);
    scene_frame_skip_blend(ring);
    striking_ring_start(ring);
    data.rings_are_running = true;
}

void hit_with_rings(EncounterData& data) {
    constexpr Ptr<const f32> damage{0x1FABBC};
    if (!data.rings_are_running) {
        return;
    }
    // The flag makes one touch count as one hit. If the ring reaches the hero in frames 1 and 2,
    // misses in 3 and reaches him in 4, he is hit in 1 and 4. While his message is held the flag
    // stays down, so the hit is tried again in the next frame.
    if (!staged_encounter_ring_hits_hero(Ptr<EncounterData>::of(data))) {
        *encounter_hits_hero = false;
    } else if (!*encounter_hits_hero && !(*hero_actor)->message.is_held) {
        hero_request_hit(data.partner_position, data.first_helper, *damage);
        *encounter_hits_hero = true;
        staged_encounter_check_health();
    }
    const Ptr<QuakeRing> ring = data.rings[*encounter_ring % std::size(data.rings)];
    // Only when the effect has come to its end may start_ring start another one, and the count
    // goes back to the first ring.
    if (!ring || !effect_object_get_state(ring)) {
        data.rings_are_running = data.watches_first_ring = false;
        *encounter_ring = 0;
    }
}

// What he does all the time

void end_timed_effect(EncounterData& data) {
    // A time of -1 means that no effect is being timed. The clock returns to it below even when
    // there was no effect to stop.
    if (!data.is_active || data.timed_effect_time <= -1) {
        return;
    }
    data.timed_effect_time += *frame_duration;
    if (data.timed_effect_time > data.timed_effect_limit) {
        if (data.timed_effect) {
            effect_object_command(data.timed_effect->frame.as<EffectObject>(), EffectCommand::stop, 1);
        }
        data.timed_effect_time = -1;
    }
}

/// Whether the hero can aim at him.
void set_target(const Opponent& opponent, bool is_target) {
    for (const Ptr<ActorRecord> actor : {opponent.actor, opponent.data.companion}) {
        if (actor) {
            actor->flags = static_cast<u8>(is_target ? actor->flags & ~NamedObject::no_focus_target
                                                     : actor->flags | NamedObject::no_focus_target);
        }
    }
}

void idle(const Opponent& opponent, Ptr<HeroController> hero) {
    EncounterData& data = opponent.data;
    const auto self = Ptr<EncounterData>::of(data);
    if (data.is_active) {
        set_target(opponent, true);
    }
    if (data.uses_second_idle) {
        if (!data.idle_is_suppressed && opponent.idles()) {
            staged_encounter_idle_otherwise(opponent.actor, self, hero);
        }
    } else if (data.is_active && has_run_out(data.idle_time, data.idle_limit)) {
        // The clock sets this whatever step he is in, and take_step plays the look in the same
        // frame.
        data.state = EncounterData::idle_start;
    } else if (opponent.idles()) {
        staged_encounter_idle(opponent.actor, self, hero);
    }
}

void fight(const Opponent& opponent, Ptr<HeroController> hero) {
    hit_with_rings(opponent.data);
    set_target(opponent, false);
    if (opponent.idles()) {
        staged_encounter_engage(opponent.actor, hero);
    }
    // Engaging may just have ended the fight. Clearing the message here keeps update from counting
    // a hit in that frame.
    if (!opponent.data.is_engaged) {
        opponent.actor->message = {};
    }
}

// His steps

void rest(const Opponent& opponent) {
    play(opponent, CharacterModel::stand, 0, PlayMode::loop);
    opponent.data.state = EncounterData::resting;
}

/// In what time he attacks again. The weaker he is, the sooner.
f32 attack_wait(const EncounterData& data) {
    constexpr Ptr<const f32> strong_wait{0x2047E0};
    switch (data.mode) {
        case 3:
            return static_cast<f32>(*strong_wait);
        case 4:
            return 1;
        default:
            return 0.1f;
    }
}

void wait(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (data.is_engaged) {
        data.mode_clock_limit = attack_wait(data);
        if (has_run_out(data.mode_clock, data.mode_clock_limit)) {
            // Near 400, a partner at 300 brings the lunge, and one at exactly 400 or farther
            // brings the strike.
            const bool is_near = *near_distance > data.partner_distance;
            data.state = is_near ? EncounterData::partner_is_near : EncounterData::mode_is_over;
        }
    } else if (has_run_out(data.wait_time, data.wait_limit)) {
        data.state = EncounterData::has_waited;
    }
}

void attack(const Opponent& opponent, CharacterModel model, int of_helpers) {
    play(opponent, model, of_helpers, PlayMode::once);
    start_ring(opponent);
    // take_step has no case of its own for this state, so he rests as soon as the animation has
    // ended.
    opponent.data.state = EncounterData::step_is_over;
}

void lose_strength(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    // The message is cleared at once, or the same hit would cost strength again in the next frame.
    opponent.actor->message = {};
    // The icon loses a share of the full strength: a loss of 25 out of 100 spends 0.25. The lower
    // bound of 1 prevents a division by zero.
    timed_icon_spend(static_cast<f32>(data.hit_loss) / std::max(data.full_strength, 1.0f));
    data.strength -= data.hit_loss;
    // Exactly 0 is already defeat: 25 left and a loss of 25 end the fight.
    const bool is_defeated = data.strength <= 0;
    play(opponent, is_defeated ? CharacterModel::defeat : CharacterModel::hit, 6, PlayMode::once);
    data.state = is_defeated ? EncounterData::ending : EncounterData::recovering;
}

void end_fight(const Opponent& opponent) {
    // The event waits for the defeat animation, and the change to over makes sure that it is
    // posted once.
    if (!opponent.is_animated()) {
        event_post(*encounter_over_event, opponent.actor, 0);
        opponent.data.state = EncounterData::over;
    }
}

void take_step(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    switch (data.state) {
        case EncounterData::resting:
            return wait(opponent);
        case EncounterData::idle_start:
            play(opponent, CharacterModel::look, 0, PlayMode::once);
            data.state = EncounterData::without_animation;
            return;
        case EncounterData::has_waited:
            return staged_encounter_greet(opponent.actor, Ptr<EncounterData>::of(data));
        case EncounterData::partner_is_near:
            return attack(opponent, CharacterModel::lunge, 2);
        case EncounterData::mode_is_over:
            return attack(opponent, CharacterModel::strike, 1);
        case EncounterData::ending:
            return end_fight(opponent);
        case EncounterData::over:
            return;
        default:
            return opponent.is_animated() ? void() : rest(opponent);
    }
}

void update(Ptr<ActorRecord> actor) {
    const auto data = actor->controller.as<EncounterData>();
    if (!data) {
        return;
    }
    const Opponent opponent{actor, *data};
    // The partner is measured before the test for loaded models, so his position stays current
    // while they load.
    look_at_partner(opponent);
    if (!character_model_all_loaded(actor, Ptr<ActionRecord>::of(data->action))) {
        return;
    }
    end_timed_effect(*data);
    // From ending onwards he neither fights nor takes hits, so a defeat cannot be started twice.
    if (data->state < EncounterData::ending) {
        const auto hero = (*hero_actor)->controller.as<HeroController>();
        data->is_engaged ? fight(opponent, hero) : idle(opponent, hero);
        if (!data->idle_is_suppressed) {
            staged_encounter_vary_idle(actor, data);
            staged_encounter_vary_idle_otherwise(actor, data);
        }
        if (actor->message.kind == ActorMessage::hit) {
            lose_strength(opponent);
        }
    }
    note_side(*data);
    staged_encounter_throw_update(actor, data);
    staged_encounter_mode_update(data, true);
    // This comes last, so that a state chosen above takes effect in this frame. A hit has already
    // started its animation by then, which keeps the default case from going to rest too early.
    take_step(opponent);
}
GUEST_SUBSTITUTE(sub_0005DC30, update);

/// The fight begins when his partner comes near.
void notice_partner(Ptr<ActorRecord>, Ptr<EncounterData> data, Ptr<HeroController>) {
    data->is_engaged = data->is_active && data->partner_distance < *near_distance;
}
GUEST_SUBSTITUTE(sub_0005B6A0, notice_partner);

/// It ends when he is far away.
void stay_engaged(Ptr<ActorRecord> actor, Ptr<HeroController>) {
    const auto data = actor->controller.as<EncounterData>();
    // The limit is twice the one that starts the fight, so a partner moving around the near
    // distance does not switch it on and off. With 400 it begins below 400 and ends at 800.
    data->is_engaged = data->partner_distance < 2 * *near_distance;
}
GUEST_SUBSTITUTE(sub_0005D7D0, stay_engaged);

void greet(Ptr<ActorRecord> actor, Ptr<EncounterData> data) {
    play({actor, *data}, CharacterModel::notice, 3, PlayMode::once);
    data->has_greeted = true;
    data->state = EncounterData::greeting;
}
GUEST_SUBSTITUTE(sub_0005BF90, greet);

}  // namespace

}  // namespace title
