// Gives the throwing character its throws, its reactions to spells and its return to the start.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Places the pool's first object at the thrower's marker object.
void thrower_place_at_marker(Ptr<ActorRecord> thrower, ProjectilePool& pool);

/// Runs the throw: aims at the hero, launches a prop and flies it.
inline constexpr Original<void(Ptr<ActorRecord> thrower, Ptr<ProjectilePool> pool)> thrower_throw_update{0x000C9010};

/// Releases the thrower's props, models and record when its behaviour state ends.
void thrower_destroy(Ptr<ActorRecord> thrower);

/// Fills twelve model slots of an object from twelve fixed model names.
void thrower_load_models(Ptr<ActorRecord> owner, Ptr<CharacterModelSlot> slots);

/// Finds one of the two helpers of an opponent and loads its models; and frees those again.
Ptr<NamedObject> thrower_find_helper(Ptr<ActorRecord> owner, Ptr<char> suffix, Ptr<ThrowerHelperModels>& models);
void thrower_release_helper(Ptr<ThrowerHelperModels> helper);

/// Answers a pending hit of the cutting spell with an animation and uses the hit up.
void thrower_react_to_cutting_spell(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller, Ptr<HeroController> hero);

/// Answers a pending hit of the fire spell once and takes the thrower out of the hero's focus.
inline constexpr Original<void(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller, Ptr<HeroController> hero)>
    thrower_react_to_fire_spell{0x000C9A10};

/// Chooses and plays an animation in each frame and sets the state that goes with it.
inline constexpr Original<void(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller)> thrower_choose_animation{
    0x000C9B60};

/// Tries the companion's strike volumes one by one until one touches the hero.
inline constexpr Original<void(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller)> thrower_strike_hero{0x000C9F10};

/// Turns the thrower by one step towards the hero.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_turn_step{0x000CA140};

/// Advances a timer of random length.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_timer_update{0x000CA2C0};

/// Turns nodes of the thrower's model, found by name, about their upright axis.
inline constexpr Original<void(Ptr<ActorRecord> thrower)> thrower_turn_nodes{0x000CA3E0};

/// Chooses and plays an animation after the range test of one state and sets the next state.
inline constexpr Original<void(Ptr<ActorRecord> thrower, Ptr<PropThrower> controller)> thrower_choose_near_animation{
    0x000CA740};

/// Tells whether the hero is nearer than the thrower's range.
bool thrower_hero_is_in_range(Ptr<PropThrower> controller);

/// Tells whether a running ring of the level's thrower has reached the hero.
bool thrower_ring_touches_hero();

/// Where its hand is, in the world.
Mat4 thrower_hand_place(Ptr<ActorRecord> thrower);

/// Puts the level's thrower back to its start after the hero was knocked down.
void thrower_reset();

inline constexpr Ptr<f32> thrower_timer{0x21887C};       // 30 at the start and after a reset
inline constexpr Ptr<s32> thrower_turn_count{0x33F8B0};  // turning steps from its start

inline constexpr Text helper_model_11_suffix{0x20467C, "h11"};
inline constexpr Text helper_model_10_suffix{0x204688, "h10"};
inline constexpr Text helper_model_9_suffix{0x207C38, "h9"};
inline constexpr Text helper_model_8_suffix{0x207C44, "h8"};
inline constexpr Text helper_model_7_suffix{0x207C50, "h7"};
inline constexpr Text thrower_2_name{0x207CEC, "thrower 2"};
inline constexpr Text thrower_1_name{0x207D10, "thrower 1"};  // the level's thrower has one of two names

}  // namespace title
