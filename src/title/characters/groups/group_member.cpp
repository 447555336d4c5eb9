// Characters that roam in a group of four. One at a time comes at the hero; the light of his spell wears them down.
//
// The game runs its own code for most of this: what stands here is for other titles.
#include "title/characters/groups/group_member.h"

#include "guest/format.h"
#include "guest/substitute.h"
#include "title/actors/actor_animation.h"
#include "title/actors/actor_contact.h"
#include "title/actors/actor_hold.h"
#include "title/actors/actor_record.h"
#include "title/actors/actor_spatial_queries.h"
#include "title/actors/actor_transform.h"
#include "title/actors/glance_table.h"
#include "title/characters/groups/group_member_lifecycle.h"
#include "title/characters/groups/group_member_steps.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller.h"
#include "title/hero/touching/contact_registry.h"
#include "title/hud/timed_icon.h"
#include "title/lights/scene_lights.h"
#include "title/maths/random_numbers.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/navigation/curve_follower.h"
#include "title/navigation/nav_grid.h"
#include "title/navigation/walker_movement.h"
#include "title/navigation/walker_record.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_object_switching.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/script/event_bindings.h"
#include "title/script/event_types.h"
#include "title/sound/object_sound.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/projectile_slots.h"
#include "title/spells/spell_cast.h"
#include "title/system/case_table.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

using Member = GroupMember;

/// A member in this frame, and how the hero stands to it.
struct Frame {
    Ptr<ActorRecord> character;
    Ptr<Member> self;
    f32 apart;        // distance to him
    bool is_noticed;  // he is near, and free
    bool is_lit;      // the light of his spell falls on its face
};

void play(Ptr<MultiPartModel> model, PlayMode mode, f32 rate, f32 fade = 0.2f) {
    // A member without this model keeps its last animation, but the state changes of the callers
    // go ahead.
    if (model) {
        multi_part_model_play_whole(model, mode, rate, fade);
    }
}

bool is_animated(const Frame& frame) {
    return actor_is_animated(frame.character);
}

/// It stands still while the hero takes a card. True while nothing else happens.
bool waits_for_hero(Ptr<ActorRecord> character, Member& self) {
    const auto controller = hero_controller_get();
    const bool waits = controller && controller->state == HeroState::taking_card;
    // Returns true from the second waiting frame on. In the first, the flag is still unset, so the
    // animation is paused below and the member gets one more update.
    if (self.is_paused && waits) {
        return true;
    }
    // Acts on a change alone, so the animation is paused and resumed once each. Without a
    // controller the hero counts as not waiting.
    if (self.is_paused != waits) {
        self.is_paused = waits;
        multi_part_model_pause(character->models.last_played, waits);
    }
    return false;
}

void set_check(Ptr<WalkerRecord> walker, WalkerRecord::Check check, bool on) {
    if (walker) {
        // Changes the one check and keeps the others that the walker has.
        walker->checks = static_cast<u8>(on ? walker->checks | check : walker->checks & ~check);
    }
}

void hurt_hero(const Member& self, Ptr<ActorRecord> character) {
    if (!actor_is_busy(*hero_actor)) {
        ActorMessage& message = (*hero_actor)->message;
        message.is_pending = true;
        message.source = character;
        // The state at the moment of contact decides the damage, so a touch during a lunge costs
        // him the lunge's amount.
        message.damage = self.state == Member::lunging ? *group_lunge_damage : *group_damage;
    }
}

/// A duration that counts down; one that is over becomes -1.
void count_down(f32& time) {
    time -= *frame_duration;
    // With 0.01 left, a frame of 0.04 gives -1, not -0.03. A rest of exactly 0 stays for one more
    // frame. Repeated calls keep it at -1, so a finished time can be told from a running one.
    time = time < 0 ? -1 : time;
}

