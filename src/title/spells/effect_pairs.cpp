// Two effects fly side by side around one way. How they circle it, only the game knows; other titles have the way
// below.
#include "title/spells/effect_pairs.h"

#include <algorithm>

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/cutscenes/staging_state.h"
#include "title/effects/borrowed_effects.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/effects/particles/particle_burst.h"
#include "title/effects/spells/sparkle_ball.h"
#include "title/maths/matrix_builders.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/effect_path.h"
#include "title/spells/effect_spawn.h"
#include "title/spells/named_effects.h"
#include "title/spells/swept_hit_probe.h"
#include "title/system/game_state.h"

namespace title {

static std::span<EffectPairSlot> all_pairs() {
    return effect_pair_slots;
}

GUEST_FUNCTION(sub_000ECF30, effect_pair_init);
// Drops the pointers without giving the effects back, so no pair may be in flight when this runs.
void effect_pair_init() {
    effect_spawn_add_user();
    for (EffectPairSlot& pair : all_pairs()) {
        pair.first_effect = pair.second_effect = nullptr;
        pair.state = EffectSlotState::ready;
    }
}

GUEST_FUNCTION(sub_000ECEA0, effect_pair_place_frame);
void effect_pair_place_frame(Ptr<SceneFrame> frame, const Mat4& base, f32 distance, f32 angle) {
    constexpr Number unit{0x204898, 0.125};
    Mat4 ahead = identity, turn = identity;
    ahead.translation().z = static_cast<f32>(distance * unit);
    mat4_rotate_x(turn, angle);
    scene_frame_place(frame, ahead * turn * base);
}

// ---- For images without the game's own code ----

static EffectControllerSlot& flight_of(EffectPairSlot& pair) {
    // Both layouts agree only in the first 120 bytes. Behind them home and effect would overlap
    // the two homes, and state would overlap first_effect, so pass this only to routines that keep
    // to the path fields.
    return *Ptr<EffectPairSlot>::of(pair).as<EffectControllerSlot>();
}

// Opposite angles put the two effects as mirror images on both sides of the path, which itself
// runs between them.
static void place(const EffectPairSlot& pair, const Mat4& base) {
    constexpr f32 distance = 200;
    effect_pair_place_frame(pair.first_effect, base, distance, pair.angle);
    effect_pair_place_frame(pair.second_effect, base, distance, -pair.angle);
}

// Also serves a launch that got just one of its two effects, hence the test for null. It does not
// restore scene parents; update does that first.
static void give_back(EffectPairSlot& pair) {
    for (const Ptr<EffectObject> effect : {pair.first_effect, pair.second_effect}) {
        if (effect) {
            named_effect_return(effect);
        }
    }
    pair.first_effect = pair.second_effect = nullptr;
    pair.state = EffectSlotState::ready;
}

// The strength and its switch are ignored here, so all pairs fly with the same intensity.
static void launch(Ptr<SceneFrame> caster, const Mat4* offset, f32, bool, AnyCallback hit_routine, u32 hit_argument,
                   f32 speed) {
    constexpr f32 intensity = 0.6f, start_rate = 0.2f, range = 500, tilt = 0.3f;
    const auto pairs = all_pairs();
    const auto pair = std::ranges::find(pairs, EffectSlotState::ready, &EffectPairSlot::state);
    // Without a ready slot it leaves before anything is borrowed, so there is nothing to undo.
    if (pair == pairs.end()) {
        return;
    }
    pair->first_effect = named_effect_borrow(0);
    pair->second_effect = named_effect_borrow(0);
    if (!pair->first_effect || !pair->second_effect) {
        return give_back(*pair);
    }
    // In a staged cutscene no target is given, and effect_spawn_launch then looks for one in the
    // focus. A set aim_point_owner goes before either.
    const Ptr<ActorRecord> target = *staged_cutscene_user_count ? nullptr : *hero_actor;
    // Has to come before the matrix is read, because it fills in the start, directions and
    // travelled way from which the path is worked out.
    effect_spawn_launch(caster, flight_of(*pair), offset, target, hit_routine, hit_argument, speed,
                        EffectControllerSlot::homing, range);
    pair->angle = tilt;
    Mat4 base;
    effect_path_get_matrix(flight_of(*pair), base);
    // Both are borrowed at the middle of the path and moved apart by place afterwards. The homes
    // are needed again when the pair has ended.
    pair->homes[0] = effect_borrow(pair->first_effect, base);
    pair->homes[1] = effect_borrow(pair->second_effect, base);
    place(*pair, base);
    for (const Ptr<EffectObject> effect : {pair->first_effect, pair->second_effect}) {
        sparkle_ball_set_intensity(effect.as<SparkleBall>(), intensity);
        scene_frame_skip_blend(effect);
        effect_object_command(effect, EffectCommand::start, start_rate);
    }
    pair->state = EffectSlotState::active;
}
GUEST_SUBSTITUTE(sub_000ECF70, launch);

static void fly(EffectPairSlot& pair) {
    constexpr f32 end_rate = 0.5f;
    EffectControllerSlot& flight = flight_of(pair);
    Mat4 before, base;
    // Taken before the step, so that the probe sweeps the whole way of this frame.
    effect_path_get_matrix(flight, before);
    effect_path_step(flight);
    effect_path_get_matrix(flight, base);
    place(pair, base);
    // One probe stands for the pair. It runs along the middle of the path, not through the places
    // of the two effects.
    const bool has_struck =
        swept_hit_probe_run(pair.first_effect, before.translation(), base.translation(), nullptr, 0);
    // The length is fixed at launch, even if the target moves. For a way of 500 at speed 1 the
    // pair ends in its 13th frame, at 520.
    if (has_struck || flight.travelled >= flight.path_length) {
        particle_burst_request(base.translation(), {1, 1, 1, 1}, {1, 0.8f, 0.4f, 1});
        effect_object_command(pair.first_effect, EffectCommand::stop, end_rate);
        effect_object_command(pair.second_effect, EffectCommand::stop, end_rate);
        pair.state = EffectSlotState::ending;
    }
}

static void update() {
    for (EffectPairSlot& pair : all_pairs()) {
        if (pair.state == EffectSlotState::active) {
            // The slot is freed only when both effects are idle, since it is the one place that
            // holds their homes.
            fly(pair);
        } else if (pair.state == EffectSlotState::ending &&
                   effect_object_get_state(pair.first_effect) == EffectState::idle &&
                   effect_object_get_state(pair.second_effect) == EffectState::idle) {
            // Back below their parents first: give_back clears the pointers and makes the slot
            // ready.
            effect_give_back(pair.first_effect, pair.homes[0]);
            effect_give_back(pair.second_effect, pair.homes[1]);
            give_back(pair);
        }
    }
}
GUEST_SUBSTITUTE(sub_000ED150, update);

}  // namespace title
