// What the characters of several behaviour states share: how their records begin and end.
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

/// Record of a character that guards, paces, throws or performs; each has its own size.
struct ActorStateData {
    u8 unknown_0[960];
};
static_assert(sizeof(ActorStateData) == 960);

/// Gives a character the record with which its state works; null when there is no memory.
template <class Data>
Ptr<Data> character_state_begin(Ptr<ActorRecord> character, Ptr<CurvePath> path) {
    const Ptr<Data> data = heap_new<Data>();
    character->controller = data;
    if (data) {
        data->action.path = path;
        action_record_construct(character, data->action);
        if constexpr (requires { data->health; }) {
            data->health = named_object_get_property(character, health_property).template as<f32>();
        }
    }
    return data;
}

/// Frees the record of a character whose state ends.
template <class Data>
void character_state_end(Ptr<ActorRecord> character) {
    if (const Ptr<Data> data = character->controller.as<Data>()) {
        character_model_release_body(character, data->action);
        character->controller = nullptr;
        heap_free(data);
    }
}

/// Gives a character a walker for the ground over which it may roam, so many units to each side; null without a grid.
Ptr<WalkerRecord> character_state_add_walker(Ptr<ActorRecord> character, f32 range, Ptr<NavGrid> grid);

/// Frees the record and the walker of a guarding or throwing character.
void character_state_end_with_walker(Ptr<ActorRecord> character);

/// Plays how a character reacts to a hit or is defeated.
inline void character_state_play(const ActionRecord& action, CharacterModel model, f32 blend) {
    character_model_play(character_model(action, model), PlayMode::once, blend);
}

inline constexpr Ptr<f32> guard_hit_damage{0x331BDC};  // damage that guarding and pacing characters do to the hero

inline constexpr Text damage_property{0x2043F0, "damage"};   // what a hit of the character takes off the hero's health
inline constexpr Text second_extra_model{0x20446C, "calm"};  // also the third extra model of a standing character
inline constexpr Text first_extra_model{0x204474, "rage"};

}  // namespace title
