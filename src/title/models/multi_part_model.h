// Loads and releases the models of characters and objects that are made of several files.
#pragma once

#include "guest/guest.h"
#include "title/models/model_instance.h"
#include "title/records.h"
#include "title/system/linked_list.h"

namespace title {

/// File and kind of one part.
struct MultiPartEntry {
    /// The game's tables say what each number stands for; beyond the first two, these are the sample's.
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

/// Adds a kind of part to a definition, the skeleton before the parts that hang on its nodes. The path begins with the
/// definition's folder and is cut at its ending. Returns null when there is no memory.
inline constexpr Original<Ptr<MultiPartEntry>(Ptr<MultiPartModelDef> def, Ptr<char> path, Ptr<char> node_name,
                                              MultiPartEntry::Kind kind, ModelLoading loading)>
    multi_part_def_add_entry{0x001425B0};

/// Makes a named model with a slot for each part that has a file of that name, and loads the parts, unless they shall
/// be suspended: then the slots stay empty until the model is reloaded.
inline constexpr Original<Ptr<MultiPartModel>(Ptr<MultiPartModelDef> def, Ptr<char> name, ModelLoading loading)>
    multi_part_model_create{0x001429D0};

/// Loads the part of one slot.
inline constexpr Original<void(Ptr<MultiPartModel> model, Ptr<MultiPartSlot> slot, ModelLoading loading)>
    multi_part_model_create_part{0x001427F0};

/// Makes a model for an object, whose parts stay away while the object is frozen.
Ptr<MultiPartModel> multi_part_model_create_for_object(Ptr<NamedObject> object, Ptr<char> name);

/// Destroys a model with its parts; nothing for null.
void multi_part_model_release(Ptr<MultiPartModel> model);

/// Makes the definition's current and queued model, both without a name of their own.
void multi_part_def_create_models(Ptr<MultiPartModelDef> def, ModelLoading loading);

/// Releases all models and entries of a definition, which is empty then.
void multi_part_def_release(MultiPartModelDef& def);

inline constexpr Text folder_separator{0x1FBECC, "\\"};           // one character
inline constexpr Text model_folder{0x1FBED0, "models\\"};         // seven characters
inline constexpr Text value_table_ending{0x203760, ".val"};       // four characters; of lip movements, too
inline constexpr Text stored_animation_ending{0x20701C, ".anm"};  // of the animation files that lie on the disc
inline constexpr Text skeleton_ending{0x20D408, ".skl"};          // four characters

}  // namespace title
