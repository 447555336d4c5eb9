// The opponent of the large encounter idles until he has waited long enough, and then attacks in steps that end with
// four rings over the ground. Spells can only hit him while he idles.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/creatures/opponents/staged_encounter_states.h"

#include <algorithm>
#include <span>
#include <string_view>

#include "guest/substitute.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/actors/hero_awareness.h"
#include "title/actors/hero_request.h"
#include "title/creatures/opponents/staged_encounter.h"
#include "title/creatures/striking_ring.h"
#include "title/creatures/thrower.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/rings/quake_ring.h"
#include "title/hero/controller.h"
#include "title/hero/hurt/knock_down.h"
#include "title/hud/timed_icon.h"
#include "title/input/pad_feedback.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object_matrices.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/script/script_context.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

GUEST_FUNCTION(sub_0005BD40, staged_encounter_ring_hits_hero);
bool staged_encounter_ring_hits_hero(EncounterData& data) {
    return std::ranges::any_of(data.rings, striking_ring_reaches_hero);
}

// The order in which he attacks, what he does while he is idle, and what makes him fight, only the game's own code
// knows.

namespace {

constexpr f32 blend = 0.2f;  // seconds
constexpr Number near_distance{0x1FABCC, 400};
constexpr std::string_view ring_node_name = "ring";  // node of his model from which the rings spread

using Helper = ThrowerHelperModels;

/// The opponent in this frame.
struct Opponent {
    Ptr<ActorRecord> actor;
    EncounterData& data;
    Ptr<HeroController> hero;

    Ptr<EncounterData> self() const { return Ptr<EncounterData>::of(data); }
    bool is_animated() const { return actor_is_animated(actor); }
    bool is_recovering() const {
        return data.state >= EncounterData::idle_start && data.state <= EncounterData::recovering;
    }
};

void play_helper(Ptr<Helper> helper, int model, PlayMode mode) {
    if (helper && !helper->is_busy) {
        character_model_play(helper->models[model], mode, blend);
    }
}

/// His helpers move with him.
void play(const Opponent& opponent, CharacterModel model, Helper::Model of_helpers, PlayMode mode) {
    EncounterData& data = opponent.data;
    character_model_play(character_model(data.action, model), mode, blend);
    play_helper(data.first_helper_models, of_helpers, mode);
    play_helper(data.second_helper_models, of_helpers, mode);
    data.active_helper_models = data.second_helper_models;
}

/// Returns true each time that a clock reaches its limit.
bool has_run_out(f32& time, f32 limit) {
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
        const Vec3& place = scene_frame_world(actor->frame).translation();
        return Vec3{place.x, 0, place.z};
    };
    data.partner_position = on_ground(data.partner);
    data.position = on_ground(opponent.actor);
    data.to_partner = data.partner_position - data.position;
    data.partner_distance = static_cast<f32>(normalise(data.to_partner));
    data.partner_ahead = static_cast<f32>(dot(data.to_partner, data.forward));
    data.partner_across = static_cast<f32>(dot(data.to_partner, data.across));
    data.partner_aside = static_cast<f32>(dot(data.to_partner, data.side));
}

void note_side(EncounterData& data) {
    constexpr u32 is_on_other_side = 2;
    const Ptr<AwarenessSettings> awareness = data.action.awareness;
    if (awareness && data.partner_ahead > 0 && awareness->front_range > data.partner_distance) {
        data.partner_flags &= ~is_on_other_side;
        data.partner_flags |= data.partner_aside < 0 ? is_on_other_side : 0;
    }
}

// Questions that the flags of his record answer

bool is_near(const EncounterData& data) {
    return near_distance > data.partner_distance;
}

bool is_fighting(const EncounterData& data) {
    return data.engagement != EncounterData::not_engaged;
}

bool is_fighting_closely(const EncounterData& data) {
    return data.is_active && data.engagement == EncounterData::from_close;
}

/// Somebody has come so near that he strikes without waiting.
bool is_disturbed(const EncounterData& data) {
    return data.is_active && !data.uses_second_idle && is_near(data) && data.state != EncounterData::greeting;
}

