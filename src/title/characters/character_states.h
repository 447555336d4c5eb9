// What the characters of four behaviour states share: how their records begin and end.
#pragma once

#include "guest/guest.h"
#include "title/actors/action_record.h"
#include "title/actors/actor_record.h"
#include "title/actors/character_model.h"
#include "title/objects/named_object_properties.h"
#include "title/records.h"
#include "title/script/event_bindings.h"
#include "title/system/heap.h"

namespace title {

/// Record of a character in state alpha, beta, gamma or delta; its size differs by state.
struct ActorStateData {
    u8 unknown_0[960];
};
static_assert(sizeof(ActorStateData) == 960);

inline constexpr Ptr<f32> guard_hit_damage{0x331BDC};  // damage that guarding and pacing characters do to the hero

inline constexpr Ptr<char> guard_volume_name{0x2043E0};    // looked up without any use
inline constexpr Ptr<char> damage_property{0x2043F0};      // what a hit of the character takes off the hero's health
inline constexpr Ptr<char> pace_property{0x204408};        // walking speed of a pacing character
inline constexpr Ptr<char> throw_wait_property{0x204420};  // spread and least time of the wait between throws
inline constexpr Ptr<char> second_extra_model{0x20446C};   // also the third extra model of a standing character
inline constexpr Ptr<char> first_extra_model{0x204474};

/// Gives a character the record with which its state works; null when there is no memory.
template <class Data>
Ptr<Data> character_state_begin(Ptr<ActorRecord> character, Ptr<CurvePath> path) {
    const Ptr<Data> data = heap_new<Data>();
    character->controller = data;
    if (data) {
        data->action.path = path;
        action_record_construct(character, Ptr<ActionRecord>::of(data->action));
        data->health = named_object_get_property(character, health_property).template as<f32>();
    }
    return data;
}

/// Frees that record.
template <class Data>
void character_state_end(Ptr<ActorRecord> character) {
    if (const Ptr<Data> data = character->controller.as<Data>()) {
        character_model_release_body(character, Ptr<ActionRecord>::of(data->action));
        heap_free(data);
    }
}

/// Allocates and fills the state data of a guarding character and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_enter{0x00057AC0};

/// Starts the closing animation that fits the pending message of a guarding character and clears the message.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_start_closing{0x00057B90};

/// Allocates and fills the state data of a throwing character and adds its walker.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_gamma_enter{0x00058D50};

/// Starts the hit or defeat animation of a throwing character and clears its message.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_gamma_start_closing{0x00058E30};

/// Releases the body model, the walker and the state data of states alpha and gamma.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_alpha_gamma_exit{0x00058EB0};

/// Allocates and fills the state data of a character that reacts from a fixed spot and loads its three extra models.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_delta_enter{0x000598F0};

/// Releases the body model, the three extra models and the state data of state delta.
inline constexpr Original<void(Ptr<ActorRecord> character)> character_state_delta_exit{0x00059E70};

}  // namespace title
