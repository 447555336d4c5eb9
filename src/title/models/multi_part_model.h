// Loads and releases the models of characters and objects that are made of several files.
#pragma once

#include "guest/guest.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// File and kind of one part.
struct MultiPartEntry {
    enum Kind : u32 {
        skeleton = 1,
        transform_track = 2,
        skeleton_node = 3,
        value_table = 4,
        nothing = 5,
    };

    u8 unknown_0[12];
    Ptr<char> name;  // file name without folder and ending
    /// Plays the part's files, by kind: PoseObject, TrackPlayer, NodeAttachment or player of value tables.
    Ptr<TypedObject> player;
    Kind kind;
};
static_assert(sizeof(MultiPartEntry) == 24);

/// One loaded set of the parts; the part slots follow.
struct MultiPartModel {
    ListNode node;  // in the models of its owner
    u16 part_count;
    u16 is_script_loaded;
    Ptr<MultiPartSlot> parts;           // right behind the record
    Ptr<PoseAnimation> pose_animation;  // part that moves the skeleton; null: none
    Ptr<MultiPartModelDef> owner;
    char name[32];
};
static_assert(sizeof(MultiPartModel) == 60);

/// Files of a model made of several parts, and its current models.
struct MultiPartModelDef {
    ListHead models;  // newest first
    u8 unknown_4[8];
    Ptr<char> folder;  // put before the names of all part files
    u32 entry_count;
    Ptr<MultiPartEntry> entries;  // the one with the skeleton first
    Ptr<MultiPartModel> current;
    Ptr<MultiPartModel> queued;       // becomes the current one when they are swapped
    Ptr<MultiPartModel> last_played;  // started the last animation
    u16 first_frame;                  // of the last animation
    u16 last_frame;                   // of the last animation
    u16 resume_frame;                 // where the last animation goes on after a reload
    u16 play_mode;                    // of the last animation
    f32 rate;                         // of the last animation
    Ptr<PoseObject> pose;             // skeleton whose nodes can carry frames
};
static_assert(sizeof(MultiPartModelDef) == 52);

/// Loaded instance of one part.
struct MultiPartSlot {
    Ptr<AnimPlayRecord> part;  // null while it is not loaded
    Ptr<MultiPartEntry> entry;
};
static_assert(sizeof(MultiPartSlot) == 8);

inline constexpr Ptr<char> value_table_ending{0x203760};       // four characters; also of lip movements
inline constexpr Ptr<char> stored_animation_ending{0x20701C};  // of the animation files that lie on the disc
inline constexpr Ptr<char> animation_ending{0x207024};         // with which animations are asked for
inline constexpr Ptr<char> skeleton_ending{0x20D408};          // four characters
inline constexpr Ptr<char> track_ending{0x20D410};             // with which transform tracks are asked for
inline constexpr Ptr<char> stored_track_ending{0x20D418};      // of the transform track files that lie on the disc

/// Adds a part file of the given kind to a model definition and returns its new entry.
inline constexpr Original<Ptr<MultiPartEntry>(Ptr<MultiPartModelDef> def, Ptr<char> path, Ptr<char> node_name,
                                              MultiPartEntry::Kind kind, u32 mode)>
    multi_part_def_add_entry{0x001425B0};

/// Creates the part instance of one slot as its entry's kind asks.
inline constexpr Original<void(Ptr<MultiPartModel> model, Ptr<MultiPartSlot> slot, u32 mode)>
    multi_part_model_create_part{0x001427F0};

/// Makes a named model with a slot for every part file that exists and loads the parts.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<MultiPartModelDef> def, Ptr<char> name, u32 mode)>
    multi_part_model_create{0x001429D0};

/// Makes a named model for an object, with the load mode taken from the object and the game state.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<NamedObject> object, Ptr<char> name)>
    multi_part_model_create_for_object{0x00142C90};

/// Destroys a model's parts, takes it out of its definition and frees it.
inline constexpr Original<void(Ptr<MultiPartModel> model)> multi_part_model_release{0x00142CD0};

/// Makes the definition's current and second model.
inline constexpr Original<void(Ptr<MultiPartModelDef> def, u32 mode)> multi_part_def_create_models{0x00142D20};

/// Releases every model, part type and entry of a definition.
inline constexpr Original<void(Ptr<MultiPartModelDef> def)> multi_part_def_release{0x00142D50};

}  // namespace title
