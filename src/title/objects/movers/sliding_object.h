// What lifts, linked movers and falling objects share: where their records hang, and how far they move in a frame.
#pragma once

#include "guest/guest.h"
#include "title/actors/actor_record.h"
#include "title/records.h"
#include "title/scene/scene_frame.h"
#include "title/scene/scene_frame_placement.h"
#include "title/system/game_state.h"
#include "title/system/heap.h"

namespace title {

/// The record of such an object, which hangs where creatures have their grid; null without one.
template <class Record>
Ptr<Record> sliding_object_record(Ptr<ActorRecord> object) {
    return object ? object->state_grid.as<Record>() : nullptr;
}

/// Gives an object its record; null when there is no memory.
template <class Record>
Ptr<Record> sliding_object_begin(Ptr<ActorRecord> object) {
    const Ptr<Record> record = heap_new<Record>();
    object->state_grid = record.template as<NavGrid>();
    if (record) {
        record->former_controller = object->controller;
    }
    return record;
}

/// The measure of their speeds: steps of the game in a frame.
inline f32 sliding_object_steps() {
    return static_cast<f32>(*ticks_per_second) * f32{*frame_duration};
}

}  // namespace title