/// Hurts a hero whom it touches. Whoever it touches does not stop it, so that they can get apart.
void touch(Ptr<ActorRecord> character, Member& self) {
    // A finished pause is -1 and a running one is at least 0, so -0.5 lies clear of both. While it
    // runs, the member neither stops at others nor hurts the hero.
    if (self.contact_pause > -0.5) {
        count_down(self.contact_pause);
        set_check(self.walker, WalkerRecord::stops_at_actors, false);
        set_check(self.walker, WalkerRecord::stops_at_hero, false);
        set_check(self.second_walker, WalkerRecord::stops_at_actors, false);
        return;
    }
    const bool meets_actor = actor_contact_find_occupant(character, self.grid, self.position, nullptr, nullptr);
    const bool meets_hero = group_member_touches_hero(character, self);
    // A check is on while nothing is touched, so the walker stops before it runs into someone.
    // Once they overlap it goes off; otherwise neither could walk out of the other.
    set_check(self.walker, WalkerRecord::stops_at_actors, !meets_actor);
    set_check(self.second_walker, WalkerRecord::stops_at_actors, !meets_actor);
    set_check(self.walker, WalkerRecord::stops_at_hero, !meets_hero);
    if (meets_hero) {
        hurt_hero(self, character);
    }
}

Frame look(Ptr<ActorRecord> character, Ptr<Member> self) {
    constexpr Number sight_range{0x1FAFDC, 5000}, light_range{0x1FAF34, 200};
    const auto controller = hero_controller_get();
    const Vec3 to_hero = actor_position(*hero_actor) - self->position;
    const f32 apart = static_cast<f32>(length(to_hero));
    const Vec3& ahead = scene_frame_world(character->frame).axis(2);
    const Vec3& his_ahead = scene_frame_world((*hero_actor)->frame).axis(2);
    // The sign is enough here, so the distance need not be divided out. At distance 0 there is no
    // direction, and the hero counts as ahead.
    const bool is_ahead = apart == 0 || dot(ahead, to_hero) > 0;
    // He has to look back towards the member: with an axis of unit length, -0.5 allows 60 degrees
    // to either side. The test for 0 comes first and keeps the division from failing.
    const bool faces_him = apart == 0 || dot(his_ahead, to_hero) / apart < -0.5;
    const bool has_light = controller && controller->cast_phase == CastPhase::recovering;
    return {character, self, apart, apart < sight_range && !actor_is_busy(*hero_actor),
            is_ahead && faces_him && has_light && apart < scene_light_get_strength() * light_range};
}

void set_off(const Frame& frame) {
    play(frame.self->walk_model, PlayMode::loop, frame.self->walk_rate);
    frame.self->state = Member::walking;
}

void stand(const Frame& frame) {
    play(frame.self->stand_model, PlayMode::loop, 24);
    frame.self->state = Member::standing;
}

/// Now and then it strolls to a hero whom it sees.
void start_walk(const Frame& frame) {
    // When this check returns true, the step ends here and no way is chosen.
    if (group_member_walk_check(frame.character, frame.self)) {
        return;
    }
    // Half the time it goes to a hero whom it notices; otherwise it wanders.
    const bool goes_to_hero = frame.is_noticed && random_u32() % 2;
    const auto& choose_way = goes_to_hero ? group_member_start_walk_near_point : group_member_start_wander;
    if (choose_way(frame.character, frame.self)) {
        set_off(frame);
    } else {
        // Without a way on the grid it starts its return, which return_to_grid carries on frame by
        // frame.
        group_member_start_return(frame.character, frame.self);
    }
}

u32 move(const Frame& frame) {
    Member& self = *frame.self;
    // The walker is given the member's own position and heading to work on; place later carries
    // them over to the scene.
    return walker_movement_update(self.walker, self.position, self.heading, 0);
}

void walk(const Frame& frame) {
    // Any result other than moving ends the walk, be it an arrival or an obstacle.
    if (!group_member_walk_check(frame.character, frame.self) && move(frame) != WalkerRecord::moving) {
        frame.self->state = Member::stopping;
    }
}

