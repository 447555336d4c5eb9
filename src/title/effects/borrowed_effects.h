// Plays effects of the level at other places and puts them back when they have finished.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

namespace EffectSlotStates {
/// What a slot does with its effect, which is used again and again.
enum EffectSlotState : u32 {
    ready = 1,
    active = 2,  // it flies, or plays for a time
    ending = 3,
};
}  // namespace EffectSlotStates
using EffectSlotStates::EffectSlotState;

/// One of two effects that take turns.
struct EffectPairEntry {
    Ptr<EffectObject> effect;  // null until it is found by name
    u32 is_placed;             // it hangs under the hero's parent
};
static_assert(sizeof(EffectPairEntry) == 8);

/// Ready-made effect that is played where something happens.
struct ReusableEffectSlot {
    Ptr<SceneFrame> home;      // parent to which the effect returns; null when it had none
    Ptr<EffectObject> effect;  // null until it is found by name
    EffectSlotState state;
    f32 timer;  // seconds since the start; only of collect effects
};
static_assert(sizeof(ReusableEffectSlot) == 16);

inline constexpr Ptr<char> collect_effect_names[] = {Text{0x20A06C, "collect 1"}, Text{0x20A080, "collect 2"},
                                                     Text{0x20A094, "collect 3"}};
inline constexpr Ptr<char> follower_effect_names[] = {Text{0x20A7CC, "follower 1"}, Text{0x20A7DC, "follower 2"},
                                                      Text{0x20A7EC, "follower 3"}};

/// Hangs an effect of the level beside the hero and puts it there at once. Returns what it hung on before, or null.
Ptr<SceneFrame> effect_borrow(Ptr<SceneFrame> effect, const Mat4& place);
/// The same below any parent; without one the effect hangs on nothing.
Ptr<SceneFrame> effect_borrow_for(Ptr<SceneFrame> parent, Ptr<SceneFrame> effect, const Mat4& place);
/// Hangs it where it belongs again, and lets it stay where it is. Without a home it hangs where it hangs.
void effect_give_back(Ptr<SceneFrame> effect, Ptr<SceneFrame> home);

/// What the hero's own frame hangs on, as his neighbours do; null without him.
Ptr<SceneFrame> hero_surroundings();

/// The effect of what is collected can play three times at once.
void collect_effect_init();

/// Plays it at a place, unless it plays three times already.
void collect_effect_play(const Vec3& position);

/// Ends collect effects when their time is up and puts finished ones back under their own parents.
void collect_effect_update();

/// The effect that the hero sets down is there as long as somebody uses it.
void hero_placed_effect_add_user();

/// Drops a user of the hero-placed effect.
void hero_placed_effect_remove_user();

/// Moves the one hero-placed effect to a place in the hero's room and starts it.
void hero_placed_effect_play(const Mat4& matrix);

/// The effect of the follower can play three times at once.
void follower_effect_init();

/// Plays the effect in the owner's room, unless all three are busy. With `second_start` it holds on until it is ended.
void follower_effect_play(Ptr<SceneFrame> owner, const Vec3& position, bool second_start);

/// Puts finished follower effects back under their own parents.
void follower_effect_update();

/// The two effects that take turns are there as long as somebody uses them.
void effect_pair_add_user();
void effect_pair_remove_user();

/// Gives the value to one of two effects, which take turns, and starts it at a place.
void effect_pair_play(const Mat4& matrix, f32 value);

}  // namespace title
