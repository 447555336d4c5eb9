// Loads and plays the camera's way through a cutscene.
#pragma once

#include "guest/guest.h"
#include "title/records.h"

namespace title {

/// Small query of the level-flow set-up; what it returns is settled with its caller.
inline constexpr Original<u32(Ptr<CameraSequence> sequence)> camera_sequence_query{0x00180B40};

/// Makes the animation members of one index (0 or 1) after a load.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_items{0x00180B70};

/// Makes the value-table member of one index.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_value_item{0x00180BE0};

/// Makes the transform-track member of one index.
inline constexpr Original<void(Ptr<CameraSequence> sequence, u32 index)> camera_sequence_add_track_item{0x00180CA0};

/// Starts the animations of all parts of a sequence.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_start_parts{0x00180D20};

/// Stops the animations of all parts of a sequence.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_stop_parts{0x00180D70};

/// Loads a camera sequence from its definition file; the callback makes each animated part.
inline constexpr Original<Ptr<CameraSequence>(Ptr<char> file_name, f32 frame_rate, AnyCallback create_part)>
    camera_sequence_load{0x00180DC0};

/// Returns true while the data of any part is still loading.
inline constexpr Original<bool(Ptr<CameraSequence> sequence)> camera_sequence_loading{0x00180E60};

/// Per-frame update: sets the cutscene clock and the camera's projection from the keys; returns true while the sequence
/// runs.
inline constexpr Original<bool(Ptr<CameraSequence> sequence)> camera_sequence_update{0x00180EE0};

/// Frees a sequence with its parts, keys and timer.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_destroy{0x001810C0};

/// Opens the sequence section of a file: empties the part list and returns the sequence.
inline constexpr Original<Ptr<CameraSequence>(Ptr<CameraSequence> sequence)> camera_sequence_section_open{0x00181150};

/// Ends the sequence section: appends the closing key.
inline constexpr Original<void(Ptr<CameraSequence> sequence)> camera_sequence_section_close{0x00181180};

/// Keyword: stores an integer at +164, the sequence's length in frames; particle types use it for the count of array 4.
inline constexpr Original<void(Ptr<void> record, Ptr<Ptr<char>> arguments)> camera_sequence_set_length{0x00181210};

/// Keyword: stores an integer at +168; particle types use it for the count of array 5.
inline constexpr Original<void(Ptr<void> record, Ptr<Ptr<char>> arguments)> camera_sequence_set_second_value{
    0x00181230};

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

/// Builds the grammar of camera sequence files on the first call and counts every call.
inline constexpr Original<void()> camera_sequence_grammar_create{0x001814D0};

/// Frees the grammar of camera sequence files.
inline constexpr Original<void()> camera_sequence_grammar_destroy{0x001815C0};

/// Starts a sequence on a camera: first key, clock, first update and part animations.
inline constexpr Original<void(Ptr<CameraSequence> sequence, Ptr<CameraNode> camera)> camera_sequence_start{0x001815E0};

}  // namespace title