/// Moves on the way that it faces, as far as nothing is there.
void slide_ahead(const Frame& frame, f32 speed) {
    Member& self = *frame.self;
    const Vec3 next = self.position + scene_frame_world(frame.character->frame).axis(2) * (speed * *frame_duration);
    // Just the end of the step is tested. If it is taken, the member stays where it was and tries
    // again in the next frame.
    if (nav_grid_is_open(self.grid, next) &&
        !actor_contact_find_occupant(frame.character, self.grid, next, nullptr, nullptr)) {
        self.position = next;
    }
}

/// Its steps get slower; then it comes at the hero if nobody else does.
void stop(const Frame& frame) {
    constexpr f32 stopping_time = 0.4f;  // seconds
    // The share falls from 1 to 0 over 0.4 seconds: after 0.1 it is 0.75, so a walk rate of 24
    // plays at 18. This relies on update setting state_time to 0 when the state is entered.
    if (const f32 share = 1 - frame.self->state_time / stopping_time; share > 0) {
        const f32 rate = frame.self->walk_rate * share;
        if (const Ptr<MultiPartModel> model = frame.self->walk_model) {
            multi_part_model_set_rate(model, rate);
        }
        // Walking speed is stride times rate, so the slide slows down along with the steps and the
        // feet keep pace with the ground.
        return slide_ahead(frame, frame.self->stride * rate);
    }
    // Has to come before waits_for_turn is read: update sets that flag after each frame that ends
    // in a state other than has_turn.
    group_member_take_turn(frame.character);
    if (frame.is_noticed && !frame.self->waits_for_turn &&
        group_member_start_walk_near_point(frame.character, frame.self)) {
        set_off(frame);
        // Replaces the walking state that set_off has just written, so the order of the two
        // matters.
        frame.self->state = Member::has_turn;
    } else {
        stand(frame);
    }
}

void come(const Frame& frame) {
    constexpr f32 strike_range = 150, lunge_range = 300;
    // At 120 units it strikes, at 200 it lunges, and from 300 on it keeps walking.
    if (frame.apart < strike_range) {
        group_member_start_strike(frame.character, frame.self);
    } else if (frame.apart < lunge_range) {
        frame.self->lunge_speed = 1;
        group_member_start_lunge(frame.character, frame.self);
    } else if (!group_member_walk_check(frame.character, frame.self) && move(frame) != WalkerRecord::moving) {
        // Standing gives up the turn, since update marks a member in that state as waiting again.
        stand(frame);
    }
}

/// It looks at the hero, and its spell leaves once the arm is out.
void cast(const Frame& frame) {
    constexpr f64 arm_is_out = 10;  // a frame of the animation
    constexpr f32 speed = 1;
    glance_table_set_target(frame.character, *hero_actor, -1);
    // The animation can step past frame 10, hence the comparison with at least 10. It stays true
    // from then on, and has_cast keeps the spell from leaving again.
    if (!frame.self->has_cast && multi_part_model_get_frame(frame.character->models.last_played) >= arm_is_out) {
        effect_spawn_set_aiming_entity(frame.character);
        projectile_slots_launch(frame.character->frame, nullptr, 0, 0, {}, 0, speed);
        frame.self->has_cast = true;
    }
    if (!is_animated(frame)) {
        glance_table_remove(frame.character);
        // Cleared at the end so that the next cast can launch.
        frame.self->has_cast = false;
        stand(frame);
    }
}

void lunge(const Frame& frame) {
    Member& self = *frame.self;
    // Twice the walking speed at a lunge_speed of 1: a stride of 5 at rate 24 gives 240 units a
    // second. The harm to the hero comes from touch, which update calls before the step.
    slide_ahead(frame, self.stride * self.walk_rate * self.lunge_speed * 2);
    self.lunge_time += *frame_duration;
    if (!is_animated(frame)) {
        stand(frame);
    }
}

