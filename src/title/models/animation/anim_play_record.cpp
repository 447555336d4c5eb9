// What all clips share: how the time that has passed becomes a frame of the animation.
#include "title/models/animation/anim_play_record.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/node_attachment.h"
#include "title/models/animation/packed_track.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/track_player.h"
#include "title/models/animation/value_table.h"
#include "title/system/frame_clock.h"

namespace title {

namespace {

// Works out the frame of a clip from the clock each time it is asked for, so nothing has to be
// advanced from frame to frame. While a clip plays, its anchor gives the number of frames played,
// and the play mode turns that into a place between the first and the last frame; setting a frame
// goes the same way in reverse. With a rate of 0 or a stopped clip the anchor is a frame count or
// a frame, not a time, so code that shifts it must check both first. Starting a clip links it into
// its object's list, whose first entry is the current clip; the calls for an object need one
// there.
Ptr<AnimPlayRecord> current_clip(Ptr<TypedObject> object) {
    return object->head.next->owner.as<AnimPlayRecord>();
}

// A paused clip sees the time at which it was paused, which freezes all that is computed from it.
f64 clock_of(const AnimPlayRecord& record) {
    return record.pause_time > 0 ? record.pause_time : *frame_clock_seconds;
}

// Counts steps, not frames: 10 to 20 gives 10. A last frame before the first one gives 0, not a
// huge unsigned number.
u32 span_of(const AnimPlayRecord& record) {
    return std::max(record.last_frame, record.first_frame) - record.first_frame;
}

/// How many frames the clip has played since its start, after `offset` more.
f64 get_played(const AnimPlayRecord& record, f32 offset) {
    // At rate 30 with anchor 2.0 and the clock at 2.5, 15 frames have been played. A rate of 0
    // would lose the count in the product, so the anchor holds the count itself.
    const f64 frames = record.rate == 0 ? record.anchor : (clock_of(record) - record.anchor) * record.rate;
    const bool plays_once = record.play_mode == PlayMode::once || record.play_mode == PlayMode::once_backward;
    // The limit makes a clip that plays once hold its end; the offset is added before it and
    // cannot lead past the end either.
    return plays_once ? std::clamp<f64>(frames + offset, 0, span_of(record)) : frames + offset;
}

// The reverse of get_played: 15 frames at rate 30 and clock 2.5 give anchor 2.0. The rate and the
// pause time must already have their new values.
void set_played(AnimPlayRecord& record, f64 frames) {
    record.anchor = static_cast<f32>(record.rate == 0 ? frames : clock_of(record) - frames / record.rate);
}

/// Asks for the animation's last frame where it was not known when the clip started.
void learn_last_frame(AnimPlayRecord& record) {
    // Either end may be given as unknown. If the answer is still unknown the mark stays, and the
    // next evaluation asks again.
    for (u16* frame : {&record.first_frame, &record.last_frame}) {
        if (*frame == anim_play_unknown_frame) {
            *frame = anim_play_last_frame(Ptr<AnimPlayRecord>::of(record));
        }
    }
}

// Rounds down, so negative counts also land in the range from 0 up to the length: wrap(-3, 11) is
// 8. The length must not be 0.
f64 wrap(f64 frames, f64 length) {
    return frames - std::floor(frames / length) * length;
}

/// Where a clip stands, counted from its first frame, after it has played so many frames.
f64 place_after(f64 played, const AnimPlayRecord& record) {
    const f64 span = span_of(record);
    switch (record.play_mode) {
        case PlayMode::loop:
            return wrap(played, span + 1);  // from the last frame it takes one more to be at the first one
        case PlayMode::loop_backward:
            return wrap(-played, span + 1);
        case PlayMode::to_and_fro:
            // With a span of 10, 4 played frames give 4, 13 give 7 on the way back, and 20 give 0
            // again. A span of 0 would divide by zero in wrap.
            return span == 0 ? 0 : span - std::fabs(span - wrap(played, 2 * span));
        case PlayMode::once_backward:
            return span - played;
        default:
            return played;
    }
}

/// The reverse: after how many played frames a clip stands there.
f64 played_until(f64 place, const AnimPlayRecord& record) {
    switch (record.play_mode) {
        case PlayMode::loop_backward:
            // With a span of 10, place 7 needs 4 played frames, and wrap(-4, 11) leads back to 7.
            return span_of(record) + 1 - place;
        case PlayMode::once_backward:
            return span_of(record) - place;
        default:
            // A clip that goes to and fro passes each inner place twice; this picks the way
            // forward.
            return place;
    }
}

bool is_loop(const AnimPlayRecord& record) {
    return record.play_mode == PlayMode::loop || record.play_mode == PlayMode::loop_backward;
}

// Knows the types whose records are FilePlayRecords by their last_frame callback. Only after this
// check may a record be cast to read its file; a further type with a file has to join the list.
bool plays_file(const AnimPlayRecord& record) {
    const AnyCallback query = object_types[record.object->type].last_frame;
    const AnyCallback queries_of_files[] = {pose_animation_get_last_key, node_attachment_get_last_key,
                                            track_player_last_key, value_player_last_row};
    return std::ranges::find(queries_of_files, query) != std::end(queries_of_files);
}

}  // namespace

u16 anim_play_last_frame(Ptr<AnimPlayRecord> record) {
    const u16 frame = typed_instance_last_frame(record);
    // The order of the tests matters, as the file may only be read once plays_file holds. Without
    // the 0, a clip whose file came without data would run on towards frame 65535.
    const bool is_missing = frame == anim_play_unknown_frame && plays_file(*record) &&
                            resource_has_arrived(record.as<FilePlayRecord>()->file);
    return is_missing ? 0 : frame;
}

bool anim_play_is_loading(Ptr<AnimPlayRecord> record) {
    const Ptr<ResourceRecord> file = plays_file(*record) ? record.as<FilePlayRecord>()->file : nullptr;
    return file && file->state == ResourceRecord::loading;
}

GUEST_FUNCTION(sub_0017C0D0, anim_play_record_start);
void anim_play_record_start(Ptr<AnimPlayRecord> record, PlayMode mode, u16 first, u16 last, f32 rate, f32 fade) {
    record->play_mode = mode;
    record->first_frame = first;
    record->last_frame = last;
    // Needs the mode, object and both frame numbers in place, and has to come before anything that
    // uses the span.
    learn_last_frame(*record);
    record->rate = rate;
    // Cleared before set_played, which would otherwise count from the time of an old pause.
    record->pause_time = 0;
    record->start_time = *frame_clock_seconds;
    record->fade_time = fade;
    set_played(*record, 0);
    ListNode& link = record->link;
    // Taken out first, as the clip may already be in the list from an earlier start; putting it in
    // again makes it the current one.
    list_node_unlink(link);
    list_node_insert(record->object->head.as_head(), link, record);
}

GUEST_FUNCTION(sub_0017C190, anim_play_record_pause);
void anim_play_record_pause(Ptr<AnimPlayRecord> record, bool pause) {
    const bool is_paused = record->pause_time > 0, is_playing = record->play_mode != PlayMode::stopped;
    // A second pause keeps the first pause time, so the clip does not jump ahead.
    if (pause && !is_paused && is_playing) {
        record->pause_time = *frame_clock_seconds;
    } else if (!pause && is_paused) {
        if (is_playing && record->rate != 0) {
            // Moves the anchor by the length of the pause: paused at 3.0 and resumed at 5.0,
            // anchor 1.0 becomes 3.0, and still 2 seconds have been played. Where the anchor is a
            // frame or a count it must stay.
            record->anchor += *frame_clock_seconds - record->pause_time;
        }
        record->pause_time = 0;
    }
}

void anim_play_record_hold_back(Ptr<AnimPlayRecord> record) {
    const f32 now = static_cast<f32>(clock_of(*record));
    if (record->play_mode != PlayMode::stopped && record->rate != 0) {
        // Takes back the time since start_time: begun at 2.0 and called at 2.5, both values become
        // 2.5 and no frame has been played. Called in each frame, this keeps the clip in place.
        record->anchor += now - record->start_time;
    }
    record->start_time = now;
}

GUEST_FUNCTION(sub_0017C870, anim_play_record_stop);
void anim_play_record_stop(Ptr<AnimPlayRecord> record) {
    if (record->play_mode != PlayMode::stopped) {
        // The frame must be read before the mode changes, because a stopped clip just returns its
        // anchor.
        record->anchor = static_cast<f32>(anim_play_record_get_frame(record));
        record->play_mode = PlayMode::stopped;
    }
}

GUEST_FUNCTION(sub_0017C450, anim_play_record_running);
PlayMode anim_play_record_running(Ptr<AnimPlayRecord> record) {
    constexpr Number margin{0x1FABC8, 0.01};
    // Read first, as this also fills in a last frame that was unknown, which the comparison below
    // needs.
    const f64 frame = anim_play_record_get_frame(record);
    // The margin allows for rounding to f32: with last frame 20, 19.995 already counts as the end.
    // Clips that loop or go to and fro do not end by themselves.
    const bool has_ended = (record->play_mode == PlayMode::once && frame >= record->last_frame - margin) ||
                           (record->play_mode == PlayMode::once_backward && frame <= record->first_frame + margin);
    return has_ended ? PlayMode::stopped : record->play_mode;
}

GUEST_FUNCTION(sub_0017C630, anim_play_record_get_frame);
f64 anim_play_record_get_frame(Ptr<AnimPlayRecord> record) {
    return anim_play_record_evaluate(record, 0);
}

GUEST_FUNCTION(sub_0017C200, anim_play_record_evaluate);
f64 anim_play_record_evaluate(Ptr<AnimPlayRecord> record, f32 offset) {
    // A stopped clip ignores the offset, which is in frames and not in seconds.
    if (record->play_mode == PlayMode::stopped) {
        return record->anchor;
    }
    learn_last_frame(*record);
    return static_cast<f32>(record->first_frame + place_after(get_played(*record, offset), *record));
}

GUEST_FUNCTION(sub_0017C640, anim_play_record_get_keys);
void anim_play_record_get_keys(Ptr<AnimPlayRecord> record, u32 key_count, KeyBlend& keys) {
    // Negative positions are raised to 0, since their conversion to an unsigned key would be
    // undefined.
    const f64 frame = std::max(0.0, anim_play_record_get_frame(record));
    const auto key = static_cast<u32>(frame);
    const bool is_last = key >= record->last_frame && record->play_mode != PlayMode::stopped;
    // Past the last frame a loop blends towards its first frame, while other modes hold the last
    // key. A stopped clip still blends with the following key.
    const u32 next = !is_last ? key + 1 : is_loop(*record) ? record->first_frame : key;
    // With no keys at all, both indices become 0 and do not wrap round to a huge number.
    const u32 limit = std::max(key_count, 1u) - 1;
    const auto weight = static_cast<f32>(frame - key);
    // Frame 7.25 gives keys 7 and 8 with weights 0.75 and 0.25.
    keys = {{std::min(key, limit), std::min(next, limit)}, {1 - weight, weight}};
}

GUEST_FUNCTION(sub_0017C740, anim_play_record_set_frame);
void anim_play_record_set_frame(Ptr<AnimPlayRecord> record, f32 frame) {
    if (record->play_mode == PlayMode::stopped) {
        record->anchor = frame;
        return;
    }
    learn_last_frame(*record);
    // Counts from the first frame: in a clip that starts at 10 and plays once, frame 17 means 7
    // played frames. A paused clip moves too, but stays paused.
    set_played(*record, played_until(f64{frame} - record->first_frame, *record));
}

GUEST_FUNCTION(sub_0017C800, anim_play_record_set_rate);
void anim_play_record_set_rate(Ptr<AnimPlayRecord> record, f32 rate) {
    if (record->play_mode == PlayMode::stopped) {
        record->rate = rate;
        return;
    }
    // Read with the old rate, then anchored anew with the new one: 15 frames at clock 2.5 move the
    // anchor from 2.0 to 2.25 when the rate goes from 30 to 60. This also carries the count over
    // to or from a rate of 0.
    const f64 played = get_played(*record, 0);
    record->rate = rate;
    set_played(*record, played);
}

GUEST_SUBSTITUTE(sub_0017C580, anim_play_current_start);  // the game may start it without a rate
void anim_play_current_start(Ptr<TypedObject> object, PlayMode mode, u16 first, u16 last, f32 rate) {
    anim_play_record_start(current_clip(object), mode, first, last, rate, 0);
}

GUEST_FUNCTION(sub_0017C830, anim_play_current_get_frame);
f64 anim_play_current_get_frame(Ptr<TypedObject> object) {
    return anim_play_record_get_frame(current_clip(object));
}

GUEST_FUNCTION(sub_0017C850, anim_play_current_set_frame);
// Unlike a start, this keeps the mode, the rate and the place in the list.
void anim_play_current_set_frame(Ptr<TypedObject> object, f32 frame) {
    anim_play_record_set_frame(current_clip(object), frame);
}

}  // namespace title