bool has_noticed_partner(const EncounterData& data) {
    return data.is_active && (data.has_greeted || is_near(data)) && data.state < EncounterData::ending;
}

/// He has stood idle for long enough, and looks about. Who is beaten does not rise again.
bool looks_about(EncounterData& data) {
    return data.is_active && !data.uses_second_idle && data.state < EncounterData::ending &&
           has_run_out(data.idle_time, data.idle_limit);
}

/// The attacks of a mode are over, and all four rings follow.
bool rings_are_due(const EncounterData& data) {
    return data.mode_result != 0;
}

/// A ring is on its way, the first one alone or one of all four.
bool ring_can_hit(const EncounterData& data) {
    return data.rings_are_running || data.watches_first_ring;
}

// The rings

Ptr<QuakeRing> current_ring(const EncounterData& data) {
    return *encounter_ring < std::size(data.rings) ? data.rings[*encounter_ring] : nullptr;
}

bool is_running(Ptr<QuakeRing> ring) {
    return ring && effect_object_get_state(ring);
}

void start_ring(const Opponent& opponent, Ptr<QuakeRing> ring, f32 scale) {
    constexpr f32 rate = 2, rumble_strength = 60, rumble_time = 0.2f;
    if (!ring) {
        return;
    }
    pad_rumble(rumble_strength, rumble_time);
    const Ptr<PoseObject> pose = opponent.actor->models.pose;
    Mat4 place = identity;
    if (pose) {
        pose_object_get_node_matrix(pose, pose_object_find_node(pose, GuestText(ring_node_name)), place);
    }
    scene_frame_place(ring, place * scene_frame_world(opponent.actor->frame));
    scene_frame_skip_blend(ring);
    striking_ring_start(ring, scale, rate);
}

/// Sends the first ring alone, unless it is still on its way.
void send_ring(const Opponent& opponent, f32 scale) {
    EncounterData& data = opponent.data;
    if (!data.rings_are_running && !is_running(data.rings[0])) {
        start_ring(opponent, data.rings[0], scale);
        data.watches_first_ring = true;
    }
}

void begin_all_rings(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    data.mode_result = 0;
    data.mode = EncounterData::sending_rings;
    data.rings_are_running = true;
    *encounter_ring = 0;
    play(opponent, CharacterModel::lunge_2, Helper::lunge_2, PlayMode::once);
    start_ring(opponent, data.rings[0], 1);
}

/// Each ring starts when the one before has come half its way.
void continue_all_rings(const Opponent& opponent) {
    constexpr f32 half = 0.5f;
    const Ptr<QuakeRing> ring = current_ring(opponent.data);
    if (*encounter_ring + 1 < std::size(opponent.data.rings) && (!ring || ring->progress > half)) {
        ++*encounter_ring;
        start_ring(opponent, current_ring(opponent.data), 1);
    }
}

/// Notices when they have ended.
void watch_rings(EncounterData& data) {
    if (data.rings_are_running) {
        if (!is_running(current_ring(data))) {
            data.rings_are_running = data.watches_first_ring = false;
            *encounter_ring = 0;
        }
    } else if (data.watches_first_ring && !is_running(data.rings[0])) {
        data.watches_first_ring = false;
    }
}

void hit_with_rings(EncounterData& data) {
    constexpr Number damage{0x1FABBC, 0.05};
    if (!ring_can_hit(data)) {
        return;
    }
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!staged_encounter_ring_hits_hero(data)) {
        hero->message = {};
        *encounter_hits_hero = false;
    } else if (!*encounter_hits_hero && !hero->message.is_held) {
        hero_request_hit(data.partner_position, data.first_helper, damage);
        *encounter_hits_hero = true;
        staged_encounter_check_health();
    }
}

// What he does all the time

