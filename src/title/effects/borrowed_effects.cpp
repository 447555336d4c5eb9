// The effects belong to the level, which made them ready; here they are only lent.
#include "title/effects/borrowed_effects.h"

#include <algorithm>

#include "title/actors/actor_record.h"
#include "title/effects/commanded_effect.h"
#include "title/effects/effect_list.h"
#include "title/rooms/room_table.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/named_effects.h"
#include "title/system/game_state.h"

namespace title {

// Plays existing effects at other places by hanging their frames under another parent for a while.
// Collect and follower effects live in two sets of three slots: an update finds their effects by
// name, a play takes the first ready slot, notes the former parent and sends a command, and a
// later update puts the effect back once it is idle. After an init the slots are empty, so nothing
// plays until an update has run. The hero-placed effect and the pair have no slots; they count
// their users and stay where they were last started.
Ptr<SceneFrame> hero_surroundings() {
    return *hero_actor ? scene_frame_parent((*hero_actor)->frame) : nullptr;
}

// The old parent is read before the unlinking, because the caller needs it for effect_give_back.
// Whoever drops the result cannot put the effect back.
Ptr<SceneFrame> effect_borrow_for(Ptr<SceneFrame> parent, Ptr<SceneFrame> effect, const Mat4& place) {
    constexpr u32 link_flags = SceneLink::is_visitor;
    const Ptr<SceneFrame> home = scene_frame_parent(effect);
    if (home) {
        scene_frame_unlink(home, effect);
    }
    if (parent) {
        scene_frame_attach_as_local(parent, effect, link_flags);
    }
    scene_frame_place(effect, place);
    // Comes after the placing, so that the effect shows at its new place at once instead of
    // blending over from the old one.
    scene_frame_skip_blend(effect);
    return home;
}

Ptr<SceneFrame> effect_borrow(Ptr<SceneFrame> effect, const Mat4& place) {
    return effect_borrow_for(hero_surroundings(), effect, place);
}

void effect_give_back(Ptr<SceneFrame> effect, Ptr<SceneFrame> home) {
    if (!home) {
        return;
    }
    if (const Ptr<SceneFrame> parent = scene_frame_parent(effect)) {
        scene_frame_unlink(parent, effect);
    }
    // Flags of 0 hang it as an ordinary child again, no longer as the visitor that
    // effect_borrow_for made of it.
    scene_frame_attach(home, effect, 0);
}

namespace {

/// What is known of the class of the two effects that take turns.
struct PairedEffect : CommandedEffect {
    u8 unknown_272[132];
    f32 value;
};
// Guards the offset of the value: 272 + 132 = 404, and its four bytes end at 408.
static_assert(sizeof(PairedEffect) == 408);

using Slots = std::span<ReusableEffectSlot>;

// The updates walk slots and names side by side, so each set needs as many slots as its list has
// names.
constexpr Array<ReusableEffectSlot, 3> collect_effects{held<0x34372C>};
constexpr Array<ReusableEffectSlot, 3> follower_effects{held<0x347100>};

Slots all_collect_effects() {
    return collect_effects;
}
Slots all_follower_effects() {
    return follower_effects;
}

// Assigning the whole slot also clears its home, effect and timer. With a null effect the slot is
// passed over by play until find_effect has filled it.
void make_ready(Slots slots) {
    for (ReusableEffectSlot& slot : slots) {
        slot = {.state = EffectSlotState::ready};
    }
}

/// Levels load their effects in their own time.
void find_effect(Ptr<EffectObject>& effect, Ptr<char> name) {
    if (!effect) {
        effect = named_effect_find_frame(name).as<EffectObject>();
    }
}

/// The same for a slot, whose former effect may have gone with its level while it played.
void find_effect(ReusableEffectSlot& slot, Ptr<char> name) {
    if (!slot.effect) {
        // Reset even if the search below finds nothing. A slot left active or ending with a null
        // effect would have the updates command or query that null effect.
        slot.state = EffectSlotState::ready;
        find_effect(slot.effect, name);
    }
}

void play(Slots slots, Ptr<SceneFrame> parent, const Vec3& position, EffectCommand command, EffectSlotState state) {
    const auto slot = std::ranges::find_if(slots, [](const ReusableEffectSlot& candidate) {
        return candidate.effect && candidate.state == EffectSlotState::ready;
    });
    // With all slots busy or no parent the request is dropped; nothing is queued or cut short.
    if (slot == slots.end() || !parent) {
        return;
    }
    Mat4 place = identity;
    place.translation() = position;
    // The home must be kept before the state changes, since return_finished relies on it once the
    // slot is ending.
    slot->home = effect_borrow_for(parent, slot->effect, place);
    effect_object_command(slot->effect, command, 1);
    slot->state = state;
    slot->timer = 0;
}

// Needs both conditions: an effect can be idle only for good once its slot is ending. A slot
// without a home becomes ready too, though its effect then stays where it hangs.
void return_finished(ReusableEffectSlot& slot) {
    if (slot.state == EffectSlotState::ending && effect_object_get_state(slot.effect) == EffectState::idle) {
        effect_give_back(slot.effect, slot.home);
        slot.state = EffectSlotState::ready;
    }
}

/// Moves an effect beside the hero, where it stays from then on, and starts it.
void restart(Ptr<EffectObject> effect, u32& is_placed, const Mat4& matrix) {
    // The former parent is not kept, so nothing here gives the effect back; the next start simply
    // moves it on.
    effect_borrow(effect, matrix);
    is_placed = 1;
    effect_object_command(effect, EffectCommand::start, 1);
}

}  // namespace

// ---- Where an item was collected ----

GUEST_FUNCTION(sub_000E12B0, collect_effect_init);
void collect_effect_init() {
    make_ready(all_collect_effects());
}

GUEST_FUNCTION(sub_000E12E0, collect_effect_play);
void collect_effect_play(const Vec3& position) {
    play(all_collect_effects(), hero_surroundings(), position, EffectCommand::start, EffectSlotState::active);
}

GUEST_FUNCTION(sub_000E13C0, collect_effect_update);
void collect_effect_update() {
    constexpr f32 play_time = 0.5f;  // seconds
    const Ptr<char>* name = collect_effect_names;
    for (ReusableEffectSlot& slot : all_collect_effects()) {
        find_effect(slot, *name++);
        if (slot.state == EffectSlotState::active) {
            slot.timer += *frame_duration;
            // The timer starts at 0 in play. With frames of 0.2 seconds it reaches 0.2, 0.4 and
            // 0.6, so the third update sends the stop.
            if (slot.timer > play_time) {
                effect_object_command(slot.effect, EffectCommand::stop, 1);
                slot.state = EffectSlotState::ending;
            }
        }
        // Runs in the same pass as the stop, so an effect that is idle at once is returned without
        // waiting a frame.
        return_finished(slot);
    }
}

// ---- Beside something else ----

GUEST_FUNCTION(sub_000E4CC0, follower_effect_init);
void follower_effect_init() {
    make_ready(all_follower_effects());
}

GUEST_FUNCTION(sub_000E4CF0, follower_effect_play);
void follower_effect_play(Ptr<SceneFrame> owner, const Vec3& position, bool second_start) {
    const Ptr<RoomRecord> room = room_find_by_frame(owner);
    // The slot starts out as ending, because no timer stops this effect: the update only waits
    // until it is idle. An owner without a room gives a null parent, and nothing plays.
    play(all_follower_effects(), room ? room->frame : nullptr, position,
         second_start ? EffectCommand::hold : EffectCommand::start, EffectSlotState::ending);
}

GUEST_FUNCTION(sub_000E4DE0, follower_effect_update);
void follower_effect_update() {
    const Ptr<char>* name = follower_effect_names;
    for (ReusableEffectSlot& slot : all_follower_effects()) {
        find_effect(slot, *name++);
        return_finished(slot);
    }
}

// ---- Where the hero is ----

constexpr Ptr<u32> hero_placed_effect_users{0x346FF0};
constexpr Ptr<Ptr<EffectObject>> hero_placed_effect{held<0x346FE8>};  // null until it is found by name
constexpr Ptr<u32> hero_placed_effect_is_attached{0x346FEC};          // it hangs under the hero's parent

GUEST_FUNCTION(sub_000E2260, hero_placed_effect_add_user);
void hero_placed_effect_add_user() {
    // Only the step from 0 to 1 clears the pointer, so the next play searches by name again. A
    // second user, from 1 to 2, leaves a playing effect alone.
    if ((*hero_placed_effect_users)++ == 0) {
        *hero_placed_effect = nullptr;
        *hero_placed_effect_is_attached = 0;
    }
}

GUEST_FUNCTION(sub_000E2280, hero_placed_effect_remove_user);
void hero_placed_effect_remove_user() {
    // Only counts; the effect is neither stopped nor moved. Each call must match an earlier add,
    // or the unsigned count wraps below 0 and the next first user clears nothing.
    --*hero_placed_effect_users;
}

GUEST_FUNCTION(sub_000E2290, hero_placed_effect_play);
void hero_placed_effect_play(const Mat4& matrix) {
    // If the name is not found, this call does nothing and the next one searches again.
    find_effect(*hero_placed_effect, Text{0x20A0B8, "hero spot"});
    if (*hero_placed_effect) {
        restart(*hero_placed_effect, *hero_placed_effect_is_attached, matrix);
    }
}

// ---- Two in turn ----

constexpr Ptr<u32> effect_pair_users{0x34A224};
constexpr Ptr<u32> next_effect_pair_entry{0x34A210};  // 0 or 1

/// Two entries: the effect, and 1 while it hangs under the hero's parent.
constexpr Array<EffectPairEntry, 2> effect_pair{held<0x34A214>};

GUEST_FUNCTION(sub_000EA300, effect_pair_add_user);
void effect_pair_add_user() {
    if ((*effect_pair_users)++ == 0) {
        *next_effect_pair_entry = 0;
        std::ranges::fill(effect_pair, EffectPairEntry{});
    }
}

GUEST_FUNCTION(sub_000EA330, effect_pair_remove_user);
void effect_pair_remove_user() {
    --*effect_pair_users;
}

GUEST_FUNCTION(sub_000EA340, effect_pair_play);
void effect_pair_play(const Mat4& matrix, f32 value) {
    find_effect(effect_pair[0].effect, Text{0x20AC7C, "pair 1"});
    find_effect(effect_pair[1].effect, Text{0x20AC6C, "pair 2"});
    // The turn passes on even when this entry has no effect, so the index runs 0, 1, 0 and a
    // missing effect costs only its own turns.
    EffectPairEntry& entry = effect_pair[*next_effect_pair_entry];
    *next_effect_pair_entry = 1 - *next_effect_pair_entry;
    if (entry.effect) {
        // Set before the start command, so that the effect already has its value when it begins.
        entry.effect.as<PairedEffect>()->value = value;
        restart(entry.effect, entry.is_placed, matrix);
    }
}

}  // namespace title
