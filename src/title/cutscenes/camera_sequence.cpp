// Reads the files of camera sequences, and plays them.
//
// What moves along with a sequence is the game's own matter, and so is how time passes in it: its code for that is used
// where it is there. What stands in for it here lets a camera follow its keys.
#include "title/cutscenes/camera_sequence.h"

#include <algorithm>
#include <cmath>

#include "guest/substitute.h"
#include "title/files/file_path.h"
#include "title/files/grammar_keyword.h"
#include "title/files/resource_cache.h"
#include "title/models/animation/anim_play_record.h"
#include "title/models/animation/pose_object.h"
#include "title/models/animation/transform_track.h"
#include "title/models/multi_part_model_control.h"
#include "title/scene/camera_node.h"
#include "title/system/heap.h"
#include "title/system/text_compare.h"
#include "title/system/title_timer.h"

namespace title {

namespace {

// Reads a sequence file through a keyword grammar into an array of keys and a linked list of
// parts, then turns elapsed time into a frame that picks the camera's scale. The grammar has to be
// created before a load, and a sequence needs its camera from the start call before it is updated.
// Calls such as camera_sequence_update reach the static functions further down through the guest
// address that both carry, here 00180EE0. The sequence owns its keys, parts, animations and timer,
// but not the camera.
constexpr Text camera_sequence_section_name{0x207DB4, "scene"};
constexpr f32 milliseconds = 1000;

// The vertical scale is derived from the horizontal one, so the y_scale stored in a key has no
// effect here.
void set_view(const CameraSequence& sequence, f32 x_scale) {
    camera_node_set_scale(sequence.camera, x_scale, x_scale * screen_ratio);
}

// Pointer and count change together, after the resize has succeeded. If it fails, the key is
// dropped and the sequence keeps its former count.
void append_key(CameraSequence& sequence, const CameraKey& key) {
    const u32 count = sequence.key_count + 1;
    const auto keys = heap_resize_uncleared(sequence.keys, count * sizeof(CameraKey)).as<CameraKey>();
    if (keys) {
        keys[sequence.key_count] = key;
        sequence.keys = keys;
        sequence.key_count = count;
    }
}

}  // namespace

GUEST_SUBSTITUTE(sub_00180DC0, camera_sequence_load);  // the game may leave out the frame rate
Ptr<CameraSequence> camera_sequence_load(Ptr<char> file_name, f32 frame_rate, AnyCallback create_part) {
    const auto sequence = heap_new<CameraSequence>();
    if (!sequence) {
        return nullptr;
    }
    // The folder comes from the loading thread's current prefix, so it is taken down now, before
    // anything is parsed.
    file_path_get_prefix(Ptr<char>::of(sequence->folder[0]), sizeof(sequence->folder));
    sequence->create_part = create_part.as<void(Ptr<void>, u32)>();
    sequence->frame_rate = frame_rate;
    sequence->timer = title_timer_create(milliseconds);
    // Links the two ends of the part list, so that loops over the parts find a valid empty list
    // even if no section is read.
    camera_sequence_section_open(sequence);  // the file may be missing
    grammar_parse_section(file_name, *camera_sequence_section, sequence);
    camera_sequence_add_items(sequence, 0);
    camera_sequence_add_items(sequence, 1);
    return sequence;
}

GUEST_FUNCTION(sub_001815E0, camera_sequence_start);
void camera_sequence_start(Ptr<CameraSequence> sequence, Ptr<CameraNode> camera) {
    sequence->camera = camera;
    const u32 count = sequence->key_count;
    // A complete file ends with a key at length + 1, for example 101 for a length of 100. The test
    // also keeps a second start from adding another closing key.
    if (count == 0 || sequence->keys[count - 1].frame != sequence->length + 1) {
        camera_sequence_section_close(sequence);  // its file is missing or cut off
    }
    if (sequence->key_count) {
        // After a full run current_key equals key_count, one past the array; the minimum keeps a
        // restart on the last key.
        set_view(*sequence, sequence->keys[std::min(sequence->current_key, sequence->key_count - 1)].x_scale);
    }
    // current_key is the index of the next key to reach, and the one before it is in force. It
    // must be at least 1, because x_scale_at subtracts 1 from it.
    sequence->current_key = 1;
    *camera_sequence_time = 0;
    // The timer goes back to 0 before the update, so that the clock and the view stand at the
    // beginning when the parts start.
    title_timer_set(sequence->timer, 0);
    camera_sequence_update(sequence);
    camera_sequence_start_parts(sequence);
}

constexpr Ptr<u32> camera_grammar_use_count{0x373CF8};

GUEST_FUNCTION(sub_001814D0, camera_sequence_grammar_create);
void camera_sequence_grammar_create() {
    // Only the first user builds the grammar; later ones just raise the count.
    if ((*camera_grammar_use_count)++ != 0) {
        return;
    }
    // The kind numbers do not follow the order of the lines: prop is 0, view 1, actor 2, light 3
    // and face 4. The callback receives them as its second argument, so word and number must stay
    // paired.
    const Ptr<GrammarSection> section = grammar_section_define(
        nullptr, camera_sequence_section_name, camera_sequence_section_open, camera_sequence_section_close,
        {{key_count_keyword, camera_sequence_set_length},
         {Text{0x20FE50, "first"}, camera_sequence_set_second_value},
         {Text{0x20FE44, "prop"}, camera_sequence_add_part_0},
         {Text{0x20FE38, "actor"}, camera_sequence_add_part_2},
         {Text{0x20FE28, "light"}, camera_sequence_add_part_3},
         {Text{0x20FE1C, "view"}, camera_sequence_add_part_1},
         {Text{0x20FE10, "face"}, camera_sequence_add_part_4}});
    // The sub-section hands on its parent's sequence, so keys land in the same object. It has no
    // closing handler because the outer section adds the final key.
    grammar_section_define(section, Text{0x20FE04, "keys"}, grammar_pass_parent, nullptr,
                           {{Text{0x20FDFC, "key"}, camera_sequence_read_key}});
    *camera_sequence_section = section;
}

GUEST_FUNCTION(sub_001815C0, camera_sequence_grammar_destroy);
void camera_sequence_grammar_destroy() {
    // Testing for 0 first keeps a surplus call from wrapping the unsigned count.
    if (*camera_grammar_use_count && --*camera_grammar_use_count == 0) {
        grammar_section_destroy(std::exchange(*camera_sequence_section, nullptr));
    }
}

GUEST_FUNCTION(sub_00181150, camera_sequence_section_open);
Ptr<CameraSequence> camera_sequence_section_open(Ptr<CameraSequence> sequence) {
    // Both ends have a null owner, which is how the loops recognise the end. Parts already in the
    // list would be lost from it, so this has to run before any are added.
    sequence->parts = {Ptr<ListNode>::of(sequence->parts_end), nullptr, nullptr};
    sequence->parts_end = {nullptr, Ptr<ListNode>::of(sequence->parts).as<ListHead>(), nullptr};
    return sequence;
}

GUEST_FUNCTION(sub_00181180, camera_sequence_section_close);
void camera_sequence_section_close(Ptr<CameraSequence> sequence) {
    if (sequence->key_count == 0) {
        append_key(*sequence, {0, default_x_scale, default_y_scale});  // there is always a key to come from
    }
    append_key(*sequence, {sequence->length + 1, default_x_scale, default_y_scale});
}

GRAMMAR_KEYWORD(sub_00181210, camera_sequence_set_length);
void camera_sequence_set_length(Ptr<CameraSequence> sequence, s32 frames) {
    sequence->length = frames;
}

GRAMMAR_KEYWORD(sub_00181230, camera_sequence_set_second_value);
void camera_sequence_set_second_value(Ptr<CameraSequence> sequence, s32 value) {
    sequence->second_value = value;
}

// ---- For images without the game's own code ----

/// Calls `visit` with the animation of each part.
template <class Visit>
static void for_each_animation(const CameraSequence& sequence, const Visit& visit) {
    // The next link is read after the visit, so `visit` must not unlink or free the part itself.
    for (Ptr<ListNode> node = sequence.parts.next; node->owner; node = node->next) {
        if (const Ptr<FilePlayRecord> animation = node->owner.as<CameraSequencePart>()->animation) {
            visit(animation);
        }
    }
}

/// The view glides from key to key, but not to the one that ends the sequence.
static f32 x_scale_at(const CameraSequence& sequence, f32 frame) {
    // With keys at 0 (scale 1.5), 20 (2.5) and the closing 101, frame 5 is a quarter of the way
    // and gives 1.75. From frame 20 on, the next key is the closing one, so 2.5 is held. Needs at
    // least one key.
    const CameraKey& key = sequence.keys[sequence.current_key - 1];
    if (sequence.current_key + 1 >= sequence.key_count) {
        return key.x_scale;
    }
    const CameraKey& next = sequence.keys[sequence.current_key];
    // Before the first key's frame the fraction would be negative; the maximum holds that key's
    // scale instead.
    return std::lerp(key.x_scale, next.x_scale, std::max(0.0f, (frame - key.frame) / (next.frame - key.frame)));
}

static bool update_sequence(Ptr<CameraSequence> sequence) {
    // The frame is worked out from the timer and not counted up, and it keeps its fraction: 50 ms
    // at 30 frames a second give 1.5.
    const f32 frame = static_cast<f32>(title_timer_read(sequence->timer) * f64{sequence->frame_rate} / milliseconds);
    *cutscene_clock = frame;
    // A slow update may pass several keys at once, hence a loop and not a single step.
    while (sequence->current_key < sequence->key_count && frame >= sequence->keys[sequence->current_key].frame) {
        ++sequence->current_key;
    }
    if (sequence->key_count) {
        set_view(*sequence, x_scale_at(*sequence, frame));
    }
    // With a length of 100, frame 100 still runs and 100.5 has ended.
    return frame <= sequence->length;
}
GUEST_SUBSTITUTE(sub_00180EE0, update_sequence);

// Keys stay in the order of their lines, which therefore must rise by frame: after 0, 40, 20 the
// key of 20 would be skipped until 40 is reached, then replace it at once.
static void read_key(Ptr<CameraSequence> sequence, s32 frame, f32 x_scale, f32 y_scale) {
    append_key(*sequence, {frame, x_scale, y_scale});
}
static void read_key_line(Ptr<void> sequence, GrammarArguments arguments) {
    grammar_keyword_enter<&read_key>(sequence, arguments);
}
GUEST_SUBSTITUTE(sub_00181430, read_key_line);

template <u32 kind>
static void add_part(Ptr<CameraSequence> sequence, GrammarArguments arguments) {
    const auto part = heap_new<CameraSequencePart>();
    if (part) {
        part->kind = kind;
        part->name = arguments[0] ? arguments[0] : empty_text;
        // The second argument is looked at only if there is a first, as a null may end the list
        // there.
        part->animation_file = arguments[0] ? arguments[1] : nullptr;
        sequence->create_part(part, kind);
        // Both texts belong to the line being parsed, so the part must not keep them beyond the
        // callback.
        part->name = part->animation_file = nullptr;
        list_node_insert(sequence->parts.as_head(), part->link, part);
    }
}
GUEST_SUBSTITUTE(sub_00181250, add_part<0>);
GUEST_SUBSTITUTE(sub_00181370, add_part<1>);
GUEST_SUBSTITUTE(sub_001812B0, add_part<2>);
GUEST_SUBSTITUTE(sub_00181310, add_part<3>);
GUEST_SUBSTITUTE(sub_001813D0, add_part<4>);

static bool is_loading(Ptr<CameraSequence> sequence) {
    bool is_loading = false;  // a file that cannot be read is none to wait for
    for_each_animation(*sequence, [&](auto animation) {
        is_loading |= animation->file && animation->file->state == ResourceRecord::loading;
    });
    return is_loading;
}
GUEST_SUBSTITUTE(sub_00180E60, is_loading);

static void start_parts(Ptr<CameraSequence> sequence) {
    for_each_animation(*sequence, [&](auto animation) {
        // The animations run at the sequence's own frame rate, which keeps them in step with the
        // keys.
        anim_play_record_start(animation, PlayMode::once, 0, last_animation_frame, sequence->frame_rate, 0);
    });
}
GUEST_SUBSTITUTE(sub_00180D20, start_parts);

static void stop_parts(Ptr<CameraSequence> sequence) {
    // To which frame the game moves them is its own matter; on the last one they stand still.
    const f32 end = static_cast<f32>(sequence->length);
    for_each_animation(*sequence, [&](auto animation) { anim_play_record_set_frame(animation, end); });
}
GUEST_SUBSTITUTE(sub_00180D70, stop_parts);

static void destroy_sequence(Ptr<CameraSequence> sequence) {
    // The animations go first, while the parts that point to them can still be reached.
    for_each_animation(*sequence, [](auto animation) { typed_instance_destroy(animation); });
    while (const auto part = sequence->parts.next->owner.as<CameraSequencePart>()) {
        // Unlinking moves the head on to the next part, so the loop advances and ends at the null
        // owner of parts_end.
        list_node_unlink(part->link);
        heap_free(part);
    }
    heap_free(sequence->keys);
    title_timer_destroy(sequence->timer);
    heap_free(sequence);
}
GUEST_SUBSTITUTE(sub_001810C0, destroy_sequence);

}  // namespace title
