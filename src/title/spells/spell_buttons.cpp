// Carries out what lies on the three spell buttons: spells, things to throw, things to use up, and the flight.
#include "title/spells/spell_buttons.h"

#include <cmath>
#include <cstring>

#include "title/actors/actor_record.h"
#include "title/hero/animations.h"
#include "title/hero/carrying/follower_slot.h"
#include "title/hero/controller.h"
#include "title/hero/update.h"
#include "title/input/active_pad.h"
#include "title/minigames/flight_movement.h"
#include "title/minigames/flight_rider.h"
#include "title/minigames/flight_session.h"
#include "title/models/model_definition.h"
#include "title/progress/item_award.h"
#include "title/progress/progress_block.h"
#include "title/progress/spell_button_content.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/spells/spell_cast_request.h"
#include "title/system/game_state.h"
#include "title/system/hero_state.h"
#include "title/system/player_progress.h"

namespace title {

using Hero = Ptr<ActorRecord>;

// Reads the first spell button that is down and carries out what the player's progress has put on
// it. The dispatcher asks for the press, then uses up an item, empties a vessel, or passes a spell
// on as a cast request. Most outcomes show in the controller: its state is set to the start of an
// action, with the control or item that goes with it. A flight begins as a spell and needs further
// tests of room and place.
GUEST_FUNCTION(sub_0007DF40, hero_spell_button_pressed);
bool hero_spell_button_pressed(u32& action, u32& control, u32& slot) {
    constexpr Ptr<PadControl> controls[] = {first_spell_control, second_spell_control, third_spell_control};
    // The lowest button wins when several are down, and the others are ignored in this call.
    for (u32 i = 0; i < 3; ++i) {
        if (pad_control(controls[i]).press != 0) {
            action = player_progress->spell_buttons[i];
            control = *controls[i];
            slot = i;
            return true;
        }
    }
    // The three results are left unset here, so a caller may read them only after true.
    return false;
}

/// He flies only in one room; his frame hangs on its root.
static bool is_in_flight_room(Hero hero) {
    constexpr Text flight_room_name{0x200C60, "grounds"};
    const Ptr<SceneFrame> room = scene_frame_parent(hero->frame);
    // The whole name must match. A frame without a parent, or a parent without a name, counts as
    // another room.
    return room && room->name && std::strcmp(room->name.get(), flight_room_name.get()) == 0;
}

GUEST_FUNCTION(sub_00085140, hero_spell_button_flight_allowed);
bool hero_spell_button_flight_allowed() {
    const Ptr<ActorRecord> hero = *hero_actor;
    if (!hero || !is_in_flight_room(hero)) {
        return false;
    }
    const auto controller = hero->controller.as<HeroController>();
    // A hero who is already flying passes wherever he is. Otherwise his present place is tested,
    // while start_flight tests a raised one and the surface too, so true here does not promise
    // that a flight will start.
    return controller->state == HeroState::flying ||
           !flight_circuit_is_outside(controller->flight, scene_frame_world(hero->frame));
}

static void start_flight(Hero hero, Ptr<HeroController> controller) {
    constexpr Number rise{0x1FAC10, 50};
    constexpr u32 highest_free_result = 1;
    if (!is_in_flight_room(hero)) {
        return;
    }
    Mat4 place = scene_frame_world(hero->frame);
    // This moves a copy, not the hero: from a height of 10 the test is made at 60, plus the air
    // offset.
    place.translation().y += rise;
    place.translation() += controller->flight.air_offset;
    // The surface is probed only when the place lies within the circuit, and a result of 0 or 1
    // lets him start. If either test fails, the state stays as it was.
    if (!flight_circuit_is_outside(controller->flight, place) &&
        flight_surface_probe(hero, controller, place) <= highest_free_result) {
        hero_animations_select(hero, models_in_flight);
        controller->state = HeroState::start_flying;
    }
}

/// A full vessel is emptied, and he keeps it. Returns whether it was full.
static bool empty_vessel(HeroController& controller, Ptr<f32> fill, Item full, Item empty, u32 slot) {
    constexpr Number tolerance{0x1FAC38, 0.1};
    constexpr f32 is_empty = 1, is_full = 2;
    // The fill is a float that serves as a mark, 1 for empty and 2 for full. With the tolerance
    // 1.95 counts as full and 1.85 does not. A null pointer counts as not full, and nothing has
    // been used up by then.
    if (!fill || !(std::fabs(*fill - is_full) < tolerance)) {
        return false;
    }
    item_use_up(full);
    item_award_unhooked(empty);
    *fill = is_empty;
    // The button held the full vessel, which has just been exchanged for the empty one, so it must
    // not stay there.
    spell_button_clear(slot);
    controller.state = HeroState::start_using_item;
    // Keeps the full item's number, although the item itself is already gone.
    controller.used_item = full;
    return true;
}

static void cast(Hero hero, Ptr<HeroController> controller, u32 spell, u32 control) {
    // Spell and control are cut to one byte, so both must be below 256. The request lives on this
    // stack frame, and its address holds only during the call.
    const SpellCastRequest request{static_cast<u8>(spell), static_cast<u8>(control), 0};
    spell_cast_request(hero, controller, &request);
    // The flight is requested like other spells first; the start comes on top and may still be
    // refused.
    if (spell == Item::flight) {
        start_flight(hero, controller);
    }
}

// Items and spells share one range of numbers on the buttons, which is why a single switch can
// tell them apart. Without a press nothing changes.
GUEST_FUNCTION(sub_000851C0, hero_spell_button_dispatch);
void hero_spell_button_dispatch(Ptr<ActorRecord> hero, Ptr<HeroController> controller) {
    u32 action, control, slot;
    if (!hero_spell_button_pressed(action, control, slot)) {
        return;
    }
    switch (action) {
        case Item::throwable:
            item_use_up(Item::throwable);
            controller->state = HeroState::start_throwing;
            controller->thrown.control = static_cast<u8>(control);
            break;
        case Item::follower:
            // When the follower is not with the hero, the press does nothing and the item is kept.
            if (*follower_phase == FollowerPhase::with_hero) {
                item_use_up(Item::follower);
                controller->state = HeroState::start_throwing_follower;
            }
            break;
        case Item::full_first_vessel:
            // The drain time is set only if the vessel really was full, so pressing with an empty
            // one has no effect.
            if (empty_vessel(*controller, controller->first_vessel_fill, Item::full_first_vessel, Item::first_vessel,
                             slot)) {
                *drain_time = 1;
            }
            break;
        case Item::full_second_vessel:
            empty_vessel(*controller, controller->second_vessel_fill, Item::full_second_vessel, Item::second_vessel,
                         slot);
            break;
        case Spell::unlock:
            // Unlocking does not go through cast: the control and the spell are left in the
            // controller along with the new state.
            controller->state = HeroState::start_unlocking;
            controller->unlock_spell_control = static_cast<u8>(control);
            controller->unlock_spell_request = Spell::unlock;
            break;
        case Item::every_button:
            // This item has no action of its own and casts the knock-back spell with the same
            // control.
            cast(hero, controller, Spell::knock_back, control);
            break;
        default:
            // Any other number is taken for a spell, the flight among them, which reaches
            // start_flight through cast.
            cast(hero, controller, action, control);
            break;
    }
}

}  // namespace title
