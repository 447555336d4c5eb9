// How the three floating objects move, where the game's own code is missing.
//
// Each bobs in its place until a script starts them. Then they rise, circle their middle, and each comes down in the
// place of the next.
#include <array>
#include <cmath>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/collision/collision_geometry.h"
#include "title/collision/oriented_box_overlap.h"
#include "title/effects/commanded_effect.h"
#include "title/hero/controller.h"
#include "title/maths/angles.h"
#include "title/maths/planar_maths.h"
#include "title/maths/scalar_math.h"
#include "title/models/multi_part_model.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/sound/object_sound.h"
#include "title/special_levels/circling_objects.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"

namespace title {

namespace {

/// Finds the middle of the three places and how far the slot's own is from it.
void derive_placement(Ptr<CirclingObject> slot) {
    Vec3 sum{};
    for (const CirclingObject& other : circling_objects) {
        sum += other.place.translation();
    }
    const Vec3& place = slot->place.translation();
    slot->centre = sum * (1.0f / circling_objects.size());
    slot->height = place.y;
    // Only the horizontal distance counts: a place 3 and 4 away from the middle along x and z
    // gives 5. First and last reach are equal here, so swing keeps this radius unless one of them
    // is changed.
    slot->first_reach = slot->last_reach = slot->reach =
        static_cast<f32>(length(Vec2{place.x - slot->centre.x, place.z - slot->centre.z}));
    // hover takes this up when its period ends, not at once.
    slot->start_is_requested = true;
}
GUEST_SUBSTITUTE(sub_000D4C50, derive_placement);

/// Takes the places from where the objects stand, once all of them are there.
void gather() {
    if (*circling_centre_is_known) {
        return;
    }
    Vec3 sum{};
    for (CirclingObject& slot : circling_objects) {
        // One object that is absent or not yet placed puts off the whole step to the next update.
        // Slots already gone through do no harm, since the next try reads their places again.
        if (!slot.object || !(slot.object->flags & NamedObject::placed)) {
            return;
        }
        slot.place = scene_frame_world(slot.object->frame);
        // Sums the objects' own centres, carried into the world, and not the origins of their
        // frames.
        sum += transform(slot.object->centre, slot.place);
    }
    for (CirclingObject& slot : circling_objects) {
        slot.centre = sum * (1.0f / circling_objects.size());
    }
    *circling_centre_is_known = true;
}

/// Where the swing has taken the object, which turns with its way.
Mat4 swung_place(const CirclingObject& slot) {
    Mat4 place = slot.place;
    Vec3& position = place.translation();
    // Made one unit long and then scaled by reach, the arm keeps its direction while the distance
    // can change. An offset of 3 and 4 becomes 0.6 and 0.8, and a reach of 5 restores it.
    Vec2 arm{position.x - slot.centre.x, position.z - slot.centre.z};
    planar_normalise(arm);
    position = {slot.centre.x + arm.x * slot.reach, position.y + slot.rise, slot.centre.z + arm.y * slot.reach};
    // Turns about the upright axis through the middle, so the object moves along the circle and
    // its heading turns by the same angle. It must come after the new position is set, or the turn
    // would act on the old one.
    collision_geometry_turn_matrix(place, {0, 1, 0, slot.turn}, &slot.centre);
    return place;
}

void move_object(const CirclingObject& slot, const Mat4& place) {
    scene_frame_place(slot.object->frame, place);
}

void hover(CirclingObject& slot) {
    constexpr f32 period = 2;  // seconds
    constexpr Number height{0x204FAC, 2.5};
    slot.idle_time += *frame_duration;
    if (slot.idle_time > period) {
        // The swing waits for the end of a period because the sine is back at 0 there. With
        // idle_time set to 0 the object leaves from exactly its place, without a jump.
        if (slot.start_is_requested) {
            slot.state = CirclingObject::swinging;
            slot.start_is_requested = false;
            slot.idle_time = 0;
        } else {
            // Subtracting keeps the overshoot, so the bob stays even: 2.01 goes on as 0.01.
            slot.idle_time -= period;
        }
    }
    Mat4 place = slot.place;
    f32& y = place.translation().y;
    // The sine runs through one full wave in two seconds: 2.5 up at 0.5 seconds, level at 1 and
    // 2.5 down at 1.5.
    y = static_cast<f32>(y + math_sine(slot.idle_time * half_turn) * height);
    move_object(slot, place);
}

void swing(CirclingObject& slot) {
    constexpr Number rise_speed{0x1FABB8, 100}, braking{0x1FABD0, 50}, high{0x1FABA8, 200}, spread_time{0x204FAC, 2.5},
        spread_rate{0x1FB5EC, 0.4}, turn_scale{0x2050A4, 0.7853982};
    constexpr f32 rise_time = 2, turn_start = 1, whole_time = 6;  // seconds
    constexpr Number circling_turn_speed{0x2099F4, 0.5};          // in the curve of a slot's turn, which is not known
    constexpr Number circling_turn_growth{0x2099F0, 0.5};         // in the curve of a slot's turn, which is not known
    const f32 t = slot.state_time += *frame_duration;
    // Steady for two seconds up to 200, then slowing for one second. The second curve begins at
    // 200 with the same speed of 100 and ends at 200 + 1 * (100 - 50) = 250 with speed 0, so
    // neither join shows. Afterwards the last value stays.
    if (const f32 u = t - rise_time; u < 0) {
        slot.rise = t * rise_speed;
    } else if (u < 1) {
        slot.rise = u * (rise_speed - u * braking) + high;
    }
    // The rate of 0.4 is one over the 2.5 seconds of spreading, so the share reaches 1 just as
    // last_reach takes over; at 1.25 seconds it is one half.
    slot.reach =
        t >= spread_time ? slot.last_reach : slot.first_reach + (slot.last_reach - slot.first_reach) * t * spread_rate;
    const f32 turning = std::max(t - turn_start, 0.0f);
    // The turn speeds up with time: an eighth of a turn at 2 seconds, and 1.875 turns at 6. The
    // remainder leaves 0.875 of a turn, so come_down has less than one full turn to undo.
    slot.turn =
        std::fmod(turning * (circling_turn_speed + turning * circling_turn_growth) * turn_scale, f64{full_turn});
    move_object(slot, swung_place(slot));
    if (t > whole_time) {
        slot.state = CirclingObject::returning;
        slot.turn_speed = circling_turn_speed;
        slot.return_progress = 0;
        // The return counts its rest on the same clock; without the reset it would leave the
        // circle at once. Turn, rise and reach stay as they are, because come_down starts from
        // them.
        slot.state_time = 0;
        if (*circling_effect) {
            effect_object_command(*circling_effect, EffectCommand::stop, 1);
        }
    }
}

void come_down(CirclingObject& slot) {
    constexpr f32 rest = 0.5f;  // seconds before it leaves the circle
    slot.state_time += *frame_duration;
    // Progress grows by one per second after the rest, so the whole return takes about 1.5
    // seconds.
    if (slot.state_time > rest) {
        slot.return_progress += *frame_duration;
    }
    if (slot.return_progress <= 1) {
        const f32 rest_of_turn = slot.turn * (1 - slot.return_progress);
        Mat4 place = slot.place;
        // Only the heading matters here, as the position is overwritten next. It unwinds in step
        // with the way: at a progress of 0.25, three quarters of the turn are left.
        collision_geometry_turn_matrix(place, {0, 1, 0, rest_of_turn}, nullptr);
        // swung_place still gives the point where the circle ended, since the swing's values no
        // longer change. The path from there to the next slot's place is a straight line.
        place.translation() =
            interpolate(swung_place(slot).translation(), slot.next_place.translation(), slot.return_progress);
        return move_object(slot, place);
    }
    slot.return_progress = 1;
    slot.state = CirclingObject::idle;
    slot.state_time = 0;
    // The slot now belongs to the new place, while next_place stays the same until
    // circling_objects_start chains the slots again. idle_time has been 0 since the swing began,
    // so hover continues from here without a jump.
    slot.place = slot.next_place;
    *circling_phase = CirclingPhase::one_has_returned;
    move_object(slot, slot.place);
}

void step(Ptr<CirclingObject> slot) {
    if (!slot->object || !slot->object->frame) {
        return;
    }
    switch (slot->state) {
        case CirclingObject::idle:
            return hover(*slot);
        case CirclingObject::swinging:
            return swing(*slot);
        case CirclingObject::returning:
            return come_down(*slot);
    }
}
GUEST_SUBSTITUTE(sub_000D4F00, step);

/// One of the two objects that can catch the hero.
struct Watched {
    Ptr<ActorRecord> object;
    Ptr<ObjectSound> sound, rise_sound;
    Ptr<u32> is_started;
};

void sound_with_animation(const Watched& watched, f32& frame_before) {
    constexpr Number first_frame{0x1FD058, 40}, last_frame{0x1FABB8, 100};
    const f32 frame = static_cast<f32>(multi_part_model_get_frame(watched.object->models.last_played));
    if (frame > frame_before && !*watched.is_started) {
        object_sound_attach(watched.rise_sound);
        *watched.is_started = 1;
    } else if (*watched.is_started && frame > first_frame && frame < last_frame) {
        // A sound that is still playing is left alone instead of being attached again.
        if (!object_sound_is_playing(watched.sound)) {
            object_sound_attach(watched.sound);
        }
        *watched.is_started = 0;
    }
    frame_before = frame;
}

/// Whether the boxes around two bodies overlap.
bool touch(const ActorRecord& a, const ActorRecord& b) {
    return a.frame && b.frame &&
           oriented_box_overlap_test(a.volume.half_extents, actor_body_place(b) * rigid_inverse(actor_body_place(a)),
                                     b.volume.half_extents);
}

/// Lets the watched objects catch the hero, and lets go of him.
void watch_hero(const std::array<Watched, 2>& all) {
    constexpr Number held_frame{0x1FABB8, 100};
    const HeroState state = hero_controller_get()->state;
    // Numbers 1 and 2 stand for entries 0 and 1, and 0 gives null. The pause lambda reads the
    // catcher, so it may be called only after the tests for null below.
    const Ptr<ActorRecord> catcher = *hero_catcher ? all[*hero_catcher - 1u].object : nullptr;
    const auto pause = [&](bool on) { multi_part_def_pause(catcher->models, on); };
    // The catcher's animation runs on past frame 100 before it is frozen, and stays so while the
    // hero hangs.
    if (catcher && state == HeroState::hanging &&
        multi_part_model_get_frame(catcher->models.last_played) > held_frame) {
        pause(true);
    } else if (catcher && *catcher_lets_go && state == HeroState::at_wall) {
        pause(false);
        *hero_catcher = 0;
    }
    // No new catch is looked for while he hangs or begins to, so hero_catcher keeps naming the one
    // that holds him.
    if (state == HeroState::start_hanging || state == HeroState::hanging) {
        return;
    }
    for (u8 number = 1; const Watched& watched : all) {
        // When both touch him in the same update, the second one wins, as it overwrites the
        // number.
        if (watched.object && watched.object->models.last_played && touch(*watched.object, **hero_actor)) {
            (*hero_actor)->message.is_pending = true;
            *hero_catcher = number;
        }
        ++number;
    }
}

void update() {
    // Has to come before the steps, which move the very frames whose places it takes.
    gather();
    for (int i = 0; i < circling_objects.size(); ++i) {
        circling_object_step(circling_objects + i);
    }
    // Kept between updates, since sound_with_animation tells by the last frame whether the
    // animation has moved on.
    static std::array<f32, 2> frames_before;
    const std::array<Watched, 2> all{{{*first_catcher, *first_sound, *first_rise_sound, first_sound_is_started},
                                      {*second_catcher, *second_sound, *second_rise_sound, second_sound_is_started}}};
    for (u32 i = 0; i < all.size(); ++i) {
        const Watched& watched = all[i];
        // An object that holds the hero is skipped here: entry 0 is silent for number 1, entry 1
        // for number 2.
        if (watched.object && watched.object->models.last_played && *hero_catcher != i + 1 && watched.sound &&
            watched.rise_sound) {
            sound_with_animation(watched, frames_before[i]);
        }
    }
    if (*hero_actor && (*hero_actor)->controller) {
        watch_hero(all);
    }
}
GUEST_SUBSTITUTE(sub_000D5770, update);

}  // namespace

}  // namespace title
