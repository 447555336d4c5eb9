// Each effect hangs beside the hero, in the same frame as he.
#include "title/hero/attached_effects.h"

#include "guest/substitute.h"
#include "title/actors/actor_record.h"
#include "title/creatures/opponents/beam_opponent.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/objects/named_object_parts.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/named_effects.h"
#include "title/system/game_state.h"

namespace title {

// Counts users and clears the cached effect and its placed flag when the count goes from 0 to 1. A
// second user, 1 to 2, leaves both as they are. The clearing matters because the update functions
// look an effect up only while its pointer is null.
static void add_user(Ptr<u32> users, Ptr<Ptr<EffectObject>> effect, Ptr<u32> is_placed) {
    if ((*users)++ == 0) {
        *effect = nullptr;
        *is_placed = 0;
    }
}

constexpr Ptr<u32> hero_launch_effect_users{0x3562A0};
constexpr Ptr<Ptr<EffectObject>> hero_launch_effect{held<0x356298>};
constexpr Ptr<u32> hero_launch_effect_is_placed{0x35629C};

GUEST_FUNCTION(sub_0013E280, hero_launch_effect_create);
void hero_launch_effect_create() {
    add_user(hero_launch_effect_users, hero_launch_effect, hero_launch_effect_is_placed);
}

// Only lowers the count; the cached pointer stays until the next first user clears it. Each call
// needs a create before it, as the count is unsigned and is not checked for 0.
GUEST_FUNCTION(sub_0013E2A0, hero_launch_effect_release);
void hero_launch_effect_release() {
    --*hero_launch_effect_users;
}

// The second effect has its own count, pointer and flag, so its users do not affect those of the
// launch effect.
constexpr Ptr<u32> hero_second_effect_users{0x356378};
constexpr Ptr<Ptr<EffectObject>> hero_second_effect{held<0x356370>};
constexpr Ptr<u32> hero_second_effect_is_placed{0x356374};

GUEST_FUNCTION(sub_0013FE50, hero_second_effect_create);
void hero_second_effect_create() {
    add_user(hero_second_effect_users, hero_second_effect, hero_second_effect_is_placed);
}

GUEST_FUNCTION(sub_0013FE70, hero_second_effect_release);
void hero_second_effect_release() {
    --*hero_second_effect_users;
}

// Looks up each of the eight parts by its suffix anew on every call. An owner may lack some of
// them: a part that is not found is skipped and the others are still switched.
GUEST_FUNCTION(sub_000C2490, carried_effects_set_off);
void carried_effects_set_off(Ptr<NamedObject> owner, bool off) {
    for (const Ptr<char> suffix :
         {carried_effect_1_suffix, Text{0x2077A0, "carried 2"}, failed_catch_second_effect_suffix,
          Text{0x207790, "carried 4"}, Text{0x207784, "carried 5"}, Text{0x207774, "carried 6"},
          Text{0x207764, "carried 7"}, carried_effect_8_suffix}) {
        if (const Ptr<NamedObject> part = named_object_find_part(owner, suffix)) {
            effect_object_set_off(part->frame.as<EffectObject>(), off);
        }
    }
}

/// Hangs an effect beside the hero, at this place, and starts it.
static void start_beside_hero(Ptr<EffectObject> effect, const Mat4& placement, u32& is_placed) {
    // Without a hero, or while his frame hangs under no parent, there is nothing to hang the
    // effect beside, and the placed flag stays as it was.
    const Ptr<ParentLink> hero_link = *hero_actor ? (*hero_actor)->frame->parent_link() : nullptr;
    if (!effect || !hero_link) {
        return;
    }
    // The effect may still hang where an earlier call put it, so it leaves that parent before it
    // gets the new one.
    if (const Ptr<ParentLink> link = effect->parent_link()) {
        scene_frame_unlink(link->frame, effect);
    }
    constexpr u32 link_flags = 8;
    scene_frame_attach_as_local(hero_link->frame, effect, link_flags);
    scene_frame_place(effect, placement);
    is_placed = 1;
    // Comes after the placing, so that the effect appears at the new place at once instead of
    // gliding there from the old one.
    scene_frame_skip_blend(effect);
    effect_object_command(effect, EffectCommand::start, 1);
}

GUEST_FUNCTION(sub_0013E2B0, hero_launch_effect_update);
void hero_launch_effect_update(const Mat4& placement) {
    // The lookup is repeated on each call until it finds something; start_beside_hero ignores a
    // null effect.
    if (!*hero_launch_effect) {
        *hero_launch_effect = named_effect_get_fifth();
    }
    start_beside_hero(*hero_launch_effect, placement, *hero_launch_effect_is_placed);
}

/// Only the game knows the name of its effect.
static void update_effect_b(const Mat4& placement) {
    if (!*hero_second_effect) {
        *hero_second_effect = named_effect_find_frame(GuestText("hero")).as<EffectObject>();
    }
    start_beside_hero(*hero_second_effect, placement, *hero_second_effect_is_placed);
}
GUEST_SUBSTITUTE(sub_0013FE80, update_effect_b);

}  // namespace title