void end_timed_effect(EncounterData& data) {
    if (!data.is_active || data.timed_effect_time <= -1) {
        return;
    }
    data.timed_effect_time += *frame_duration;
    if (data.timed_effect_time > data.timed_effect_limit && data.timed_effect) {
        effect_object_command(data.timed_effect->frame.as<EffectObject>(), EffectCommand::stop, 1);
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

void vary_idle(const Opponent& opponent) {
    if (!opponent.data.idle_is_suppressed) {
        staged_encounter_vary_idle(opponent.actor, opponent.self());
        staged_encounter_vary_idle_otherwise(opponent.actor, opponent.self());
    }
}

void idle(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (data.is_active) {
        set_target(opponent, true);
    }
    if (looks_about(data)) {
        data.state = EncounterData::idle_start;
    } else if (!opponent.is_recovering()) {
        if (!data.uses_second_idle) {
            staged_encounter_idle(opponent.actor, opponent.self(), opponent.hero);
        } else if (!data.idle_is_suppressed) {
            staged_encounter_idle_otherwise(opponent.actor, opponent.self(), opponent.hero);
        }
    }
    vary_idle(opponent);
}

bool is_striking(const Opponent& opponent) {
    constexpr CharacterModel strikes[] = {CharacterModel::strike, CharacterModel::lunge, CharacterModel::lunge_2};
    return std::ranges::any_of(strikes, [&](CharacterModel model) {
        return character_model(opponent.data.action, model).model == opponent.actor->models.last_played;
    });
}

void fight(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    hit_with_rings(data);
    set_target(opponent, false);
    if (!opponent.is_recovering()) {
        staged_encounter_engage(opponent.actor, opponent.hero);
    }
    if (!is_fighting(data)) {
        opponent.actor->message = {};
    }
    if (is_fighting_closely(data)) {
        data.idle_time += *frame_duration;
        if (data.idle_time > data.idle_limit && !is_striking(opponent)) {
            return;
        }
    }
    vary_idle(opponent);
}

/// He loses his thread when the hero uses an item.
void notice_item(const Opponent& opponent) {
    const HeroState hero = opponent.hero->state;
    const bool uses_item = hero == HeroState::start_using_item || hero == HeroState::using_item;
    const EncounterData::State state = opponent.data.state;
    if (uses_item && state != EncounterData::standing && !opponent.is_recovering() && state < EncounterData::ending) {
        opponent.data.state = EncounterData::resting;
    }
}

// His steps

void rest(const Opponent& opponent) {
    play(opponent, CharacterModel::stand, Helper::stand, PlayMode::loop);
    opponent.data.state = EncounterData::standing;
}

/// Sets the time after which he attacks again. The weaker he is, the sooner; some modes keep the one before.
void choose_attack_wait(EncounterData& data) {
    constexpr Number time{0x1FB5EC, 0.4}, step{0x1FABBC, 0.05}, strong_wait{0x2047E0, 3.5}, weak_wait{0x1FAC38, 0.1};
    const bool is_close = data.engagement == EncounterData::from_close;
    switch (data.mode) {
        case EncounterData::exhausted:
            data.mode_clock_limit = is_close ? 1 : data.mode_clock_limit;
            return;
        case EncounterData::strong:
            data.mode_clock_limit = static_cast<f32>(is_close ? f64{time} : f64{strong_wait});
            return;
        case EncounterData::weakened:
            data.mode_clock_limit = static_cast<f32>(is_close ? f64{step} : 1);
            return;
        case EncounterData::weak:
            data.mode_clock_limit = static_cast<f32>(is_close ? 0 : f64{weak_wait});
            return;
        default:
            return;
    }
}

void wait(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (is_fighting(data)) {
        choose_attack_wait(data);
        if (has_run_out(data.mode_clock, data.mode_clock_limit)) {
            data.mode_clock_has_run_out = true;
        }
    }
    if (is_disturbed(data)) {
        data.state = EncounterData::partner_is_near;
    } else if (!is_fighting(data)) {
        if (has_run_out(data.wait_time, data.wait_limit)) {
            data.state = EncounterData::has_waited;
        }
    } else if (data.mode_clock_has_run_out) {
        data.mode_clock_has_run_out = false;
        data.state = EncounterData::mode_is_over;
    }
}

void greet(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    data.state = EncounterData::greeting;
    if (data.is_active) {
        return staged_encounter_greet(opponent.actor, opponent.self());
    }
    const CharacterModelSlot* greetings = data.models + EncounterData::first_greeting;
    character_model_play(greetings[0], PlayMode::once, blend);
    int next = 1;
    for (const Ptr<Helper> helper : {data.first_helper_models, data.second_helper_models}) {
        if (helper && !helper->is_busy) {
            character_model_play(greetings[next], PlayMode::once, blend);
        }
        ++next;
    }
    data.active_helper_models = data.second_helper_models;
}

/// Strikes at a partner who has come near, with a ring that grows far.
void strike(const Opponent& opponent) {
    constexpr f32 scale = 2;
    EncounterData& data = opponent.data;
    play(opponent, CharacterModel::lunge, Helper::lunge, PlayMode::once);
    send_ring(opponent, scale);
    data.state = EncounterData::step_is_over;
}

/// What he does in the steps of a mode. Only the number of steps is known.
struct Attack {
    CharacterModel model;
    Helper::Model of_helpers;
    bool sends_ring;
};
constexpr Attack blow{CharacterModel::strike, Helper::strike, false};
constexpr Attack stamp{CharacterModel::lunge, Helper::lunge, true};
constexpr Attack attacks_when_strong[] = {blow, stamp, blow, stamp};
constexpr Attack attacks_when_weakened[] = {blow, stamp, blow, stamp, blow, stamp};
constexpr Attack attacks_when_weak[] = {stamp, blow, stamp, stamp, blow, stamp};
constexpr std::span<const Attack> attacks_of_modes[] = {attacks_when_strong, attacks_when_weakened, attacks_when_weak};

/// All four rings are due then.
void end_mode(EncounterData& data) {
    data.mode_result = 1;
    data.state = EncounterData::mode_steps_are_over;
}

void attack(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    const u32 mode = static_cast<u32>(data.mode - EncounterData::strong);
    if (mode >= std::size(attacks_of_modes)) {
        return end_mode(data);
    }
    EncounterModeTimer& timer = data.mode_timers[mode];
    const std::span<const Attack> attacks = attacks_of_modes[mode];
    const Attack& step = attacks[static_cast<u32>(timer.step) % attacks.size()];
    play(opponent, step.model, step.of_helpers, PlayMode::once);
    if (step.sends_ring) {
        send_ring(opponent, 1);
    }
    data.state = EncounterData::step_is_over;
    if (timer.time > timer.limit) {
        timer.time = 0;
        if (++timer.step == static_cast<s32>(attacks.size())) {
            timer.step = 0;
            end_mode(data);
        }
    }
}

/// After all four rings he is exhausted.
void send_rings(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (rings_are_due(data)) {
        if (!opponent.is_animated() && !data.watches_first_ring) {
            begin_all_rings(opponent);
        }
    } else if (data.rings_are_running) {
        continue_all_rings(opponent);
    } else if (!opponent.is_animated()) {
        data.mode = EncounterData::exhausted;
        data.state = EncounterData::resting;
    }
}

// A hit

void be_hit(const Opponent& opponent) {
    opponent.actor->message = {};
    play(opponent, CharacterModel::hit, Helper::recover, PlayMode::once);
    opponent.data.state = EncounterData::recovering;
}

void lose_strength(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    if (opponent.is_animated()) {
        return;
    }
    if (data.full_strength != 0) {
        timed_icon_spend(static_cast<f32>(data.hit_loss) / data.full_strength);
    }
    data.strength -= data.hit_loss;
    const HeroState hero = opponent.hero->state;
    if (data.strength <= 0 || hero == HeroState::collapsing || hero == HeroState::knocked_down) {
        data.state = EncounterData::ending;
    } else {
        event_post(*encounter_hit_event, opponent.actor, 0);
        data.state = EncounterData::without_animation;
    }
}

/// A script of the level can tell what follows.
void be_defeated(Ptr<ActorRecord> actor) {
    constexpr std::string_view last_script = "defeated";
    hero_camera_effect_stop();
    event_post(*health_gone_event, actor, 0);
    if (const Ptr<ScriptProgram> script = named_object_find_script(actor, GuestText(last_script))) {
        script_context_start(actor, script);
    }
}

/// He falls, unless it is the hero who has.
void end_fight(const Opponent& opponent) {
    const Ptr<MultiPartModel> fall = character_model(opponent.data.action, CharacterModel::defeat).model;
    const bool is_defeated = opponent.data.strength <= 0;
    if (is_defeated && fall && opponent.actor->models.last_played != fall) {
        play(opponent, CharacterModel::defeat, Helper::recover, PlayMode::once);
    } else if (!is_defeated || !opponent.is_animated()) {
        if (is_defeated) {
            be_defeated(opponent.actor);
        }
        opponent.data.state = EncounterData::over;
    }
}

/// He stands, takes one of these ways, and stands again:
///   has_waited, greeting           while nobody fights him
///   idle_start, without_animation  he looks about
///   partner_is_near, step_is_over  a strike at who has come near
///   mode_is_over, step_is_over     an attack; the last one of a mode leads to mode_steps_are_over, with the rings
///   recovering, without_animation  a hit; the last one leads to ending, over
void take_step(const Opponent& opponent) {
    EncounterData& data = opponent.data;
    switch (data.state) {
        case EncounterData::resting:
            return rest(opponent);
        case EncounterData::standing:
            return wait(opponent);
        case EncounterData::idle_start:
            play(opponent, CharacterModel::look, Helper::stand, PlayMode::once);
            data.state = EncounterData::without_animation;
            return;
        case EncounterData::recovering:
            return lose_strength(opponent);
        case EncounterData::has_waited:
            return greet(opponent);
        case EncounterData::greeting:
            return opponent.is_animated() ? wait(opponent) : rest(opponent);
        case EncounterData::partner_is_near:
            return strike(opponent);
        case EncounterData::mode_is_over:
            return attack(opponent);
        case EncounterData::mode_steps_are_over:
            return send_rings(opponent);
        case EncounterData::ending:
            return end_fight(opponent);
        case EncounterData::over:
            return;
        default:
            if (!opponent.is_animated()) {
                rest(opponent);
            }
    }
}

void update(Ptr<ActorRecord> actor) {
    const auto data = actor->controller.as<EncounterData>();
    if (!data) {
        return;
    }
    const Opponent opponent{actor, *data, hero_controller_get()};
    look_at_partner(opponent);
    if (!character_model_all_loaded(actor, data->action)) {
        return;
    }
    end_timed_effect(*data);
    watch_rings(*data);  // they run on when his partner leaves
    if (is_fighting(*data)) {
        fight(opponent);
    } else {
        idle(opponent);
    }
    note_side(*data);
    notice_item(opponent);
    staged_encounter_mode_update(data, true);
    if (!is_fighting(*data) && actor->message.kind == ActorMessage::hit && data->state < EncounterData::ending) {
        be_hit(opponent);
    }
    take_step(opponent);
    staged_encounter_throw_update(actor, data);
}
GUEST_SUBSTITUTE(sub_0005DC30, update);

/// Once he has greeted his partner, he fights with him while he is there. Who comes near needs no greeting.
void notice_partner(Ptr<ActorRecord>, Ptr<EncounterData> data, Ptr<HeroController>) {
    if (has_noticed_partner(*data)) {
        const f64 distance = data->partner_distance / near_distance;
        data->engagement = distance < 2   ? EncounterData::from_close
                           : distance < 4 ? EncounterData::from_afar
                                          : EncounterData::not_engaged;
    }
}
GUEST_SUBSTITUTE(sub_0005B6A0, notice_partner);
GUEST_SUBSTITUTE(sub_0005B750, notice_partner);

/// The fight pauses when he is exhausted or his partner is far away.
void stay_engaged(Ptr<ActorRecord> actor, Ptr<HeroController> hero) {
    const auto data = actor->controller.as<EncounterData>();
    notice_partner(actor, data, hero);
    if (data->mode == EncounterData::exhausted) {
        data->mode = EncounterData::unchosen;
        data->engagement = EncounterData::not_engaged;
    }
    data->has_greeted = is_fighting(*data);
}
GUEST_SUBSTITUTE(sub_0005D7D0, stay_engaged);

void greet_and_begin(Ptr<ActorRecord> actor, Ptr<EncounterData> data) {
    play({actor, *data, nullptr}, CharacterModel::notice, Helper::stand, PlayMode::once);
    data->has_greeted = true;
}
GUEST_SUBSTITUTE(sub_0005BF90, greet_and_begin);

}  // namespace

}  // namespace title