void strike(const Frame& frame) {
    if (frame.apart < 150 && !actor_is_busy(*hero_actor)) {
        hurt_hero(*frame.self, frame.character);
    }
    if (!is_animated(frame)) {
        stand(frame);
    }
}

constexpr Text glow_suffix{0x201BA8, "spark"};  // effect about it while the light shines on it

/// Out of the light it runs past the hero, at whom it may strike on the way.
void escape_light(const Frame& frame) {
    constexpr f32 haste = 1.5f;
    effect_part_command(frame.character, glow_suffix, EffectCommand::stop);
    if (group_member_start_walk_past_point(frame.character, frame.self)) {
        play(frame.self->walk_model, PlayMode::loop, frame.self->walk_rate * haste);
        // Enters has_turn without the test for a free turn that stop makes. From the next frame
        // on, come decides between a strike, a lunge and walking on.
        frame.self->state = Member::has_turn;
    } else {
        frame.self->state = Member::stopping;
    }
}

void turn_to_hero(const Frame& frame) {
    constexpr f32 share = 0.1f;  // of what it has left to turn
    const Vec3 to_hero = normalised(actor_position(*hero_actor) - frame.self->position);
    // A tenth of the way in each frame, so the turn is quick at first and eases out as it nears
    // the hero.
    const Vec3 ahead = interpolate(scene_frame_world(frame.character->frame).axis(2), to_hero, share);
    frame.self->heading = heading_of(ahead);
}

/// The light takes its health away for as long as it shines.
void endure_light(const Frame& frame) {
    Member& self = *frame.self;
    if (!frame.is_lit) {
        // Also taken when dazzle has cleared is_lit during the pause, even if the light still
        // shines.
        return escape_light(frame);
    }
    turn_to_hero(frame);
    // Health is counted in seconds of light: a member with 3 left is beaten after 3 seconds under
    // it.
    self.health -= *frame_duration;
    // The icon stands for the health of the whole group: with a sum of 12, a frame of 0.04 spends
    // a 300th of it. A sum of 0 would mean a division by zero.
    if (*group_health_sum > 0) {
        timed_icon_spend(*frame_duration / *group_health_sum);
    }
    if (self.health <= 0) {
        self.health = 0;
        effect_part_command(frame.character, glow_suffix, EffectCommand::stop);
        self.state = Member::beaten;
    }
}

void fall(const Frame& frame) {
    // Posted once, because the state changes to gone in the same step.
    event_post(*health_gone_event, frame.character, 0);
    scene_frame_set_visible(frame.character->frame, false);
    frame.self->state = Member::gone;
}

void vanish(const Frame& frame) {
    // The member is already invisible; it is switched off when its glow has faded, which needs the
    // object until then.
    if (effect_part_is_idle(frame.character, glow_suffix)) {
        named_object_switch_off(frame.character);
    }
}

void return_to_grid(const Frame& frame) {
    Member& self = *frame.self;
    if (curve_follower_step(self.curve, self.position, self.heading)) {
        stand(frame);
    }
}

// The beginning state has no entry because update deals with it before a step is looked up.
constexpr StateStep<Member::State, const Frame&> steps[] = {
    {0x75ECF, Member::standing, start_walk},
    {0x76013, Member::walking, walk},
    {0x76397, Member::stopping, stop},
    {0x76676, Member::has_turn, come},
    {0x7703E, Member::beaten, fall},
    {0x77168, Member::gone, vanish},
    {0x77195, Member::returning, return_to_grid},
    {0x771C8, Member::casting, cast},
    {0x77282, Member::lunging, lunge},
    {0x7747D, Member::striking, strike},
    {0x76ACF, Member::dazzled, endure_light},
};

