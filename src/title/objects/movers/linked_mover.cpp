// It slides between two places: back and forth with its lift, or only once.
#include "title/objects/movers/linked_mover.h"

#include "title/actors/actor_record.h"
#include "title/objects/movers/sliding_object.h"
#include "title/objects/named_object_properties.h"
#include "title/objects/named_objects.h"
#include "title/scene/scene_frame.h"
#include "title/system/game_state.h"

namespace title {

using Mover = LinkedMoverRecord;

// Slides an object along the straight line between its own first place and that of a far object.
// create reads the properties and fixes both ends, nudge changes the state, and update turns the
// state into progress from 0 to 1 and places the frame. Modes with a lift can reverse at any time,
// while mode once makes a single trip out.
static bool goes_back_and_forth(const Mover& record) {
    return record.mode == Mover::with_lift || record.mode == Mover::with_lift_too;
}

GUEST_FUNCTION(sub_000C3B00, linked_mover_create);
void linked_mover_create(Ptr<ActorRecord> mover) {
    constexpr Number usual_travel_time{0x1FAC6C, 10};  // seconds
    const Ptr<Mover> record = sliding_object_begin<Mover>(mover);
    if (!record) {
        return;
    }
    record->mode = static_cast<s32>(named_object_number(mover, mover_mode_property, Mover::never));
    const f32 seconds = named_object_number(mover, mover_travel_time_property, static_cast<f32>(usual_travel_time));
    // A travel time of 10 seconds at 30 ticks per second gives 300 frames.
    record->travel_frames = seconds * static_cast<f32>(*ticks_per_second);

    const Ptr<char> far_object = named_object_text(mover, mover_far_object_property);
    record->far_object = far_object ? named_object_find(far_object) : nullptr;
    // Both ends are read only here, so moving the far object later does not change the trip.
    // Without a far object that has a frame the mode becomes never, which leaves the state idle,
    // and nudge and update then do nothing.
    if (record->far_object && record->far_object->frame) {
        record->near_end = scene_frame_world(mover->frame).translation();
        record->far_end = scene_frame_world(record->far_object->frame).translation();
    } else {
        record->mode = Mover::never;
    }
    record->state = goes_back_and_forth(*record) ? Mover::at_near_end : Mover::idle;
}

GUEST_FUNCTION(sub_000C3C10, linked_mover_nudge);
void linked_mover_nudge(Ptr<ActorRecord> mover, bool to_far_end) {
    const Ptr<Mover> record = sliding_object_record<Mover>(mover);
    if (!record) {
        return;
    }
    Mover::State& state = record->state;
    // The direction does not matter here. Only idle starts the trip, so a finished mover stays at
    // the far end.
    if (record->mode == Mover::once) {
        if (state == Mover::idle) {
            record->progress = 0;
            state = Mover::on_only_trip;
        }
    } else if (goes_back_and_forth(*record)) {
        // Progress is kept when the mover turns round on its way: at 0.4 it goes back from 0.4. A
        // nudge towards the end where it already is, or is heading, changes nothing.
        if (to_far_end && (state == Mover::travelling_back || state == Mover::at_near_end)) {
            state = Mover::travelling_out;
        } else if (!to_far_end && (state == Mover::travelling_out || state == Mover::at_far_end)) {
            state = Mover::travelling_back;
        }
    }
}

GUEST_FUNCTION(sub_000C3C70, linked_mover_update);
void linked_mover_update(Ptr<ActorRecord> mover) {
    const Ptr<Mover> record = sliding_object_record<Mover>(mover);
    if (!record) {
        return;
    }
    // Without a travel time it stays where it is.
    const f32 step = record->travel_frames > 0 ? 1 / record->travel_frames * sliding_object_steps() : 0;
    f32& progress = record->progress;
    switch (record->state) {
        case Mover::on_only_trip:
            progress += step;
            if (progress >= 1) {
                // The place must be set at once, as no later update moves a finished mover.
                record->state = Mover::finished;
                return scene_frame_place_at(mover->frame, record->far_end);
            }
            break;
        case Mover::travelling_out:
            progress += step;
            if (progress >= 1) {
                // Nothing is placed in this frame. The next update sees at_far_end, sets progress
                // to exactly 1 and so removes the overshoot; the near end works alike.
                record->state = Mover::at_far_end;
                return;
            }
            break;
        case Mover::travelling_back:
            progress -= step;
            if (progress <= 0) {
                record->state = Mover::at_near_end;
                return;
            }
            break;
        case Mover::at_near_end:
            progress = 0;
            return scene_frame_place_at(mover->frame, record->near_end);
        case Mover::at_far_end:
            progress = 1;
            return scene_frame_place_at(mover->frame, record->far_end);
        default:
            return;
    }
    // With x from 100 to 300, a progress of 0.25 gives 150.
    scene_frame_place_at(mover->frame, interpolate(record->near_end, record->far_end, progress));
}

}  // namespace title
