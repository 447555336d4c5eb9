// Loads and plays the camera's way through a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// View scales of a camera sequence from one frame on.
struct CameraKey {
    s32 frame;    // of the sequence; the last key lies one behind its length
    f32 x_scale;  // of the camera's view
    f32 y_scale;
};
static_assert(sizeof(CameraKey) == 12);

/// The camera's way through a cutscene with its animated parts.
struct CameraSequence {
    char folder[128];  // of the thread that loaded the sequence
    u8 unknown_128[8];
    ListNode parts;                                        // head of the list of CameraSequenceParts
    ListNode parts_end;                                    // behind the last part
    Callback<void(Ptr<void> part, u32 kind)> create_part;  // finds what a part animates; the kinds are 0 to 4
    s32 length;                                            // frames
    s32 second_value;
    f32 frame_rate;  // frames in a second
    u8 unknown_176[4];
    u32 key_count;
    Ptr<CameraKey> keys;
    u32 current_key;         // 1 from the start on
    Ptr<CameraNode> camera;  // null before the start
    Ptr<TitleTimer> timer;   // counts milliseconds
};
static_assert(sizeof(CameraSequence) == 200);

/// Something that moves along with a camera sequence. Only the game knows what it keeps here; the rest is how parts are
/// where its own code is missing.
struct CameraSequencePart {
    ListNode link;                  // among the parts of its sequence
    Ptr<FilePlayRecord> animation;  // which the sequence's callback adds; null: nothing moves
    u32 kind;
    // As its line has them, for the callback only.
    Ptr<char> name;            // of what moves
    Ptr<char> animation_file;  // null: it stands still
    u8 unused[12];
};
static_assert(sizeof(CameraSequencePart) == 40);

/// Small query of the level-flow set-up; what it returns is settled with its caller.
inline constexpr Original<u32(Ptr<CameraSequence> sequence)> camera_sequence_query{0x00180B40};

/// Makes the animation members of one index (0 or 1) after a load.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_items{0x00180B70};

/// Makes the value-table member of one index.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_value_item{0x00180BE0};

/// Makes the transform-track member of one index.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_track_item{0x00180CA0};

/// Loads a sequence from its definition file; null when there is no memory. The callback makes each animated part.
Ptr<CameraSequence> camera_sequence_load(Ptr<char> file_name, f32 frame_rate, AnyCallback create_part);

/// Lets a sequence drive a camera from now on.
void camera_sequence_start(Ptr<CameraSequence> sequence, Ptr<CameraNode> camera);

/// Starts the animations of all parts of a sequence.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_start_parts{0x00180D20};

/// Stops the animations of all parts of a sequence.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_stop_parts{0x00180D70};

/// Returns true while the data of any part is still loading.
inline constexpr Original<bool(Ptr<CameraSequence> sequence)> camera_sequence_loading{0x00180E60};

/// Per-frame update: sets the cutscene clock and the camera's projection from the keys; returns true while the sequence
/// runs.
inline constexpr Original<bool(Ptr<CameraSequence> sequence)> camera_sequence_update{0x00180EE0};

/// Frees a sequence with its parts, keys and timer.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_destroy{0x001810C0};

// The grammar of the files. Who needs it counts its uses.

void camera_sequence_grammar_create();
void camera_sequence_grammar_destroy();

Ptr<CameraSequence> camera_sequence_section_open(Ptr<CameraSequence> sequence);

/// Adds the key behind the last frame.
void camera_sequence_section_close(Ptr<CameraSequence> sequence);

// Keywords. Particle types use the first two for the sizes of two of their arrays, which lie at the same places.

void camera_sequence_set_length(Ptr<CameraSequence> sequence, s32 frames);
void camera_sequence_set_second_value(Ptr<CameraSequence> sequence, s32 value);

/// Keyword: adds an animated part of kind 0.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_add_part_0{
    0x00181250};

/// Keyword: adds an animated part of kind 2.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_add_part_2{
    0x001812B0};

/// Keyword: adds an animated part of kind 3.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_add_part_3{
    0x00181310};

/// Keyword: adds an animated part of kind 1.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_add_part_1{
    0x00181370};

/// Keyword: adds an animated part of kind 4.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_add_part_4{
    0x001813D0};

/// Keyword of the sub-section: reads its integer and decimal fields, a key with its frame and scales.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<Ptr<char>> arguments)> camera_sequence_read_key{
    0x00181430};

inline constexpr Ptr<Ptr<GrammarSection>> camera_sequence_section{0x373CF4};

/// Frames since the sequence's start; all staging of a cutscene follows it.
inline constexpr Ptr<f32> cutscene_clock{0x373CFC};

inline constexpr Ptr<f32> camera_sequence_time{0x373D00};  // 0 at a sequence's start; its use is not known

/// Of a camera's view; the player's camera multiplies it by its zoom.
inline constexpr Number default_x_scale{0x1FAC60, 1.5};

inline constexpr Number default_y_scale{0x1FACD8, 2};

}  // namespace title