/// The light dazzles it, but not again before some seconds have passed.
void dazzle(Frame& frame) {
    constexpr Number least_time{0x1FABE4, 0.2};
    Member& self = *frame.self;
    if (self.dazzle_pause > 0) {
        count_down(self.dazzle_pause);
        // Changes the frame itself, so the step that follows takes the member for unlit as well.
        frame.is_lit = false;
    } else if (frame.is_lit && self.state_time > least_time && self.state != Member::beaten &&
               self.state != Member::gone && self.state != Member::dazzled) {
        constexpr Text dazzled_sound_format{0x2055AC, "sound%d"};  // suffixes 1 to 4 of a group member's sounds
        play(self.dazzled_model, PlayMode::loop_backward, 24);
        effect_part_command(frame.character, glow_suffix, EffectCommand::start);
        // Keeps place from moving the member in the frame in which it is beaten.
        self.moves_when_beaten = false;
        self.state = Member::dazzled;
        // The remainder is 0 to 3, so the suffix runs from sound1 to sound4. An object without
        // such a part stays silent.
        const GuestText suffix(format_message(dazzled_sound_format, {static_cast<s32>(random_u32() % 4 + 1)}));
        if (const Ptr<NamedObject> sound = named_object_find_part(frame.character, suffix)) {
            object_sound_attach(sound.as<ObjectSound>());
        }
    }
}

void place(Ptr<ActorRecord> character, Member& self) {
    if (self.state != Member::beaten || self.moves_when_beaten) {
        const Vec3& centre = character->volume.centre;
        Mat4 matrix;
        // The centre's height is left at 0, so the member turns about its middle but stands on its
        // foot.
        actor_transform_build(matrix, {centre.x, 0, centre.z}, self.position, self.heading, nullptr);
        // Comes before the move because it still works on the matrix and the position. The
        // obstacle below then gets the resulting position.
        actor_ground_align(character, matrix, self.position);
        scene_frame_move(character->frame, matrix);
    }
    if (self.obstacle_index >= 0 && self.grid) {
        // Keeps the grid's obstacle under the member as it moves; a negative index means that it
        // has none.
        self.grid->obstacles[self.obstacle_index].position = self.position;
    }
}

// Runs a member for one frame. Contact with the hero comes first, then the view of him and the
// light, then the step of the state, and then the move in the scene. Steps change just the
// record's position and heading; place applies them. A step leaves its state by writing a new one,
// and the comparison afterwards resets the times, so steps need not do so themselves.
void update(Ptr<ActorRecord> character) {
    constexpr Ptr<const u32> places{0x77644};
    const auto self = character->controller.as<Member>();
    if (!self || waits_for_hero(character, *self)) {
        return;
    }
    // Done before the member is known to be ready, so the contact pause runs down and the walkers'
    // checks are kept up even if the update stops below.
    touch(character, *self);
    if (!group_member_is_ready(character, self)) {
        return;
    }
    if (self->state == Member::beginning) {
        // Starts without a fade, and the first real step waits for the next frame.
        play(self->stand_model, PlayMode::loop, 24, 0);
        self->state = Member::standing;
        return;
    }
    self->state_time += *frame_duration;
    self->time_since_stop += *frame_duration;
    Frame frame = look(character, self);
    dazzle(frame);
    // Read after dazzle, so a member that has just been dazzled takes the dazzled step at once.
    // That change is not seen below, and its state_time runs on.
    const Member::State before = self->state;
    if (const auto* const step = find_case(steps, places, before - 1u)) {
        step->take(frame);
    }
    place(character, *self);
    if (self->state != before) {
        self->state_time = 0;
        // Starts anew when the member leaves the stopping state; other changes let it run on.
        self->time_since_stop = before == Member::stopping ? 0 : self->time_since_stop;
    }
    if (self->state == Member::has_turn) {
        // Called in each frame that ends in has_turn, so the member keeps its claim while it comes
        // at the hero. In other states it goes back to waiting.
        group_member_take_turn(character);
    } else {
        self->waits_for_turn = true;
    }
    hero_contact_registry_add(character);
}
GUEST_SUBSTITUTE(sub_00075A70, update);

}  // namespace

}  // namespace title
