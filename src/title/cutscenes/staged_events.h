// What comes once in a staged cutscene, and the steps that several of them take.
#pragma once

#include <initializer_list>

#include "guest/guest.h"
#include "title/effects/commanded_effect.h"
#include "title/records.h"

namespace title {

/// Comes once, when the cutscene's clock has passed its tick.
struct StagedEvent {
    Ptr<b8> mark;  // that it has come
    f64 tick;
    void (*happen)();
};

/// Runs the events of a cutscene in every frame, in the game's order. It knows the ticks: those in the sources are the
/// sample's, and need not rise.
void staged_events_run(std::initializer_list<StagedEvent> events);

/// Tells the effects of these names what to do.
void staged_effects_command(std::initializer_list<Ptr<char>> names, EffectCommand command, f32 rate = 1);

/// Finds an object that has one name in some levels and another in the rest.
Ptr<NamedObject> staged_object_find(Ptr<char> name, Ptr<char> other);

/// Finds a frame below the level's own.
Ptr<SceneFrame> staged_scenery_find(Ptr<char> name);

/// Hangs a new light or effect under a frame; nothing when one of them is null.
void staged_frame_hang(Ptr<SceneFrame> parent, Ptr<SceneFrame> frame, const Mat4& place = identity);

/// Lights the fourteen lamps of the hall.
void staged_hall_lamps_start();

inline constexpr Ptr<b8> hall_lamps_are_lit{0x347006};

}  // namespace title
